// The weekend's packs on home, with the badge of the player's team.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "game/widgets/team_badge.h"
#include "ui/team_gift_entry_binding.h"

class TeamGiftEntry final : public TeamGiftEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override {
    return {bw_OnRefreshTeamGift, bw_OnTeamStateChange, bw_OnTeamEditSuccess};
  }

 private:
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
};
