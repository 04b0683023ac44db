// What is told about levels: that one began, and how it ended.
#include "game/core/fps_counter.h"
#include "game/core/prefs_store.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"

namespace {

// Which level it was, and what the player brought along.
void DescribeLevel(const Orvane_GameMgr& game, PlatformMgr::Props& values) {
  // The number that was started, which is the round's in round mode. It is not the saved current
  // level, which a win may have raised before the end is told.
  values["level_id"] = game.Level;
  values["level_version"] = "";
  values["level_type"] = std::string(NameOf(game.Difficulty));
  values["level_mode"] = game.Mode;
  values["level_seed"] = 0;
  values["level_assist"] = game.Assist;
  values["front_prop1"] = game.UsedPreProp1;
  values["front_prop2"] = game.UsedPreProp2;
  values["crown_grade"] = PrefsStore::GetInt(cv_Z4K9CrownLv);
  values["gold_count"] = ResourceMgr::GetCount(fr_Coin);
  values["items_scale"] = game.ItemsScale;
  values["pad_item_scale"] = game.PadItemScale;
  values["is_new_drop"] = game.NewDrop;
}

// How far it went.
void DescribePlay(const Orvane_GameMgr& game, PlatformMgr::Props& values) {
  // The four boosters must follow one another in ResKind, from fr_Prop1 on. What is told is the
  // stock left, not how many were used.
  for (int i = 0; i < 4; ++i) {
    values["game_prop" + std::to_string(i + 1)] = ResourceMgr::GetCount(static_cast<ResKind>(fr_Prop1 + i));
  }
  values["user_time"] = game.TimeUsed;
  values["have_time"] = game.TimeLeft;
  values["level_time"] = game.LevelData ? game.LevelData->Duration : 0;
  values["have_gold_count"] = game.GetGoalTotal("");
  values["have_item_count"] = game.CountFloorEntities("");
}

}  // namespace

void Orvane_GameMgr::TrackLevelEnter() const {
  PlatformMgr::TrackTA("level_enter", [this](PlatformMgr::Props& values) { DescribeLevel(*this, values); });
}

void Orvane_GameMgr::TrackLevelEnd(const char* event, const FpsRecord* fps) const {
  // The lambda holds references to this call's arguments, so it must have run by the time TrackTA
  // returns.
  PlatformMgr::TrackTA(event, [&](PlatformMgr::Props& values) {
    DescribeLevel(*this, values);
    DescribePlay(*this, values);
    values["star_count"] = Stars;
    values["video_revive"] = VideoReviveCount;
    values["gold_revive"] = CoinReviveCount;
    // Without a record the three rates are left out rather than told as zeros.
    if (!fps) return;
    values["min_fps"] = fps->Min;
    values["max_fps"] = fps->Max;
    values["avg_fps"] = fps->Average;
  });
}

void Orvane_GameMgr::TrackRevive(int price, bool video) const {
  PlatformMgr::TrackTA("level_revive", [&](PlatformMgr::Props& values) {
    DescribeLevel(*this, values);
    DescribePlay(*this, values);
    // DescribeLevel has put this in; it stays just for a loss by full slots, which is type 1
    // below, while any other loss is type 2.
    if (!LostBySlotFull) values.erase("is_new_drop");
    values["revive_type"] = LostBySlotFull ? 1 : 2;
    values["revive_times"] = ReviveCount;
    values["revive_pop"] = RevivePopCount;
    // The price is told for a video too; the two flags after it are opposites.
    values["gold_cost"] = price;
    values["revive_ads"] = video;
    values["revive_gold"] = !video;
  });
}
