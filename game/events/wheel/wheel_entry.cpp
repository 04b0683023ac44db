/*
 * Turns the small wheel on home while a video spin can be had, and sets it upright when not.
 */
#include "game/events/wheel/wheel_entry.h"

#include "game/platform/video_entries.h"

void WheelEntry::Tick() {
  bool turns = WheelMgr::GetInstance().GetVideoPause() <= Ticks(0) && PlatformMgr::HasVideoEntry(bpj_lucky_wheel);
  // Without this a running loop would be started anew by each Tick.
  if (turns == turn_.Running()) return;
  engine::Object* wheel = bg_main_wheel_rect();
  if (!turns) {
    turn_.Kill();
    return wheel->SetLocalAngles({0, 0, 0});
  }
  auto show = [wheel](float degrees) { wheel->SetLocalAngles({0, 0, degrees}); };
  // Rests for 3, then makes four full turns in 2, over and over.
  turn_ = engine::Sequence()
              .AppendInterval(3)
              .Append(engine::FromTo(0, -4 * 360, 2, show).SetEase(engine::Ease::kLinear))
              .SetTarget(wheel)
              .SetLoops(-1);
}
