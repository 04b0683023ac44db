/*
 * Runs the team battle on top of TeamEvent, which gets its keys, days and backend calls from the
 * constructor. Places are looked up in the standings that the backend holds, and the coins follow
 * from the place. LevelWon notes the team that the player wins shields for, and EndTeamBattle
 * looks up that team, adds up both prizes and closes the battle. The last standings have to be
 * there by then, for without them both places are 0 and no coins are paid.
 */
#include "game/teams/team_battle/team_battle_mgr.h"

#include <algorithm>

#include "engine/data/store.h"
#include "game/events/event_task.h"
#include "game/state/economy.h"
#include "game/teams/team_treasure/team_treasure_mgr.h"

using HaldorDefine::TeamBattleInfo;

namespace {

// The index is the place less one, so five teams and three members get coins.
constexpr Orvane_TeamBattleAward kTeamAwards[] = {{q_UI_ICON_COMMON_COIN_GROUP_4, 6000},
                                                  {q_UI_ICON_COMMON_COIN_GROUP_3, 3000},
                                                  {q_UI_ICON_COMMON_COIN_GROUP_2, 2000},
                                                  {q_UI_ICON_COMMON_COIN_GROUP_1, 1500},
                                                  {q_UI_ICON_COMMON_COIN_GROUP_1, 1000}};
constexpr Orvane_TeamBattleAward kMemberAwards[] = {
    {q_UI_ICON_COMMON_COIN_GROUP_4, 1000}, {q_UI_ICON_COMMON_COIN_GROUP_3, 500}, {q_UI_ICON_COMMON_COIN_GROUP_2, 200}};

constexpr char kFoughtFor[] = "TeamBattleFoughtFor";  // the id of a team

// Null while the backend has no standings, so callers check it.
const TeamBattleInfo* Standings() { return Orvane_BackendMgr::Instance().GetBattleInfo(); }

}  // namespace

// The designated initializers must keep the order in which the fields are declared. The other
// event is given as a function, so building this singleton need not build that one.
Orvane_TeamBattleMgr::Orvane_TeamBattleMgr()
    : TeamEvent({.event = "team_battle",
                 .task = "taskLimit_teamBattle",
                 .first_day = DayOfWeek::kFriday,
                 .length = std::chrono::days(3),
                 .state = cv_Z4K9TeamBattleState,
                 .end = cv_Z4K9TeamBattleEndTime,
                 .start_level = cv_Z4K9TeamBattleStartLv,
                 .points = cv_Z4K9BattleCnt,
                 .total = cv_Z4K9TotalBattleCnt,
                 .field = "BattleCnt",
                 .own = &HaldorData::BattleCnt,
                 .icon = q_UI_ICON_COMMON_SHIELD,
                 .last_total = &ResourceMgr::LastTotalBattleCnt,
                 .id = &Orvane_BackendMgr::TeamBattleId,
                 .set_id = &Orvane_BackendMgr::SetTeamBattleId,
                 .refresh = &Orvane_BackendMgr::RefreshTeamBattle,
                 .changed = bw_OnRefreshTeamBattle,
                 .intro = dz_TeamBattle,
                 .barred_text = "TeamBattleNotParticipate",
                 .other = []() -> TeamEvent& { return Orvane_TeamTreasureMgr::GetInstance(); }}) {}

TeamJoinResult Orvane_TeamBattleMgr::ResultOf(const HaldorDefine::UserTeamData& flags) const {
  // Looked at first: a team that is not open and also too small counts as NotOpen.
  if (!flags.isBattleOpen) return TeamJoinResult::NotOpen;
  return flags.isBattleLessMinMember ? TeamJoinResult::MemberLack : TeamJoinResult::OK;
}

const std::vector<HaldorDefine::TeamEventMemberData>* Orvane_TeamBattleMgr::GetMembers() const {
  // Points into the backend's standings and is no copy, so it holds only as long as they do.
  return Standings() ? &Standings()->TeamMemberList : nullptr;
}

int Orvane_TeamBattleMgr::GetTeamBattlePlace(bool member, int* count) const {
  *count = 0;
  if (!Standings()) return 0;
  // The check above covers GetMembers too: it is null only without standings.
  if (member) {
    *count = static_cast<int>(GetMembers()->size());
    return GetMemberPlace();
  }
  std::string team = Orvane_BackendMgr::Instance().TeamId();
  if (team.empty()) return 0;
  // Without a note the present team stands in.
  if (IsEnded()) team = engine::store::Text(kFoughtFor, team);  // he may have joined another one since
  const auto& teams = Standings()->GlobalList;
  *count = static_cast<int>(teams.size());
  auto mine = std::ranges::find(teams, team, &HaldorDefine::TeamBattleTeamData::teamId);
  // The order of the list is the ranking: the team at index 2 has place 3, and one that is not
  // listed has 0.
  return mine == teams.end() ? 0 : static_cast<int>(mine - teams.begin()) + 1;
}

Orvane_TeamBattleAward Orvane_TeamBattleMgr::GetTeamBattleReward(int place, bool member) {
  // Place 0 wraps round to the largest size_t and so fails both checks below. Place 4 gives index
  // 3: 1500 coins for a team, none for a member.
  const size_t index = static_cast<size_t>(place) - 1;  // beyond all for who is not ranked
  if (member) return index < std::size(kMemberAwards) ? kMemberAwards[index] : Orvane_TeamBattleAward();
  return index < std::size(kTeamAwards) ? kTeamAwards[index] : Orvane_TeamBattleAward();
}

// As the last standings have it: the team's flags speak of the present weekend.
bool Orvane_TeamBattleMgr::HasTeamBattleContribution() const {
  const auto* me = Me();
  // He must be in the list, not banned, and have brought at least one shield.
  return me && !me->isBan && me->userData.BattleCnt > 0;
}

// The team noted in the last battle must not be taken for that of the new one.
void Orvane_TeamBattleMgr::Started(DateTime) { engine::store::Delete(kFoughtFor); }

void Orvane_TeamBattleMgr::LevelWon(const WonLevel& level) {
  TeamEvent::LevelWon(level);
  // Each win that brings shields overwrites the note, so the team of the last such win counts. A
  // win without shields leaves it alone.
  if (Gain(level).count > 0) engine::store::SetText(kFoughtFor, Orvane_BackendMgr::Instance().TeamId());
}

void Orvane_TeamBattleMgr::EndTeamBattle() {
  if (!IsEnded()) return;
  std::vector<Orvane_PropConfig> rewards;
  // Both prizes need a contribution of his own. Second place for the team and first within it give
  // 3000 and 1000 coins, as two entries that are then merged.
  for (bool member : {false, true}) {
    int count = 0;
    const int coins = GetTeamBattleReward(GetTeamBattlePlace(member, &count), member).Coins;
    if (coins > 0 && HasTeamBattleContribution()) rewards.push_back({fr_Coin, coins});
  }
  CommonUtil::MergeRewards(rewards);
  End(rewards);
}

void Orvane_TeamBattleMgr::End(const std::vector<Orvane_PropConfig>& rewards) {
  int count = 0;
  // Read before Close, because the lookup depends on IsEnded to choose between the noted team and
  // the present one.
  const int place = GetTeamBattlePlace(false, &count);
  Track("end", {{"level_id", PrefsStore::GetInt(cv_Z4K9CurLevel)},
                {"rank_num", place},
                {"pass_level_count", GetLevelsPassed()}});
  TellTask("End", About().task, {{"task_rank", place}});
  Close();
  ResourceMgr::Award(rewards, bi_teamBattleRewards, fq_TeamBattle);
}
