// Founding a team: its name, badge, greeting and rules.
#pragma once

#include "engine/motion/tween.h"
#include "game/teams/value_selector.h"
#include "game/widgets/team_badge.h"
#include "ui/team_form_binding.h"

class TeamForm final : public TeamFormBinding {
 public:
  void Localize();
  void Clear();      // name and rules
  void PickBadge();  // any but the special ones
  static void Pay();

 protected:
  void Attached() override;

 private:
  void ShowBadge(const std::string& id);
  void BrowseBadges();
  engine::Task Create();

  engine::Ref<Orvane_UICommonTeamBadge> badge_;
  engine::Tween drop_;
  Orvane_UITeamStatusSelector status_;
  Orvane_UITeamLevelSelector level_;
};
