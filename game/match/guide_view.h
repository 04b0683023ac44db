// dz_Guide: dims the screen but for one element, frames it, points at it and says a few words.
//
// What is lifted above the dim stays where it hangs and takes touches; it gets its own sorting back when the guide
// closes, however that comes. A press inside the frame closes the guide and goes on at the framed element, so one tap
// does both. The frame follows its target through every change of the screen.
#pragma once

#include <string>
#include <vector>

#include "game/match/guide_widgets.h"

// What the guide is opened with.
struct Orvane_GuideParam {
  int ArrowDir = lp_B;
  int IndicatorKind = 0;                              // 1: an arrow, 2: the hand
  engine::Ref<engine::Rect> Target;                   // none: nothing is framed or lifted
  std::vector<engine::Ref<engine::Rect>> ExtraRects;  // lifted too
  std::string TextKey;                                // "": no bubble
  glm::vec3 TextScreenPos{0};                         // of the bubble's middle, in pixels
};

class Orvane_UIGuideView final : public Orvane_UIGuideViewBinding {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
  void OnShow() override;
  void OnClose() override;
  void OnUpdate() override { Follow(); }
  void Refresh() override;

  void SetParam(const Orvane_GuideParam& param);

 private:
  struct Lifted {
    engine::Ref<engine::Rect> element;
    bool has_canvas, overrides, has_raycaster;  // before
    int layer, order;
  };
  void Lift(engine::Rect* element);
  void PutBack();
  void Follow();

  Orvane_GuideParam param_;
  glm::vec2 text_place_{0};  // a share of the screen: it may change its size
  std::vector<Lifted> lifted_;
  engine::Tween growing_;
  engine::Ref<engine::Canvas> front_;
  Orvane_UIGuideTextWidget* text_ = nullptr;
  Orvane_UIGuideHand* hand_ = nullptr;
  Orvane_UIGuideArrow* arrow_ = nullptr;
};

class Orvane_UIGuideViewCtrl final : public UIViewCtrl<Orvane_UIGuideView> {
 public:
  void OnOpen(const Args& args) override;
};
