/*
 * Runs a chain of packs that are taken strictly in order and starts again each week. State, stage
 * and end time are kept in PrefsStore, so progress outlasts the session. CheckExpire opens a chain
 * or ends it; free packs come in through ClaimFreePack and paid ones through the callbacks that
 * Start registers, and both end in PackTaken, which moves the stage and tells the listeners.
 */
#include "game/shop/endless_treasure/endless_treasure_mgr.h"

#include <algorithm>

#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/product_tables.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/store.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "outside/publisher/publisher.h"

namespace Orvane_EndlessTreasurePackTable {

// The position in this list is the stage that is stored, so inserting or reordering packs changes
// what a saved stage means. Every fourth pack up to stage 19 is paid, each with a product of its
// own. The list is built once and stays, which lets Start keep references into it.
const std::vector<EndlessTreasurePack>& Packs() {
  static const std::vector<EndlessTreasurePack> packs = {
      {fp_None, {{fr_InfinityLife, 900}}},
      {fp_None, {{fr_Coin, 200}}},
      {fp_None, {{fr_PreProp1, 1}, {fr_PreProp2, 1}}},
      {fp_EndlessTreasure1, {{fr_Coin, 2000}, {fr_Prop1, 1}, {fr_Prop2, 1}, {fr_Prop3, 1}, {fr_Prop4, 1}}},
      {fp_None, {{fr_InfinityLife, 1800}, {fr_PreProp1, 1}, {fr_PreProp2, 1}}},
      {fp_None, {{fr_Coin, 500}, {fr_Prop1, 1}, {fr_Prop2, 1}}},
      {fp_None, {{fr_Prop3, 1}, {fr_Prop4, 1}}},
      {fp_EndlessTreasure2, {{fr_Coin, 3000}, {fr_InfinityPreProp1, 1800}, {fr_InfinityPreProp2, 1800}}},
      {fp_None, {{fr_InfinityLife, 3600}, {fr_PreProp1, 2}, {fr_PreProp2, 2}}},
      {fp_None, {{fr_Coin, 800}, {fr_Prop1, 2}}},
      {fp_None, {{fr_Prop2, 2}, {fr_Prop3, 2}}},
      {fp_EndlessTreasure3, {{fr_Coin, 5000}, {fr_InfinityPreProp1, 3600}, {fr_InfinityPreProp2, 3600}, {fr_Prop4, 2}}},
      {fp_None, {{fr_InfinityLife, 7200}, {fr_Coin, 1000}}},
      {fp_None, {{fr_PreProp1, 3}, {fr_PreProp2, 3}}},
      {fp_None, {{fr_Prop1, 3}, {fr_Prop2, 3}, {fr_Prop3, 3}, {fr_Prop4, 3}}},
      {fp_EndlessTreasure4, {{fr_Coin, 10000}, {fr_InfinityPreProp1, 7200}, {fr_InfinityPreProp2, 7200}}},
      {fp_None, {{fr_InfinityLife, 7200}, {fr_Coin, 1500}}},
      {fp_None, {{fr_PreProp1, 4}, {fr_PreProp2, 4}}},
      {fp_None, {{fr_Prop1, 4}, {fr_Prop2, 4}, {fr_Prop3, 4}}},
      {fp_EndlessTreasure5,
       {{fr_Coin, 20000}, {fr_InfinityPreProp1, 7200}, {fr_InfinityPreProp2, 7200}, {fr_Prop4, 4}}},
      {fp_None, {{fr_InfinityLife, 7200}, {fr_PreProp1, 5}, {fr_PreProp2, 5}}},
      {fp_None, {{fr_Prop1, 5}, {fr_Prop3, 5}, {fr_Prop4, 5}, {fr_Prop2, 5}}},
  };
  return packs;
}

// Weeks are counted from the one that holds the first of January.
UIViewId GetEndlessTreasureViewId() {
  DateTime now = TimeUtil::GetLocalNow();
  DateTime first = TimeUtil::GetWeekStart(DateTime::Of(now.Year(), 1, 1), DayOfWeek::kMonday);
  // Whole weeks since that Monday, even ones for the second view. If the first of January is a
  // Wednesday, counting starts two days before it: the third of January is in week 0 and gets
  // dz_EndlessTreasure2, the eighth is in week 1 and gets dz_EndlessTreasure.
  return (now - first) / std::chrono::weeks(1) % 2 ? dz_EndlessTreasure : dz_EndlessTreasure2;
}

}  // namespace Orvane_EndlessTreasurePackTable

using namespace Orvane_EndlessTreasurePackTable;

namespace {

constexpr Ticks kWeek = std::chrono::weeks(1);

Ticks TimeLeft() { return LeftUntil(cv_Z4K9EndlessTreasureEndTime, TimeUtil::GetLocalNow(), kWeek + kFlight); }

void TrackEndlessTreasure(int number, float price) {
  PlatformMgr::TrackTA("endless_treasure", [=](PlatformMgr::Props& values) {
    values["collect_level"] = number;
    values["collect_price"] = price;
  });
  // The publisher gets the number only, not the price.
  publisher::Tell("onEventOn", {{"event_node", "endless_treasure"}, {"event_value", std::to_string(number)}});
}

}  // namespace

void Orvane_EndlessTreasureMgr::Start() {
  for (const EndlessTreasurePack& pack : Packs()) {
    if (pack.Product == fp_None) continue;
    // The goods do not depend on the stage or the week; only the step along the chain does.
    PlatformMgr::Sell(pack.Product, {[&pack](PayScene) -> PlatformMgr::Sale {
                                       return {pack.Items, bi_endlessTresureRewards, fq_EndlessTresure};
                                     },
                                     [this, &pack] {  // one that is paid after its week moves nothing
                                       // Compares addresses, which works because pack refers to an
                                       // element of the static list.
                                       if (HasPacksLeft() && &Packs()[static_cast<size_t>(Stage())] == &pack)
                                         PackTaken();
                                     }});
  }
}

void Orvane_EndlessTreasureMgr::CheckExpire() {
  // One step for each call: a chain that ends here is opened again by a later call at the
  // earliest.
  IsEndlessTreasureOpen() ? EndEndlessTreasureIfExpired() : TryOpenEndlessTreasure();
}

void Orvane_EndlessTreasureMgr::TryOpenEndlessTreasure() {
  if (!CommonUtil::IsUnlocked("endless_treasure")) return;
  // Number 0 stands for the opening itself; packs are reported from 1.
  TrackEndlessTreasure(0, 0);
  PrefsStore::SetInt(cv_Z4K9EndLessTreasureState, 1);
  PrefsStore::SetInt(cv_Z4K9EndlessTreasureStage, 0);
  // Ends with the calendar week, not seven days after opening: a chain opened on a Friday lasts
  // until the coming Monday.
  PrefsStore::SetTime(cv_Z4K9EndlessTreasureEndTime,
                      TimeUtil::GetWeekStart(TimeUtil::GetLocalNow(), DayOfWeek::kMonday) + kWeek);
  PrefsStore::SetBool(cv_Z4K9HasPopEndless, false);
  // Dispatched after all values are stored, so that listeners read the new chain and not the old
  // one.
  ZEventSystem::Dispatch(bw_OnRefreshEndlessTreasure);
}

void Orvane_EndlessTreasureMgr::EndEndlessTreasureIfExpired() {
  if (TimeLeft() > Ticks(0)) return;
  PrefsStore::SetInt(cv_Z4K9EndLessTreasureState, 0);
  ZEventSystem::Dispatch(bw_OnRefreshEndlessTreasure);
}

bool Orvane_EndlessTreasureMgr::HasPacksLeft() const {
  // A stage equal to the number of packs means that all are taken.
  return IsEndlessTreasureOpen() && Stage() >= 0 && Stage() < GetEndlessTreasurePackCount();
}

bool Orvane_EndlessTreasureMgr::ClaimFreePack(int stage) {
  // The caller names the stage it believes to be current, so a second tap on a pack already taken
  // gives nothing.
  if (!HasPacksLeft() || stage != Stage()) return false;
  const EndlessTreasurePack& pack = Packs()[static_cast<size_t>(stage)];
  // A paid pack is refused here; it moves on only through its sale.
  if (pack.Product != fp_None) return false;
  ResourceMgr::AddPrizes(pack.Items, bi_endlessTresureRewards, fq_EndlessTresure);
  PackTaken();
  return true;
}

void Orvane_EndlessTreasureMgr::PackTaken() {
  int stage = Stage();
  if (GetEndlessTreasureViewId() == dz_EndlessTreasure) {  // the other look reports none
    // Reports the pack counted from 1: stage 3 goes out as number 4, with the price of
    // fp_EndlessTreasure1.
    TrackEndlessTreasure(stage + 1, CommonUtil::GetProductPrice(Packs()[static_cast<size_t>(stage)].Product));
  }
  PrefsStore::SetInt(cv_Z4K9EndlessTreasureStage, stage + 1);
  ZEventSystem::Dispatch(bw_OnRefreshEndlessTreasure);
}

void Orvane_EndlessTreasureMgr::ShowEndlessTreasureTimeLeft(engine::Text& text) const {
  CommonUtil::ShowCountdown(&text, std::chrono::duration<double>(TimeLeft()).count());
}
