#include "game/events/season_pass/season_pass_mgr.h"

#include "game/core/ui_mgr.h"

EventGain Orvane_SeasonPassMgr::Gain(const WonLevel& level) const {
  if (!IsSeasonOpen() || !HasSeasonTimeLeft()) return {};
  return {level.worth, CollectEntityKind::Season, q_UI_COMMON_ICON_SEASON_TICKET};
}

void Orvane_SeasonPassMgr::LevelWon(const WonLevel& level) {
  if (int gain = Gain(level).count) PrefsStore::Raise(cv_Z4K9SeasonCollectTmp, gain);
}

bool Orvane_SeasonPassMgr::IsPassOnOffer() const {
  return UIMgr::GetInstance().GetCtrl(dz_BuyPass) && IsSeasonOpen() && !PrefsStore::GetBool(cv_Z4K9SeasonPassState);
}
