/*
 * Runs a team event on state kept in PrefsStore and on what the backend said last. TryStart clears
 * the old counters and opens the event, Prepare asks for the user's team data and then for the
 * event's id, and LevelWon stores points and sends them to the player's save. What differs between
 * events comes through facts_: keys, dates and member pointers into the backend. Gain and Ask both
 * rely on GetJoinResult to tell whether points count.
 */
#include "game/teams/team_events/team_event.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/task_runner.h"
#include "game/events/event_task.h"
#include "game/state/online_params.h"

using enum TeamJoinResult;
using HaldorDefine::TeamEventMemberData;

namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

}  // namespace

// --- When it runs ----------------------------------------------------------------------------------------------------

bool TeamEvent::HasId() const { return !(Backend().*facts_.id)().empty(); }

void TeamEvent::TryStart() {
  if (IsOpen() || facts_.other().IsOpen()) return;
  const DateTime now = TimeUtil::GetUtcNow(), start = TimeUtil::GetEventWeek(now, facts_.first_day);
  // The start belongs to the event, the end does not: a start on day 5 with a length of 2 days
  // admits days 5 and 6, but not the first moment of day 7.
  if (now < start || now >= start + facts_.length || !MayStart(start)) return;
  if (!CommonUtil::IsUnlocked(facts_.event)) return;
  const int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  (Backend().*facts_.set_id)("");
  // What the last event left behind goes before the state turns to 1, so that none of it counts in
  // the new one.
  Backend().ClearUserTeamData();
  Backend().DropPoints(facts_.field);
  PrefsStore::SetInt(facts_.state, 1);
  PrefsStore::SetTime(facts_.end, start + facts_.length);
  PrefsStore::SetInt(facts_.total, 0);
  *facts_.last_total = 0;
  PrefsStore::SetInt(facts_.start_level, level);
  Started(start);
  Track("start", {{"level_id", level}});
  TellTask("Begin", facts_.task);
  ZEventSystem::Dispatch(facts_.changed);
}

void TeamEvent::EndUnlessJoined() {
  // One that has ended with both an id and a team stays open, since a prize may wait in it.
  if (IsEnded() && (!HasId() || Backend().TeamId().empty())) EndWithoutPrize();
}

void TeamEvent::Close() {
  PrefsStore::SetInt(facts_.state, 0);
  ZEventSystem::Dispatch(facts_.changed);
}

// --- Who takes part --------------------------------------------------------------------------------------------------

void TeamEvent::Prepare() const {
  if (IsRunning()) RunTask(Ask(), true);
}

engine::Task TeamEvent::Ask() const {
  if (GetJoinResult() != OK) co_await Backend().RefreshUserTeamData(false);
  // Asks GetJoinResult again, as the wait above may have changed it. The id is fetched only for
  // somebody whose points count.
  if (GetJoinResult() == OK && !HasId()) co_await (Backend().*facts_.refresh)(false);
}

TeamJoinResult TeamEvent::QueryRank(bool running) const {
  // With running false the standings can still be asked for after the end.
  if (running && !IsRunning()) return NotOpen;
  if (Backend().TeamId().empty()) return NoTeam;
  const HaldorDefine::UserTeamData* flags = Backend().GetUserTeamData();
  return flags ? ResultOf(*flags) : Unknown;
}

TeamJoinResult TeamEvent::GetJoinResult() const {
  const TeamJoinResult result = QueryRank();
  // QueryRank gives OK only after it has found user data, which is why the pointer may be followed
  // here.
  return result == OK && IsBarred(*Backend().GetUserTeamData()) ? Ban : result;
}

const TeamEventMemberData* TeamEvent::Me() const {
  const int place = GetMemberPlace();
  // Places count from 1, so place 3 is element 2. The pointer leads into the list of GetMembers
  // and is good only as long as that list stays unchanged.
  return place > 0 ? &(*GetMembers())[static_cast<size_t>(place) - 1] : nullptr;
}

int TeamEvent::GetMemberPlace() const {
  const auto* members = GetMembers();
  const std::string id = Backend().UserIdMD5();
  // Without an id of his own he must not be matched with a member whose id is empty too.
  if (!members || id.empty()) return 0;
  auto me = std::ranges::find(*members, id, &TeamEventMemberData::userIdMd5);
  return me == members->end() ? 0 : static_cast<int>(me - members->begin()) + 1;
}

// --- Won levels ------------------------------------------------------------------------------------------------------

EventGain TeamEvent::Gain(const WonLevel& level) const {
  if (GetJoinResult() != OK) return {};
  return {level.worth, facts_.icon};
}

void TeamEvent::LevelWon(const WonLevel& level) {
  const int gain = Gain(level).count;
  if (gain <= 0) return;
  // The points are raised on the device before the request goes out, so that Upload can send them
  // again if it is lost.
  Backend().SaveDataWithCallback({HaldorDefine::IntDataField(facts_.field, PrefsStore::Raise(facts_.points, gain))});
  PrefsStore::Raise(facts_.total, gain);
  if (!HasId()) Prepare();  // the answer was lost when the level began, and this may be the last one
}

// Points that did not arrive count only in the event in which they were won.
void TeamEvent::Upload() const {
  const int count = PrefsStore::GetInt(facts_.points);
  if (!IsRunning()) return Backend().DropPoints(facts_.field);
  if (count > 0) Backend().SaveDataWithCallback({HaldorDefine::IntDataField(facts_.field, count)});
  // A total above 0 shows that he took part, so a missing id is asked for once more.
  if (PrefsStore::GetInt(facts_.total) > 0 && !HasId()) Prepare();
}

// --- What others hear, and the prizes --------------------------------------------------------------------------------

int TeamEvent::GetLevelsPassed() const {
  // Begun at level 40 and now at 47 gives 7.
  return PrefsStore::GetInt(cv_Z4K9CurLevel) - PrefsStore::GetInt(facts_.start_level);
}

void TeamEvent::Track(const char* what, PlatformMgr::Props details) const {
  PlatformMgr::TrackTA(std::string(what) + "_" + facts_.event, [&](PlatformMgr::Props& values) { values = details; });
}
