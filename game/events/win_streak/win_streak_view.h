// dz_WinStreak, the weekend's ladder: a page that shows how far up the player came since it was open last.
#pragma once

#include "game/core/ui_mgr.h"
#include "game/events/win_streak/win_streak_ladder.h"

class Orvane_UIWinStreakView final : public Orvane_UIWinStreakViewBinding {
 public:
  void OnInit() override;
  void SetSize() override;
  void OnShow() override;
  void OnClose() override;

  bool Intro = false;  // the weekend begins

 private:
  engine::Task ShowWay();
  engine::Task Move(int from, int to, std::vector<Orvane_PropConfig> rewards);
  Orvane_UIWinStreakLadder* ladder_ = nullptr;
};

class Orvane_UIWinStreakViewCtrl final : public UIViewCtrl<Orvane_UIWinStreakView> {
 public:
  void OnOpen(const Args& args) override { View->Intro = args.Bool(0); }
};
