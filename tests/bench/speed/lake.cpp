// The lava's lake while its crowd jumps: the busiest screen outside of a level.
#include "engine/draw/device.h"
#include "game/core/ui_mgr.h"
#include "game/events/lava/lava_mgr.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

namespace speed {

// A frame's own work is timed by this thread's processor time, a picture by the clock on the wall.
void MeasureLake() {
  StartGame();
  ReachMainScreen();
  PlaySeconds(3);
  Orvane_LavaMgr::GetInstance().TryStartLava();
  Orvane_LavaMgr::GetInstance().AdvanceLavaStage();
  constexpr int kWon = 1;
  UIMgr::GetInstance().OpenView(dz_LavaActivity, {kWon});
  Numbers times, pictures;
  for (int i = 0; i < 420; ++i) {
    double start = ThreadMs();
    PlayFrame();
    engine::device::ListFrame();
    times.push_back(ThreadMs() - start);
    // One frame in ten is also drawn: 42 pictures from 420 frames.
    if (i % 10) continue;
    // The frame's time is already stored, so start is used again, now on another clock; readings
    // of the two must not be mixed.
    start = WallMs();
    engine::device::DrawFrame();
    engine::device::Finish();
    pictures.push_back(WallMs() - start);
  }
  Tell("the lake, while its crowd jumps: our own work in a frame",
       Figure("%.2f ms; 1 in 20 over %.2f", times.Middle(), times.Share(0.95)), "0.22 ms");
  // Share(0.1) of 42 pictures is the fifth fastest.
  Tell("  a picture of it, drawn by the processor",
       Figure("%.0f ms; %.0f when undisturbed", pictures.Middle(), pictures.Share(0.1)), "16 ms");
}

}  // namespace speed
