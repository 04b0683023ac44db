/*
 * Remembers in asked which video was requested last and gives its reward when bw_OnVideoAdOver
 * names the same place. Most goods are booked at once and also noted in UnseenGoods for home to
 * show.
 */
#include "game/levelflow/level_videos.h"

#include <utility>

#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/ui_mgr.h"
#include "game/match/game_mgr.h"
#include "game/platform/store.h"
#include "game/platform/video_entries.h"
#include "game/state/economy.h"

namespace {

struct Asked {
  AdPlacement place = bpj_None;
  int coins = 0;
} asked;

// Home shows it, unless a view takes it from there first.
void GiveUnseen(ResKind kind, int count, ResChangeReason reason) {
  ResourceMgr::AddResource(kind, count, "video", reason);
  PlatformMgr::UnseenGoods.push_back({{kind, count}});
}

ResKind DrawBooster() {
  constexpr ResKind boosters[] = {fr_PreProp1, fr_PreProp2, fr_Prop1, fr_Prop2, fr_Prop3, fr_Prop4};
  return boosters[engine::TheRandom().Int(0, static_cast<int>(std::size(boosters)))];
}

// The level that waits for it gets the booster; when it waits no longer, the player keeps it.
void GiveDrawnBooster() {
  ResKind booster = DrawBooster();
  if (UIMgr::GetInstance().IsUIOpen(dz_PropAd)) {
    // Only handed to the waiting level; nothing is booked in ResourceMgr here.
    Orvane_GameMgr::GetInstance().AdProps.push_back(booster);
  } else {
    GiveUnseen(booster, 1, fq_LevelEntryAd);
  }
}

void OnVideoOver(AdPlacement place) {
  if (place != asked.place) return;
  // Emptied before anything is given, so a second report of the same video earns nothing.
  int coins = std::exchange(asked, {}).coins;
  if (place == bpj_prop_ad) GiveDrawnBooster();
  if (place == bpj_victory_award && coins > 0) GiveUnseen(fr_Coin, coins, fq_VictoryAward);
  if (place == bpj_level_add_preprop) {
    Orvane_GameMgr::GetInstance().HasAdStartFlag = true;
    GiveUnseen(fr_PreProp1, 1, fq_LevelEntryAd);
  }
}

}  // namespace

void LevelVideos::Hear() {
  // Taking the old handler off first keeps a repeated call from giving each reward twice; the
  // address of asked serves as the key.
  ZEventSystem::Unregister(bw_OnVideoAdOver, &asked);
  ZEventSystem::Register(bw_OnVideoAdOver, &asked, [](const Args& args) { OnVideoOver(args.Enum(0, bpj_None)); });
}

void LevelVideos::Play(AdPlacement place, int coins) {
  if (!PlatformMgr::HasVideoEntry(place)) return;
  // Noted before the video starts, so its report finds the request. A later request replaces this
  // one.
  asked = {place, coins};
  PlatformMgr::PlayRewardedVideo(place);
}

void LevelVideos::TakeBooster() {
  // Removes only the note for home; the booking in ResourceMgr stays. It takes the last entry, so
  // it has to be called right after GiveUnseen has added the booster.
  if (!PlatformMgr::UnseenGoods.empty()) PlatformMgr::UnseenGoods.pop_back();
}
