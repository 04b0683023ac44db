/*
 * Runs the weekend's sale from state kept in PrefsStore: whether it is open, when it ends, which
 * pack it has and how often each was bought. CheckExpire drives it, trying to end an open weekend
 * or to start one. Start registers both packs with the store, and each change sends
 * bw_OnRefreshWeekEndGift.
 */
#include "game/shop/weekend_gift/weekend_gift_mgr.h"

#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/platform/store.h"
#include "game/state/online_params.h"

namespace {

const Orvane_WeekendGiftPack kFreePack = {
    fp_WeekendGiftFree,
    90,
    {{fr_Coin, 3000}, {fr_Prop1, 1}, {fr_Prop2, 1}, {fr_Prop3, 1}, {fr_Prop4, 1}, {fr_InfinityLife, 3600}}};
const Orvane_WeekendGiftPack kPaidPack = {
    fp_WeekendGift,
    90,
    {{fr_Coin, 5000}, {fr_Prop1, 2}, {fr_Prop2, 2}, {fr_Prop3, 2}, {fr_Prop4, 2}, {fr_InfinityLife, 7200}}};

constexpr Ticks kWeekend = std::chrono::days(3);

// Tells the packs apart by address, not by content: a copy of kFreePack would be counted as the
// paid one. Pass on references or pointers to the two constants.
PrefKey BuyTimesKey(const Orvane_WeekendGiftPack& pack) {
  return &pack == &kFreePack ? cv_Z4K9WeekendGiftFreeBuyTimes : cv_Z4K9WeekendGiftBuyTimes;
}
Ticks TimeLeft() { return LeftUntil(cv_Z4K9WeekendGiftEndTime, TimeUtil::GetLocalNow(), kWeekend + kFlight); }
bool Bought(const Orvane_WeekendGiftPack& pack) { return PrefsStore::GetInt(BuyTimesKey(pack)) > 0; }

int Parameter(std::string_view block, std::string_view name) {
  return GlobalConfigTable::GetInstance().GetConfig(gl_gift, {block, name}).GetInt();
}

}  // namespace

// Coins and Others split the awards between them: kFreePack gives 3000 here and five awards there.
int Orvane_WeekendGiftPack::Coins() const {
  int coins = 0;
  for (const Orvane_PropConfig& award : awards) coins += award.type == fr_Coin ? award.count : 0;
  return coins;
}

std::vector<Orvane_PropConfig> Orvane_WeekendGiftPack::Others() const {
  std::vector<Orvane_PropConfig> others = awards;
  std::erase_if(others, [](const Orvane_PropConfig& award) { return award.type == fr_Coin; });
  return others;
}

void Orvane_WeekendGiftMgr::Start() {
  for (const Orvane_WeekendGiftPack* pack : {&kFreePack, &kPaidPack}) {
    PlatformMgr::Sell(pack->pay, {[pack](PayScene) -> PlatformMgr::Sale {
                                    return {pack->awards, bi_weekendGiftRewards, fq_WeekendGift};
                                  },
                                  [pack] {
                                    // Counted before the event goes out, so listeners that ask
                                    // GetWeekendGiftPack already get null.
                                    PrefKey times = BuyTimesKey(*pack);
                                    PrefsStore::SetInt(times, PrefsStore::GetInt(times) + 1);
                                    ZEventSystem::Dispatch(bw_OnRefreshWeekEndGift);
                                  }});
  }
}

const Orvane_WeekendGiftPack& Orvane_WeekendGiftMgr::CurrentPack() const {
  return PrefsStore::GetInt(cv_Z4K9WeekendGiftType) <= 0 ? kFreePack : kPaidPack;
}

const Orvane_WeekendGiftPack* Orvane_WeekendGiftMgr::GetWeekendGiftPack() const {
  return IsWeekendGiftActive() && !Bought(CurrentPack()) ? &CurrentPack() : nullptr;
}

void Orvane_WeekendGiftMgr::ShowWeekendGiftTimeLeft(engine::Text& text) const {
  CommonUtil::ShowCountdown(&text, std::chrono::duration<double>(TimeLeft()).count());
}

void Orvane_WeekendGiftMgr::CheckExpire() { IsWeekendGiftActive() ? TryEndWeekendGift() : TryStartWeekendGift(); }

const Orvane_WeekendGiftPack* Orvane_WeekendGiftMgr::SelectWeekendGiftPack(bool check) const {
  if (PrefsStore::GetFloat(cv_Z4K9TotalPay) > 0) {
    std::chrono::duration<double, std::chrono::days::period> since =
        TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9PayTime);
    // Fractions of a day count: with a parameter of 3, two and a half days are too few. A payment
    // time that lies ahead of the clock gives a negative span and passes as rested.
    bool rested = since.count() < 0 || since.count() >= Parameter("weekend_gift", "time_after_last_buy");
    // Without check the kind alone is returned, so the result is not null; with it, null means
    // that nothing is due.
    return !check || (rested && !Bought(kPaidPack)) ? &kPaidPack : nullptr;
  }
  bool known = CommonUtil::IsUnlocked("weekend_gift_free") &&
               PrefsStore::GetInt(cv_Z4K9ActiveDays) >= Parameter("weekend_gift_free", "active_days");
  return !check || (known && !Bought(kFreePack)) ? &kFreePack : nullptr;
}

void Orvane_WeekendGiftMgr::TryStartWeekendGift() {
  DateTime now = TimeUtil::GetLocalNow(), friday = TimeUtil::GetWeekStart(now, DayOfWeek::kFriday);
  if (now < friday) return;
  const Orvane_WeekendGiftPack* pack = SelectWeekendGiftPack(true);
  if (!pack) return;
  PrefsStore::SetInt(cv_Z4K9WeekendGiftState, 1);
  // The end is counted from Friday, not from now: who first comes on Sunday gets just the rest of
  // the weekend.
  PrefsStore::SetTime(cv_Z4K9WeekendGiftEndTime, friday + kWeekend);
  // Stores 1 for the paid pack and 0 for the other. CurrentPack reads this instead of choosing
  // anew, so a first payment on Saturday does not swap the pack on sale.
  PrefsStore::SetInt(cv_Z4K9WeekendGiftType, pack == &kPaidPack);
  ZEventSystem::Dispatch(bw_OnRefreshWeekEndGift);
}

void Orvane_WeekendGiftMgr::TryEndWeekendGift() {
  if (TimeLeft() > Ticks(0)) return;
  // Type and end time stay stored, so CurrentPack still names the pack of the weekend just ended.
  PrefsStore::SetInt(cv_Z4K9WeekendGiftState, 0);
  ZEventSystem::Dispatch(bw_OnRefreshWeekEndGift);
}
