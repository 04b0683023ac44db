// What full stages of the key hunt gave, flown out of home's strip and claimed by a tap; and the next stage's prize on
// its way into the strip.
#pragma once

#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/events/collect_activity/collect_widgets.h"
#include "ui/collect_activity_binding.h"

class Orvane_UICollectActivityClaimView final : public Orvane_UICollectActivityClaimViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;

  CollectClaimMode mode = nd_SingleShow;
  glm::vec2 strip{0}, target{0};

 private:
  engine::Task ShowNext();
  engine::Task ShowOne();
  engine::Task ShowAll();
  void Claim();
  engine::Task FlyAway(std::vector<Orvane_PropConfig> owed);

  glm::vec2 ToPanel(glm::vec2 pixel) { return engine::canvases::ToLocal(main_rect().rect(), pixel); }
  engine::Ref<Orvane_UICollectActivityAward> award_;
  WidgetList<Orvane_UICollectActivityAward> awards_;
};

class Orvane_UICollectActivityClaimViewCtrl final : public UIViewCtrl<Orvane_UICollectActivityClaimView> {
 public:
  void OnOpen(const Args& args) override;
};
