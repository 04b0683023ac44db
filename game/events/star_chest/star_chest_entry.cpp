/*
 * Shows on home how far the stars go towards a chest. The count on display is
 * ResourceMgr::LastStar, which can lag behind the stored one: Earned sends the difference flying,
 * and Landed brings the two level and redraws.
 */
#include "game/events/star_chest/star_chest_entry.h"

#include "engine/motion/skeleton.h"
#include "game/core/event_system.h"
#include "game/core/format.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/events/star_chest/chests.h"
#include "game/state/economy.h"

void ShowChestProgress(const UIElement& chest, const UIElement& fill, const UIElement& text, int won, int cost) {
  chest.part<engine::Skeleton>().SetTimeScale(won < cost ? 0 : 1);
  // The cost must be above 0, as it divides.
  fill.image().SetFillAmount(static_cast<float>(won) / static_cast<float>(cost));
  text.text().SetText(FormatText("{0}/{1}", {won, cost}));
}

void StarChestEntry::Click() {
  UIMgr& views = UIMgr::GetInstance();
  bool enough = ResourceMgr::LastStar >= Chests::kStars;
  enough ? views.OpenView(dz_OpenBox, {BoxKind::kStar}) : views.OpenView(dz_StarChest);
}

void StarChestEntry::Tick() {
  ShowChestProgress(star_chest_btn_bg_star_chest_sg(), star_chest_btn_bg_star_chest_pro_bg_star_chest_pro(),
                    star_chest_btn_bg_star_chest_pro_bg_star_chest_pro_txt(), ResourceMgr::LastStar, Chests::kStars);
}

ReturnFlight StarChestEntry::Earned() {
  // With 14 stored and 11 shown, 3 fly, and the bar stays at 11/20 until they land.
  int won = PrefsStore::GetInt(cv_Z4K9CurStar) - ResourceMgr::LastStar;
  return {won, q_UI_COMMON_STAR_SINGLE, 1, {95, 150}, [this, won] { return Landed(won); }};
}

engine::Task StarChestEntry::Landed(int won) {
  // Must precede Tick, which draws from LastStar.
  ResourceMgr::LastStar = PrefsStore::GetInt(cv_Z4K9CurStar);
  Tick();
  if (won > 0) ZEventSystem::Dispatch(bw_OnLevelBtnShake);
  co_return;
}
