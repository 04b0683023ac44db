// Where won stars fly to: the chest itself is not offered, so the level button takes them.
#pragma once

#include <utility>

#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/state/economy.h"
#include "ui/star_chest_entry_binding.h"

class StarChestEntry final : public StarChestEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Refresh() override {}
  engine::Rect* Drop() override { return &star_chest_btn_bg_star_anim_drop_pos_rect().rect(); }
  ReturnFlight Earned() override {
    int stars = PrefsStore::GetInt(cv_Z4K9CurStar), won = stars - std::exchange(ResourceMgr::LastStar, stars);
    return {won, q_UI_COMMON_STAR_SINGLE, 1, {95, 150}, won > 0 ? ShakeLevelButton : nullptr};
  }

 private:
  static engine::Task ShakeLevelButton() {
    ZEventSystem::Dispatch(bw_OnLevelBtnShake);
    co_return;
  }
};
