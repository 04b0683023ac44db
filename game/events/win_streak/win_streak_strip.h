// Inside of the strip under a level that is about to be lost: where the player stands on the ladder, and what comes
// next.
#pragma once

#include <array>

#include "engine/motion/tween.h"
#include "game/core/widget_list.h"
#include "game/widgets/prop_widgets.h"
#include "ui/win_streak_binding.h"

class Orvane_UIWinStreakLoseNodeWidget final : public Orvane_UIWinStreakLoseNodeWidgetBinding {
 public:
  void SetData(int stage, bool reached);
};

class Orvane_UIWinStreakLoseWidget final : public Orvane_UIWinStreakLoseWidgetBinding {
 public:
  void Show();

 protected:
  void Attached() override;

 private:
  std::array<UIElement, 5> places_, box_places_;  // from left to right
  WidgetList<Orvane_UIWinStreakLoseNodeWidget> nodes_;
  Orvane_UIPortraitNode* portrait_ = nullptr;
};
