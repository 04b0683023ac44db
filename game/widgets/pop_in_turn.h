// Things that pop in one after another, each at its time:
//
//   engine::Task PlayOpenAnim() override {
//     co_await PopInTurn({{tittle_rect(), 0, PopKind::kTitle}, {intro1_rect(), 0.3}, {intro1_txt(), 0.4}});
//   }
//
// They are gone from the call on. More may be inserted into what it returns.
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/core/binding.h"

enum class PopKind {
  kSpring,  // half a second, a little too far and back
  kTitle,   // larger, and stays so for a moment
  kSwell,   // larger and back, softly
};

struct PopIn {
  UIElement what;
  double at = 0;
  PopKind kind = PopKind::kSpring;
};

engine::Sequence PopInTurn(const std::vector<PopIn>& things);

// Rules in four steps, each a picture and a text, with arrows between them.
template <class View>
engine::Sequence PopInSteps(View& view) {
  std::vector<PopIn> things = {{view.tittle_txt(), 0.05, PopKind::kTitle},
                               {view.intro1_rect(), 0.35},
                               {view.intro1_txt(), 0.45},
                               {view.arrow1_rect(), 0.55},
                               {view.intro2_rect(), 0.65},
                               {view.intro2_txt(), 0.75},
                               {view.arrow2_rect(), 0.85},
                               {view.intro3_rect(), 0.95},
                               {view.intro3_txt(), 1.05},
                               {view.close_txt(), 1.55}};
  if constexpr (requires { view.intro4_rect(); }) things.push_back({view.intro4_rect(), 1.25});
  if constexpr (requires { view.intro4_txt(); }) things.push_back({view.intro4_txt(), 1.35});
  return PopInTurn(things);
}
