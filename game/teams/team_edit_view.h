// dz_TeamEdit: its leader changes the greeting and the rules of his team.
#pragma once

#include "game/core/popup_view.h"
#include "game/teams/value_selector.h"
#include "game/widgets/team_badge.h"
#include "ui/team_popups_binding.h"

class Orvane_UITeamEditView final : public PopupView<Orvane_UITeamEditViewBinding, dz_TeamEdit> {
 public:
  void OnInit() override;
  void OnShow() override;

 private:
  void Save();
  static engine::Task Send(std::string badge, std::string greeting, int status, int level);
  Orvane_UITeamStatusSelector status_;
  Orvane_UITeamLevelSelector level_;
};
