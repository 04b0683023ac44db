/*
 * Runs the sale of the pack on two stored values, a state flag and an end time.
 * CheckDoubleCollectOpen sets both inside a window of the month, and CheckDoubleCollectEnd clears
 * the flag once the time is up. Both dispatch the same refresh event, and only when they change
 * something.
 */
#include "game/events/double_collect/double_collect_mgr.h"

#include "game/core/event_system.h"
#include "game/platform/store.h"

const std::vector<Orvane_PropConfig>& Orvane_DoubleCollectMgr::GiftItems() {
  static const std::vector<Orvane_PropConfig> items = {{fr_InfinityDoubleCollect, 172800},
                                                       {fr_InfinityPreProp1, 86400},
                                                       {fr_InfinityPreProp2, 86400},
                                                       {fr_InfinityLife, 86400}};
  return items;
}

void Orvane_DoubleCollectMgr::Start() {
  PlatformMgr::Sell(fp_DoubleCollect, {[](PayScene) -> PlatformMgr::Sale {
                      return {GiftItems(), bi_doubleKeysOfferRewards, fq_DoubleCollectGift};
                    }});
}

void Orvane_DoubleCollectMgr::CheckDoubleCollectOpen() {
  constexpr struct {
    int first, last;  // days of the month
  } windows[] = {{3, 7}, {23, 27}};
  constexpr std::chrono::hours day_start(8);  // UTC
  // Taking off 8 hours lets a day begin at 08:00 UTC: at 07:59 on the 3rd, today is still the 2nd
  // and no window matches.
  DateTime now = TimeUtil::GetUtcNow(), today = now - day_start;
  if (GetDoubleCollectState() || PrefsStore::GetInt(cv_Z4K9CurLevel) < OpenLevel ||
      GetDoubleCollectTimeLeft() >= Ticks(0)) {
    return;
  }
  for (const auto& [first, last] : windows) {
    if (today.Day() < first || today.Day() > last) continue;
    PrefsStore::SetBool(cv_Z4K9DoubleCollectState, true);
    // For the window 3 to 7 this is the 8th at 08:00 UTC, just when the shifted day leaves the
    // window.
    PrefsStore::SetTime(cv_Z4K9DoubleCollectEndTime,
                        DateTime::Of(today.Year(), today.Month(), last) + std::chrono::days(1) + day_start);
    ZEventSystem::Dispatch(bw_OnRefreshDoubleCollectGift);
  }
}

void Orvane_DoubleCollectMgr::CheckDoubleCollectEnd() {
  if (!GetDoubleCollectState() || !IsDoubleCollectExpired()) return;
  PrefsStore::SetBool(cv_Z4K9DoubleCollectState, false);
  ZEventSystem::Dispatch(bw_OnRefreshDoubleCollectGift);
}
