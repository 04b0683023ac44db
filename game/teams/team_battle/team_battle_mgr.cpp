#include "game/teams/team_battle/team_battle_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"

TeamBattleJoinResult Orvane_TeamBattleMgr::QueryTeamBattleRank() const {
  using enum TeamBattleJoinResult;
  if (!IsTeamBattleOpen() || IsTeamBattleEnded()) return NotOpen;
  const auto& backend = Orvane_BackendMgr::Instance();
  if (backend.TeamId().empty()) return NoTeam;
  const HaldorDefine::UserTeamData* flags = backend.GetUserTeamData();
  if (!flags) return Unknown;
  if (!flags->isBattleOpen) return NotOpen;
  return flags->isBattleLessMinMember ? MemberLack : OK;
}

TeamBattleJoinResult Orvane_TeamBattleMgr::GetTeamBattleJoinResult() const {
  const TeamBattleJoinResult result = QueryTeamBattleRank();
  const bool banned =
      result == TeamBattleJoinResult::OK && Orvane_BackendMgr::Instance().GetUserTeamData()->isBattleBan;
  return banned ? TeamBattleJoinResult::Ban : result;
}

EventGain Orvane_TeamBattleMgr::Gain(const WonLevel& level) const {
  if (GetTeamBattleJoinResult() != TeamBattleJoinResult::OK) return {};
  return {level.worth, CollectEntityKind::BattleCnt, q_UI_ICON_COMMON_SHIELD};
}

void Orvane_TeamBattleMgr::LevelWon(const WonLevel& level) {
  int gain = Gain(level).count;
  if (gain <= 0) return;
  Orvane_BackendMgr::Instance().SaveDataWithCallback(
      {HaldorDefine::IntDataField("BattleCnt", PrefsStore::Raise(cv_Z4K9BattleCnt, gain))});
  PrefsStore::Raise(cv_Z4K9TotalBattleCnt, gain);
}

// Points that did not arrive count only in the battle in which they were won.
void Orvane_TeamBattleMgr::Upload() const {
  auto& backend = Orvane_BackendMgr::Instance();
  int count = PrefsStore::GetInt(cv_Z4K9BattleCnt);
  if (!IsTeamBattleOpen() || IsTeamBattleEnded()) return backend.DropPoints("BattleCnt");
  if (count > 0) backend.SaveDataWithCallback({HaldorDefine::IntDataField("BattleCnt", count)});
}
