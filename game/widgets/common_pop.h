// A hint in a bubble that pops up at the height of whatever it concerns, rises and goes.
#pragma once

#include "engine/draw/camera.h"
#include "engine/motion/tween.h"
#include "game/core/pop_param.h"
#include "ui/widgets_top_binding.h"

class Orvane_UICommonPop final : public Orvane_UICommonPopBinding {
 public:
  void Init(engine::Camera& camera) { camera_ = &camera; }
  void SetPosition(float x, float y) { GetObject().GetRect()->SetAnchoredPosition({x, y}); }
  void Show(const Orvane_PopParam& param);  // in place of the one that shows
  void Hide();

 private:
  float HeightOf(const Orvane_PopParam& param) const;

  engine::Ref<engine::Camera> camera_;
  engine::Tween rise_;
};
