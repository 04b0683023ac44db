#include "game/events/slot_machine/slot_machine_mgr.h"

#include "game/state/economy.h"

EventGain Orvane_SlotMachineMgr::Gain(const WonLevel& level) const {
  if (!GetSlotMachineState()) return {};
  return {GetSlotWinStreakMultiple() * level.worth, CollectEntityKind::SlotCoin, q_UI_ICON_COMMON_SLOT_COIN};
}

void Orvane_SlotMachineMgr::LevelWon(const WonLevel& level) {
  int gain = Gain(level).count;
  if (gain <= 0) return;
  ResourceMgr::AddResource(fr_SlotCoin, gain, "level", fq_SlotActivity);
  PrefsStore::Raise(cv_Z4K9SlotActCoinCollect, gain);
  PrefsStore::Raise(cv_Z4K9SlotActWinSteak, 1);
}

void Orvane_SlotMachineMgr::LevelLost() {
  if (GetSlotMachineState()) ResetSlotWinStreak();
}
