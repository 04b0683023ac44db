// Home, where players come back to after every level: what it costs while nothing happens.
#include "engine/draw/device.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

namespace speed {

void MeasureHome() {
  StartGame();
  ReachMainScreen();
  PlaySeconds(5);
  Numbers times, made;
  for (int i = 0; i < 600; ++i) {
    long before = Allocations();
    double start = ThreadMs();
    PlayFrame();
    engine::device::ListFrame();
    times.push_back(ThreadMs() - start);
    made.push_back(static_cast<double>(Allocations() - before));
  }
  Tell("home at rest: our own work in a frame", Figure("%.3f ms; 1 in 20 over %.3f", times.Middle(), times.Share(0.95)),
       "0.2 ms");
  Tell("  allocations in it", Figure("%.0f; %.0f in one of 100", made.Middle(), made.Share(0.99)), "none");
  engine::device::DrawFrame();
  engine::device::Finish();
  Tell("  memory with it on the screen", Figure("%.0f MB", ResidentMegabytes()), "250 MB");
}

}  // namespace speed
