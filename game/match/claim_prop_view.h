// A booster that was won just before the level pops up in the middle and flies onto its button; where it lands it may
// be used once for free. Closes by itself.
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/core/widget_list.h"
#include "game/ids/resources.h"
#include "game/match/hud_nodes.h"
#include "ui/claim_prop_binding.h"

class Orvane_UIGameClaimPropView final : public Orvane_UIGameClaimPropViewBinding {
 public:
  std::vector<ResKind> ClaimList;

  void OnInit() override;
  void OnShow() override;

 private:
  engine::Task Claim();
  void AddClaim(engine::Sequence& claims, double at, ResKind kind, Orvane_UIGamePropNode& button);
  void Land(ResKind kind, Orvane_UIGameClaimPropNode& icon);

  WidgetList<Orvane_UIGameClaimPropNode> icons_;
};

class Orvane_UIGameClaimPropViewCtrl final : public UIViewCtrl<Orvane_UIGameClaimPropView> {
 public:
  void OnOpen(const Args& args) override;  // a std::vector<ResKind>, or the kinds one by one
};
