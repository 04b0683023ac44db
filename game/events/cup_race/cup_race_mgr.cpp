/*
 * Runs the cup race from its opening to the payout. TryOpenCupRace resets the saved fields for a
 * new day, won levels add cups and raise the factor, JoinCupRace finds a group on the backend, and
 * EndCupRace closes the race and pays the place. The cup count is kept in PrefsStore and sent to
 * the backend after a win, on Upload and with a join. Cups won before a join are not lost, since
 * the join carries the whole count.
 */
#include "game/events/cup_race/cup_race_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/events/event_task.h"
#include "game/events/group_rank/own_place.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "game/state/save_fields.h"

namespace {

constexpr char kTask[] = "taskLimit_cupTournament";

const std::vector<Orvane_PropConfig> kFirstPrizes[] = {{{fr_Coin, 2000}, {fr_Prop1, 2}, {fr_InfinityLife, 7200}},
                                                       {{fr_Coin, 1000}, {fr_Prop3, 2}, {fr_InfinityLife, 3600}},
                                                       {{fr_Coin, 500}, {fr_Prop2, 2}, {fr_InfinityLife, 1800}}};
const std::vector<Orvane_PropConfig> kPrize = {{fr_PreProp1, 1}, {fr_PreProp2, 1}, {fr_Prop1, 1}}, kNone;
constexpr int kPrizes = 10;

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

HaldorDefine::DataFields Profile() {
  return ResourceMgr::BuildGroupData({HaldorDefine::IntDataField("CupCnt", PrefsStore::GetInt(cv_Z4K9CupCnt))});
}

}  // namespace

// --- What levels do to it --------------------------------------------------------------------------------------------

void Orvane_CupRaceMgr::Start() {
  // Profile is passed as a function, so the backend reads the cup count at the time it needs it
  // and not the one at the start.
  Backend().SetGroupProfile(Orvane_BackendMgr::kCupRace, {Profile, &HaldorData::CupCnt});
}

EventGain Orvane_CupRaceMgr::Gain(const WonLevel& level) const {
  if (!IsCupRaceOpen() || IsCupRaceEnded()) return {};
  // Takes the factor as it stands before this win: after two wins in a row the index is 2 and the
  // factor 4, so a level worth 3 brings 12 cups.
  return {GetCupMultiple(-1) * level.worth, q_UI_COMMON_ICON_CUP};
}

void Orvane_CupRaceMgr::LevelWon(const WonLevel& level) {
  int gain = Gain(level).count;
  // Gain is empty when no race runs, and then neither the cups nor the factor may move.
  if (gain <= 0) return;
  int cups = PrefsStore::Raise(cv_Z4K9CupCnt, gain);
  if (HasCupRaceGroup())
    Backend().SaveGroupData(Orvane_BackendMgr::kCupRace, {HaldorDefine::IntDataField("CupCnt", cups)});
  // Comes after the cups are counted, so this win is paid at the old factor and the next one at
  // the new. The index stops at 4, which is the factor 10.
  IncreaseCupMultipleIndex();
}

void Orvane_CupRaceMgr::LevelLost() {
  if (IsCupRaceOpen()) ResetCupMultipleIndex();
}

void Orvane_CupRaceMgr::Upload() const {
  if (IsCupRaceOpen() && HasCupRaceGroup()) Backend().SaveGroupData(Orvane_BackendMgr::kCupRace, Profile());
}

// --- A day of it -----------------------------------------------------------------------------------------------------

void Orvane_CupRaceMgr::TryOpenCupRace() {
  if (IsCupRaceOpen() || Orvane_SkyRaceMgr::GetInstance().IsSkyRaceOpen()) return;
  DateTime start = TimeUtil::GetEventDay(TimeUtil::GetUtcNow());
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  // The cycle is recorded by its start day when a race opens, so a race that was already settled
  // can't open again on the same day.
  if (!CommonUtil::IsUnlocked("cup_race") || ResourceMgr::HasCupRaceCycle(start.Year(), start.Month(), start.Day()))
    return;
  PlatformMgr::TrackTA("start_cup_tournament", [=](PlatformMgr::Props& values) { values["level_id"] = level; });
  // The id of the last race's group must go, or HasCupRaceGroup would stay true and nobody would
  // join a group for the new day.
  Backend().SetGroupId(Orvane_BackendMgr::kCupRace, "");
  PrefsStore::SetInt(cv_Z4K9CupActivityState, 1);
  PrefsStore::SetTime(cv_Z4K9CupActivityStartTime, start);
  PrefsStore::SetTime(cv_Z4K9CupActivityEndTime, start + std::chrono::days(1));
  PrefsStore::SetInt(cv_Z4K9CupCnt, 0);
  PrefsStore::SetBool(cv_Z4K9HasTryJoinCupRace, false);
  ResetCupMultipleIndex();
  PrefsStore::SetInt(cv_Z4K9CupRaceStartLevel, level);
  ZEventSystem::Dispatch(bw_OnRefreshCup);
  ResourceMgr::AddCupRaceCycle(start.Year(), start.Month(), start.Day());
  TellTask("Begin", kTask);
}

void Orvane_CupRaceMgr::GrantStartGift() {
  PrefsStore::SetBool(cv_Z4K9HasTryJoinCupRace, true);
  ResourceMgr::AddPropConfig(CupRaceStartGift, NameOf(bi_cupRaceRewards), fq_CupRaceStart);
}

bool Orvane_CupRaceMgr::HasCupRaceGroup() const { return !Backend().GroupId(Orvane_BackendMgr::kCupRace).empty(); }

engine::Task Orvane_CupRaceMgr::JoinCupRace() {
  // Set on every call, before the group is looked at, so that a call after CancelJoin makes the
  // answer welcome again.
  join_wanted_ = true;
  return HasCupRaceGroup() ? engine::Task() : join_.Run(Join());
}

// An answer that comes when the day is over belongs to no race any more.
engine::Task Orvane_CupRaceMgr::Join() {
  DateTime start = PrefsStore::GetTime(cv_Z4K9CupActivityStartTime);
  // Keeps a copy of the start time but reads the rest when it is asked. If another race has opened
  // meanwhile, its start differs and the late answer is turned down.
  auto wanted = [this, start] {
    return join_wanted_ && IsCupRaceOpen() && PrefsStore::GetTime(cv_Z4K9CupActivityStartTime) == start;
  };
  co_await Backend().JoinGroup(Orvane_BackendMgr::kCupRace, start, PrefsStore::GetTime(cv_Z4K9CupActivityEndTime), true,
                               0, wanted, false, Profile());
}

void Orvane_CupRaceMgr::EndCupRace(int place) {
  if (!IsCupRaceEnded()) return;
  // Settled once here, so that tracking, the task and the prize all speak of the same place.
  if (place < 0) place = GetCupRaceRank();
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel), first = PrefsStore::GetInt(cv_Z4K9CupRaceStartLevel);
  PlatformMgr::TrackTA("end_cup_tournament", [=](PlatformMgr::Props& values) {
    values["level_id"] = level;
    values["rank_num"] = place;
    // Levels passed during the race: at level 48, having started at 40, that is 8.
    values["pass_level_count"] = level - first;
  });
  // Cleared before the event goes out, so that whoever answers it already finds the state at 0.
  PrefsStore::SetInt(cv_Z4K9CupActivityState, 0);
  ZEventSystem::Dispatch(bw_OnRefreshCup);
  TellTask("End", kTask, {{"task_lv_start", first}, {"task_rank", place}});
  const std::vector<Orvane_PropConfig>& prizes = GetCupReward(place);
  ResourceMgr::Award(prizes, bi_cupRaceRewards, fq_CupRace);
}

// --- Places and prizes -----------------------------------------------------------------------------------------------

int Orvane_CupRaceMgr::GetCupRaceRank() const { return OwnPlace(Orvane_BackendMgr::kCupRace); }

const std::vector<Orvane_PropConfig>& Orvane_CupRaceMgr::GetCupReward(int place) const {
  if (place < 0) place = GetCupRaceRank();
  // Place 0, which means no standings, gets nothing, and so does 11 or later. Places 1 to 3 have a
  // prize each, and 4 to 10 share kPrize. The references stay valid, as they point to constants of
  // this file.
  if (place < 1 || place > kPrizes) return kNone;
  return place <= static_cast<int>(std::size(kFirstPrizes)) ? kFirstPrizes[place - 1] : kPrize;
}

Orvane_SpriteName Orvane_CupRaceMgr::GetCupAwardIcon(int place) const {
  constexpr Orvane_SpriteName kGifts[] = {q_UI_ICON_COMMON_GIFT_1, q_UI_ICON_COMMON_GIFT_2, q_UI_ICON_COMMON_GIFT_3,
                                          q_UI_ICON_COMMON_GIFT_4};
  // Place 2 takes the second gift; place 7 gives 6, cut down to 3, the fourth gift. Place 0 lands
  // on the first one, so ask GetCupReward whether there is a prize at all.
  return kGifts[std::clamp((place < 0 ? GetCupRaceRank() : place) - 1, 0, 3)];
}
