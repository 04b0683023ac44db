/*
 * Keeps every count and stretch of free use in the player's stored preferences, with one table
 * that ties a kind to its key and its outside names. A change enters through AddResource, which
 * finds the row, refuses an overdraw, stores the new value and only then reports it: counted kinds
 * go through Record and the event bus, and any nonzero change ends at TellPublisher. Spends of
 * coins and boosters also feed counters per day since the install. The rest reads the same store
 * for the screens' last shown values, the level chest and the choice of boosters.
 */
#include "game/state/economy.h"

#include <algorithm>
#include <limits>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/format.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/core/ui_mgr.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/push.h"
#include "game/state/item_mgr.h"
#include "outside/publisher/publisher.h"

namespace ResourceMgr {
namespace {

// A row with an empty property or field is left out of that report, and level_use 0 means that no
// level use is told.
struct Resource {
  ResKind kind;
  PrefKey key;
  const char* type;           // as analytics call it
  const char* property = "";  // of the player, for analytics
  const char* field = "";     // of the backend's save
  int level_use = 0;          // what a use in a level is worth to the publisher
};
// Found by kind, so the order of the rows is free. A timed kind shares its type with the counted
// one and has no property, field or level_use, as its changes never pass through Record.
constexpr Resource kResources[] = {
    {fr_Coin, cv_Z4K9Coin, "coin", "current_gold", "Coin"},
    {fr_Life, cv_Z4K9Life, "life"},
    {fr_SlotCoin, cv_Z4K9SlotActCoin, "token"},
    {fr_PreProp1, cv_Z4K9PreProp1, "lightning", "front_prop1", "PreProp1", 800},
    {fr_PreProp2, cv_Z4K9PreProp2, "clock", "front_prop2", "PreProp2", 900},
    {fr_Prop1, cv_Z4K9Prop1, "magnet", "game_prop1", "Prop1", 900},
    {fr_Prop2, cv_Z4K9Prop2, "undo", "game_prop2", "Prop2", 600},
    {fr_Prop3, cv_Z4K9Prop3, "fan", "game_prop3", "Prop3", 900},
    {fr_Prop4, cv_Z4K9Prop4, "freeze", "game_prop4", "Prop4", 800},
    {fr_InfinityLife, cv_Z4K9InfinityLife, "life"},
    {fr_InfinityPreProp1, cv_Z4K9InfinityPreProp1, "lightning"},
    {fr_InfinityPreProp2, cv_Z4K9InfinityPreProp2, "clock"},
    {fr_InfinityProp1, cv_Z4K9InfinityProp1, "magnet"},
    {fr_InfinityProp2, cv_Z4K9InfinityProp2, "undo"},
    {fr_InfinityProp3, cv_Z4K9InfinityProp3, "fan"},
    {fr_InfinityProp4, cv_Z4K9InfinityProp4, "freeze"},
    {fr_InfinityDoubleCollect, cv_Z4K9InfinityDoubleCollect, "none"},
};

// The result points into the constant table and stays valid; null means the kind has no row.
const Resource* Find(ResKind kind) {
  auto found = std::find_if(std::begin(kResources), std::end(kResources), [&](auto& r) { return r.kind == kind; });
  return found == std::end(kResources) ? nullptr : found;
}

// --- Spending, day by day --------------------------------------------------------------------------------------------

struct DailyUse {
  PrefKey today;
  DailyStatKind days;
  std::vector<int> thresholds;
  // {0} takes the threshold, so 100 coins in a day give "1_1d_cost_coin100_act".
  const char *day_event, *three_days_event;
};

// Takes the size of a spend as a positive n. Coins and boosters count here and other kinds leave
// at once; all boosters share one counter, so two different ones used on a day make 2.
void CountDailyUse(ResKind kind, int n) {
  static const DailyUse coins = {cv_Z4K9DailyUseCoin,
                                 DailyStatKind::UseCoin,
                                 {100, 200, 300, 500, 1000},
                                 "1_1d_cost_coin{0}_act",
                                 "1_3d_cost_coin{0}_act"};
  static const DailyUse items = {
      cv_Z4K9DailyUseItem, DailyStatKind::UseItem, {1, 2, 3, 5, 7, 9}, "1_1d_item{0}_act", "1_3d_item{0}_act"};
  bool booster = ObjectUtil::IsProp(kind) || ObjectUtil::IsPreProp(kind);
  if (!booster && kind != fr_Coin) return;
  const DailyUse& use = booster ? items : coins;

  int before = PrefsStore::GetInt(use.today);
  PrefsStore::SetInt(use.today, before + n);
  for (int t : use.thresholds) {
    // Tells a threshold only on the spend that crosses it, and one spend may cross several: from
    // 90 coins a spend of 120 leads to 210, which tells 100 and 200 but not 300.
    if (before < t && t <= before + n) AnalyticsTracker::TrackDaily(FormatText(use.day_event, {t}));
  }
  auto installed = TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9AppInstallTime);
  // Whole spans of 24 hours since the install, not calendar dates: 30 hours after it is day 1.
  auto day = std::chrono::duration_cast<std::chrono::days>(installed).count();
  // Day 0 to 6 are the slots of the first week; this check keeps other indexes out of the stored
  // day counts.
  if (day < 0 || day > 6) return;
  int today = static_cast<int>(day);
  // Must come before the least is taken, or the current spend would be missing from today's
  // number.
  AddDayCount(use.days, today, n);
  int least = GetThreeDayLeast(use.days, today);
  for (int t : use.thresholds) {
    // Unlike the crossing test above, this stays true on later spends of the same day, so the call
    // is repeated and goes through TrackOnce.
    if (least >= t) AnalyticsTracker::TrackOnce(FormatText(use.three_days_event, {t}));
  }
}

// Expects the new value to be stored already. The amount is the one asked for, so at the int
// ceiling it can be larger than the difference between before and after.
void Record(const Resource& resource, int amount, int before, int after, ResChangeReason reason) {
  PlatformMgr::TrackTA("resource_change", [&](PlatformMgr::Props& values) {
    values["resource_id"] = NameOf(resource.kind);
    values["change_type"] = amount < 0 ? "cost" : "get";
    values["change_num"] = std::abs(amount);
    values["change_before"] = before;
    values["change_after"] = after;
    values["change_reason"] = NameOf(reason);
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
  });
  if (*resource.property) PlatformMgr::SetTa([&](auto& values) { values[resource.property] = after; });
  if (amount < 0) CountDailyUse(resource.kind, -amount);
  // Lives and slot coins have no field in the table, so their changes are not sent from here.
  if (*resource.field) Orvane_BackendMgr::Instance().SaveData({HaldorDefine::IntDataField(resource.field, after)});
}

// Gains and uses as the publisher's own analytics want them.
void TellPublisher(const Resource& resource, int amount, std::string_view node, bool in_level) {
  // The stock is read back from the store, so this has to run after the change is written.
  publisher::Details details = {{"resType", ResTypeName(resource.kind, amount)},
                                {"resNode", std::string(node)},
                                {"resValue", std::to_string(std::abs(amount))},
                                {"resStock", std::to_string(GetCount(resource.kind))}};
  if (amount > 0) return publisher::Tell("onResGet", std::move(details));

  // A caller can vouch for the level with in_level when the stored flag is not set.
  if (in_level || PrefsStore::GetBool(cv_Z4K9IsInGame)) {
    details["lv_mode"] = std::to_string(Playing.Mode);
    details["lv"] = std::to_string(Playing.Level);
  }
  publisher::Tell("onResUse", std::move(details));
  // Timed kinds, coins, lives and slot coins stop here, as their level_use is 0.
  if (resource.level_use == 0 || (Playing.Mode != fm_Normal && Playing.Mode != fm_Round)) return;
  publisher::Tell("onLVUse", {{"topic", Playing.Mode == fm_Normal ? "main" : "lvTopic_endless"},
                              {"value", std::to_string(resource.level_use)},
                              {"isProp", ObjectUtil::IsProp(resource.kind) ? "1" : "0"}});
}

}  // namespace

// --- The door --------------------------------------------------------------------------------------------------------

bool AddResource(ResKind kind, int amount, std::string_view node, ResChangeReason reason, bool noRecord, bool noEvent,
                 bool inLevel) {
  const Resource* resource = Find(kind);
  // A kind without a row is no failure: false is kept for a spend that exceeds what there is.
  if (!resource) return true;
  if (ObjectUtil::HasItemKind(kind)) {
    // Timed kinds are stored as floats and skip Record and the event, whatever noRecord and
    // noEvent say.
    float after = PrefsStore::GetFloat(resource->key) + static_cast<float>(amount);
    if (after < 0) return false;
    PrefsStore::SetFloat(resource->key, after);
    if (kind == fr_InfinityLife) {
      // Fills the lives up to the maximum but never takes any away: with a maximum of 5, a stored
      // 2 becomes 5 and 7 stays 7. It writes the store directly, so no record or event is made for
      // these lives.
      PrefsStore::SetInt(cv_Z4K9Life, std::max(GetCount(fr_Life), CommonUtil::GetMaxLives()));
      PlatformMgr::ScheduleLifeFullPush();
    }
  } else {
    int before = GetCount(kind);
    // Summed in 64 bits so that a large grant cannot wrap round to a negative count and be
    // refused; the next steps cap it at the int maximum instead.
    int64_t sum = int64_t{before} + amount;
    if (sum < 0) return false;
    int after = static_cast<int>(std::min<int64_t>(sum, std::numeric_limits<int>::max()));
    PrefsStore::SetInt(resource->key, after);
    if (!noRecord) Record(*resource, amount, before, after, reason);
    // Carries the new total, not the change.
    if (!noEvent) ZEventSystem::Dispatch(bw_OnAddProp, {kind, after});
  }
  // For a counted kind an amount of 0 has already been recorded and dispatched with the unchanged
  // total; only the steps below are skipped.
  if (amount == 0) return true;
  if (kind == fr_Life) {
    // Works on the count stored above, and comes before the push is scheduled so that the push is
    // planned from the settled lives.
    Orvane_ItemMgr::GetInstance().RecoverLives(0);
    PlatformMgr::ScheduleLifeFullPush();
  }
  TellPublisher(*resource, amount, node, inLevel);
  return true;
}

bool AddPropConfig(const Orvane_PropConfig& reward, std::string_view node, ResChangeReason reason, bool noRecord,
                   bool noEvent) {
  // Leaves inLevel at false, so only the stored in-game flag can mark such a change as made in a
  // level.
  return AddResource(reward.type, reward.count, node, reason, noRecord, noEvent);
}

void AddPrizes(const std::vector<Orvane_PropConfig>& prizes, ResGetNode source, ResChangeReason reason) {
  // Each prize is booked by itself, and the loop goes on whatever the result of one is.
  for (const Orvane_PropConfig& prize : prizes) AddPropConfig(prize, NameOf(source), reason);
}

void Award(const std::vector<Orvane_PropConfig>& prizes, ResGetNode source, ResChangeReason reason) {
  if (prizes.empty()) return;
  // Granted before the view opens, so the prizes do not depend on the player closing it.
  AddPrizes(prizes, source, reason);
  UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(prizes)});
}

int GetCount(ResKind kind) {
  PrefKey key = ResKey(kind);
  return key == cv_None ? 0 : PrefsStore::GetInt(key);
}

int GetCrowns() { return std::clamp(PrefsStore::GetInt(cv_Z4K9CrownLv), 0, kMostCrowns); }

PrefKey ResKey(ResKind kind) {
  const Resource* resource = Find(kind);
  return resource ? resource->key : cv_None;
}

std::string ResTypeName(ResKind kind, int amount) {
  const Resource* resource = Find(kind);
  if (!resource) return {};
  // The amount tells free use from a counted booster of the same type: "undo" against "undo_600".
  return ObjectUtil::HasItemKind(kind) ? FormatText("{0}_{1}", {resource->type, amount}) : resource->type;
}

// --- What the screens showed last ------------------------------------------------------------------------------------

void Init() { LoadSnapshot(); }

// Sets the baseline: right after it the copies equal the store, so there is no growth to show.
void LoadSnapshot() {
  static constexpr std::pair<int*, PrefKey> kCopies[] = {
      {&LastLevel, cv_Z4K9CurLevel},
      {&LastStar, cv_Z4K9CurStar},
      {&LastRoundCompCnt, cv_Z4K9RoundCompCnt},
      {&LastCupCnt, cv_Z4K9CupCnt},
      {&LastTotalBattleCnt, cv_Z4K9TotalBattleCnt},
      {&LastTotalTeamTreasureCnt, cv_Z4K9TotalTeamTreasureCnt},
      {&LastLavaStage, cv_Z4K9LavaActivityStage},
      {&LastCupMultipleIndex, cv_Z4K9CupMultipleIndex},
      {&LastSlotWinStreak, cv_Z4K9SlotActWinSteak},
      {&LastWinStreakStage, cv_Z4K9WinStreakStage},
  };
  for (auto [copy, key] : kCopies) *copy = PrefsStore::GetInt(key);
}

// --- Small stored choices --------------------------------------------------------------------------------------------

namespace {

bool GetOrigin(PrefKey key, std::string* text) {
  *text = PrefsStore::GetString(key);
  // The key's presence decides, not the text, which is overwritten in either case.
  return PrefsStore::HasKey(key);
}

void SetOrigin(PrefKey key, const char* property, const std::string& text) {
  PlatformMgr::SetTAOnce([&](auto& values) { values[property] = text; });
  PrefsStore::SetString(key, text);
}

// Only these two kinds can be chosen; for others the callers read false and store nothing.
PrefKey SelectKey(ResKind kind) {
  return kind == fr_PreProp1 ? cv_Z4K9SelectPreProp1 : kind == fr_PreProp2 ? cv_Z4K9SelectPreProp2 : cv_None;
}

}  // namespace

bool GetCampaign(std::string* text) { return GetOrigin(cv_Z4K9CampaignInformation, text); }
void SetCampaign(const std::string& text) { SetOrigin(cv_Z4K9CampaignInformation, "self_campaign", text); }
bool GetChannel(std::string* text) { return GetOrigin(cv_Z4K9ChannelInfomation, text); }
void SetChannel(const std::string& text) { SetOrigin(cv_Z4K9ChannelInfomation, "network", text); }

int NextChestLevel() {
  int claimed = PrefsStore::GetInt(cv_Z4K9LvChestClaimLv);
  // Chests stand at every tenth level, and the result is always above the claimed one: 10 gives
  // 20, and 25 gives 15 / 10 * 10 + 20 = 30.
  return claimed < 10 ? 10 : (claimed - 10) / 10 * 10 + 20;
}

// Counts from the claimed level and uses the level last shown, not the stored one: claimed 20 and
// shown 27 give 7 of 10. With a chest still unclaimed the progress can pass the total.
void GetChestProgress(int* progress, int* total) {
  int claimed = PrefsStore::GetInt(cv_Z4K9LvChestClaimLv);
  *progress = LastLevel - claimed;
  *total = NextChestLevel() - claimed;
}

bool IsPrePropSelected(ResKind kind) { return SelectKey(kind) != cv_None && PrefsStore::GetBool(SelectKey(kind)); }
void SetPrePropSelected(ResKind kind, bool selected) {
  if (SelectKey(kind) != cv_None) PrefsStore::SetBool(SelectKey(kind), selected);
}

PrefKey DayCountKey(DailyStatKind kind) {
  // Indexed by DailyStatKind, so the order must match the enum.
  constexpr PrefKey kKeys[] = {cv_Z4K9D7DailyVictory, cv_Z4K9D7DailyPlayTime, cv_Z4K9D7DailyUseItem,
                               cv_Z4K9D7DailyUseCoin};
  return kKeys[static_cast<int>(kind)];
}

int GetDayCount(DailyStatKind kind, int day) { return PrefsStore::GetItem(DayCountKey(kind), day); }

int GetThreeDayLeast(DailyStatKind kind, int day) {
  if (day < 2) return 0;
  // Days of 120, 250 and 310 give 120, so a threshold counts only if each of the three days
  // reached it.
  return std::min({GetDayCount(kind, day), GetDayCount(kind, day - 1), GetDayCount(kind, day - 2)});
}

void AddDayCount(DailyStatKind kind, int day, int n) {
  PrefsStore::SetItem(DayCountKey(kind), day, GetDayCount(kind, day) + n);
}

}  // namespace ResourceMgr
