// How long an event still runs: a countdown, and after its end that it is over.
//
//   FollowTimeLeft(time_left_txt(), [] { return Mgr().GetTimeLeft(); });  // in OnInit: it counts while it is seen
//   ShowTimeLeft(time_txt().text(), Mgr().GetTimeLeft());  // where a Tick comes once a second anyway
#pragma once

#include <functional>

#include "game/core/binding.h"
#include "game/core/date_time.h"

void ShowTimeLeft(engine::Text& text, Ticks left);
void FollowTimeLeft(const UIElement& text, std::function<Ticks()> left);
