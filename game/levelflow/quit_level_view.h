// What leaving a level costs, and whether the player wants that.
#pragma once

#include <optional>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/ui_mgr.h"
#include "game/match/pause_hold.h"
#include "ui/quit_level_binding.h"

class Orvane_UIPropQuadWidget;

class Orvane_UIQuitLevelView final : public Orvane_UIQuitLevelViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { pause_.reset(); }
  engine::Task PlayOpenAnim() override;
  engine::Task PlayCloseAnim() override;

  void SetLostItems(const std::vector<Orvane_PropConfig>& items);

 private:
  std::vector<Orvane_UIPropQuadWidget*> lost_;  // as many as were ever shown
  std::optional<PauseHold> pause_;
};

class Orvane_UIQuitLevelViewCtrl final : public UIViewCtrl<Orvane_UIQuitLevelView> {
 public:
  void OnOpen(const Args& args) override;  // a std::vector<Orvane_PropConfig>; without one the last list stays
};
