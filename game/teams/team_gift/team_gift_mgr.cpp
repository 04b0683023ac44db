/*
 * Sells three packs over a weekend and owes the team a gift for each kind bought. Start registers
 * what a purchase brings; its second callback raises the count and stores the debt. CheckExpire
 * closes a weekend that has ended and starts GiveTeam while a debt is open. GiveTeam reads the
 * team's board, sends what is missing and deletes a debt once its gift is seen there. Debts do not
 * depend on the weekend's state, so they are still paid after it has closed.
 */
#include "game/teams/team_gift/team_gift_mgr.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/data/store.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/platform/store.h"
#include "game/shop/gift_packages.h"
#include "game/state/online_params.h"

namespace {

constexpr Ticks kWeekend = std::chrono::days(3);
constexpr double kTryAgain = 60;

// What the team was promised and has not got yet, a value for each gift.
std::string OwedKey(const TeamGiftTier& tier) {
  // The key is built from the gift's own key: if that changes, debts stored under the old one are
  // no longer found.
  return "TeamGift_Owed_" + std::string(Orvane_WelfareTable::GetWelfareKey(tier.Welfare));
}
bool IsOwed(const TeamGiftTier& tier) { return engine::store::Has(OwedKey(tier)); }

// One of a kind is sold a week, and a gift lies on the board for a day.
bool HasTeam(std::string_view gift) {
  const auto& board = Orvane_BackendMgr::Instance().GetTeamMsgList();
  return std::any_of(board.begin(), board.end(), [&](const HaldorDefine::TeamMsg& message) {
    // Only his own messages count, since the same gift from another member does not settle his
    // debt.
    return message.IsMe && message.MsgType == HaldorDefine::TeamMsgType::Welfare && message.MsgParam.WelfareId == gift;
  });
}

}  // namespace

const std::vector<TeamGiftTier>& Orvane_TeamGiftMgr::Tiers() {
  // Adds to the given items what all packs share: props of each of four kinds and seconds for each
  // of two boosters. The second pack thus holds seven items: 10000 coins, four kinds of props at 2
  // each, and two boosters of 43200 seconds, or 12 hours.
  auto tier = [](ProductId product, PrefKey count, WelfareKind gift, std::vector<Orvane_PropConfig> items, int props,
                 int seconds) {
    for (ResKind prop : {fr_Prop2, fr_Prop1, fr_Prop3, fr_Prop4}) items.push_back({prop, props});
    for (ResKind booster : {fr_InfinityPreProp1, fr_InfinityPreProp2}) items.push_back({booster, seconds});
    return TeamGiftTier{product, 1, count, items, gift};
  };
  static const std::vector<TeamGiftTier> tiers = {
      tier(fp_TeamGift1, cv_Z4K9TeamGift1BuyCount, wf_TeamGift1, {{fr_Coin, 25000}, {fr_InfinityLife, 21600}}, 4,
           86400),
      tier(fp_TeamGift2, cv_Z4K9TeamGift2BuyCount, wf_TeamGift2, {{fr_Coin, 10000}}, 2, 43200),
      tier(fp_TeamGift3, cv_Z4K9TeamGift3BuyCount, wf_TeamGift3, {{fr_Coin, 5000}}, 1, 3600),
  };
  return tiers;
}

void Orvane_TeamGiftMgr::Start() {
  for (const TeamGiftTier& tier : Tiers()) {
    // The callbacks keep a reference to the tier, which holds because Tiers() returns a static
    // list that nobody can change.
    PlatformMgr::Sell(tier.Product, {[&tier](PayScene) -> PlatformMgr::Sale {
                                       return {tier.Items, bi_teamOfferRewards, fq_TeamGift};
                                     },
                                     [&tier] {
                                       PrefsStore::SetInt(tier.BuyCountKey, PrefsStore::GetInt(tier.BuyCountKey) + 1);
                                       // The debt is a mark and not a count: setting it twice
                                       // still means one gift.
                                       engine::store::SetInt(OwedKey(tier), 1);
                                       ZEventSystem::Dispatch(bw_OnRefreshTeamGift);
                                     }});
  }
}

void Orvane_TeamGiftMgr::CheckExpire() {
  if (IsTeamGiftEnded()) {
    PrefsStore::SetInt(cv_Z4K9TeamGiftActivityState, 0);
    ZEventSystem::Dispatch(bw_OnRefreshTeamGift);
  }
  const double now = engine::TheClock().Now();
  // One GiveTeam runs at a time, and tries begin at least kTryAgain apart: after one at 100 the
  // next comes at 160 or later.
  if (giving_.Running() || now < next_try_ || !std::ranges::any_of(Tiers(), IsOwed)) return;
  // Asked before next_try_ is set, so a missing login does not use up the wait.
  if (!Orvane_BackendMgr::Instance().HasLogin()) return;
  next_try_ = now + kTryAgain;
  giving_.Run(GiveTeam());
}

// A gift whose answer was lost may lie on the board already: nothing is sent before that was read.
engine::Task Orvane_TeamGiftMgr::GiveTeam() {
  auto& backend = Orvane_BackendMgr::Instance();
  if (!backend.TeamId().empty()) {
    co_await backend.QueryTeamMsg(false, false);
    // The team is looked up again, as he may have lost it during the wait. If the board could not
    // be read, the debts stay for the next try.
    if (!backend.TeamId().empty() && !backend.HasReadBoard()) co_return;
  }
  for (const TeamGiftTier& tier : Tiers()) {
    if (!IsOwed(tier)) continue;
    const std::string gift(Orvane_WelfareTable::GetWelfareKey(tier.Welfare));
    if (!backend.TeamId().empty() && !HasTeam(gift)) co_await backend.SendTeamWelfare(gift, false);
    // HasTeam is asked a second time because only a gift seen on the board counts as given; one
    // that failed stays owed. Without a team there is nobody to give to, and the debt is dropped.
    if (backend.TeamId().empty() || HasTeam(gift)) engine::store::Delete(OwedKey(tier));
  }
}

bool Orvane_TeamGiftMgr::IsAllTeamGiftBought() const { return std::ranges::all_of(Tiers(), &TeamGiftTier::IsBought); }

Ticks Orvane_TeamGiftMgr::GetTeamGiftTimeLeft() const {
  // Falls below zero once the end has passed.
  return PrefsStore::GetTime(cv_Z4K9TeamGiftActivityEndTime) - TimeUtil::GetUtcNow();
}

void Orvane_TeamGiftMgr::TryStartTeamGift() {
  const DateTime now = TimeUtil::GetUtcNow(), start = TimeUtil::GetEventWeek(now, DayOfWeek::kFriday);
  // An open weekend is left alone, or its counts would be reset and packs already bought would be
  // on sale again.
  if (IsTeamGiftOpen() || now < start || !CommonUtil::IsUnlocked("team_gift")) return;
  PrefsStore::SetInt(cv_Z4K9TeamGiftActivityState, 1);
  PrefsStore::SetTime(cv_Z4K9TeamGiftActivityStartTime, start);
  PrefsStore::SetTime(cv_Z4K9TeamGiftActivityEndTime, start + kWeekend);
  // Cleared before the event goes out, so that whoever hears it finds all packs unsold.
  for (const TeamGiftTier& tier : Tiers()) PrefsStore::SetInt(tier.BuyCountKey, 0);
  ZEventSystem::Dispatch(bw_OnRefreshTeamGift);
}
