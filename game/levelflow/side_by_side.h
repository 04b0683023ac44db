// Parts of a button in one line: a word, a coin, a price. Each text takes the width that it needs.
#pragma once

#include <initializer_list>

#include "game/core/binding.h"

void PlaceSideBySide(std::initializer_list<UIElement> parts, float gap);  // in the middle; their heights stay
