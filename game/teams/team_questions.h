// Small pop-ups with a question about teams: go into one, change it, leave it.
#pragma once

#include <memory>

#include "game/backend/client/teams.h"
#include "game/core/popup_view.h"
#include "game/widgets/team_badge.h"
#include "ui/hints_binding.h"
#include "ui/team_popups_binding.h"

// Opens by itself, once, when the player may join a team.
class Orvane_UIJoinTeamHintView final : public PopupView<Orvane_UIJoinTeamHintViewBinding, dz_JoinTeamHint> {
 public:
  void OnInit() override;
};

// Opened with the present team and the new one.
class Orvane_UIChangeTeamConfirmView final
    : public PopupView<Orvane_UIChangeTeamConfirmViewBinding, dz_ChangeTeamConfirm> {
 public:
  void OnInit() override;
  void SetTeams(std::shared_ptr<const Team> present, std::shared_ptr<const Team> next);

 private:
  static engine::Task Change(std::string team);
  std::string next_;
  engine::Ref<Orvane_UICommonTeamBadge> present_badge_, next_badge_;
};

class Orvane_UIChangeTeamConfirmViewCtrl final : public UIViewCtrl<Orvane_UIChangeTeamConfirmView> {
 public:
  void OnOpen(const Args& args) override;
};

class Orvane_UILeaveTeamConfirmView final
    : public PopupView<Orvane_UILeaveTeamConfirmViewBinding, dz_LeaveTeamConfirm> {
 public:
  void OnInit() override;
};
