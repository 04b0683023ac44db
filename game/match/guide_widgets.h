// What guides point with: a tapping hand, a bobbing arrow, a bubble of text. Their owner calls Init once.
#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "ui/guide_binding.h"

enum GuideArrowDir { lp_B, lp_LT, lp_T, lp_RT, lp_L, lp_R, lp_LB, lp_RB };  // the side of the target that it stands at

// The tip of its finger lies on the widget's place.
class Orvane_UIGuideHand final : public Orvane_UIGuideHandBinding {
 public:
  // A new one, drawn over that canvas.
  static Orvane_UIGuideHand& Make(engine::Object* parent, const engine::Canvas& below);

  void Init();
  void SetSorting(int layer, int order);  // it is drawn just above that
  void SetVisible(bool visible);          // every showing begins with a whole tap
  bool IsVisible() const { return visible_; }

 private:
  engine::Ref<engine::Object> effect_;
  bool visible_ = true;
};

class Orvane_UIGuideArrow final : public Orvane_UIGuideArrowBinding {
 public:
  void Init();
  void SetTarget(float width, float height, int direction);

 private:
  void Bob();
  engine::Tween bobbing_;
};

class Orvane_UIGuideTextWidget final : public Orvane_UIGuideTextWidgetBinding {
 public:
  void SetText(const std::string& key);  // takes the size that the text needs
};

// The bubble lies towards its target, the calf stands at the other side of it.
class GuideSpeech {
 public:
  void Init(std::vector<UIElement> words, UIElement mascot) { words_ = std::move(words), mascot_ = mascot; }
  void Turn(bool right);  // the target's side; the layout shows the left one

 private:
  std::vector<UIElement> words_;
  UIElement mascot_;
  bool right_ = false;
};
