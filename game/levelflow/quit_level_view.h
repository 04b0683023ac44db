// dz_QuitLevel: what leaving a level costs, and whether the player wants that.
#pragma once

#include <optional>

#include "game/core/popup_view.h"
#include "game/match/pause_hold.h"
#include "game/widgets/prop_widgets.h"
#include "ui/quit_level_binding.h"

class Orvane_UIQuitLevelView final : public PopupView<Orvane_UIQuitLevelViewBinding, dz_QuitLevel> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { pause_.reset(); }

  void SetLostItems(const std::vector<Orvane_PropConfig>& items) { ShowRewards(lost_, items); }

 private:
  WidgetList<Orvane_UIPropQuadWidget> lost_;
  std::optional<PauseHold> pause_;
};

class Orvane_UIQuitLevelViewCtrl final : public UIViewCtrl<Orvane_UIQuitLevelView> {
 public:
  void OnOpen(const Args& args) override;  // a std::vector<Orvane_PropConfig>; without one the last list stays
};
