#include "game/teams/team_treasure/team_treasure_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/feature_records.h"

TeamTreasureJoinResult Orvane_TeamTreasureMgr::QueryTeamTreasureRank(bool running) const {
  using enum TeamTreasureJoinResult;
  if (running && (!IsTeamTreasureOpen() || IsTeamTreasureEnded())) return NotOpen;
  const auto& backend = Orvane_BackendMgr::Instance();
  if (backend.TeamId().empty()) return NoTeam;
  const HaldorDefine::UserTeamData* flags = backend.GetUserTeamData();
  if (!flags) return Unknown;
  return flags->isTreasureOpen ? OK : NotOpen;
}

// Who took a box with another team takes no part in this one's.
TeamTreasureJoinResult Orvane_TeamTreasureMgr::GetTeamTreasurePlayResult() const {
  const TeamTreasureJoinResult result = QueryTeamTreasureRank(true);
  const bool served = result == TeamTreasureJoinResult::OK &&
                      Orvane_BackendMgr::Instance().GetUserTeamData()->isTreasureChangeTeam &&
                      ResourceMgr::AnyTeamTreasureClaimed();
  return served ? TeamTreasureJoinResult::Ban : result;
}

EventGain Orvane_TeamTreasureMgr::Gain(const WonLevel& level) const {
  if (GetTeamTreasurePlayResult() != TeamTreasureJoinResult::OK) return {};
  return {level.worth, CollectEntityKind::TreasureCnt, q_UI_ICON_COMMON_LOLLIPOP};
}

void Orvane_TeamTreasureMgr::LevelWon(const WonLevel& level) {
  int gain = Gain(level).count;
  if (gain <= 0) return;
  Orvane_BackendMgr::Instance().SaveDataWithCallback(
      {HaldorDefine::IntDataField("TeamTreasureCnt", PrefsStore::Raise(cv_Z4K9TeamTreasureCnt, gain))});
  PrefsStore::Raise(cv_Z4K9TotalTeamTreasureCnt, gain);
}

// Points that did not arrive count only in the treasure in which they were won.
void Orvane_TeamTreasureMgr::Upload() const {
  auto& backend = Orvane_BackendMgr::Instance();
  int count = PrefsStore::GetInt(cv_Z4K9TeamTreasureCnt);
  if (!IsTeamTreasureOpen() || IsTeamTreasureEnded()) return backend.DropPoints("TeamTreasureCnt");
  if (count > 0) backend.SaveDataWithCallback({HaldorDefine::IntDataField("TeamTreasureCnt", count)});
}
