// Home, where players come back to after every level, and the busiest screen that opens there: what a frame costs.
#include "engine/draw/device.h"
#include "game/core/ui_mgr.h"
#include "game/core/z_event_listener.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

namespace speed {
namespace {

// Times 600 frames and counts their allocations. PlayFrame runs without drawing, so ListFrame is
// called here to be part of the figure.
void MeasureFrames(const char* what, const char* aim) {
  Numbers times, made;
  for (int i = 0; i < 600; ++i) {
    long before = Allocations();
    double start = ThreadMs();
    PlayFrame();
    engine::device::ListFrame();
    times.push_back(ThreadMs() - start);
    made.push_back(static_cast<double>(Allocations() - before));
  }
  Tell(what, Figure("%.3f ms; 1 in 20 over %.3f", times.Middle(), times.Share(0.95)), aim);
  Tell("  allocations in it", Figure("%.0f; %.0f in one of 100", made.Middle(), made.Share(0.99)), "none");
}

}  // namespace

void MeasureHome() {
  StartGame();
  ReachMainScreen();
  // Lets five seconds of game time pass, so that what happens on arrival stays out of the figures
  // at rest.
  PlaySeconds(5);
  MeasureFrames("home at rest: our own work in a frame", "0.07 ms");
  // Drawn and finished before the memory is read, so that what a picture takes is counted too.
  engine::device::DrawFrame();
  engine::device::Finish();
  Tell("  memory with it on the screen", Figure("%.0f MB", ResidentMegabytes()), "200 MB");

  // Written before the view opens, so that it finds these flags and the coins from its first
  // frame.
  for (PrefKey on : {cv_Z4K9SlotActState, cv_Z4K9SlotActHasGuide, cv_Z4K9SlotActHasGuideLongPress}) {
    PrefsStore::SetBool(on, true);
  }
  PrefsStore::SetInt(cv_Z4K9SlotActCoin, 1000);
  UIMgr::GetInstance().OpenView(dz_SlotActivity);
  PlaySeconds(1);
  MeasureFrames("the slot machine at rest", "0.09 ms");
  Orvane_ZEventListener* spin = Orvane_ZEventListener::Get(
      UIMgr::GetInstance().GetView(dz_SlotActivity)->GetObject().Find("main_rect/spin_slot_img/spin_btn"));
  // No release follows, so the button stays held through the next 1.1 s and the whole measure.
  spin->OnMouseDown();
  PlaySeconds(1.1);
  MeasureFrames("  it spins by itself", "0.11 ms");
}

}  // namespace speed
