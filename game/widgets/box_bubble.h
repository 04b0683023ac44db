// A box that shows in a bubble what is in it, or anything else that explains itself when it is tapped. The bubble opens
// towards the middle of the screen.
//
//   BubbleOnTap(award_pos_rect(), [this] { return rewards_; });
//   ShowBubbleAt(lock_rect().rect(), {.textKey = "SeasonBankLockBubble", .width = 500});
//
// In a list nothing else is to be done: a finger that moves drags the list, and one that comes down stops it.
#pragma once

#include <functional>

#include "game/widgets/bubbles.h"

// `gap` lies between the target's edge and the tip of the bubble.
void ShowBubbleAt(engine::Rect& target, ShowBubbleParam content, float gap = 0);
void BubbleOnTap(const UIElement& box, std::function<std::vector<Orvane_PropConfig>()> inside, float gap = 0);
