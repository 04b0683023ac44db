// Texts taken apart: words, numbers, small and capital letters.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::vector<std::string> Words(std::string_view text);  // what blanks and line ends part

// The number that a whole text writes; none when it is anything else or out of range. For int, int64_t, size_t, float
// and double.
template <class T>
std::optional<T> ReadNumber(std::string_view text);

// Of ASCII letters; utf8::Lower knows others.
std::string LowerCase(std::string_view text);
std::string UpperCase(std::string_view text);

}  // namespace engine
