// The main screen's second page: the leaderboards of the month, and the best three of those before.
#pragma once

#include "game/teams/ranks/rank_page.h"

class Orvane_UIMainCycleRankPageWidget final : public RankPage {
 public:
  Orvane_UIMainCycleRankPageWidget();

 protected:
  void Ask() override;
  bool KnowsNobody() override;
  void ShowChosen() override;
  void Look() override;
};
