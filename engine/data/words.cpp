/*
 * Splits texts into words, reads numbers strictly and changes the case of single bytes. ReadNumber
 * takes a text as a whole or not at all, so blanks behind a number have to be cut off first, as
 * Words does.
 */
#include "engine/data/words.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <type_traits>

namespace engine {

std::vector<std::string> Words(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n";
  std::vector<std::string> words;
  for (size_t at = 0; (at = text.find_first_not_of(kBlanks, at)) != text.npos;) {
    // The last word may have no blank behind it; then npos is cut down to the end of the text.
    size_t end = std::min(text.find_first_of(kBlanks, at), text.size());
    words.emplace_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

template <class T>
std::optional<T> ReadNumber(std::string_view text) {
  T number = 0;
  if constexpr (std::is_integral_v<T>) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // "12a" stops before the end and "99999999999" does not fit an int: neither gives a number.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  } else {
    // strtod needs a closing zero, which a string_view need not have.
    std::string copy(text);
    char* end = nullptr;
    number =
        static_cast<T>(std::is_same_v<T, float> ? std::strtof(copy.c_str(), &end) : std::strtod(copy.c_str(), &end));
    // "1e999" overflows to infinity and is refused, like "inf" and "nan".
    if (copy.empty() || end != copy.c_str() + copy.size() || !std::isfinite(number)) return std::nullopt;
  }
  return number;
}
// The template's body is in this file alone, so another type needs its own line here.
template std::optional<int> ReadNumber(std::string_view);
template std::optional<int64_t> ReadNumber(std::string_view);
template std::optional<size_t> ReadNumber(std::string_view);
template std::optional<float> ReadNumber(std::string_view);
template std::optional<double> ReadNumber(std::string_view);

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  // A negative char would be undefined for tolower, hence the cast.
  for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return lower;
}

std::string UpperCase(std::string_view text) {
  std::string upper(text);
  for (char& c : upper) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  return upper;
}

}  // namespace engine
