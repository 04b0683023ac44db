/*
 * Decides what the cup race's entry on home shows and opens, from the race manager and the saved
 * cup count. Tick also settles a race that the player never joined.
 */
#include "game/events/cup_race/cup_race_entry.h"

#include <utility>

#include "game/core/pop_param.h"
#include "game/core/view_flow.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/state/economy.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_CupRaceMgr& Race() { return Orvane_CupRaceMgr::GetInstance(); }

}  // namespace

UIViewId CupRaceEntry::View() const {
  if (!Race().IsCupRaceOpen()) return dz_None;
  if (Race().IsCupRaceEnded()) return dz_CupFinish;
  return PrefsStore::GetInt(cv_Z4K9CupCnt) > 0 ? dz_CupRank : dz_CupRace;
}

void CupRaceEntry::Click() {
  bool result = View() == dz_CupFinish;  // only the backend knows it
  result && !CommonUtil::IsNetworkReachable() ? HintAt(nullptr, "NoInternetPop") : HomeEntry::Click();
}

// Who never joined has nothing to see at its end.
void CupRaceEntry::Tick() {
  if (Race().IsCupRaceEnded() && !Race().HasCupRaceGroup()) return Race().EndCupRace(-1);
  ShowTimeLeft(bg_entry_desc_bg_cup_race_txt().text(), Race().GetCupRaceTimeLeft());
  // He has cups and a join was already tried, but there is still no group: the hint calls him to
  // the ranking, which tries again.
  bool waits = !Race().HasCupRaceGroup() && PrefsStore::GetBool(cv_Z4K9HasTryJoinCupRace) &&
               PrefsStore::GetInt(cv_Z4K9CupCnt) > 0;
  bg_cup_race_hint_go()->SetActive(Race().IsCupRaceEnded() || waits);
}

ReturnFlight CupRaceEntry::Earned() {
  int cups = PrefsStore::GetInt(cv_Z4K9CupCnt);
  if (!Race().IsCupRaceOpen() || cups <= ResourceMgr::LastCupCnt) return {};
  // Stores the new count while taking the old, so the same cups fly once: 12 now and 8 before give
  // 4, and the next call gives nothing.
  return {cups - std::exchange(ResourceMgr::LastCupCnt, cups), q_UI_COMMON_ICON_CUP};
}
