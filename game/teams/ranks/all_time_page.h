// The leaderboards of all time: players by level, teams by score. No screen of the game hosts this page yet.
#pragma once

#include "game/teams/ranks/rank_page.h"

class Orvane_UIMainRankPageWidget final : public RankPage {
 public:
  Orvane_UIMainRankPageWidget() : RankPage({RankScope::kWorld, RankScope::kCountry}, bw_OnRankDataResponse) {}

 protected:
  void Ask() override;
  bool KnowsNobody() override;
  void ShowChosen() override;
};
