/*
 * Turns what the player buys and how long he plays into named events for the publisher. Each event
 * takes one path: a Track method decides whether it is due (every time, once, or once a day), then
 * Send looks up its token, and a name without one goes no further. Purchases are reported when
 * TrackPurchase is called, play time from OnTick, which compares the counters with those of its
 * last look, kept in total_ and today_. Init sets these two and so has to come before the first
 * tick.
 */
#include "game/platform/analytics_tracker.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "game/core/asset_cipher.h"
#include "game/core/format.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/play_time.h"
#include "outside/publisher/publisher.h"

namespace {

// False for a name that the service does not know.
bool Send(const char* log, const std::string& name) {
  // The caller's log text takes the name at {0} and the token at {1}. The token is fetched first,
  // so an unknown name is neither logged as sent nor told to the publisher.
  std::string token = AnalyticsEventTable::GetAdjustId(name);
  if (token.empty()) return false;
  GameLog::LogFormat(log, name, token);
  publisher::Tell("AdjustEvent", {{"event", name}, {"token", token}});
  return true;
}

}  // namespace

void AnalyticsTracker::TrackRepeat(const std::string& name) { Send("打点重复, key:{0} id:{1}", name); }

void AnalyticsTracker::TrackOnce(const std::string& name) {
  if (ResourceMgr::HasTrackedOnce(name)) return;
  // Marked only after it was sent: a name that the table lacks stays unmarked, and can still be
  // sent once it is added there.
  if (Send("打点单次, key:{0} id:{1}", name)) ResourceMgr::MarkTrackedOnce(name);
}

void AnalyticsTracker::TrackDaily(const std::string& name) {
  if (ResourceMgr::HasTrackedToday(name)) return;
  if (Send("打点每日, key:{0} id:{1}", name)) ResourceMgr::MarkTrackedToday(name);
}

// --- Purchases -------------------------------------------------------------------------------------------------------

namespace {

// A new row needs its event among the names of MakeNames() too, or Send drops it. A product
// without a row has no event of its own, but TrackPurchase still sends the others.
constexpr struct {
  ProductId product;
  const char* event;
} kProductEvents[] = {
    {fp_BuyCoin1, "2_coins_iap_pay_1.99"},
    {fp_BuyCoin2, "2_coins_iap_pay_8.99"},
    {fp_BuyCoin3, "2_coins_iap_pay_13.99"},
    {fp_BuyCoin4, "2_coins_iap_pay_27.99"},
    {fp_BuyCoin5, "2_coins_iap_pay_54.99"},
    {fp_BuyCoin6, "2_coins_iap_pay_99.99"},
    {fp_GiftPackage1, "2_pack_iap_pay_6.99"},
    {fp_GiftPackage2, "2_pack_iap_pay_9.99"},
    {fp_GiftPackage3, "2_pack_iap_pay_19.99"},
    {fp_GiftPackage4, "2_pack_iap_pay_39.99"},
    {fp_GiftPackage5, "2_pack_iap_pay_79.99"},
    {fp_GiftPackage6, "2_pack_iap_pay_99.99"},
    {fp_NewbieGift, "2_pack_iap_pay_4.99"},
    {fp_EndlessTreasure1, "2_endless_treasure1_iap_pay_2.99"},
    {fp_EndlessTreasure2, "2_endless_treasure2_iap_pay_4.99"},
    {fp_EndlessTreasure3, "2_endless_treasure3_iap_pay_7.99"},
    {fp_EndlessTreasure4, "2_endless_treasure4_iap_pay_14.99"},
    {fp_EndlessTreasure5, "2_endless_treasure5_iap_pay_29.99"},
    {fp_PayLife, "2_pay_life_1_iap_pay_1.99"},
    {fp_PayLife2, "2_pay_life_2_iap_pay_2.99"},
    {fp_LevelGift1, "2_pay_level_gift_1_iap_pay_5.99"},
    {fp_LevelGift2, "2_pay_level_gift_2_iap_pay_9.99"},
    {fp_LevelGift3, "2_pay_level_gift_3_iap_pay_19.99"},
    {fp_LevelGift4, "2_pay_level_gift_4_iap_pay_39.99"},
    {fp_LevelGift5, "2_pay_level_gift_5_iap_pay_79.99"},
    {fp_LevelGift6, "2_pay_level_gift_6_iap_pay_99.99"},
    {fp_SeasonPass, "2_pay_season_pass_iap_pay_9.99"},
    {fp_WeekendGiftFree, "2_pay_weekend_iap_pay_0.99"},
    {fp_WeekendGift, "2_pay_weekend_iap_pay_2.99"},
    {fp_ChooseGift1, "2_pickone_buddle_pay_4.99"},
    {fp_ChooseGift2, "2_pickone_buddle_pay_9.99"},
    {fp_ChooseGift3, "2_pickone_buddle_pay_18.99"},
    {fp_ChooseGift4, "2_pickone_buddle_pay_19.99"},
    {fp_DoubleCollect, "2_double_collect_buddle_pay_4.99"},
    {fp_TeamGift1, "2_goldteam_bundle_pay_39.99"},
    {fp_TeamGift2, "2_silverteam_bundle_pay_19.99"},
    {fp_TeamGift3, "2_bronzeteam_bundle_pay_9.99"},
};

// Null means that the scene has no event. On the main page the product decides: gift packages are
// asked about first, then coins, and anything else gives none.
const char* SceneEvent(ProductId product, PayScene scene) {
  switch (scene) {
    case fo_PreProp:
      return "2_staritem_pay_act";
    case fo_Main:
      if (ObjectUtil::IsGiftPackageProduct(product)) return "2_pack_pay_act";
      return ObjectUtil::IsCoinProduct(product) ? "2_addcoins_pay_act" : nullptr;
    case fo_AddLife:
      return "2_addlife_pay_act";
    case fo_ReviveSlot:
    case fo_RevieveTime:
      return "2_revive_pay_act";
    case fo_GameProp:
      return "2_gameingitem_pay_act";
    default:
      return nullptr;
  }
}

// The name for the first border that the amount does not pass.
struct Step {
  // The highest amount that still belongs to this step, itself included.
  int most;
  const char* event;
};
// The steps must rise. With the coin steps below, 250 passes 99 and 199, stops at 299 and gives
// "2_coins_200to299_pay_act". The walk cannot leave the last row, so the border written there has
// no effect and the row takes all that is left.
template <size_t N>
const char* EventOf(int amount, const Step (&steps)[N]) {
  const Step* step = steps;
  while (amount > step->most && step + 1 != std::end(steps)) ++step;
  return step->event;
}

}  // namespace

// Coins and boosters are counted as they stand at the call, so it matters to the steps reported
// whether the bought goods have been added by then.
void AnalyticsTracker::TrackPurchase(ProductId product, PayScene scene) {
  for (const auto& row : kProductEvents) {
    // The first life offer is reported only for its first purchase, every other product each time.
    if (row.product == product) product == fp_PayLife ? TrackOnce(row.event) : TrackRepeat(row.event);
  }
  if (const char* event = SceneEvent(product, scene)) TrackRepeat(event);

  TrackRepeat(EventOf(ResourceMgr::GetCount(fr_Coin), {{99, "2_coins_less100_pay_act"},
                                                       {199, "2_coins_100to199_pay_act"},
                                                       {299, "2_coins_200to299_pay_act"},
                                                       {399, "2_coins_300to399_pay_act"},
                                                       {499, "2_coins_400to500_pay_act"},
                                                       {0, "2_coins_more500_pay_act"}}));
  // All boosters are added up whatever their kind: 4 of one and 3 of another make 7, which falls
  // under "2_item_6to10_pay_act".
  int boosters = 0;
  for (ResKind kind : ObjectUtil::kProps) boosters += ResourceMgr::GetCount(kind);
  TrackRepeat(EventOf(boosters, {{0, "2_item_0_pay_act"},
                                 {5, "2_item_1to5_pay_act"},
                                 {10, "2_item_6to10_pay_act"},
                                 {20, "2_item_11to20_pay_act"},
                                 {0, "2_item_more20_pay_act"}}));
  // The first purchase of all sends both events, later ones only the second.
  TrackOnce("1_all_iap_pay");
  TrackRepeat("2_all_iap_pay");
}

// --- Play time -------------------------------------------------------------------------------------------------------

void AnalyticsTracker::Init() {
  UpdatableSingleton::Init();
  // Starting from the time already counted keeps the first look from reporting borders that were
  // passed before it.
  total_ = PlayTimeCounter::GetInstance().GetTotalPlayTime();
  today_ = PlayTimeCounter::GetInstance().GetDailyPlayTime();
}

void AnalyticsTracker::OnTick() {
  // Nothing is lost between looks, as the marks stay where the last look left them.
  if (!look_.Due()) return;

  // A border counts when it lies above the old value and not above the new one, so a rising time
  // passes it once. For 20 minutes, 1198.5 to 1200.2 seconds passes 1200, and the next look,
  // starting at 1200.2, does not. A time that falls back passes nothing.
  auto passed = [](float before, float after, int minutes) {
    return before < static_cast<float>(minutes) * 60 && static_cast<float>(minutes) * 60 <= after;
  };
  float total = PlayTimeCounter::GetInstance().GetTotalPlayTime();
  float today = PlayTimeCounter::GetInstance().GetDailyPlayTime();
  auto installed = TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9AppInstallTime);
  auto hours = std::chrono::duration_cast<std::chrono::hours>(installed).count();

  // Whole hours since the install choose the window: 0 to 23 the first, 24 to 47 the second. A
  // clock set back by an hour or more to before the install gives a negative number and fits
  // neither.
  if (hours >= 0 && hours < 24) {
    for (int m : {20, 25, 30, 45, 60, 75, 90}) {
      if (passed(total_, total, m)) TrackOnce(FormatText("1_24h_playing{0}min_act", {m}));
    }
  } else if (hours >= 24 && hours < 48) {
    // Still the total time, first day included: who played 40 minutes on the first day can no
    // longer pass 30 here, but can pass 60.
    for (int m : {30, 60, 90, 120, 150}) {
      if (passed(total_, total, m)) TrackOnce(FormatText("1_48h_playing{0}min_act", {m}));
    }
  }
  // These go by today's time alone, however long ago the install was.
  for (int m : {20, 25, 30, 40, 60, 70, 90}) {
    if (passed(today_, today, m)) TrackDaily(FormatText("1_playing{0}min_act", {m}));
  }

  if (hours >= 0 && hours < 7 * 24) {
    // The days run from 0 to 6, counted from the hour of the install and not from midnight. Taking
    // whole seconds of both values before subtracting loses no fractions over many looks: 10.6 to
    // 12.1 adds 2, then 12.1 to 12.9 adds 0.
    int day = static_cast<int>(hours / 24), more = static_cast<int>(std::floor(today) - std::floor(today_));
    // Also skips a daily time that has started again, where the difference is negative.
    if (more >= 1) {
      ResourceMgr::AddDayCount(DailyStatKind::PlayTime, day, more);
      int least = ResourceMgr::GetThreeDayLeast(DailyStatKind::PlayTime, day);
      for (int m : {20, 25, 30, 45, 60, 70, 90}) {
        // Here each border already reached is tried again at every addition, and TrackOnce holds
        // back the repeats. The minutes become seconds for the comparison, so 20 needs 1200.
        if (least >= m * 60) TrackOnce(FormatText("1_3d_playing{0}min_act", {m}));
      }
    }
  }
  // Moved only after all comparisons, which need the old values, and also when no border was
  // passed.
  total_ = total;
  today_ = today;
}

// --- The service's names ---------------------------------------------------------------------------------------------

namespace {

// A name with {0} stands for one with each of the numbers.
struct Family {
  const char* name;
  // Left empty, the name stands for itself alone.
  std::vector<int> numbers = {};
};

// Writes out every name the service knows, so that a misspelt event is caught at the lookup.
// "1_start_game_at{0}day_act" with 2, 7, 14 and 30 becomes four names, from
// "1_start_game_at2day_act" on.
std::vector<std::string> MakeNames() {
  std::vector<int> levels;
  for (int level = 1; level <= 50; ++level) levels.push_back(level);
  const Family families[] = {
      {"1_star_game_act"},
      {"1_star_lv{0}_act", levels},
      {"2_revive_page_imp"},
      {"1_revive_usecoin_buy"},
      {"2_revive_usecoin_buy"},
      {"2_revive_video_button_imp"},
      {"2_revive_video_button_click"},
      {"2_failed_retry_button_click"},
      {"2_failed_retry_video_button_imp"},
      {"2_failed_retry_video_button_click"},
      {"2_pack_iap_pay_{0}.99", {4, 6, 9, 19, 39, 79, 99}},
      {"2_coins_iap_pay_{0}.99", {1, 8, 13, 27, 54, 99}},
      {"2_endless_treasure1_iap_pay_2.99"},
      {"2_endless_treasure2_iap_pay_4.99"},
      {"2_endless_treasure3_iap_pay_7.99"},
      {"2_endless_treasure4_iap_pay_14.99"},
      {"2_endless_treasure5_iap_pay_29.99"},
      {"2_pay_life_1_iap_pay_1.99"},
      {"2_pay_life_2_iap_pay_2.99"},
      {"2_pay_level_gift_1_iap_pay_5.99"},
      {"2_pay_level_gift_2_iap_pay_9.99"},
      {"2_pay_level_gift_3_iap_pay_19.99"},
      {"2_pay_level_gift_4_iap_pay_39.99"},
      {"2_pay_level_gift_5_iap_pay_79.99"},
      {"2_pay_level_gift_6_iap_pay_99.99"},
      {"2_pay_season_pass_iap_pay_9.99"},
      {"2_addlife_pay_act"},
      {"2_pack_pay_act"},
      {"2_addcoins_pay_act"},
      {"2_staritem_pay_act"},
      {"2_gameingitem_pay_act"},
      {"2_revive_pay_act"},
      {"2_coins_less100_pay_act"},
      {"2_coins_100to199_pay_act"},
      {"2_coins_200to299_pay_act"},
      {"2_coins_300to399_pay_act"},
      {"2_coins_400to500_pay_act"},
      {"2_coins_more500_pay_act"},
      {"2_item_0_pay_act"},
      {"2_item_1to5_pay_act"},
      {"2_item_6to10_pay_act"},
      {"2_item_11to20_pay_act"},
      {"2_item_more20_pay_act"},
      {"1_all_iap_pay"},
      {"2_all_iap_pay"},
      {"2_facebook_video_imp"},
      {"2_admob_video_imp"},
      {"1_start_game_at{0}day_act", {2, 7, 14, 30}},
      {"1_24h_playing{0}min_act", {20, 25, 30, 45, 60, 75, 90}},
      {"1_48h_playing{0}min_act", {30, 60, 90, 120, 150}},
      {"1_playing{0}min_act", {20, 25, 30, 40, 60, 70, 90}},
      {"1_24h_palying{0}_act", {10, 20, 25, 30, 40, 50}},
      {"1_1d_palying{0}_act", {10, 20, 25, 30, 40, 50}},
      {"1_watch{0}_video_act", {1, 3, 5, 10}},
      {"2_pay_weekend_iap_pay_{0}.99", {0, 2}},
      {"1_3d_playing{0}_act", {10, 20, 25, 30, 40, 50}},
      {"1_3d_playing{0}min_act", {20, 25, 30, 45, 60, 70, 90}},
      {"1_1d_item{0}_act", {1, 2, 3, 5, 7, 9}},
      {"1_1d_cost_coin{0}_act", {100, 200, 300, 500, 1000}},
      {"1_3d_item{0}_act", {1, 2, 3, 5, 7, 9}},
      {"1_3d_cost_coin{0}_act", {100, 200, 300, 500, 1000}},
      {"2_goldteam_bundle_pay_39.99"},
      {"2_silverteam_bundle_pay_19.99"},
      {"2_bronzeteam_bundle_pay_9.99"},
      {"2_pickone_buddle_pay_{0}.99", {4, 9, 18, 19}},
      {"2_double_collect_buddle_pay_4.99"},
  };
  std::vector<std::string> names;
  for (const Family& family : families) {
    // A family gives either its plain name or its numbered ones: without numbers the loop below
    // adds nothing.
    if (family.numbers.empty()) names.push_back(family.name);
    for (int number : family.numbers) names.push_back(FormatText(family.name, {number}));
  }
  // The binary search in GetAdjustId() works only on a sorted list; the families above may stand
  // in any order.
  std::ranges::sort(names);
  return names;
}

}  // namespace

// The service gives every name six characters of its own; without one behind us they follow from the name.
std::string AnalyticsEventTable::GetAdjustId(const std::string& name) {
  // Built at the first lookup and kept from then on.
  static const std::vector<std::string> names = MakeNames();
  // The token hangs on each letter of the name, so changing the spelling of an event changes its
  // token as well.
  if (std::ranges::binary_search(names, name)) return CommonUtil::Md5Hex(name).substr(0, 6);
  GameLog::LogErrorFormat("AdjustTable.GetAdjustId failed, invalid name {0}", name);
  // The empty answer is what Send takes as the sign of an unknown name.
  return {};
}
