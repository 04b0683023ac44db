// dz_GuidePreProp: the pre-level booster that has just unlocked is shown on its own, in the view before the level. A
// tap on it chooses it; one beside it only closes the guide.
#pragma once

#include "engine/motion/tween.h"
#include "game/ids/resources.h"
#include "game/match/borrowed_element.h"
#include "game/match/guide_widgets.h"
#include "ui/level_guides_binding.h"

// The view before a level, as the guide sees it.
class IPrePropNodes {
 public:
  virtual engine::Rect* FindPrePropNode(ResKind kind) const = 0;  // with its picture and its click; none

 protected:
  ~IPrePropNodes() = default;
};

class Orvane_UIGuidePrePropView final : public Orvane_UIGuidePrePropViewBinding {
 public:
  ResKind PrePropKind = fr_None;

  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override { Follow(); }
  void OnClose() override;

 private:
  void Bob();
  void Follow();
  void OnNodeClick();

  BorrowedElement node_;
  GuideSpeech speech_;
  engine::Tween bobbing_;
};

class Orvane_UIGuidePrePropViewCtrl final : public UIViewCtrl<Orvane_UIGuidePrePropView> {
 public:
  void OnOpen(const Args& args) override { View->PrePropKind = args.Enum(0, fr_None); }
};
