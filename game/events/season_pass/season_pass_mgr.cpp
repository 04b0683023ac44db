/*
 * Keeps the season's state in PrefsStore and moves it from opening to payout. Won levels only
 * raise a count of waiting stars; CreditSeasonStars later turns it into stages and bank points,
 * which Reached reads back. Shown holds the progress the player last saw, and the difference
 * between the two is what is new. Payments are counted by PaidMonths, and LookForPass puts a pass
 * in force for the running month. TryOpenSeason resets all this for a new month, and EndSeason
 * books what is left, pays it and closes the season.
 */
#include "game/events/season_pass/season_pass_mgr.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/ui_mgr.h"
#include "game/events/season_pass/paid_months.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/store.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "game/state/timed_privilege.h"
#include "outside/publisher/publisher.h"

namespace {

// A star is worth 10 points in the bank. kAny keeps sums of stored numbers within an int: 10 *
// 100,000,000 for the stars and 100,000,000 already in the bank make 1.1 billion.
constexpr int kPointsPerStar = 10, kAny = 100'000'000;

SeasonAward Prop(ResKind kind, int count) { return {SeasonAwardKind::Prop, {{kind, count}}}; }
SeasonAward Box(int style, std::vector<Orvane_PropConfig> items) {
  return {SeasonAwardKind::Box, std::move(items), style};
}

// One past the last row: the rows run from 0 to 30, so this is 31. A season at stage 31 has filled
// them all and its stars go to the bank. There is no Target for it, so check against Last() before
// asking.
int Last() { return static_cast<int>(Orvane_SeasonPassMgr::Stages().size()); }
int Target(int stage) { return Orvane_SeasonPassMgr::Stages()[static_cast<size_t>(stage)].Target; }
// Whole units only: 250 points are 2.
int Units(int points) { return points / Orvane_SeasonPassMgr::kBankUnit; }

void TellUserData(const char* name, int value) { publisher::Tell("SetUserData", {{name, std::to_string(value)}}); }

// 0: it begins; 1 to 30: that stage is full; from 100 on: units in the bank; 999: it ended.
void TrackSeasonLevel(int level) {
  PlatformMgr::TrackTA("match_pass", [=](PlatformMgr::Props& values) {
    values["collect_level"] = level;
    values["is_free"] = !Orvane_SeasonPassMgr::GetInstance().HasPass();
  });
  publisher::Tell("onEventOn", {{"event_node", "match_pass"}, {"event_value", std::to_string(level)}});
  TellUserData("c_pass_lv", level);
}

void SetPass(bool owned) {
  PrefsStore::SetBool(cv_Z4K9SeasonPassState, owned);
  TellUserData("c_pass_state", owned);
}

void Store(const SeasonProgress& progress, PrefKey stage, PrefKey stars, PrefKey bank) {
  PrefsStore::SetInt(stage, progress.stage);
  PrefsStore::SetInt(stars, progress.stars);
  PrefsStore::SetInt(bank, progress.bank);
}
void StoreReached(const SeasonProgress& progress) {
  Store(progress, cv_Z4K9SeasonStage, cv_Z4K9SeasonCollect, cv_Z4K9SeasonCollectExtra);
}

// A damaged store may hold anything: at most `most`.
SeasonProgress Read(PrefKey stage, PrefKey stars, PrefKey bank, const SeasonProgress& most) {
  SeasonProgress progress;
  progress.stage = std::clamp(PrefsStore::GetInt(stage), 1, most.stage);
  // A stage that gets its last star gives way to the next at once, so a stored one has at most
  // Target - 1. Past the last row there are no stars, only the bank.
  int room = progress.stage < Last() ? Target(progress.stage) - 1 : 0;
  // Behind `most` in stages, the stars may be anything the stage has room for; in the same stage
  // they may not pass those of `most`. If stage 5 is reached with 2 stars, a shown stage 4 may
  // have up to 4, a shown stage 5 up to 2.
  progress.stars =
      std::clamp(PrefsStore::GetInt(stars), 0, progress.stage < most.stage ? room : std::min(room, most.stars));
  progress.bank = std::clamp(PrefsStore::GetInt(bank), 0, most.bank);
  return progress;
}

}  // namespace

// The index of a row is its stage number, and stored progress and claims refer to it, so moving
// rows changes what a running season has reached. Row 0 needs no stars: a season starts at stage
// 1, which already opens it. Its pass prize is the pass itself, without items.
const std::vector<SeasonStage>& Orvane_SeasonPassMgr::Stages() {
  static const std::vector<SeasonStage> stages = {
      {0, Prop(fr_PreProp1, 1), {}},
      {1, Prop(fr_PreProp2, 1), Prop(fr_InfinityLife, 1800)},
      {2, Prop(fr_InfinityLife, 600), Prop(fr_Prop1, 1)},
      {3, Prop(fr_Prop1, 1), Prop(fr_Prop2, 1)},
      {5, Prop(fr_Coin, 50), Prop(fr_Prop3, 1)},
      {5, Box(1, {{fr_PreProp1, 1}, {fr_PreProp2, 1}}),
       Box(2, {{fr_Coin, 100}, {fr_InfinityPreProp1, 900}, {fr_Prop3, 1}})},
      {5, Prop(fr_PreProp1, 1), Prop(fr_PreProp2, 1)},
      {5, Prop(fr_InfinityPreProp2, 600), Prop(fr_PreProp1, 1)},
      {5, Prop(fr_InfinityLife, 600), Prop(fr_Prop4, 1)},
      {5, Prop(fr_PreProp2, 1), Prop(fr_Prop1, 1)},
      {8, Box(1, {{fr_PreProp2, 1}, {fr_Prop1, 1}}),
       Box(2, {{fr_Coin, 100}, {fr_PreProp1, 1}, {fr_PreProp2, 1}, {fr_InfinityLife, 900}, {fr_Prop1, 1}})},
      {8, Prop(fr_Prop2, 1), Prop(fr_InfinityPreProp1, 1800)},
      {8, Prop(fr_InfinityPreProp1, 600), Prop(fr_Prop2, 1)},
      {8, Prop(fr_PreProp2, 1), Prop(fr_Coin, 200)},
      {8, Prop(fr_Coin, 50), Prop(fr_Prop3, 1)},
      {12, Box(1, {{fr_PreProp1, 1}, {fr_Prop2, 1}}),
       Box(3, {{fr_Coin, 300}, {fr_PreProp1, 1}, {fr_PreProp2, 1}, {fr_Prop1, 1}, {fr_InfinityLife, 1800}})},
      {12, Prop(fr_Prop3, 1), Prop(fr_Prop4, 2)},
      {12, Prop(fr_InfinityLife, 600), Prop(fr_InfinityPreProp2, 900)},
      {12, Prop(fr_PreProp1, 1), Prop(fr_Prop1, 2)},
      {12, Prop(fr_PreProp2, 1), Prop(fr_PreProp1, 2)},
      {12, Box(1, {{fr_PreProp2, 1}, {fr_Prop3, 1}}),
       Box(4, {{fr_Coin, 400}, {fr_PreProp1, 2}, {fr_PreProp2, 2}, {fr_Prop2, 2}, {fr_Prop3, 2}})},
      {12, Prop(fr_InfinityPreProp1, 600), Prop(fr_InfinityPreProp2, 900)},
      {12, Prop(fr_PreProp2, 1), Prop(fr_PreProp1, 2)},
      {12, Prop(fr_Coin, 50), Prop(fr_InfinityPreProp1, 900)},
      {12, Prop(fr_PreProp1, 1), Prop(fr_PreProp2, 2)},
      {15, Box(1, {{fr_PreProp1, 1}, {fr_Prop4, 1}}),
       Box(5, {{fr_Coin, 500}, {fr_InfinityPreProp1, 1800}, {fr_InfinityPreProp2, 1800}, {fr_Prop4, 2}})},
      {15, Prop(fr_InfinityLife, 1800), Prop(fr_PreProp1, 3)},
      {15, Prop(fr_InfinityPreProp2, 1800), Prop(fr_InfinityLife, 1800)},
      {15, Prop(fr_Prop4, 1), Prop(fr_Prop3, 3)},
      {15, Prop(fr_Coin, 100), Prop(fr_PreProp2, 3)},
      {15, Box(1, {{fr_Coin, 100}, {fr_PreProp1, 1}, {fr_PreProp2, 1}, {fr_Prop1, 1}}),
       Box(6, {{fr_Coin, 1000},
               {fr_InfinityPreProp1, 3600},
               {fr_InfinityPreProp2, 3600},
               {fr_Prop1, 3},
               {fr_InfinityLife, 3600}})},
  };
  return stages;
}

// --- Stars -----------------------------------------------------------------------------------------------------------

EventGain Orvane_SeasonPassMgr::Gain(const WonLevel& level) const {
  // A season stays open after its time until EndSeason closes it; levels won in between bring
  // nothing.
  if (!IsSeasonOpen() || !HasSeasonTimeLeft()) return {};
  return {level.worth, q_UI_COMMON_ICON_SEASON_TICKET, true};
}

void Orvane_SeasonPassMgr::LevelWon(const WonLevel& level) {
  // The stars wait in this count until CreditSeasonStars books them, so home can show them
  // arriving.
  if (int gain = Gain(level).count) PrefsStore::Raise(cv_Z4K9SeasonCollectTmp, gain);
}

SeasonProgress Orvane_SeasonPassMgr::Reached() const {
  return Read(cv_Z4K9SeasonStage, cv_Z4K9SeasonCollect, cv_Z4K9SeasonCollectExtra, {Last(), kAny, kAny});
}

SeasonProgress Orvane_SeasonPassMgr::Shown() const {
  // Reached is the upper limit, so what was shown is never ahead of it and the count of new bank
  // units is never negative.
  return Read(cv_Z4K9SeasonShowStage, cv_Z4K9SeasonShowCollect, cv_Z4K9SeasonShowExtraCollect, Reached());
}

void Orvane_SeasonPassMgr::SetShown(const SeasonProgress& shown) {
  Store(shown, cv_Z4K9SeasonShowStage, cv_Z4K9SeasonShowCollect, cv_Z4K9SeasonShowExtraCollect);
}

// Books the waiting stars, stage by stage. From stage 1 with no stars, 7 of them fill stage 1 (1),
// stage 2 (2) and stage 3 (3), and the last one leaves stage 4 at 1 of 5.
void Orvane_SeasonPassMgr::CreditSeasonStars() {
  if (!IsSeasonOpen()) return;
  int stars = std::clamp(PrefsStore::GetInt(cv_Z4K9SeasonCollectTmp), 0, kAny);
  SeasonProgress now = Reached();
  while (stars > 0 && now.stage < Last()) {
    int taken = std::min(stars, Target(now.stage) - now.stars);
    stars -= taken;
    now.stars += taken;
    if (now.stars < Target(now.stage)) break;
    TrackSeasonLevel(now.stage);
    now = {now.stage + 1, 0, now.bank};
  }
  // Stars are left over only if the last row is full. With 80 points in the bank, 3 stars make
  // 110, which is reported as level 101.
  if (now.stage >= Last()) {
    now.bank += kPointsPerStar * stars;
    TrackSeasonLevel(100 + Units(now.bank));
  }
  StoreReached(now);
  // Back to 0, so that another call, from home or from EndSeason, does not book the same stars
  // again.
  PrefsStore::SetInt(cv_Z4K9SeasonCollectTmp, 0);
}

// The difference of whole units, not of points: from 190 shown to 250 reached is 2 - 1 = 1.
int Orvane_SeasonPassMgr::GetSeasonNewBankUnits() const { return Units(Reached().bank) - Units(Shown().bank); }

float Orvane_SeasonPassMgr::GetSeasonProgress() const {
  SeasonProgress now = Reached();
  // The ring stays full until SetShown has caught up, whatever the next stage has so far.
  if (Shown().stage < now.stage || GetSeasonNewBankUnits() > 0) return 1;
  bool done = now.stage >= Last();
  return done ? static_cast<float>(now.bank % kBankUnit) / kBankUnit
              : static_cast<float>(now.stars) / static_cast<float>(Target(now.stage));
}

// --- Prizes ----------------------------------------------------------------------------------------------------------

bool Orvane_SeasonPassMgr::CanClaim(int stage, bool free) const {
  // Reached().stage is the one being filled, so only those before it count. As it is at most
  // Last(), a stage that passes here is also a valid index into Stages().
  bool reached = IsSeasonOpen() && stage >= 0 && stage < Reached().stage;
  return reached && (free || HasPass()) && !ResourceMgr::IsSeasonRewardClaimed(stage, free);
}

int Orvane_SeasonPassMgr::CountSeasonUnclaimed() const {
  int count = 0;
  for (int stage = 0; stage < Last(); ++stage) count += CanClaim(stage, true) + CanClaim(stage, false);
  return count;
}

bool Orvane_SeasonPassMgr::ClaimSeasonAward(int stage, bool free) {
  if (!CanClaim(stage, free)) return false;
  // Marked before the prizes are added, so a second claim finds nothing. The event comes last,
  // when listeners can read the new state.
  ResourceMgr::SetSeasonRewardClaimed(stage, free);
  ResourceMgr::AddPrizes(Stages()[static_cast<size_t>(stage)].Award(free).Items, bi_PassRewards, fq_Season);
  ZEventSystem::Dispatch(bw_OnRefreshSeason);
  return true;
}

// --- The pass --------------------------------------------------------------------------------------------------------

void Orvane_SeasonPassMgr::Start() {
  // Has to come before the sale is set up: on its first run it writes the number of paid passes,
  // and would overwrite a payment already counted by PassPaid.
  PaidMonths::Start();
  PlatformMgr::Sell(fp_SeasonPass, {[](PayScene) { return PlatformMgr::Sale{}; }, [this] { PassPaid(); }});
}

bool Orvane_SeasonPassMgr::IsPassOnOffer() const {
  return UIMgr::GetInstance().GetCtrl(dz_BuyPass) && IsSeasonOpen() && HasSeasonTimeLeft() && !HasPass();
}

void Orvane_SeasonPassMgr::PassPaid() {
  // Counted before the checks, so a payment is kept even if no season can use it now. LookForPass
  // finds it when TryOpenSeason opens the next one.
  PaidMonths::Pay();
  if (!IsSeasonOpen() || !HasSeasonTimeLeft() || HasPass()) return;
  LookForPass();
  for (ZEventType event : {bw_OnBuySeasonPass, bw_OnRefreshSeason, bw_OnRefreshMain}) ZEventSystem::Dispatch(event);
}

void Orvane_SeasonPassMgr::LookForPass() {
  const DateTime end = PrefsStore::GetTime(cv_Z4K9SeasonEndTime);
  // Has comes first because it also notes that the month was seen today, which must happen with a
  // pass in force too. HasPass then keeps the rest from running twice.
  if (!PaidMonths::Has(end, TimeUtil::GetLocalNow()) || HasPass()) return;
  SetPass(true);
  Orvane_LifePrivilege::GetInstance().SetEndTime(end);
  Orvane_GoldPortraitPrivilege::GetInstance().SetEndTime(end);
  Orvane_AdsPrivilege::GetInstance().SetEndTime(end);
  // Row 0 has no items to pay; without this mark it would count as a prize that waits.
  ResourceMgr::SetSeasonRewardClaimed(0, false);  // the pass itself
}

// --- A season's beginning and end ------------------------------------------------------------------------------------

// A month that has not begun is over: the date was wrong. Who flies west on the first of one is back in the last.
Ticks Orvane_SeasonPassMgr::GetSeasonTimeLeft() const {
  const DateTime now = TimeUtil::GetLocalNow(), end = PrefsStore::GetTime(cv_Z4K9SeasonEndTime);
  // The end is midnight after the last day, so the month has to be taken from the day before: an
  // end on April 1 gives March 31, and so March 1 as the beginning.
  const DateTime last_day = end - std::chrono::days(1);
  const bool ahead = now < end && now + kFlight < DateTime::Of(last_day.Year(), last_day.Month(), 1);
  // Negative once the end has passed; HasSeasonTimeLeft treats that like 0.
  return ahead ? Ticks(0) : end - now;
}

void Orvane_SeasonPassMgr::TryOpenSeason() {
  if (IsSeasonOpen() || !CommonUtil::IsUnlocked("match_pass")) return;
  DateTime today = TimeUtil::GetLocalNow();
  DateTime month = DateTime::Of(today.Year(), today.Month(), 1);
  // The first of the next month: March 1 and 31 days give April 1.
  DateTime end = month + std::chrono::days(TimeUtil::GetDaysInMonth(today.Year(), today.Month()));
  bool same = PrefsStore::GetTime(cv_Z4K9SeasonEndTime) == end;  // it ended too early, by a wrong date: it goes on
  PrefsStore::SetInt(cv_Z4K9SeasonState, 1);
  if (!same) {
    PrefsStore::SetTime(cv_Z4K9SeasonEndTime, end);
    PrefsStore::SetBool(cv_Z4K9SeasonPopState, false);
    PrefsStore::SetInt(cv_Z4K9SeasonCollectTmp, 0);
    ResourceMgr::ResetSeasonClaims();
    StoreReached({});
    SetShown({});
    // The old pass must be gone and the new end stored before LookForPass. It reads that end, and
    // would stop at once if HasPass were still true.
    SetPass(false);
  }
  LookForPass();
  ZEventSystem::Dispatch(bw_OnRefreshSeason);
  // After LookForPass, because the report says whether the player has the pass, and one paid
  // earlier may just have come into force.
  if (!same) TrackSeasonLevel(0);
}

// Closes a season whose time is up and returns what was paid for it. The list is empty if none is
// open or time is left, but it can also be empty after a season has closed.
std::vector<Orvane_PropConfig> Orvane_SeasonPassMgr::EndSeason() {
  std::vector<Orvane_PropConfig> awards;
  // While the season runs, this keeps the record of the month up to date and finds a pass that has
  // become free.
  if (IsSeasonOpen() && HasSeasonTimeLeft()) LookForPass();
  if (!IsSeasonOpen() || HasSeasonTimeLeft()) return awards;
  // Stars not booked yet may still open stages, so they come before the claims are looked through.
  CreditSeasonStars();
  for (int stage = 0; stage < Last(); ++stage) {
    for (bool free : {true, false}) {
      if (!CanClaim(stage, free)) continue;
      ResourceMgr::SetSeasonRewardClaimed(stage, free);
      const auto& items = Stages()[static_cast<size_t>(stage)].Award(free).Items;
      awards.insert(awards.end(), items.begin(), items.end());
    }
  }
  SeasonProgress now = Reached();
  // A coin for each point, in whole units and up to the limit: 250 points pay 200 coins, 12,340
  // pay 10,000. Without the pass the bank pays nothing.
  if (int coins = std::min(Units(now.bank) * kBankUnit, kBankLimit); HasPass() && coins > 0) {
    awards.push_back({fr_Coin, coins});
    // TryOpenSeason may continue this same month with its progress kept. Only the part of a unit
    // stays, so the coins are not paid again.
    now.bank %= kBankUnit;
    StoreReached(now);
  }
  CommonUtil::MergeRewards(awards);
  std::sort(awards.begin(), awards.end(), [](const auto& a, const auto& b) { return a.type < b.type; });
  // Not earlier: CreditSeasonStars and CanClaim do nothing once the season is closed.
  PrefsStore::SetInt(cv_Z4K9SeasonState, 0);
  ResourceMgr::AddPrizes(awards, bi_PassRewards, fq_Season);
  ZEventSystem::Dispatch(bw_OnRefreshSeason);
  TrackSeasonLevel(999);
  return awards;
}
