/*
 * Keeps the weekend's ladder in the stored preferences: TryOpenWinStreak resets it, each won level
 * raises the step, and a lost one puts it back to zero. Before that reset the highest step is
 * saved, so that boxes won earlier in the weekend can still be claimed. ClaimWinStreakBoxes has to
 * run before RefreshWinStreak can close the weekend, because an owed box keeps it open. Closing
 * also picks the ladder for the next weekend. The stages and the limit of the step depend on the
 * ladder's number, so that number changes last.
 */
#include "game/events/win_streak/win_streak_mgr.h"

#include <algorithm>

#include "engine/data/store.h"
#include "game/core/event_system.h"
#include "game/events/event_task.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"

namespace {

constexpr Ticks kWeekend = std::chrono::days(3);
constexpr int kLadders = 3, kGoodRun = 5;  // boxes that keep a player on his ladder

// One row for all three ladders; stages is indexed by the ladder's number. The rows must rise in
// every column, as the last one is taken for the top.
struct Box {
  std::array<int, kLadders> stages;
  Orvane_SpriteName icon;
  std::vector<Orvane_PropConfig> rewards;
  int most_coins = 0;  // on the longest ladder, where they are more
};

std::vector<WinStreakLadderRow> MakeLadder(size_t number) {
  const Box boxes[] = {
      {{2, 2, 2}, q_ICON_WIN_STREAK_BOX_1, {{fr_InfinityLife, 1200}, {fr_PreProp1, 1}}},
      {{5, 5, 5}, q_ICON_WIN_STREAK_BOX_2, {{fr_Coin, 30}, {fr_PreProp1, 1}, {fr_PreProp2, 1}}},
      {{8, 8, 8}, q_ICON_WIN_STREAK_BOX_3, {{fr_Coin, 30}, {fr_Prop1, 1}, {fr_PreProp1, 1}}},
      {{11, 12, 12}, q_ICON_WIN_STREAK_BOX_4, {{fr_Coin, 30}, {fr_Prop2, 1}, {fr_PreProp1, 1}, {fr_PreProp2, 1}}},
      {{14, 16, 18}, q_ICON_WIN_STREAK_BOX_5, {{fr_Coin, 50}, {fr_Prop2, 1}, {fr_Prop3, 1}, {fr_PreProp2, 1}}},
      {{17, 21, 25}, q_ICON_WIN_STREAK_BOX_1, {{fr_Coin, 50}, {fr_Prop1, 1}, {fr_Prop2, 1}, {fr_PreProp1, 2}}},
      {{20, 27, 35}, q_ICON_WIN_STREAK_BOX_2, {{fr_Coin, 60}, {fr_Prop3, 1}, {fr_PreProp1, 1}, {fr_PreProp2, 1}}, 100},
      {{25, 33, 45}, q_ICON_WIN_STREAK_BOX_3, {{fr_Coin, 80}, {fr_Prop2, 2}, {fr_PreProp2, 3}}, 100},
      {{30, 40, 60}, q_ICON_WIN_STREAK_BOX_4, {{fr_Coin, 80}, {fr_Prop2, 2}, {fr_Prop3, 1}, {fr_PreProp1, 3}}},
      {{40, 50, 80}, q_ICON_WIN_STREAK_BOX_5, {{fr_Coin, 100}, {fr_Prop1, 1}, {fr_Prop3, 2}, {fr_PreProp2, 3}}, 200},
      {{50, 65, 100},
       q_ICON_WIN_STREAK_BOX_1,
       {{fr_Coin, 200}, {fr_Prop1, 2}, {fr_Prop2, 2}, {fr_Prop3, 2}, {fr_PreProp1, 2}, {fr_PreProp2, 2}},
       500},
      {{60, 80, 120}, q_ICON_WIN_STREAK_BOX_2, {{fr_Coin, 500}, {fr_Prop1, 2}, {fr_Prop2, 1}, {fr_PreProp1, 3}}},
      {{70, 100, 140},
       q_ICON_WIN_STREAK_BOX_6,
       {{fr_Coin, 1000}, {fr_Prop1, 5}, {fr_Prop2, 5}, {fr_Prop3, 5}, {fr_PreProp1, 5}, {fr_PreProp2, 5}}},
  };
  std::vector<WinStreakLadderRow> ladder;
  for (const Box& box : boxes) {
    ladder.push_back({box.stages[number], box.icon, box.rewards});
    // Changes the first reward, so a row with most_coins must list its coins first. The box on
    // step 35 of the longest ladder holds 100 coins instead of 60.
    if (number == kLadders - 1 && box.most_coins > 0) ladder.back().Rewards[0].count = box.most_coins;
  }
  return ladder;
}

// The highest step that the player fell from this weekend: the boxes up to there are his.
constexpr char kFallenFrom[] = "WinStreak_FallenFrom";

// The clamp keeps a stored number outside 0 to 2 from reaching past the ladders.
int LadderNumber() { return std::clamp(PrefsStore::GetInt(cv_Z4K9WinStreakConfigIndex), 0, kLadders - 1); }

constexpr char kTask[] = "taskCycle_winStreak";

void TrackWinStreakEnd(int step, bool fail) {
  PlatformMgr::TrackTA("end_win_streak", [=](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["end_type"] = fail ? "fail" : "end";
    values["rank_num"] = step;
  });
  TellTask("End", kTask, {{"task_process", step}});
}

}  // namespace

bool Orvane_WinStreakMgr::IsAtStake() const { return IsWinStreakOpen() && !IsWinStreakEnded() && Step() > 0; }

// --- The ladder ------------------------------------------------------------------------------------------------------

// A damaged number does not lead beyond the ladder.
int Orvane_WinStreakMgr::StepIn(PrefKey key) const {
  return std::clamp(PrefsStore::GetInt(key), 0, GetWinStreakMaxStage());
}

// After a fall from step 12 and a new climb to 3 this is still 12, so the boxes up to 12 stay owed
// until they are claimed.
int Orvane_WinStreakMgr::HighestStep() const {
  return std::max(Step(), static_cast<int>(engine::store::Int(kFallenFrom)));
}

const std::vector<WinStreakLadderRow>& Orvane_WinStreakMgr::GetWinStreakLadder() const {
  // Built once and kept for good, so the references and row pointers handed out stay valid.
  static const std::array ladders = {MakeLadder(0), MakeLadder(1), MakeLadder(2)};
  return ladders[static_cast<size_t>(LadderNumber())];
}

const WinStreakLadderRow* Orvane_WinStreakMgr::FindWinStreakStage(int stage) const {
  const auto& ladder = GetWinStreakLadder();
  auto row = std::ranges::find(ladder, stage, &WinStreakLadderRow::Stage);
  return row == ladder.end() ? nullptr : &*row;
}

// Does not ask whether the player has reached the box; IsOwed does.
bool Orvane_WinStreakMgr::HasUnclaimedBox(int stage) const {
  return FindWinStreakStage(stage) && !ResourceMgr::IsWinStreakClaimed(stage);
}

// --- A weekend begins and ends ---------------------------------------------------------------------------------------

void Orvane_WinStreakMgr::TryOpenWinStreak() {
  if (IsWinStreakOpen()) return;
  DateTime now = TimeUtil::GetUtcNow(), start = TimeUtil::GetEventWeek(now, DayOfWeek::kFriday);
  if (now < start) return;
  // One opening for each start date: a weekend closed early at the top does not open again. The
  // date is recorded only on opening, so a player who unlocks the feature later can still join.
  if (ResourceMgr::HasWinStreakCycle(start.Year(), start.Month(), start.Day())) return;
  if (!CommonUtil::IsUnlocked("win_streak")) return;

  PlatformMgr::TrackTA("join_win_streak",
                       [](PlatformMgr::Props& values) { values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel); });
  TellTask("Begin", kTask);
  PrefsStore::SetInt(cv_Z4K9WinStreakActivityState, 1);
  PrefsStore::SetTime(cv_Z4K9WinStreakActivityStartTime, start);
  PrefsStore::SetTime(cv_Z4K9WinStreakActivityEndTime, start + kWeekend);
  // Everything left from the last weekend goes. An old kFallenFrom would make boxes owed at once,
  // and old claims would hold back the new ones.
  PrefsStore::SetInt(cv_Z4K9WinStreakStage, 0);
  PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, 0);
  engine::store::Delete(kFallenFrom);
  ResourceMgr::LastWinStreakStage = 0;
  ResourceMgr::ClearWinStreakClaims();
  ResourceMgr::AddWinStreakCycle(start.Year(), start.Month(), start.Day());
  ZEventSystem::Dispatch(bw_OnRefreshWinStreak);
}

void Orvane_WinStreakMgr::RefreshWinStreak() {
  // Owed boxes keep the weekend open even past its end, so they can still be paid.
  if (!IsWinStreakOpen() || OwesBoxes()) return;
  if (!IsWinStreakEnded() && Step() < GetWinStreakMaxStage()) return;
  // Reported before the ladder's number changes, because Step() is clamped to the current ladder.
  TrackWinStreakEnd(Step(), false);
  PrefsStore::SetInt(cv_Z4K9WinStreakActivityState, 0);
  AdjustWinStreakConfigIndex();
  ZEventSystem::Dispatch(bw_OnRefreshWinStreak);
}

// Who came to the top gets a longer ladder, who came to few boxes a shorter one.
void Orvane_WinStreakMgr::AdjustWinStreakConfigIndex() {
  // Counts from the step he stands on at the close, not from the highest. On the middle ladder
  // step 16 has passed five boxes and keeps him there, step 15 only four and leads to the shorter
  // one, and step 100 leads to the longest.
  auto boxes = std::ranges::count_if(GetWinStreakLadder(), [this](const auto& row) { return row.Stage <= Step(); });
  int step = Step() == GetWinStreakMaxStage() ? 1 : boxes < kGoodRun ? -1 : 0;
  PrefsStore::SetInt(cv_Z4K9WinStreakConfigIndex, std::clamp(LadderNumber() + step, 0, kLadders - 1));
}

// --- Up and down -----------------------------------------------------------------------------------------------------

void Orvane_WinStreakMgr::LevelWon(const WonLevel&) {
  if (!IsWinStreakOpen() || IsWinStreakEnded()) return;
  // After a fall the step shown last may still be 7. Set to zero before the step rises, it makes
  // the ladder show a climb from the ground instead of a drop from 7 to 1.
  if (Step() == 0) PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, 0);  // nobody needs to see the fall any more
  PrefsStore::SetInt(cv_Z4K9WinStreakStage, std::min(Step() + 1, GetWinStreakMaxStage()));
}

void Orvane_WinStreakMgr::LevelLost() {
  if (IsWinStreakOpen() && !IsWinStreakEnded()) BreakWinStreak();
}

// The step that was shown last stays, so that the ladder can show the fall.
void Orvane_WinStreakMgr::BreakWinStreak() {
  // On the top step a lost level takes nothing away.
  if (Step() == GetWinStreakMaxStage()) return;
  TrackWinStreakEnd(Step(), true);
  // Must come before the reset below, since HighestStep includes the current step.
  engine::store::SetInt(kFallenFrom, HighestStep());
  PrefsStore::SetInt(cv_Z4K9WinStreakStage, 0);
  // This is the number on home, not cv_Z4K9LastWinStreakStage, from which the ladder starts its
  // motion.
  ResourceMgr::LastWinStreakStage = 0;
}

// --- Boxes -----------------------------------------------------------------------------------------------------------

bool Orvane_WinStreakMgr::IsOwed(const WinStreakLadderRow& box) const {
  return box.Stage <= HighestStep() && !ResourceMgr::IsWinStreakClaimed(box.Stage);
}

bool Orvane_WinStreakMgr::OwesBoxes() const {
  return std::ranges::any_of(GetWinStreakLadder(), [this](const auto& box) { return IsOwed(box); });
}

std::vector<Orvane_PropConfig> Orvane_WinStreakMgr::ClaimWinStreakBoxes() {
  std::vector<Orvane_PropConfig> rewards;
  for (const WinStreakLadderRow& row : GetWinStreakLadder()) {
    if (!IsOwed(row)) continue;
    // Once marked, a box is no longer owed, so a second call pays nothing and returns an empty
    // list.
    ResourceMgr::SetWinStreakClaimed(row.Stage);
    ResourceMgr::AddPrizes(row.Rewards, bi_winStreakRewards, fq_WinStreak);
    rewards.insert(rewards.end(), row.Rewards.begin(), row.Rewards.end());
    TellTask("Process", kTask, {{"task_process", row.Stage}});
  }
  // Merged only for the caller to show; each box has been paid on its own above.
  CommonUtil::MergeRewards(rewards);
  return rewards;
}
