// The main screen's second page: the leaderboards of the month, and the best three of those before.
#pragma once

#include "engine/data/every.h"
#include "game/teams/ranks/rank_page.h"

class Orvane_UIMainCycleRankPageWidget final : public RankPage {
 public:
  Orvane_UIMainCycleRankPageWidget();
  void OpenPage() override;
  void TickPage() override;

 protected:
  void Ask() override;
  bool KnowsNobody() override;
  void ShowChosen() override;

 private:
  void RefreshTimeLeft();
  engine::Every look_{1};
};
