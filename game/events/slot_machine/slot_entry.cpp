/*
 * Drives the slot machine's button on the home screen: its hint, its time left, the streak tag and
 * the flight of won tokens. The tag follows ResourceMgr::LastSlotWinStreak, the streak last shown,
 * which may lag behind the stored one. Earned() brings the two together and hands the old place to
 * ChangeTag(), which animates the difference.
 */
#include "game/events/slot_machine/slot_entry.h"

#include "engine/motion/tween.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/state/economy.h"
#include "game/widgets/time_left.h"

using engine::Ease;

namespace {

constexpr int kWorthAVisit = 10;  // tokens

Orvane_SlotMachineMgr& Slot() { return Orvane_SlotMachineMgr::GetInstance(); }
int ShownStreak() { return Slot().GetSlotWinStreak(ResourceMgr::LastSlotWinStreak); }

}  // namespace

UIViewId SlotEntry::View() const { return Slot().GetSlotMachineState() ? dz_SlotActivity : dz_None; }

void SlotEntry::Refresh() {
  bool visited = PrefsStore::GetInt(cv_Z4K9SlotActUIOpenTimesDaily) > 0;
  slot_act_hint_go()->SetActive(!visited && ResourceMgr::GetCount(fr_SlotCoin) >= kWorthAVisit);
  ShowTag();
}

void SlotEntry::Tick() { ShowTimeLeft(bg_entry_desc_bg_slot_act_desc_txt().text(), Slot().GetSlotMachineTimeLeft()); }

void SlotEntry::ShowTag() {
  int streak = ShownStreak();
  Tag().group().SetAlpha(streak > 0 ? 1 : 0);
  bg_slot_anim_pos_rect_UI_MAIN_SLOT_ENTRY_slot_diaopai_slot_act_multiple_x5_go()->SetActive(streak == 1);
  bg_slot_anim_pos_rect_UI_MAIN_SLOT_ENTRY_slot_diaopai_slot_act_multiple_x10_go()->SetActive(streak == 2);
}

ReturnFlight SlotEntry::Earned() {
  if (!Slot().GetSlotMachineState()) return {};
  // Read before the next line overwrites the shown streak, or ChangeTag() would find no difference
  // to animate.
  int before = ShownStreak();
  ResourceMgr::LastSlotWinStreak = PrefsStore::GetInt(cv_Z4K9SlotActWinSteak);
  return {PrefsStore::GetInt(cv_Z4K9SlotActCoinCollect), q_UI_ICON_COMMON_SLOT_COIN, 0.8f, {150, 0}, [this, before] {
            return ChangeTag(before);
          }};
}

// The old one fades out, the new one swings in.
engine::Task SlotEntry::ChangeTag(int before) {
  // Cleared ahead of the early return, so the same tokens do not fly again even when the tag stays
  // as it is.
  PrefsStore::SetInt(cv_Z4K9SlotActCoinCollect, 0);
  // Places stop at 2, so going from 3 wins to 4 changes nothing here.
  if (before == ShownStreak()) co_return;
  engine::Object* tag = Tag();
  engine::CanvasGroup* group = &Tag().group();
  if (before > 0) {
    co_await engine::Fade(group, 0, 0.2).SetEase(Ease::kLinear);
    co_await engine::Seconds{0.1};
  }
  ShowTag();
  if (ShownStreak() == 0) co_return;
  // ShowTag() has just made the tag opaque, so it is hidden again before it fades in.
  group->SetAlpha(0);
  tag->SetLocalAngles({0, 0, -10});
  auto swing = [tag](float angle, double seconds) { return engine::RotateTo(tag, {0, 0, angle}, seconds); };
  engine::Sequence all;
  all.Insert(0, engine::Fade(group, 1, 0.2).SetEase(Ease::kLinear));
  // Each turn starts as the one before ends: 0.18 + 0.12 = 0.3, then 0.3 + 0.08 = 0.38.
  all.Insert(0.18, swing(5, 0.12).SetEase(Ease::kInOutSine));
  all.Insert(0.3, swing(-5, 0.08).SetEase(Ease::kInOutSine));
  all.Insert(0.38, swing(0, 0.04).SetEase(Ease::kOutSine));
  co_await all;
}
