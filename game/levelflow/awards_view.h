// dz_Awards: what the player was just given. A tap anywhere closes it. Who opens it has granted everything before.
#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "game/core/ui_mgr.h"
#include "game/widgets/prop_widgets.h"
#include "ui/awards_binding.h"

// Keeps its own copy of the items and keys, so that Refresh and the item animation can use them
// after the controller's OnOpen has returned.
class Orvane_UIAwardsView final : public Orvane_UIAwardsViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override { return Fade(0, 1, 0.18); }
  engine::Task PlayCloseAnim() override { return Fade(1, 0, 0.14); }
  void OnClose() override;

  void SetAwards(std::vector<Orvane_PropConfig> items, std::string titleKey, std::string descKey);

 private:
  // Sets the starting alpha at once, then waits for the change; opening and closing share it with
  // the ends swapped.
  engine::Task Fade(float from, float to, double seconds);
  void PlaceItems();
  engine::Task ShowItems();

  std::vector<Orvane_PropConfig> items_;
  // Keys, not finished texts: Refresh looks them up each time. An empty desc_key_ also gives the
  // items more height.
  std::string title_key_, desc_key_;
  WidgetList<Orvane_UIPropQuadWidget> widgets_;
  engine::Tween breath_;
};

class Orvane_UIAwardsViewCtrl final : public UIViewCtrl<Orvane_UIAwardsView> {
 public:
  void OnOpen(const Args& args) override;
};
