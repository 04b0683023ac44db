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
