// Beside the level button, for who has won every level: the way into the rounds, then his rank and the time.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/graduate_entry_binding.h"

class GraduateEntry final : public GraduateEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Opened() override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshGraduate, bw_OnGroupDataResponse}; }
  engine::Rect* Drop() override { return &graduate_btn_bg_icon_graduate_drop_pos_rect().rect(); }
  ReturnFlight Earned() override;
};
