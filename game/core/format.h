// Texts with numbered places: "{0} of {1}", "{0:D2}" for at least two digits, "{0:X2}" for capital hexadecimal ones,
// "{0:F2}" for two decimals. A brace that is meant as one is doubled.
//
// A place without a value stays as it is written, so a wrong translation shows itself and breaks nothing.
#pragma once

#include <string>
#include <string_view>

#include "game/core/args.h"

std::string FormatText(std::string_view format, const Args& values);
