// The lava's offer, how the crowd gathers, the end of who gets across, and the rules.
#pragma once

#include "engine/data/every.h"
#include "game/core/popup_view.h"
#include "game/core/widget_list.h"
#include "game/events/lava/lava_widgets.h"
#include "game/widgets/joining.h"
#include "ui/lava_binding.h"

// Look alone decides which button and which info text are visible, from the cooldown and the state
// of the join.
class Orvane_UILavaView final : public PopupView<Orvane_UILavaViewBinding, dz_Lava> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  // The button's join must not outlast the popup it belongs to.
  void OnClose() override { start_.Forget(); }

 private:
  void Look();
  JoinButton start_;
  // Paces Look between frames; OnShow does not wait for it.
  engine::Every look_{1};
};

class Orvane_UILavaStartView final : public Orvane_UILavaStartViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  engine::Task PlayOpenAnim() override;

 private:
  std::vector<Orvane_UILavaPlayer*> players_;  // the player first
};

// Widgets are made once, but looks and places are set at each OnShow, as the number of finishers
// can differ.
class Orvane_UILavaCompleteView final : public Orvane_UILavaCompleteViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override;

 private:
  // Null until OnInit, and OnShow uses it unchecked.
  Orvane_UILavaPlayer* winner_ = nullptr;
  // Empty when the player gets across alone.
  WidgetList<Orvane_UILavaPlayer> others_;
};

class Orvane_UILavaIntroView final : public Orvane_UILavaIntroViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  engine::Task PlayOpenAnim() override;
};
