// A running level: our own work in a frame, its pictures, its memory, and how fast a script can play it.
#include "engine/draw/device.h"
#include "engine/physics/physics.h"
#include "game/match/game_mgr.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

using namespace engine;

namespace speed {
namespace {

// Plays a frame before it first asks who is awake, then one more second after the last has fallen
// asleep.
void LetSleep() {
  do PlayFrame();
  while (physics::AwakeCount() > 0);
  PlaySeconds(1);
}

}  // namespace

void MeasureFrame() {
  StartGame();
  StartLevel(1);
  // Without this, things still falling would be in the figure.
  LetSleep();
  Numbers times, made;
  for (int i = 0; i < 600; ++i) {
    long before = Allocations();
    double start = ThreadMs();
    PlayFrame();
    device::ListFrame();
    times.push_back(ThreadMs() - start);
    made.push_back(static_cast<double>(Allocations() - before));
  }
  Tell("our own work in a frame, 150 things and the HUD",
       Figure("%.2f ms; 1 in 20 over %.2f", times.Middle(), times.Share(0.95)), "0.18 ms");
  Tell("  allocations in it while nothing changes", Figure("%.0f", made.Middle()), "none");
}

void MeasurePicture() {
  StartGame();
  StartLevel(1);
  Numbers falling, resting;
  // Finish is inside the timed span, so the picture counts until it is done and not just until it
  // is handed over.
  auto draw = [](Numbers& times) {
    double start = WallMs();
    device::DrawFrame();
    device::Finish();
    times.push_back(WallMs() - start);
  };
  // Two frames go by between pictures, so 60 of them cover two seconds of the fall. The frames
  // themselves are not timed.
  for (int i = 0; i < 60; ++i) {
    PlayFrame();
    PlayFrame();
    draw(falling);
  }
  LetSleep();
  // No frame is played in between, so the same scene is drawn each time.
  for (int i = 0; i < 60; ++i) draw(resting);
  Tell("a picture of the level, drawn by the processor",
       Figure("%.0f ms; %.0f when undisturbed", falling.Middle(), falling.Share(0.1)), "25 ms");
  Tell("  while nothing moves", Figure("%.0f ms; %.0f when undisturbed", resting.Middle(), resting.Share(0.1)), "3 ms");
}

void MeasureMemory() {
  StartGame();
  constexpr int kLevels = 30;
  // All levels run in one process, so whatever one leaves behind adds to the figure at the end.
  for (int level = 1; level <= kLevels; ++level) {
    StartLevel(static_cast<uint64_t>(level));
    PlaySeconds(1);
    device::DrawFrame();
    device::Finish();
  }
  Tell("memory after thirty levels", Figure("%.0f MB", ResidentMegabytes()), "235 MB");
}

void MeasurePlay() {
  StartGame();
  StartLevel(1);
  double start = ProcessMs(), seconds = 0;
  for (; seconds < 60; seconds += 0.5) {
    PickAny();
    // A tap has already played two frames of this half second.
    PlaySeconds(0.5 - 2 / 60.0);
  }
  // Game time over processor time of all threads: 60 s played in 3000 ms would be 20 times.
  Tell("a script plays 150 things with constant taps",
       Figure("%.0f times real time", seconds * 1000 / (ProcessMs() - start)), "18 times");
  // A new level, as the taps have taken things out of the first.
  StartLevel(2);
  LetSleep();
  start = ProcessMs();
  PlaySeconds(60);
  Tell("  while the heap sleeps", Figure("%.0f times real time", 60000 / (ProcessMs() - start)), "115 times");
}

}  // namespace speed
