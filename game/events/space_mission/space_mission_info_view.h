// How the space mission goes, step by step, over the sky of its ranking.
#pragma once

#include <vector>

#include "game/core/ui_mgr.h"
#include "ui/space_mission_binding.h"

class Orvane_UISpaceMissionBox final : public Orvane_UISpaceMissionBoxBinding {
 public:
  void SetBox(int stage, bool open);
  void SetBoxClickable(bool on) { box_img().image().SetTakesTaps(on); }
  UIElement Picture() { return box_img(); }
};

class Orvane_UISpaceMissionInfoView final : public Orvane_UISpaceMissionInfoViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override;
  void OnClose() override;

 private:
  std::vector<Orvane_UISpaceMissionBox*> boxes_;
};
