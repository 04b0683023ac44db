/*
 * Builds the list of what can be granted and raises the counters among its entries. Resources are
 * only listed here, and the caller adds them. RaiseCounter sends each counter its own way: into
 * the local store, to the backend as well, or to the manager of its event.
 */
#include "game/tools/tester/grants.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/events/win_streak/win_streak_mgr.h"

using namespace HaldorDefine;

namespace tester {
namespace {

// Up to the most that there can be.
bool RaiseUpTo(PrefKey key, int amount, int most) {
  const int count = PrefsStore::GetInt(key);
  // A full counter reports false and is not written. With 3 stored, 5 more and a most of 6, the
  // result is 6.
  if (count >= most) return false;
  PrefsStore::SetInt(key, std::min(count + amount, most));
  return true;
}

// Points go the way of those that are won: they wait until they have arrived.
void SendPoints(const char* field, PrefKey waiting, int amount) {
  Orvane_BackendMgr::Instance().SaveDataWithCallback({IntDataField(field, PrefsStore::Raise(waiting, amount))});
}

}  // namespace

// Made at the first call and unchanged afterwards, so a place in the list stays valid as a choice.
// The first entry has neither kind nor counter and grants nothing.
const std::vector<DebugPropEntry>& GrantEntries() {
  static const std::vector<DebugPropEntry> entries = [] {
    std::vector<DebugPropEntry> all = {{"无"}};
    for (const auto& [name, kind] : ResKindMembers()) {
      if (kind != fr_None) all.push_back({std::string(name), kind});
    }
    for (const auto& [name, counter] : DebugSpecialPropMembers()) all.push_back({std::string(name), fr_None, counter});
    return all;
  }();
  return entries;
}

bool RaiseCounter(DebugSpecialProp counter, int amount) {
  // Checked before anything is stored or sent, so zero and negative amounts leave no trace.
  if (amount <= 0) return false;
  auto& backend = Orvane_BackendMgr::Instance();
  switch (counter) {
    case ds_Star:
      PrefsStore::Raise(cv_Z4K9CurStar, amount);
      return true;
    case ds_Key:
      // Replaces the value where others add to it: 5 and then 3 leaves 3. The ticket counter does
      // the same.
      PrefsStore::SetInt(cv_Z4K9CollectEntityTmp, amount);
      backend.SaveData({IntDataField("CollectEntityTmp", amount)});
      return true;
    case ds_Ticket:
      PrefsStore::SetInt(cv_Z4K9SeasonCollectTmp, amount);
      return true;
    case ds_Cup:
      backend.SaveGroupData(Orvane_BackendMgr::kCupRace,
                            {IntDataField("CupCnt", PrefsStore::Raise(cv_Z4K9CupCnt, amount))});
      return true;
    case ds_Shild:
      SendPoints("BattleCnt", cv_Z4K9BattleCnt, amount);
      PrefsStore::Raise(cv_Z4K9TotalBattleCnt, amount);
      return true;
    case ds_Lollipop:
      SendPoints("TeamTreasureCnt", cv_Z4K9TeamTreasureCnt, amount);
      PrefsStore::Raise(cv_Z4K9TotalTeamTreasureCnt, amount);
      return true;
    case ds_SkyRace:
      return Orvane_SkyRaceMgr::GetInstance().AddWins(amount, true);
    case ds_SpaceMission:
      return Orvane_SpaceMissionMgr::GetInstance().AddWins(amount, true);
    case ds_CRScore:
      SendPoints("CRScore", cv_Z4K9CRScore, amount);
      return false;
    case ds_WinStreak:
      return RaiseUpTo(cv_Z4K9WinStreakStage, amount, Orvane_WinStreakMgr::GetInstance().GetWinStreakMaxStage());
  }
  return false;
}

}  // namespace tester
