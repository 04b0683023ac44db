// What somebody in a team sees on the team page: the team's name above its board, and the bar to write in below.
#pragma once

#include "engine/ui/canvas.h"
#include "game/teams/team_badge.h"
#include "ui/board_binding.h"

class TeamBoard final : public TeamBoardBinding {
 public:
  void Setup(const engine::Canvas& page);
  void Layout(glm::vec2 page);
  void ShowTeam();

 private:
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
};
