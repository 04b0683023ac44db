// A team's badge wherever a team is shown, and the bubble that leads to the team.
//
//   badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, logo_rect());
//   badge_->SetBadgeId(team.Logo);
//   badge_->TakeTaps([this] { ShowTeamBubble(*badge_->GetRect(), team_id_); });  // else taps go to what lies behind it
#pragma once

#include <functional>
#include <string>

#include "ui/team_widgets_binding.h"

class Orvane_UICommonTeamBadge final : public Orvane_UICommonTeamBadgeBinding {
 public:
  void SetBadgeId(const std::string& id);  // no picture for one that nobody knows
  const std::string& BadgeId() const { return id_; }
  void TakeTaps(std::function<void()> tapped);

 protected:
  void Attached() override;

 private:
  std::string id_;
};

// A button around the target that opens the team's info. Nothing for a player without a team.
void ShowTeamBubble(engine::Rect& target, const std::string& team);
