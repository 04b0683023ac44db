/*
 * Carries a group race from its window to its prize, with facts_ naming the saved fields, the
 * group and the event of the particular race. TryStart opens it, Join finds a group, and won
 * levels pass through SetCount into the save, then to the backend. Answers to queries rebuild
 * rank_list_, from which places and prizes are read, and then announce the change. Settle pays and
 * Complete leaves the group; End closes the race once its time is over.
 */
#include "game/events/races/group_race.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/events/event_task.h"
#include "game/state/daily_mgr.h"
#include "game/state/online_params.h"
#include "game/state/save_fields.h"

using namespace HaldorDefine;

namespace {

constexpr double kQuerySeconds = 30;
constexpr int kFewWins = 3;

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }
engine::TaskHost& Tasks() { return PersistentTaskHost::GetInstance().tasks; }

}  // namespace

// --- When it runs ----------------------------------------------------------------------------------------------------

bool GroupRace::HasGroup() const { return !Backend().GroupId(facts_.group).empty(); }

bool GroupRace::CanJoin() const {
  // Whoever has a group may always go back to it while the race is open. Newcomers must come
  // before the closing time: with an end at 12:00 and two hours of closing, before 10:00.
  return IsOpen() && (HasGroup() || TimeUtil::GetUtcNow() < PrefsStore::GetTime(facts_.end) - facts_.closing);
}

Ticks GroupRace::GetTimeLeft() const {
  return IsOpen() ? PrefsStore::GetTime(facts_.end) - TimeUtil::GetUtcNow() : Ticks(0);
}

void GroupRace::TryStart() {
  if (IsOpen()) return;
  DateTime now = TimeUtil::GetUtcNow();
  std::optional<Window> window = GetWindow(now);
  if (!window || !CommonUtil::IsUnlocked(facts_.event)) return;
  PrefsStore::SetInt(facts_.state, 1);
  PrefsStore::SetInt(facts_.cycle, 0);
  PrefsStore::SetInt(facts_.cycle_day, 0);
  PrefsStore::SetTime(facts_.start, window->start);
  PrefsStore::SetTime(facts_.end, window->end);
  PrefsStore::SetTime(facts_.time, now);
  // Clears group, wins and claim of the race before. It comes ahead of Started and the event, so
  // that both find a clean start.
  LeaveGroup();
  Started();
  ZEventSystem::Dispatch(facts_.changed);
  PlatformMgr::TrackTA(std::string("start_") + facts_.event,
                       [](PlatformMgr::Props& values) { values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel); });
  ::TellTask("Begin", facts_.task);
}

void GroupRace::End() {
  // Complete calls this whether or not time is up. Before the end nothing happens: the race stays
  // open, and the player can join another group.
  if (!IsEnded()) return;
  PrefsStore::SetInt(facts_.state, 0);
  ZEventSystem::Dispatch(facts_.changed);
  Track("end");
  TellTask("End", true);
}

// --- Who is where ----------------------------------------------------------------------------------------------------

void GroupRace::BuildRankList() {
  if (!HasGroup()) return;
  std::vector<RankField> members = Backend().GetGroupRankData(facts_.group);
  // An empty answer keeps the list as it was.
  if (members.empty()) return;
  auto wins = [this](const RankField& racer) { return racer.Data.*facts_.wins; };
  // Brought into 0 to target before the rivals are moved; the upper bound is applied again below,
  // to what MoveRivals left.
  for (RankField& racer : members) racer.Data.*facts_.wins = std::clamp(wins(racer), 0, GetTarget());
  MoveRivals(members);
  // More wins lead, then the lower tie order, then the user id. The id settles what is still
  // equal, so different users do not share a place.
  auto leads = [&](const RankField& a, const RankField& b) {
    if (wins(a) != wins(b)) return wins(a) > wins(b);
    int64_t first = TieOrder(a), second = TieOrder(b);
    return first != second ? first < second : a.EncryptUserId < b.EncryptUserId;
  };
  rank_list_.clear();
  for (const RankField& racer : members) {
    // The place is the number of racers ahead plus one. The list itself stays in the members'
    // order, so readers must go by Place and not by index.
    auto ahead = std::ranges::count_if(members, [&](const RankField& other) { return leads(other, racer); });
    rank_list_.push_back({racer, static_cast<int>(ahead) + 1, std::min(wins(racer), GetTarget())});
  }
}

std::vector<RaceRankEntry> GroupRace::GetRacers() const {
  std::vector<RaceRankEntry> racers = rank_list_;
  auto lanes = static_cast<size_t>(GetRacerCount());
  if (racers.size() <= lanes) return racers;
  auto me = std::ranges::find_if(racers, [](const RaceRankEntry& racer) { return racer.Member.IsMe; });
  // The player is always among those shown if he is in the list: with 5 lanes and him at index 7,
  // he changes places with index 4.
  if (me != racers.end() && me >= racers.begin() + GetRacerCount()) std::swap(racers[lanes - 1], *me);
  racers.resize(lanes);
  return racers;
}

// 0 means no place: no group, or he is not in the list yet.
int GroupRace::GetRank() const {
  if (!HasGroup()) return 0;
  auto me = std::ranges::find_if(rank_list_, [](const RaceRankEntry& racer) { return racer.Member.IsMe; });
  return me == rank_list_.end() ? 0 : me->Place;
}

bool GroupRace::ArePrizesTaken() const {
  return std::ranges::count_if(rank_list_, [this](const RaceRankEntry& racer) { return IsPrizeWinner(racer); }) >=
         GetPrizePlaces();
}

bool GroupRace::HasUnclaimed() const {
  return !PrefsStore::GetBool(facts_.claimed) && std::ranges::any_of(rank_list_, [this](const RaceRankEntry& racer) {
    return racer.Member.IsMe && IsPrizeWinner(racer);
  });
}

int GroupRace::TakeNewWins() {
  const int now = GetCount();
  // Taking marks the wins as shown: with 3 shown and 5 now it gives 2, and then 0. While the race
  // is closed the mark is left alone. A count that fell gives 0, not a negative number.
  return IsOpen() ? std::max(now - std::exchange(shown_wins_, now), 0) : 0;
}

bool GroupRace::GetWinsLeft(int* wins) const {
  int left = GetTarget() - GetCount();
  // Few means one to three: 8 of 10 gives 2, while 5 of 10 and 10 of 10 give false and 0.
  bool few = IsOpen() && !IsEnded() && left > 0 && left <= kFewWins;
  *wins = few ? left : 0;
  return few;
}

void GroupRace::SaveLocalData() const {
  GameLog::Log("SaveLocalData");
  std::vector<ResourceMgr::RaceLocalData> shown;
  for (const RaceRankEntry& racer : rank_list_) shown.push_back({racer.Member.EncryptUserId, racer.Place, racer.Count});
  ResourceMgr::SaveRaceData(facts_.shown, shown);
}

// --- The backend -----------------------------------------------------------------------------------------------------

engine::Task GroupRace::Join() {
  if (!HasGroup()) co_await join_.Run(JoinGroup());
}

engine::Task GroupRace::JoinGroup() {
  // Set before Profile is built below, as the profile carries this time.
  PrefsStore::SetTime(facts_.time, TimeUtil::GetUtcNow());
  co_await Backend().JoinGroup(
      facts_.group, PrefsStore::GetTime(facts_.start), PrefsStore::GetTime(facts_.end), true, GetGroupLevel(),
      [this] { return IsOpen() && !IsEnded(); }, false, Profile());
  // The wait can end without a group; then no join is counted.
  if (!HasGroup()) co_return;
  Joined();
  OnQueryOver();
  // Raised before Track, which reports this count.
  PrefsStore::Raise(facts_.cycle, 1);
  Track("join", {{"join_count_day", PrefsStore::Raise(facts_.cycle_day, 1)}});
}

void GroupRace::RefreshRank(bool forced) {
  double now = engine::TheClock().Now();
  // A forced query skips the wait but starts it anew for the next ones.
  if (!HasGroup() || (!forced && now < next_query_)) return;
  next_query_ = now + kQuerySeconds;
  // The earlier query is stopped, so an older answer does not arrive after the newer.
  Tasks().Stop(query_);
  query_ = Tasks().Start(QueryRank());
}

engine::Task GroupRace::QueryRank() {
  co_await Backend().QueryGroupMember(facts_.group);
  OnQueryOver();
}

void GroupRace::OnQueryOver() {
  // The list comes first, since listeners to the change read their places from it.
  BuildRankList();
  ZEventSystem::Dispatch(facts_.changed);
}

void GroupRace::Start() {
  Backend().SetGroupProfile(facts_.group, {[this] { return Profile(); }, facts_.wins, false});
  // The field is copied into the task, which so does not need this object at the next reset.
  Orvane_DailyMgr::GetInstance().AddResetTask([day = facts_.cycle_day] { PrefsStore::SetInt(day, 0); }, false, 0, 0, 0);
  // Wins from before this start count as shown, so TakeNewWins does not report them again.
  shown_wins_ = GetCount();
}

DataFields GroupRace::Score() const {
  const std::string field = facts_.field;
  return {IntDataField(field + "Cnt", GetCount()), DataTimeDataField(field + "Time", PrefsStore::GetTime(facts_.time))};
}

DataFields GroupRace::Profile() const { return ResourceMgr::BuildGroupData(Score()); }

void GroupRace::Upload() const {
  if (IsOpen() && HasGroup()) Backend().SaveGroupData(facts_.group, Profile());
}

// --- Won levels ------------------------------------------------------------------------------------------------------

EventGain GroupRace::Gain(const WonLevel&) const { return {IsOpen() && !IsEnded() && HasGroup()}; }

void GroupRace::LevelWon(const WonLevel& level) {
  if (int gain = Gain(level).count) AddWins(gain, false);
}

bool GroupRace::AddWins(int wins, bool ask_now) {
  if (GetCount() >= GetTarget()) return false;
  // Wins beyond the target are dropped: 9 of 10 plus 3 gives 10. The false above tells the caller
  // that nothing was added.
  SetCount(std::min(GetCount() + wins, GetTarget()), ask_now);
  return true;
}

void GroupRace::SetCount(int wins, bool ask_now) {
  // Count and time are saved first because Score reads both back. Without a group they stay local;
  // with one, they are sent before the ranks are asked for.
  PrefsStore::SetInt(facts_.count, wins);
  PrefsStore::SetTime(facts_.time, TimeUtil::GetUtcNow());
  if (!HasGroup()) return;
  Backend().SaveGroupData(facts_.group, Score());
  RefreshRank(ask_now);
}

// --- The end of a race -----------------------------------------------------------------------------------------------

void GroupRace::Settle(bool claim) {
  if (!HasGroup()) return;
  bool over = IsEnded(), won = HasUnclaimed();
  // A prize not yet claimed keeps the race waiting while it runs. Once it is over, the prize is
  // paid even without a claim.
  if (won && !claim && !over) return;
  if (won) {
    // Paid before Complete, which empties the list that the rank comes from.
    Pay(GetReward(GetRank()));
    PrefsStore::SetBool(facts_.claimed, true);
  }
  bool claimed = PrefsStore::GetBool(facts_.claimed);
  // Without a prize he stays in the group until time is up or the prize places are taken.
  if (claimed || over || ArePrizesTaken()) Complete(claimed);
}

void GroupRace::Complete(bool claimed) {
  // Rank and progress are reported before LeaveGroup wipes them. The claim is passed in as a value
  // for the same reason: its saved flag is cleared there too.
  Track("complete", {{"rank_num", GetRank()}});
  TellTask("Process", facts_.place_at_leaving);
  LeaveGroup();
  Completed(claimed);
  ZEventSystem::Dispatch(facts_.changed);
  End();
}

void GroupRace::LeaveGroup() {
  rank_list_.clear();
  Backend().SetGroupId(facts_.group, "");
  GameLog::Log("ClearLocalData");
  PrefsStore::SetString(facts_.shown, "");
  PrefsStore::SetInt(facts_.count, 0);
  shown_wins_ = 0;
  PrefsStore::SetBool(facts_.claimed, false);
}

void GroupRace::Track(const char* what, PlatformMgr::Props details) const {
  details["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
  details["join_count_cycle"] = PrefsStore::GetInt(facts_.cycle);
  // Called last, so a race's own details can replace the common ones.
  AddDetails(details);
  PlatformMgr::TrackTA(std::string(what) + "_" + facts_.event, [&](PlatformMgr::Props& values) { values = details; });
}

void GroupRace::TellTask(const char* step, bool place) const {
  std::map<std::string, int> values{{"task_process", GetProgress()}};
  if (place) values["task_rank"] = GetRank();
  ::TellTask(step, facts_.task, values);
}
