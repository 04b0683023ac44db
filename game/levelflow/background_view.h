// dz_Background: the island behind everything, as large as it takes to cover the screen.
#pragma once

#include <algorithm>

#include "ui/awards_binding.h"

class Orvane_UIBackgroundView final : public Orvane_UIBackgroundViewBinding {
 public:
  void SetSize() override {
    glm::vec2 shares = GetRect()->Size() / bg_rect().rect().Size();
    bg_rect()->SetLocalScale(std::max(shares.x, shares.y));
  }
};
