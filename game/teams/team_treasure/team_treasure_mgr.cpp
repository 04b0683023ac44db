/*
 * Runs the treasure on top of the shared TeamEvent, which gets its keys and callbacks from the
 * constructor. Score, level and members come from the backend's standings, while ResourceMgr
 * remembers which boxes were opened and which weeks were started. Started clears the boxes,
 * ClaimBox pays them one by one, and EndIfOver closes the event and hands out the award for the
 * place, reached from the last claim or from Settle.
 */
#include "game/teams/team_treasure/team_treasure_mgr.h"

#include <algorithm>

#include "game/core/log.h"
#include "game/events/event_task.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "game/teams/team_battle/team_battle_mgr.h"

using HaldorDefine::TeamTreasureInfo;

namespace {

constexpr Orvane_PropConfig kPlaceAwards[] = {
    {fr_InfinityLife, 7200}, {fr_InfinityLife, 3600}, {fr_InfinityLife, 1800}};

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

// Levels count from 1 and are held inside the table: of five levels, 0 gives the first and 9 the
// last. Without a table the result is an empty value.
Orvane_GlboalConfigData OfLevel(int level) {
  const auto levels = GlobalConfigTable::GetInstance().GetConfig(gl_team_treasure, {"levels"}).GetArray();
  if (levels.empty()) return {};
  return levels[static_cast<size_t>(std::clamp(level - 1, 0, static_cast<int>(levels.size()) - 1))];
}

}  // namespace

// The other event is given as a function, so it is looked up when somebody calls it and not while
// this manager is being built.
Orvane_TeamTreasureMgr::Orvane_TeamTreasureMgr()
    : TeamEvent({.event = "team_treasure",
                 .task = "taskLimit_teamTreasure",
                 .first_day = DayOfWeek::kMonday,
                 .length = std::chrono::days(4),
                 .state = cv_Z4K9TeamTreasureActivityState,
                 .end = cv_Z4K9TeamTreasureActivityEndTime,
                 .start_level = cv_Z4K9TeamTreasureStartLv,
                 .points = cv_Z4K9TeamTreasureCnt,
                 .total = cv_Z4K9TotalTeamTreasureCnt,
                 .field = "TeamTreasureCnt",
                 .own = &HaldorData::TeamTreasureCnt,
                 .icon = q_UI_ICON_COMMON_LOLLIPOP,
                 .last_total = &ResourceMgr::LastTotalTeamTreasureCnt,
                 .id = &Orvane_BackendMgr::TeamTreasureId,
                 .set_id = &Orvane_BackendMgr::SetTeamTreasureId,
                 .refresh = &Orvane_BackendMgr::RefreshTeamTreasure,
                 .changed = bw_OnRefreshTeamTreasure,
                 .intro = dz_TeamTreasure,
                 .barred_text = "TeamTreasureNotParticipate",
                 .other = []() -> TeamEvent& { return Orvane_TeamBattleMgr::GetInstance(); }}) {}

// The pointer leads into the backend's own standings, not to a copy, and is null as long as there
// are none.
const std::vector<HaldorDefine::TeamEventMemberData>* Orvane_TeamTreasureMgr::GetMembers() const {
  const TeamTreasureInfo* treasure = Backend().GetTreasureInfo();
  return treasure ? &treasure->TeamMemberList : nullptr;
}

// --- Parameters and prizes -------------------------------------------------------------------------------------------

std::vector<int> Orvane_TeamTreasureMgr::GetTeamTreasureStageTargets(int level) {
  std::vector<int> targets;
  for (const Orvane_GlboalConfigData& stage : OfLevel(level)["stages"].GetArray()) targets.push_back(stage.GetInt());
  // The minimum lets resize cut but never fill: five stages become three, two stay two. Added
  // zeros would be targets that any score reaches.
  targets.resize(std::min<size_t>(targets.size(), kBoxes));
  return targets;
}

// Boxes count from 0 here. The level matters just for the coins in the last one.
std::vector<Orvane_PropConfig> Orvane_TeamTreasureMgr::GetTeamTreasureStageAwards(int box, int level) {
  switch (box) {
    case 0:
      return {{fr_InfinityLife, 900}, {fr_InfinityPreProp1, 900}, {fr_InfinityPreProp2, 900}};
    case 1:
      return {{fr_InfinityLife, 1800}, {fr_InfinityPreProp1, 1800}, {fr_InfinityPreProp2, 1800}};
    case 2:
      return {{fr_Coin, OfLevel(level)["coins"].GetInt()},
              {fr_PreProp1, 1},
              {fr_PreProp2, 1},
              {fr_Prop1, 1},
              {fr_Prop3, 1},
              {fr_Prop4, 1},
              {fr_Prop2, 1}};
    default:
      return {};
  }
}

// Places count from 1. Place 0 and those after the third get a default award, which callers
// recognise by fr_None.
Orvane_PropConfig Orvane_TeamTreasureMgr::GetTeamTreasureRankAward(int place) {
  return place >= 1 && place <= static_cast<int>(std::size(kPlaceAwards)) ? kPlaceAwards[place - 1]
                                                                          : Orvane_PropConfig();
}

// --- When it runs ----------------------------------------------------------------------------------------------------

// Once a week, also when all boxes were opened on the first day.
bool Orvane_TeamTreasureMgr::MayStart(DateTime start) const {
  return !ResourceMgr::HasTeamTreasureCycle(start.Year(), start.Month(), start.Day());
}

void Orvane_TeamTreasureMgr::Started(DateTime start) {
  GameLog::Log("团队宝藏活动开启！");
  // The start date is the mark that MayStart looks for, so the same week cannot start twice.
  ResourceMgr::AddTeamTreasureCycle(start.Year(), start.Month(), start.Day());
  // Boxes opened in an earlier week would otherwise count as open in this one.
  ResourceMgr::ClearTeamTreasureClaims();
}

void Orvane_TeamTreasureMgr::End() {
  const TeamTreasureInfo* treasure = Backend().GetTreasureInfo();
  int claimed = 0;
  // Each open box adds 1, so this is a count and not the number of the highest box.
  for (int box = 0; box < kBoxes; ++box) claimed += IsBoxOpen(box);
  Track("end", {{"pass_level_count", GetLevelsPassed()},
                {"team_level", treasure ? treasure->Level : 0},
                {"claim_num", claimed},
                {"rank_num", GetMemberPlace()}});
  TellTask("End", About().task, {{"task_process", claimed}, {"task_rank", GetMemberPlace()}});
  GameLog::Log("团队宝藏活动结束！");
  Close();
}

// --- The boxes -------------------------------------------------------------------------------------------------------

bool Orvane_TeamTreasureMgr::IsLockedOut() const {
  const auto* flags = Backend().GetUserTeamData();
  // Both must be true: who changed teams before opening a box may still open them with the new
  // team.
  return flags && flags->isTreasureChangeTeam && ResourceMgr::AnyTeamTreasureClaimed();
}

int Orvane_TeamTreasureMgr::GetOwnCount() const {
  // The backend's entry for him comes first; the total kept on the device stands in while there is
  // none.
  return Me() ? Me()->userData.TeamTreasureCnt : PrefsStore::GetInt(cv_Z4K9TotalTeamTreasureCnt);
}

bool Orvane_TeamTreasureMgr::IsBoxOpen(int box) const { return ResourceMgr::GetTeamTreasureClaim(box) > 0; }

bool Orvane_TeamTreasureMgr::AllBoxesOpen() const {
  const TeamTreasureInfo* treasure = Backend().GetTreasureInfo();
  // Counts the stages of this level, not kBoxes: with two stages, two open boxes are all. Without
  // standings there are 0, and the last line then answers false.
  const int boxes = treasure ? static_cast<int>(GetTeamTreasureStageTargets(treasure->Level).size()) : 0;
  for (int box = 0; box < boxes; ++box) {
    if (!IsBoxOpen(box)) return false;
  }
  return boxes > 0;
}

bool Orvane_TeamTreasureMgr::IsReached(int box) const {
  const TeamTreasureInfo* treasure = Backend().GetTreasureInfo();
  if (!treasure) return false;
  const std::vector<int> targets = GetTeamTreasureStageTargets(treasure->Level);
  return box >= 0 && box < static_cast<int>(targets.size()) && treasure->Score >= targets[static_cast<size_t>(box)];
}

bool Orvane_TeamTreasureMgr::HasTeamTreasureClaim() const {
  // Who added nothing gets no box, however much the team collected.
  if (GetOwnCount() <= 0 || IsLockedOut()) return false;
  for (int box = 0; box < kBoxes; ++box) {
    if (IsReached(box) && !IsBoxOpen(box)) return true;
  }
  return false;
}

// Box is counted from 0, but reported from 1. The box is paid together with the place if this
// claim ends the treasure.
Orvane_TeamTreasureMgr::Claim Orvane_TeamTreasureMgr::ClaimBox(int box, bool old_standings) {
  // IsReached is false without standings, so whoever comes past this line had some; the level
  // below is read on that ground.
  if (!IsOpen() || IsLockedOut() || !IsReached(box) || IsBoxOpen(box)) return Claim::kNothingThere;
  if (GetOwnCount() <= 0) return Claim::kNothingAdded;
  // Has to come before AllBoxesOpen and EndIfOver: they would still see this box as waiting and
  // not end the treasure. It also turns a second tap away at IsBoxOpen.
  ResourceMgr::SetTeamTreasureClaim(box, 1);
  Backend().CompleteTeamTreasure(Backend().TeamTreasureId(), false);
  const int level = Backend().GetTreasureInfo()->Level;
  Track("claim", {{"pass_level_count", GetLevelsPassed()}, {"team_level", level}, {"claim_level", box + 1}});
  TellTask("Process", About().task, {{"task_process", box + 1}});
  std::vector<Orvane_PropConfig> rewards = GetTeamTreasureStageAwards(box, level);
  // After the end, old standings may show two boxes reached where the team has since reached
  // three. Ending then would cost him the third, so the place waits, unless every box is open
  // already.
  if (!old_standings || AllBoxesOpen()) {
    for (const Orvane_PropConfig& reward : EndIfOver()) rewards.push_back(reward);
  }
  // A box and a place can both bring fr_InfinityLife, so the list may hold one type twice up to
  // here.
  CommonUtil::MergeRewards(rewards);
  ResourceMgr::Award(rewards, bi_teamTreasureRewards, fq_TeamTreasure);
  return Claim::kDone;
}

void Orvane_TeamTreasureMgr::Settle() { ResourceMgr::Award(EndIfOver(), bi_teamTreasureRewards, fq_None); }

// What his place brings, when the treasure has nothing more for him.
std::vector<Orvane_PropConfig> Orvane_TeamTreasureMgr::EndIfOver() {
  // While it runs, it is over for him once all boxes are open; after the end, once no reached box
  // waits. So two open boxes of three end it on Friday, but not on Tuesday.
  if (!IsOpen() || (IsEnded() ? HasTeamTreasureClaim() : !AllBoxesOpen())) return {};
  End();
  const Orvane_PropConfig award = GetTeamTreasureRankAward(GetMemberPlace());
  return award.type == fr_None ? std::vector<Orvane_PropConfig>() : std::vector{award};
}
