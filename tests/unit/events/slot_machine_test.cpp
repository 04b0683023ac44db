// When the slot machine runs, what a spin brings, and how it ends.
#include "game/events/slot_machine/slot_machine_mgr.h"

#include <gmock/gmock.h>

#include "game/core/random_picks.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum SlotPrizeKind;

const DateTime kMonday = DateTime::Of(2026, 3, 9, 8);  // of an odd week

class SlotMachine : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"slot_act": {"lv": 22}})", true);
    Set({{cv_Z4K9CurLevel, 22}, {cv_Z4K9Life, 5}});
  }
  void Set(std::vector<std::pair<PrefKey, int>> values) {
    for (auto [key, value] : values) PrefsStore::SetInt(key, value);
  }
  void Start(DateTime now) {
    engine::TheClock().SetUtcTicks(now.ticks);
    slot.TryStartSlotMachine();
  }
  // A spin that is the nth one at this bet.
  SlotSpin Spin(int index, int n) {
    std::vector<int> spins(5);
    spins[index] = n - 1;
    PrefsStore::SaveIntList(cv_Z4K9SlotActSpinTimes, spins);
    Set({{cv_Z4K9SlotActMultipleIndex, index}});
    return slot.SpinSlotMachine(awards, false);
  }
  int Get(PrefKey key) { return PrefsStore::GetInt(key); }

  Orvane_SlotMachineMgr& slot = Orvane_SlotMachineMgr::GetInstance();
  std::vector<Orvane_PropConfig> awards;
};

TEST_F(SlotMachine, RunsOnceInTheFirstDaysOfOddWeeks) {
  // A run lasts four days, from Monday 08:00 UTC until just before Friday 08:00. 16 March falls in
  // an even week, so nothing starts there.
  for (auto [now, runs] : {std::pair{kMonday - std::chrono::seconds(1), false},
                           {kMonday, true},
                           {DateTime::Of(2026, 3, 13, 7, 59, 59), true},
                           {DateTime::Of(2026, 3, 13, 8), false},
                           {DateTime::Of(2026, 3, 16, 8), false},
                           {DateTime::Of(2026, 3, 23, 8), true}}) {
    Set({{cv_Z4K9SlotActState, 0}});
    // The stored start blocks a second run in the same week, so it is removed as well as the
    // state. Further down the state alone is cleared, and the start must be refused.
    PrefsStore::DeleteKey(cv_Z4K9SlotActStartTime);
    Start(now);
    EXPECT_EQ(slot.GetSlotMachineState(), runs) << now.ticks;
  }
  Set({{cv_Z4K9SlotActState, 0}});
  slot.TryStartSlotMachine();
  EXPECT_FALSE(slot.GetSlotMachineState()) << "a second time in one week";

  // The clock still stands on 23 March. A start that lies in the future must not block this week,
  // so the level alone decides in the two tries that follow.
  PrefsStore::SetTime(cv_Z4K9SlotActStartTime, DateTime::Of(2026, 4, 6, 8));  // under a wrong date
  Set({{cv_Z4K9CurLevel, 21}});
  slot.TryStartSlotMachine();
  EXPECT_FALSE(slot.GetSlotMachineState()) << "too new a player";
  Set({{cv_Z4K9CurLevel, 22}});
  slot.TryStartSlotMachine();
  EXPECT_TRUE(slot.GetSlotMachineState());
}

TEST_F(SlotMachine, ANewWeekForgetsTheLastOne) {
  // Leftovers of an earlier run, all set to 3, which a new run must replace. The tokens do not go
  // to zero but to the 6 that each run begins with.
  for (PrefKey old : {cv_Z4K9SlotActCoin, cv_Z4K9SlotActCollect, cv_Z4K9SlotActWinSteak, cv_Z4K9SlotActStage,
                      cv_Z4K9SlotActClaimCurStage, cv_Z4K9SlotActMultipleIndex, cv_Z4K9SlotActFreeTimes}) {
    Set({{old, 3}});
  }
  ResourceMgr::AddSlotSpinTime(4);
  // Neither the zone nor the late start moves the end: five hours into the run, 91 of its 96 hours
  // are left.
  engine::TheClock().SetZoneSeconds(5 * 3600);
  Start(kMonday + std::chrono::hours(5));
  EXPECT_EQ(Get(cv_Z4K9SlotActCoin), 6);
  EXPECT_EQ(slot.GetSlotMachineTimeLeft(), std::chrono::hours(4 * 24 - 5));
  for (PrefKey fresh : {cv_Z4K9SlotActCollect, cv_Z4K9SlotActWinSteak, cv_Z4K9SlotActStage, cv_Z4K9SlotActClaimCurStage,
                        cv_Z4K9SlotActMultipleIndex, cv_Z4K9SlotActFreeTimes}) {
    EXPECT_EQ(Get(fresh), 0) << NameOf(fresh);
  }
  EXPECT_EQ(ResourceMgr::GetSlotSpinTimes(4), 0);
  // With days to go this call does not end the run. The cycle is named by the Unix time of Monday
  // 08:00 UTC, not by the moment of the start.
  slot.EndSlotMachine(true);
  // The week has one name, wherever the player is.
  EXPECT_THAT(Told("onEventOn", {"event", "which_cycle"}), testing::IsSupersetOf({"start_fortune_favor 1773043200"}));
}

TEST_F(SlotMachine, ThreeOfAKindComeByTheNumberOfSpinsAtEachBet) {
  Start(kMonday);
  for (auto [n, symbol] :
       {std::pair{3, Piggy}, {5, Rose}, {8, Diamond}, {11, Coin}, {15, Rose}, {18, Free}, {28, Piggy}, {61, Coin}}) {
    // Refills the tokens and drops free spins, so that what one row wins cannot affect the next.
    Set({{cv_Z4K9SlotActCoin, 50}, {cv_Z4K9SlotActFreeTimes, 0}});
    EXPECT_THAT(Spin(1, n).Result->Symbols, ElementsAre(symbol, symbol, symbol)) << n;
  }
  Set({{cv_Z4K9SlotActCoin, 50}, {cv_Z4K9SlotActFreeTimes, 0}});
  // Two spins at bet 1 make the next one there a sure three of a kind. If the bets shared a count,
  // the first spin at bet 0 would be the third and bring it.
  Spin(1, 2);
  Set({{cv_Z4K9SlotActMultipleIndex, 0}});
  EXPECT_FALSE(slot.SpinSlotMachine(awards, false).Result->IsSpecial()) << "each bet counts for itself";
  PrefsStore::SetString(cv_Z4K9SlotActSpinTimes, "x,,-");
  EXPECT_TRUE(slot.SpinSlotMachine(awards, false).Result) << "a damaged count begins anew";
}

TEST_F(SlotMachine, ChanceFollowsTheWeights) {
  const auto& table = Orvane_SlotMachineMgr::GetSlotSpinTable();
  int weights = 0, points = 0, rows = 0;
  for (const SlotSpinResult& row : table) {
    if (row.IsSpecial()) continue;
    ++rows, weights += row.Weight, points += row.Weight * row.Amount;
    EXPECT_EQ(row.Weight == 0, row.Amount == 0);
  }
  // 30 ordinary rows share a weight of 76 and bring 449 points before the bet, about 5.9 a spin.
  // Changing any weight or amount is likely to show up here.
  EXPECT_THAT((std::array{rows, weights, points}), ElementsAre(30, 76, 449));
}

TEST_F(SlotMachine, CostPrizeAndStagesAreStoredTogether) {
  Start(kMonday);
  Set({{cv_Z4K9SlotActCoin, 50}, {cv_Z4K9Coin, 1000}});
  // The fifth spin at bet 50 brings 100 x 50 = 5000 points. They pay for ten stages and leave 150.
  // The 50 tokens are spent on the bet, and the 80 at the end come from the stages.
  SlotSpin spin = Spin(4, 5);
  EXPECT_EQ(spin.Result->Amount * spin.Multiple, 5000);
  EXPECT_EQ(Get(cv_Z4K9SlotActStage), 10);
  EXPECT_EQ(Get(cv_Z4K9SlotActCollect), 150);
  EXPECT_EQ(Get(cv_Z4K9SlotActCoin), 80);
  EXPECT_EQ(Get(cv_Z4K9Coin), 1100);
  EXPECT_EQ(awards.size(), 9u) << "all but the tokens";

  // The stages were already claimed by the spin itself, so a second claim adds nothing to the
  // list.
  slot.ClaimSlotStages(awards);
  EXPECT_EQ(awards.size(), 9u) << "nothing is paid twice";
  // One token short of the bet: there is no result, and neither the tokens nor the count of five
  // spins changes.
  Set({{cv_Z4K9SlotActMultipleIndex, 4}, {cv_Z4K9SlotActCoin, 49}});
  EXPECT_FALSE(slot.SpinSlotMachine(awards, true).Result);
  EXPECT_EQ(Get(cv_Z4K9SlotActCoin), 49);
  EXPECT_EQ(ResourceMgr::GetSlotSpinTimes(4), 5);
}

TEST_F(SlotMachine, FreeSpinsPayAtTheBetAndKeepIt) {
  Start(kMonday);
  Set({{cv_Z4K9SlotActCoin, 50}, {cv_Z4K9Coin, 0}});
  // The 18th spin brings free spins, whose number is not multiplied by the bet. While any are
  // left, CycleSlotMultiple does nothing, so they cannot be moved to another bet.
  Spin(4, 18);
  EXPECT_EQ(Get(cv_Z4K9SlotActFreeTimes), 3) << "not 150";
  slot.CycleSlotMultiple();
  EXPECT_EQ(slot.GetSlotMultiple(), 50);
  // A free spin costs no tokens but pays at the bet: 20 x 50 = 1000 coins. The tokens stay at 0,
  // and one of the three free spins is used.
  Spin(4, 11);
  EXPECT_EQ(Get(cv_Z4K9Coin), 1000);
  EXPECT_EQ(Get(cv_Z4K9SlotActCoin), 0);
  EXPECT_EQ(Get(cv_Z4K9SlotActFreeTimes), 2);
  Set({{cv_Z4K9SlotActFreeTimes, 0}});
  slot.CycleSlotMultiple();
  EXPECT_EQ(slot.GetSlotMultiple(), 1) << "after the last comes the first";
  // An index outside the five bets counts as the first.
  Set({{cv_Z4K9SlotActMultipleIndex, 77}});
  EXPECT_EQ(slot.GetSlotMultiple(), 1);
}

TEST_F(SlotMachine, AllStagesDoneItEndsAndTokensBecomeBoosters) {
  // Each hundred tokens begun gives one booster, so 100 bring 1 and 101 bring 2, but 1000 bring 3
  // and not 10.
  for (auto [tokens, boosters] : {std::pair{0, 0}, {1, 1}, {100, 1}, {101, 2}, {1000, 3}}) {
    PrefsStore::DeleteKey(cv_Z4K9SlotActStartTime);
    Start(kMonday);
    // The last stage needs more than 9999 points, so the first claim changes nothing. With 12000
    // it is paid once, although it is claimed twice.
    Set({{cv_Z4K9SlotActStage, 29}, {cv_Z4K9SlotActCollect, 9999}, {cv_Z4K9PreProp1, 0}});
    slot.ClaimSlotStages(awards);
    EXPECT_FALSE(slot.IsSlotTrackComplete());
    Set({{cv_Z4K9SlotActCollect, 12000}, {cv_Z4K9SlotActCoin, tokens}});
    slot.ClaimSlotStages(awards);
    slot.ClaimSlotStages(awards);
    EXPECT_THAT(awards, ElementsAre(Orvane_PropConfig{fr_Coin, 3000}));
    // Once the track is complete the run ends at once, with days still to go and without the
    // argument being true.
    SlotExchange exchange = slot.EndSlotMachine(false);
    EXPECT_FALSE(slot.GetSlotMachineState());
    EXPECT_EQ(exchange.Boosters, boosters) << tokens;
    EXPECT_EQ(Get(cv_Z4K9PreProp1), boosters);
    EXPECT_EQ(Get(cv_Z4K9SlotActCoin), 0);
    awards.clear();
  }
}

TEST_F(SlotMachine, AfterItsTimeItWaitsForTheLastTokens) {
  Start(kMonday);
  slot.EndSlotMachine(true);
  EXPECT_TRUE(slot.GetSlotMachineState()) << "it has days to go";
  // Five days lead past Friday's end. With false the run stays open so that the remaining tokens
  // can be played; true closes it.
  Jump(std::chrono::days(5));
  slot.EndSlotMachine(false);
  EXPECT_TRUE(slot.GetSlotMachineState());
  // No boosters come from an unfinished track, although the run began with tokens in hand.
  EXPECT_EQ(slot.EndSlotMachine(true).Boosters, 0);
  EXPECT_FALSE(slot.GetSlotMachineState());
  EXPECT_EQ(Get(cv_Z4K9PreProp1), 0);
}

}  // namespace
