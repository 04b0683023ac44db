// dz_GuideEntity: a hand on the next thing to tap, in the first level. It moves on with every pick and goes when no
// such thing is left on the floor.
#pragma once

#include <string>

#include "game/match/guide_widgets.h"
#include "game/match/match_entity.h"
#include "ui/level_guides_binding.h"

class Orvane_UIGuideEntityView final : public Orvane_UIGuideEntityViewBinding {
 public:
  std::string TargetId;

  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

  void FindTarget();
  void OnPickEntityOver();

 private:
  void Cover();
  bool FindPlace(glm::vec2* place);

  engine::Ref<Orvane_MatchEntity> target_;
  Orvane_UIGuideHand* hand_ = nullptr;
};

class Orvane_UIGuideEntityViewCtrl final : public UIViewCtrl<Orvane_UIGuideEntityView> {
 public:
  void OnOpen(const Args& args) override;
  Orvane_UIGuideEntityViewCtrl() { Hear(bw_OnPickEntityOver, &Orvane_UIGuideEntityView::OnPickEntityOver); }
};
