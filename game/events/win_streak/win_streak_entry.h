// The weekend's ladder on home, with the step that the player stands on.
#pragma once

#include "game/events/win_streak/win_streak_mgr.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/state/economy.h"
#include "game/widgets/time_left.h"
#include "ui/win_streak_entry_binding.h"

// Home's entry for the ladder shows a copy of the step rather than the stored one, so a climb
// stays hidden until the callback from Earned runs ShowStep.
class WinStreakEntry final : public WinStreakEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return Mgr().IsWinStreakOpen() ? dz_WinStreak : dz_None; }
  // A fall reaches this number sooner, since BreakWinStreak sets the copy to zero itself.
  void Refresh() override {
    bg_win_streak_img_win_streak_stage_txt().text().SetText(std::to_string(ResourceMgr::LastWinStreakStage));
  }
  void Tick() override { ShowTimeLeft(bg_entry_desc_bg_win_streak_txt().text(), Mgr().GetWinStreakTimeLeft()); }
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshWinStreak}; }
  ReturnFlight Earned() override;

 private:
  static Orvane_WinStreakMgr& Mgr() { return Orvane_WinStreakMgr::GetInstance(); }
  engine::Task ShowStep();
};
