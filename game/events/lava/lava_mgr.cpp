/*
 * Runs the lava event from start to end and keeps its rules. TryStartLava opens a run, stores its
 * end and draws how many players reach each stone; AdvanceLavaStage and FailLava then move it on
 * or close it, and TryEndLava closes it when time is up. The state lies in PrefsStore and
 * ResourceMgr, so a run outlasts the session, and Start repairs its numbers.
 */
#include "game/events/lava/lava_mgr.h"

#include <algorithm>

#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/random_picks.h"
#include "game/events/event_task.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"

namespace {

constexpr Ticks kLength = std::chrono::hours(24), kCooldown = std::chrono::minutes(30);
constexpr char kTask[] = "taskCycle_lava";

int Stage() { return PrefsStore::GetInt(cv_Z4K9LavaActivityStage); }

// The size is compared first, so an empty list never gets to front or back. The counts may stay
// level from stone to stone but not rise.
bool AreSound(const std::vector<int>& members) {
  return members.size() == Orvane_LavaMgr::kStones && members.front() == Orvane_LavaMgr::kPlayers &&
         std::ranges::is_sorted(members, std::greater<>()) && members.back() >= 1 && members.back() <= 15;
}

void TellEnd(int finishers) {
  PlatformMgr::TrackTA("complete_lava", [=](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["lava_stage"] = Stage();
    values["complete_user_count"] = finishers;
  });
  TellTask("End", kTask, {{"task_process", Stage()}});
}

}  // namespace

void Orvane_LavaMgr::Start() {
  if (IsLavaOpen() && !AreSound(ResourceMgr::GetLavaMembers())) GenerateLavaMembers();  // a damaged store
}

// --- What it is like now ---------------------------------------------------------------------------------------------

bool Orvane_LavaMgr::IsLavaUnlocked() const { return CommonUtil::IsUnlocked("lava"); }

// True stands for a run under way, false for one that could be started, and no value for nothing
// to show.
std::optional<bool> Orvane_LavaMgr::GetLavaEntryState() const {
  if (IsLavaOpen()) return true;
  bool rests = GetLavaCooldownLeft() > Ticks(0) || PrefsStore::GetBool(cv_Z4K9LavaActivityHasOpened);
  return IsLavaUnlocked() && !rests ? std::optional(false) : std::nullopt;
}

Ticks Orvane_LavaMgr::GetLavaTimeLeft() const {
  return LeftUntil(cv_Z4K9LavaActivityEndTime, TimeUtil::GetUtcNow(), kLength + kFlight);
}
Ticks Orvane_LavaMgr::GetLavaCooldownLeft() const {
  return LeftUntil(cv_Z4K9LavaActivityCd, TimeUtil::GetUtcNow(), kCooldown);
}
Ticks Orvane_LavaMgr::GetLavaResetTimeLeft() const {
  DateTime now = TimeUtil::GetUtcNow();
  return TimeUtil::GetEventDay(now) + std::chrono::days(1) - now;
}

void Orvane_LavaMgr::ShowLavaTimeLeft(engine::Text& text) const {
  Ticks cooldown = GetLavaCooldownLeft();
  // The cooldown goes before all else, then the run's own time, then what is left of the event
  // day.
  Ticks left = cooldown > Ticks(0) ? cooldown : IsLavaOpen() ? GetLavaTimeLeft() : GetLavaResetTimeLeft();
  CommonUtil::ShowCountdown(&text, std::chrono::duration<double>(left).count());
}

int Orvane_LavaMgr::GetLavaReward() const {
  // At least one finisher is assumed, which rules out a division by zero. The share is rounded up
  // to tens: 10000 among 7 gives 1428 and so 1430.
  int share = kPrize / std::max(1, ResourceMgr::GetLavaMember(kWins));
  return (share + 9) / 10 * 10;
}

// --- A run -----------------------------------------------------------------------------------------------------------

bool Orvane_LavaMgr::TryStartLava() {
  if (IsLavaOpen() || GetLavaCooldownLeft() > Ticks(0)) return false;
  // The old stage and shown stone are reset along with it, or the new run would start in the
  // middle of the lake.
  PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, true);
  PrefsStore::SetTime(cv_Z4K9LavaActivityEndTime, TimeUtil::GetUtcNow() + kLength);
  PrefsStore::SetBool(cv_Z4K9LavaActivityHasOpened, true);
  PrefsStore::SetInt(cv_Z4K9LavaActivityStage, 0);
  ResourceMgr::LastLavaStage = 0;
  GenerateLavaMembers();
  ResourceMgr::ResetLavaShowList();
  int runs = PrefsStore::Raise(cv_Z4K9LavaJoinCount, 1);
  PlatformMgr::TrackTA("join_lava", [=](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["join_count"] = runs;
  });
  TellTask("Begin", kTask);
  return true;
}

// How many get to each stone, from the last one back. Nearly half of those who fail do so at the first jump; two
// neighbours together always lose the same share.
void Orvane_LavaMgr::GenerateLavaMembers() {
  static const std::vector<int> weights = {13, 13, 13, 13, 13, 13, 63, 63, 63, 125, 250, 250, 63, 38, 13};
  // Index 0 stands for one finisher, so 1 to 15 are possible, as AreSound demands. About half of
  // all runs draw 11 or 12.
  std::vector<int> members = {1 + CommonUtil::PickIndex(static_cast<int>(weights.size()), &weights)};
  auto fallers = static_cast<float>(kPlayers - members.front());
  struct Pair {
    float least, most, both;
  };
  for (auto [least, most, both] : {Pair{0.07f, 0.1f, 0.15f}, {0.07f, 0.1f, 0.15f}, {0.15f, 0.2f, 0.25f}}) {
    float share = engine::TheRandom().Float(least, most);
    // With 100 players and 12 finishers 88 fail. A share of 0.08 in a pair of 0.15 adds 7 and then
    // 6, so the counts run 12, 19, 25.
    for (float lost : {share, both - share}) members.push_back(members.back() + static_cast<int>(lost * fallers));
  }
  // The first jump takes what the pairs leave, about 0.45 of the fallers and all that was lost by
  // cutting off fractions.
  members.push_back(kPlayers);
  // Built from the finish back, but read by stone, so the start has to come first.
  std::ranges::reverse(members);
  std::string text;
  for (int count : members) text += (text.empty() ? "" : ", ") + std::to_string(count);
  GameLog::LogFormat("LavaMember {0}", "[" + text + "]");
  ResourceMgr::SaveLavaMembers(members);
}

void Orvane_LavaMgr::AdvanceLavaStage() {
  if (!IsLavaOpen()) return;
  // A stage already at the end is not raised again, yet the run is still closed and paid.
  if (Stage() < kWins && PrefsStore::Raise(cv_Z4K9LavaActivityStage, 1) < kWins) return;
  // Closed before the coins are given, so another call stops at the first line and pays nothing.
  PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, false);
  ResourceMgr::AddResource(fr_Coin, GetLavaReward(), NameOf(bi_lavaRewards), fq_LavaActivity, false, true);
  TellEnd(ResourceMgr::GetLavaMember(kWins));
}

// Who fails after 08:00 UTC fell into his run need not wait.
void Orvane_LavaMgr::FailLava() {
  if (!IsLavaOpen()) return;
  PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, false);
  if (PrefsStore::GetBool(cv_Z4K9LavaActivityHasOpened)) {
    PrefsStore::SetTime(cv_Z4K9LavaActivityCd, TimeUtil::GetUtcNow() + kCooldown);
  }
  // Cleared only after the test above has used it. From then on GetLavaEntryState can offer a new
  // run as soon as the cooldown is over.
  PrefsStore::SetBool(cv_Z4K9LavaActivityHasOpened, false);
  TellEnd(0);
}

bool Orvane_LavaMgr::TryEndLava() {
  if (!IsLavaOpen() || GetLavaTimeLeft() > Ticks(0)) return false;
  // HasOpened stays set and no cooldown begins, so running out of time does not bring a new offer
  // by itself.
  PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, false);
  return true;
}

void Orvane_LavaMgr::CheckExpire() {
  // TryEndLava is true only for the call that closes the run, so repeated checks refresh the entry
  // just once.
  if (TryEndLava()) ZEventSystem::Dispatch(bw_OnRefreshLava);
}
