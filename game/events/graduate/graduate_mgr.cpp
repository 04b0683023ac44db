/*
 * Runs the cycles of the rounds event: who may enter, how wins count, when a cycle ends and what a
 * place pays. OpenGraduate joins a backend group first and only then stores the open state, the
 * end time and a count of 0. LevelWon raises that count and sends it to the save and the group;
 * EndGraduate closes the state and pays. Dates hang on the configured end_time: with one, all
 * players share a calendar; without one, a cycle runs from the moment of entry.
 */
#include "game/events/graduate/graduate_mgr.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/events/group_rank/own_place.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/level_config.h"
#include "game/state/online_params.h"
#include "game/state/save_fields.h"

namespace {

constexpr std::chrono::days kCycle(14);

Orvane_GlboalConfigData Parameter(std::string_view name) {
  std::string version = std::to_string(PlatformMgr::GetVersionCode());
  return GlobalConfigTable::GetInstance().GetConfig(gl_graduate_activity_endtime, {version})[name];
}

// The day on which the first cycle of all players ends, "2026-4-6". None: each has his own.
std::optional<DateTime> FirstEnd() {
  int year = 0, month = 0, day = 0;
  // All three numbers must be read: "2026-4" gives only two and counts as no shared date.
  if (std::sscanf(Parameter("end_time").GetString().c_str(), "%4d-%2d-%2d", &year, &month, &day) != 3) return {};
  std::chrono::year_month_day date = std::chrono::year(year) / month / day;
  // Turns down days that parse but do not exist, such as 2026-2-30.
  if (!date.ok() || year < 1) return {};
  return DateTime::Of(year, month, day, 0, 0, 0, DateTime::Kind::kUtc);
}

// How long the backend gathers players into one group.
DateTime GroupEnd(DateTime start) {
  std::chrono::year_month_day date = start.Date() + std::chrono::months(2);
  // Adding months keeps the day's number, which the new month may lack: 31 December becomes 31
  // February, and this makes it the last day of February.
  if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
  return DateTime{DateTime::kUnixEpoch, start.kind} + std::chrono::sys_days(date).time_since_epoch() +
         start.TimeOfDay();
}

HaldorDefine::DataFields Profile() {
  return ResourceMgr::BuildGroupData(
      {HaldorDefine::IntDataField("RoundCompCnt", PrefsStore::GetInt(cv_Z4K9RoundCompCnt))});
}

// What the player has reached, to his save; and to his group while he is in one.
void SaveRounds(int rounds, bool group) {
  auto& backend = Orvane_BackendMgr::Instance();
  HaldorDefine::DataFields fields = {HaldorDefine::IntDataField("RoundCompCnt", rounds)};
  backend.SaveData(fields);
  // EndGraduate passes false, so its -1 goes to the player's save but not to the group.
  if (group) backend.SaveGroupData(Orvane_BackendMgr::kGraduates, fields);
}

}  // namespace

// --- Rounds ----------------------------------------------------------------------------------------------------------

void Orvane_GraduateMgr::Start() {
  Orvane_BackendMgr::Instance().SetGroupProfile(Orvane_BackendMgr::kGraduates, {Profile, &HaldorData::RoundCompCnt});
}

EventGain Orvane_GraduateMgr::Gain(const WonLevel& level) const {
  if (level.mode != fm_Round) return {};
  return {1, q_UI_ICON_COMMON_CROWN};
}

void Orvane_GraduateMgr::LevelWon(const WonLevel& level) {
  if (level.mode != fm_Round) return;
  // The first counter belongs to the cycle: Open sets it to 0 and EndGraduate to -1. Neither
  // touches the second, which is reported as round_comp_cnt.
  int rounds = PrefsStore::Raise(cv_Z4K9RoundCompCnt, 1), all = PrefsStore::Raise(cv_Z4K9TotalRoundCompCnt, 1);
  SaveRounds(rounds, true);
  PlatformMgr::SetTa([all](PlatformMgr::Props& values) { values["round_comp_cnt"] = all; });
}

void Orvane_GraduateMgr::Upload() const {
  if (IsGraduateOpen()) Orvane_BackendMgr::Instance().SaveGroupData(Orvane_BackendMgr::kGraduates, Profile());
}

// --- Cycles ----------------------------------------------------------------------------------------------------------

DateTime Orvane_GraduateMgr::CycleEnd() {
  std::optional<DateTime> first = FirstEnd();
  // The stored number counts the cycles entered so far: with a first end on 6 April and 2 cycles
  // entered, the next one ends 28 days later, on 4 May.
  return first ? *first + kCycle * PrefsStore::GetInt(cv_Z4K9GraduateActivityCycle) : TimeUtil::GetUtcNow() + kCycle;
}
DateTime Orvane_GraduateMgr::CycleStart() {
  std::optional<DateTime> first = FirstEnd();
  return first ? *first - kCycle : TimeUtil::GetUtcNow();
}

// The end of all players is a midnight, maybe months ahead. Any other that is further than a cycle was stored under a
// wrong date.
Ticks Orvane_GraduateMgr::GetGraduateTimeLeft() const {
  const DateTime end = PrefsStore::GetStoredTime(cv_Z4K9GraduateActivityEndTime);
  const Ticks left = end - TimeUtil::GetUtcNow();
  // Whole days are added to a shared midnight, so such an end keeps 00:00 and passes. A time left
  // of 0 makes IsGraduateEnded true, and the cycle gets settled.
  return left > kCycle + kFlight && end.TimeOfDay() != Ticks(0) ? Ticks(0) : left;
}

bool Orvane_GraduateMgr::CanOpenGraduate() const {
  if (IsGraduateOpen()) return true;
  // The current level must lie beyond the last one, so all are won. Without a shared date the time
  // check always holds, as CycleEnd is then 14 days from now.
  return PrefsStore::GetInt(cv_Z4K9CurLevel) > LevelConfigLoader::GetLevelMax() &&
         PrefsStore::GetInt(cv_Z4K9GraduateActivityCycle) < Parameter("max_cycle").GetInt() &&
         TimeUtil::GetUtcNow() < CycleEnd();
}

engine::Task Orvane_GraduateMgr::OpenGraduate() { return opening_.Run(Open()); }

engine::Task Orvane_GraduateMgr::Open() {
  if (IsGraduateOpen() || !CanOpenGraduate()) co_return;
  auto& backend = Orvane_BackendMgr::Instance();
  // Clears the id of an earlier group, so that a filled id after the join can only mean that this
  // join worked.
  backend.SetGroupId(Orvane_BackendMgr::kGraduates, "");
  // Read once, so that the group's start and end rest on the same moment even when CycleStart
  // takes the clock.
  DateTime start = CycleStart();
  co_await backend.JoinGroup(Orvane_BackendMgr::kGraduates, start, GroupEnd(start), false, 0, {}, true, Profile());
  // Nothing is stored yet at this point: a failed join leaves the event closed and uses up no
  // cycle.
  if (backend.GroupId(Orvane_BackendMgr::kGraduates).empty()) co_return;
  PrefsStore::SetInt(cv_Z4K9GraduateActivityState, 1);
  // Must come before the cycle counter is raised below, since CycleEnd reads it: afterwards a
  // shared end would come out 14 days too late.
  PrefsStore::SetTime(cv_Z4K9GraduateActivityEndTime, CycleEnd());
  PrefsStore::SetInt(cv_Z4K9RoundCompCnt, 0);
  SaveRounds(0, true);
  PrefsStore::Raise(cv_Z4K9GraduateActivityCycle, 1);
  ZEventSystem::Dispatch(bw_OnRefreshGraduate);
}

void Orvane_GraduateMgr::EndGraduate(int place) {
  // A second call stops here, so a cycle pays once.
  if (!IsGraduateOpen()) return;
  Orvane_PropConfig reward = GetGraduateReward(place);
  PrefsStore::SetInt(cv_Z4K9GraduateActivityState, 0);
  PrefsStore::SetInt(cv_Z4K9RoundCompCnt, -1);
  SaveRounds(-1, false);
  if (reward.type != fr_None) ResourceMgr::AddPropConfig(reward, "none", fq_Graduate);
  ZEventSystem::Dispatch(bw_OnRefreshGraduate);
}

int Orvane_GraduateMgr::GetGraduateRank() const { return OwnPlace(Orvane_BackendMgr::kGraduates); }

Orvane_PropConfig Orvane_GraduateMgr::GetGraduateReward(int place) const {
  static constexpr std::array<Orvane_PropConfig, 10> kRewards = {{{fr_Coin, 500},
                                                                  {fr_Coin, 300},
                                                                  {fr_Coin, 200},
                                                                  {fr_Prop1, 3},
                                                                  {fr_Prop1, 3},
                                                                  {fr_Prop1, 3},
                                                                  {fr_Prop1, 2},
                                                                  {fr_Prop1, 2},
                                                                  {fr_Prop1, 2},
                                                                  {fr_Prop1, 2}}};
  if (place < 0) place = GetGraduateRank();
  // Places count from 1: the 10th takes the last entry, while 0 (no group) and 11 get fr_None.
  bool paid = place >= 1 && place <= static_cast<int>(kRewards.size());
  return paid ? kRewards[static_cast<size_t>(place) - 1] : Orvane_PropConfig();
}
