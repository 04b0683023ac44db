// The season on home: a ring that fills up to the next stage, and how many prizes wait.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/season_entry_binding.h"

class SeasonEntry final : public SeasonEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshSeason}; }
  engine::Rect* Drop() override { return &bg_season_anim_drop_pos_rect().rect(); }
  ReturnFlight Earned() override;

 private:
  engine::Task CreditStars();
};
