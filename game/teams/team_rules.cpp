/*
 * Decides whether the player may enter a team, and makes him wait before he returns to one he
 * left. Leave stores a time for that team, SecondsBarred measures how far off it still is, and
 * WhyNot adds level and privacy to pick one hint.
 */
#include "game/teams/team_rules.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"

namespace TeamRules {

int OpenLevel() { return GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"team_open_lv"}).GetInt(); }
// Integer division rounds down to a whole step: level 130 gives 100, and a level below 50 gives 0.
int LevelCap() { return PrefsStore::GetInt(cv_Z4K9CurLevel) / kLevelStep * kLevelStep; }

namespace {

constexpr int64_t kHalfAnHour = 30 * 60 * 1000;

// Goes on evenly wherever the player flies.
int64_t Now() { return TimeUtil::ToLocalEpochMillis(TimeUtil::GetLocalNow()); }

}  // namespace

double SecondsBarred(const std::string& team) {
  const int64_t left = ResourceMgr::GetTeamNextJoinTime(team) - Now();
  return left > kHalfAnHour ? 0 : static_cast<double>(left) / 1000;  // else he left it under a wrong date
}

const char* WhyNot(const Team& team) {
  if (SecondsBarred(team.id.value_or("")) > 0) return "JoinTeamCd";
  if (team.minJoinLevel > PrefsStore::GetInt(cv_Z4K9CurLevel)) return "JoinTeamLevelNotEnough";
  return team.status == static_cast<int>(HaldorDefine::TeamType::Private) ? "JoinTeamPrivate" : nullptr;
}

engine::Task Leave() {
  auto& backend = Orvane_BackendMgr::Instance();
  const std::string team = backend.TeamId();
  co_await backend.LeaveTeam(true);
  // No wait is set when he had no team before, or when the backend still names one after the call.
  if (team.empty() || !backend.TeamId().empty()) co_return;
  ResourceMgr::PruneTeamNextJoinTimes(Now());
  ResourceMgr::SetTeamNextJoinTime(team, Now() + kHalfAnHour);
}

}  // namespace TeamRules
