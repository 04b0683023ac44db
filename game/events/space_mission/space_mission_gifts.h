// What the space mission gives: endless lives before the first race of a day, and the coins of a stage.
#pragma once

#include "game/core/ui_mgr.h"
#include "ui/space_mission_binding.h"

class Orvane_UISpaceMissionStartView final : public Orvane_UISpaceMissionStartViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override;
};

// The coins were granted before it opens.
class Orvane_UISpaceMissionAwardsView final : public Orvane_UISpaceMissionAwardsViewBinding {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
  void SetCoins(int coins) { awards_coin_txt().text().SetText(std::to_string(coins)); }
};

class Orvane_UISpaceMissionAwardsViewCtrl final : public UIViewCtrl<Orvane_UISpaceMissionAwardsView> {
 public:
  void OnOpen(const Args& args) override { View->SetCoins(args.Int(0)); }
};
