// The flag on an offer that costs less than usual: "60%", and below it what the key says. Hidden for 0.
#pragma once

#include <string>

#include "game/core/binding.h"

void ShowDiscount(const UIElement& flag, const UIElement& text, int percent, const std::string& key);
