// The bar at the top of pages: lives with the time to the next one, coins, and on home the player's portrait.
//
// Its numbers roll from what was shown to what there is. The host that makes it calls ShowPortrait or ShowCoinsOnly
// once, Bind when it opens, Unbind when it closes, and where lives are shown TickLifeTimer every frame.
#pragma once

#include "engine/motion/tween.h"
#include "game/ids/resources.h"
#include "game/widgets/prop_widgets.h"
#include "ui/widgets_top_binding.h"

class Orvane_UITopWidget final : public Orvane_UITopWidgetBinding {
 public:
  void ShowPortrait(bool show);
  void ShowCoinsOnly();
  Orvane_UIPortraitNode* GetPortraitNode() const { return portrait_.Get(); }
  void RefreshTexts();
  void Bind();  // again and again does no harm
  void Unbind();
  void TickLifeTimer();

  void AnimateCounter(ResKind kind, int count);
  void AnimateCoinTo(ResKind kind, int amount);  // as coins land one by one
  void OnResourceArrive(ResKind kind);
  void ShowLifeFullHint();

 protected:
  void Destroyed() override;

 private:
  struct Counter {
    int shown = 0;
    engine::Tween roll, shake;
  };
  void Roll(Counter& counter, UIElement text, int target);
  static void Shake(Counter& counter, UIElement area);
  void Listen(bool on);
  void RefreshFreeLifeHint();
  void RefreshPortrait();
  void RefreshGoldFrame();

  Counter lives_, coins_;
  engine::Every look_{0.1};
  engine::Tween full_hint_;
  engine::Ref<Orvane_UIPortraitNode> portrait_;
};
