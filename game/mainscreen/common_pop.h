// The hint that rises over whatever it concerns.
#pragma once

#include "engine/draw/camera.h"
#include "engine/scene/rect.h"

class Orvane_UICommonPop : public engine::Component {
 public:
  void Init(engine::Camera& camera) { camera_ = &camera; }
  void SetPosition(float x, float y) { GetRect()->SetAnchoredPosition({x, y}); }
  void Hide() { GetObject().SetActive(false); }

 private:
  engine::Ref<engine::Camera> camera_;
};
