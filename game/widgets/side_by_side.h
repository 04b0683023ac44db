// Parts in one line: a word, a coin and a price on a button; a badge and a name. Each text takes the width that it
// needs.
#pragma once

#include <initializer_list>

#include "game/core/binding.h"

// In the middle; their heights stay. A text that is wider shrinks or ends earlier, as its layout or code says.
void PlaceSideBySide(std::initializer_list<UIElement> parts, float gap, float widest = 10000);
