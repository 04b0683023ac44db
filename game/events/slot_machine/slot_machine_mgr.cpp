/*
 * Runs the slot machine event on values kept in PrefsStore, from its start through won levels and
 * spins to its end. LevelWon() turns a level into tokens, SpinSlotMachine() takes the cost, picks
 * a row of the spin table and stores the prize, and ClaimSlotStages() turns collected points into
 * awards. EndSlotMachine() closes the event and may exchange leftover tokens for boosters. The
 * stage and spin tables are built once and stay in place, so pointers into them can be handed out.
 */
#include "game/events/slot_machine/slot_machine_mgr.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/random_picks.h"
#include "game/events/event_task.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"

namespace {

constexpr Ticks kLength = std::chrono::days(4);
constexpr int kFirstTokens = 6;
constexpr int kTokensForBooster = 100, kMostBoosters = 3;

int Stage() { return Orvane_SlotMachineMgr::GetSlotStageIndex(); }

void Track(const char* event, const PlatformMgr::Fill& more = {}) {
  DateTime start = PrefsStore::GetTime(cv_Z4K9SlotActStartTime);
  // The start was worked out from the present UTC time, so it is marked as UTC before it becomes
  // Unix seconds.
  start.kind = DateTime::Kind::kUtc;
  PlatformMgr::TrackTA(event, [&](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["which_cycle"] = TimeUtil::ToUnixSeconds(start);
    if (more) more(values);
  });
}

constexpr char kTask[] = "taskCycle_fortuneFavor";
// Stages are stored from 0 and reported from 1.
void TellStage(const char* step) { TellTask(step, kTask, {{"task_process", Stage() + 1}}); }

// Builds the special rows first, then 20 rows with a pair and 10 with three different symbols.
// Plain rows keep the default kind, Collect, so their amount is points.
std::vector<SlotSpinResult> MakeSpinTable() {
  using enum SlotPrizeKind;
  std::vector<SlotSpinResult> rows;
  auto special = [&](SlotPrizeKind symbol, int start, int period, SlotSpinKind kind, int amount) {
    // The 0 is the weight: chance cannot pick this row, only its start and period bring it.
    rows.push_back({{symbol, symbol, symbol}, kind, amount, 0, start, period});
  };
  special(Rose, 5, 10, SlotSpinKind::Collect, 100);
  special(Piggy, 3, 25, SlotSpinKind::Collect, 60);
  special(Diamond, 8, 25, SlotSpinKind::Collect, 20);
  special(Coin, 11, 50, SlotSpinKind::Coin, 20);
  special(Free, 18, 25, SlotSpinKind::Free, 3);

  auto plain = [&](SlotPrizeKind one, SlotPrizeKind two, SlotPrizeKind three, int weight) {
    SlotSpinResult row{.Symbols = {one, two, three}, .Weight = weight};
    // Rose, Rose, Piggy gives 5 + 5 + 3 = 13 points for a bet of 1.
    for (SlotPrizeKind symbol : row.Symbols) row.Amount += Orvane_SlotMachineMgr::GetSlotSymbolPoints(symbol);
    rows.push_back(row);
  };
  constexpr std::array all = {Rose, Piggy, Diamond, Coin, Free};
  for (SlotPrizeKind pair : all) {
    for (SlotPrizeKind other : all) {
      // This relies on Coin and Free being the last two symbols of the enum: the smaller is Coin
      // only when the other is Free. Those two rows stay in the table with weight 0.
      bool worthless = std::min(pair, other) == Coin;  // coins and free spins alone would pay nothing
      if (other != pair) plain(pair, pair, other, worthless ? 0 : 3);
    }
  }
  plain(Rose, Piggy, Diamond, 3);
  plain(Rose, Piggy, Coin, 3);
  plain(Rose, Piggy, Free, 2);
  plain(Rose, Diamond, Coin, 2);
  plain(Rose, Diamond, Free, 2);
  plain(Rose, Coin, Free, 2);
  plain(Piggy, Diamond, Coin, 2);
  plain(Piggy, Diamond, Free, 2);
  plain(Piggy, Coin, Free, 2);
  plain(Diamond, Coin, Free, 2);
  return rows;
}

// The row that is due with the player's nth spin at this bet, else one by chance.
const SlotSpinResult& PickResult(int n) {
  const std::vector<SlotSpinResult>& table = Orvane_SlotMachineMgr::GetSlotSpinTable();
  std::vector<int> weights;
  for (const SlotSpinResult& row : table) {
    // Rose, with start 5 and period 10, is due at spins 5, 15, 25 and so on. Keep a start no
    // greater than its period: with start 30 and period 25 the remainder would already be 0 at
    // spin 5.
    int since = n - row.SpecialStart;
    if (row.IsSpecial() && (row.SpecialPeriod > 0 ? since % row.SpecialPeriod : since) == 0) return row;
    // Special rows that are not due add their 0 too, which keeps the weights in step with the
    // table's indexes.
    weights.push_back(row.Weight);
  }
  return table[static_cast<size_t>(CommonUtil::PickIndex(static_cast<int>(table.size()), &weights))];
}

}  // namespace

// A target counts from the stage before it, not from the start of the track, because
// ClaimSlotStages() takes each reached target off the points.
const std::vector<SlotStageConfig>& Orvane_SlotMachineMgr::GetSlotStages() {
  static const std::vector<SlotStageConfig> stages = {
      {100, {{fr_SlotCoin, 10}}},
      {200, {{fr_PreProp1, 1}}},
      {250, {{fr_PreProp2, 1}}},
      {300, {{fr_Prop2, 1}}},
      {500, {{fr_SlotCoin, 20}, {fr_Prop4, 1}}},
      {300, {{fr_InfinityPreProp1, 900}}},
      {400, {{fr_InfinityLife, 900}}},
      {1000, {{fr_Coin, 100}}},
      {600, {{fr_PreProp1, 1}}},
      {1200, {{fr_SlotCoin, 50}, {fr_Prop1, 1}}},
      {600, {{fr_InfinityPreProp2, 900}}},
      {700, {{fr_InfinityLife, 900}}},
      {1200, {{fr_Coin, 150}}},
      {900, {{fr_Prop3, 1}}},
      {2000, {{fr_SlotCoin, 100}, {fr_Prop2, 1}}},
      {900, {{fr_InfinityPreProp1, 900}}},
      {1000, {{fr_InfinityLife, 1800}}},
      {2000, {{fr_Coin, 200}}},
      {1200, {{fr_PreProp2, 1}}},
      {3000, {{fr_SlotCoin, 200}, {fr_Prop3, 1}}},
      {3000, {{fr_InfinityLife, 1800}}},
      {1300, {{fr_Prop2, 2}}},
      {1400, {{fr_SlotCoin, 50}}},
      {3000, {{fr_Coin, 500}}},
      {6000, {{fr_Prop1, 2}, {fr_Prop2, 2}, {fr_Prop3, 2}, {fr_Prop4, 2}}, true},
      {1600, {{fr_PreProp1, 2}}},
      {1800, {{fr_PreProp2, 2}}},
      {3000, {{fr_InfinityLife, 3600}}},
      {4000, {{fr_SlotCoin, 100}}},
      {10000, {{fr_Coin, 3000}}},
  };
  return stages;
}

const std::vector<SlotSpinResult>& Orvane_SlotMachineMgr::GetSlotSpinTable() {
  static const std::vector<SlotSpinResult> table = MakeSpinTable();
  return table;
}

int Orvane_SlotMachineMgr::GetSlotStageIndex() {
  // Clamped so that a stored value out of range still names a real stage.
  return std::clamp(PrefsStore::GetInt(cv_Z4K9SlotActStage), 0, static_cast<int>(GetSlotStages().size()) - 1);
}

int Orvane_SlotMachineMgr::GetSlotSymbolPoints(SlotPrizeKind symbol) {
  // The order of the enum sets the points: Rose 5, Piggy 3, Diamond 1. Coin would give -1 and Free
  // -3, so both become 0.
  return std::max(0, 5 - 2 * static_cast<int>(symbol));
}

// --- What levels bring -----------------------------------------------------------------------------------------------

EventGain Orvane_SlotMachineMgr::Gain(const WonLevel& level) const {
  if (!GetSlotMachineState()) return {};
  return {GetSlotWinStreakMultiple() * level.worth, q_UI_ICON_COMMON_SLOT_COIN};
}

void Orvane_SlotMachineMgr::LevelWon(const WonLevel& level) {
  // The gain is taken before the streak is raised, so a level pays for the wins before it: the
  // first win in a row pays 1 times its worth, the second 5 times, the third and later ones 10
  // times.
  int gain = Gain(level).count;
  // A level that brings no tokens does not lengthen the streak either.
  if (gain <= 0) return;
  ResourceMgr::AddResource(fr_SlotCoin, gain, "level", fq_SlotActivity);
  // A separate tally of tokens not yet shown on home; SlotEntry flies them in and clears it.
  PrefsStore::Raise(cv_Z4K9SlotActCoinCollect, gain);
  PrefsStore::Raise(cv_Z4K9SlotActWinSteak, 1);
}

void Orvane_SlotMachineMgr::LevelLost() {
  // Only the stored streak is reset. The shown one keeps its value until SlotEntry::Earned(), so
  // the tag can still fade out.
  if (GetSlotMachineState()) ResetSlotWinStreak();
}

int Orvane_SlotMachineMgr::GetSlotWinStreak(int streak) const {
  // Turns a count of wins into an index of SlotWinStreakMultiples: 0 stays 0, 1 stays 1, and 2 or
  // more become 2.
  return std::clamp(streak, 0, static_cast<int>(SlotWinStreakMultiples.size()) - 1);
}

// --- Its time --------------------------------------------------------------------------------------------------------

Ticks Orvane_SlotMachineMgr::GetSlotMachineTimeLeft() const {
  return LeftUntil(cv_Z4K9SlotActEndTime, TimeUtil::GetUtcNow(), kLength + kFlight);
}

void Orvane_SlotMachineMgr::TryStartSlotMachine() {
  DateTime now = TimeUtil::GetUtcNow(), last = PrefsStore::GetTime(cv_Z4K9SlotActStartTime);
  DateTime start = TimeUtil::GetEventWeek(now, DayOfWeek::kMonday);
  // The stored start is the week's start, not the moment of starting, so a machine that has
  // already ended this week is still found and does not start twice.
  bool had = last >= start && last <= now;  // one that lies ahead began under a wrong date
  if (GetSlotMachineState() || had || !TimeUtil::IsOddWeek(start) || now >= start + kLength) return;
  if (!CommonUtil::IsUnlocked("slot_act")) return;

  PrefsStore::SetBool(cv_Z4K9SlotActState, true);
  PrefsStore::SetTime(cv_Z4K9SlotActStartTime, start);
  PrefsStore::SetTime(cv_Z4K9SlotActEndTime, start + kLength);
  // Set, not added to, so the number kept here from an earlier run does not carry over.
  PrefsStore::SetInt(cv_Z4K9SlotActCoin, kFirstTokens);
  ResourceMgr::ClearSlotSpinTimes();
  for (PrefKey fresh : {cv_Z4K9SlotActCollect, cv_Z4K9SlotActWinSteak, cv_Z4K9SlotActStage, cv_Z4K9SlotActClaimCurStage,
                        cv_Z4K9SlotActMultipleIndex, cv_Z4K9SlotActFreeTimes, cv_Z4K9SlotActSpinTimesTotal,
                        cv_Z4K9SlotActUIOpenTimes}) {
    PrefsStore::SetInt(fresh, 0);
  }
  // Reset along with the stored streak, so that home has no old tag to show.
  ResourceMgr::LastSlotWinStreak = 0;
  // Sent only after all values are stored, so whoever reacts reads the new run.
  ZEventSystem::Dispatch(bw_OnSlotActStateChanage);
  Track("start_fortune_favor");
  TellTask("Begin", kTask);
}

SlotExchange Orvane_SlotMachineMgr::EndSlotMachine(bool force) {
  if (!GetSlotMachineState()) return {};
  int tokens = ResourceMgr::GetCount(fr_SlotCoin);
  bool complete = IsSlotTrackComplete();
  // A finished track ends at once, whatever time or tokens are left. Otherwise time must be up,
  // and then tokens hold the end back unless forced; `force` does not cut the time short.
  if (!complete && (GetSlotMachineTimeLeft() > Ticks(0) || (tokens > 0 && !force))) return {};

  // Switched off before anything is paid, so a second call returns at the top and cannot pay
  // again.
  PrefsStore::SetBool(cv_Z4K9SlotActState, false);
  SlotExchange exchange;
  if (complete && tokens > 0) {
    // Rounds up and then caps: 100 tokens give 1 booster, 101 give 2, and 1000 would give 10 but
    // stop at 3.
    exchange = {tokens, std::min(kMostBoosters, (tokens + kTokensForBooster - 1) / kTokensForBooster)};
    ResourceMgr::AddResource(fr_SlotCoin, -tokens, NameOf(bk_tokenConvert), fq_SlotActivity);
    ResourceMgr::AddPropConfig({fr_PreProp1, exchange.Boosters}, NameOf(bi_fortuneFavorConvertRewards),
                               fq_SlotActivity);
  }
  ZEventSystem::Dispatch(bw_OnSlotActStateChanage);
  Track("end_fortune_favor", [](PlatformMgr::Props& values) { values["rank_num"] = Stage() + 1; });
  TellStage("End");
  return exchange;
}

// --- A spin ----------------------------------------------------------------------------------------------------------

SlotSpin Orvane_SlotMachineMgr::SpinSlotMachine(std::vector<Orvane_PropConfig>& awards, bool auto_spin) {
  // A free spin costs nothing but still pays by the current bet.
  int index = GetSlotMultipleIndex(), multiple = SlotMultiples[index], cost = HasSlotFreeTimes() ? 0 : multiple;
  if (cost == 0) {
    PrefsStore::Raise(cv_Z4K9SlotActFreeTimes, -1);
  } else if (!ResourceMgr::AddResource(fr_SlotCoin, -cost, NameOf(bk_spin), fq_SlotActivity)) {
    // The tokens did not suffice: nothing has been counted or stored yet, and the empty result
    // tells the caller so.
    return {};
  } else {
    ZEventSystem::Dispatch(bw_OnSlotCoinCost, {cost});
  }
  PrefsStore::Raise(cv_Z4K9SlotActSpinTimesTotal, 1);
  // Counted before it is read, so the first spin at a bet is number 1. Each bet has its own count,
  // and free spins add to it too.
  ResourceMgr::AddSlotSpinTime(index);
  const SlotSpinResult& result = PickResult(ResourceMgr::GetSlotSpinTimes(index));

  int stage = Stage();
  if (result.Kind == SlotSpinKind::Collect) {
    // 13 points at a bet of 10 add 130.
    PrefsStore::Raise(cv_Z4K9SlotActCollect, result.Amount * multiple);
    ClaimSlotStages(awards);
  } else if (result.Kind == SlotSpinKind::Coin) {  // the counter waits until they have flown there
    ResourceMgr::AddResource(fr_Coin, result.Amount * multiple, NameOf(bi_fortuneFavorSpinRewards), fq_SlotActivity,
                             false, true);
  } else if (result.Kind == SlotSpinKind::Free) {
    // Not multiplied by the bet. The spin itself was already taken off, so landing this on the
    // last free spin goes from 1 to 0 to 3.
    PrefsStore::Raise(cv_Z4K9SlotActFreeTimes, result.Amount);
  }
  Track("spin_fortune_favor", [=](PlatformMgr::Props& values) {
    values["rank_num"] = Stage() + 1;
    values["token_cost"] = cost;
    values["token_num"] = ResourceMgr::GetCount(fr_SlotCoin);
    values["is_auto_spin"] = auto_spin;
  });
  // Sent once even if the spin passed several stages. Completing the last stage leaves the index
  // as it is and sends nothing here.
  if (Stage() > stage) TellStage("Process");
  return {&result, multiple};
}

// Past the last stage points go on adding up.
void Orvane_SlotMachineMgr::ClaimSlotStages(std::vector<Orvane_PropConfig>& awards) {
  // One call can pass several stages. With 320 points at the first stage, 100 go to it and 200 to
  // the second; the 20 left are short of the third's 250, and the loop ends.
  while (const SlotStageConfig* stage = GetSlotStage(Stage())) {
    if (PrefsStore::GetInt(cv_Z4K9SlotActCollect) < stage->Target) return;
    if (!PrefsStore::GetBool(cv_Z4K9SlotActClaimCurStage)) {
      // Marked before the awards are given, so a later call for the same stage skips them and only
      // moves on.
      PrefsStore::SetBool(cv_Z4K9SlotActClaimCurStage, true);
      for (const Orvane_PropConfig& award : stage->Awards) {
        ResourceMgr::AddPropConfig(award, NameOf(bi_fortuneFavorStageRewards), fq_SlotActivity);
        if (award.type != fr_SlotCoin) awards.push_back(award);
      }
    }
    // The last stage keeps its mark and its points. IsSlotTrackComplete() depends on that mark,
    // and later calls stop here without paying again.
    if (stage == &GetSlotStages().back()) return;
    // The mark belongs to the present stage, so it has to be cleared when the index moves on, or
    // the next stage's awards would be skipped.
    PrefsStore::SetBool(cv_Z4K9SlotActClaimCurStage, false);
    PrefsStore::Raise(cv_Z4K9SlotActCollect, -stage->Target);
    PrefsStore::SetInt(cv_Z4K9SlotActStage, Stage() + 1);
  }
}

const SlotStageConfig* Orvane_SlotMachineMgr::GetSlotStage(int index) const {
  const std::vector<SlotStageConfig>& stages = GetSlotStages();
  return index >= 0 && index < static_cast<int>(stages.size()) ? &stages[static_cast<size_t>(index)] : nullptr;
}

bool Orvane_SlotMachineMgr::IsSlotTrackComplete() const {
  // Being at the last stage is not enough; its awards must have been claimed as well.
  return !GetSlotStage(Stage() + 1) && PrefsStore::GetBool(cv_Z4K9SlotActClaimCurStage);
}

// --- The bet ---------------------------------------------------------------------------------------------------------

int Orvane_SlotMachineMgr::GetSlotMultipleIndex() const {
  int index = PrefsStore::GetInt(cv_Z4K9SlotActMultipleIndex);
  // Callers index SlotMultiples with this unchecked, so a stored value out of range falls back to
  // the lowest bet.
  return index >= 0 && index < static_cast<int>(SlotMultiples.size()) ? index : 0;
}

void Orvane_SlotMachineMgr::SetSlotMultipleIndex(int index, bool by_player) {
  int old = GetSlotMultipleIndex();
  if (index < 0 || index >= static_cast<int>(SlotMultiples.size()) || index == old) return;
  PrefsStore::SetInt(cv_Z4K9SlotActMultipleIndex, index);
  ZEventSystem::Dispatch(bw_OnSlotActMultipleChange, {old, index, by_player});
}

void Orvane_SlotMachineMgr::CycleSlotMultiple() {
  // A free spin pays by the bet at no cost, so cycling up now would raise its prize for nothing.
  if (HasSlotFreeTimes()) return;
  SetSlotMultipleIndex((GetSlotMultipleIndex() + 1) % static_cast<int>(SlotMultiples.size()), true);
}
