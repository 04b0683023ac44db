/*
 * Copies a text piece by piece and puts values in its numbered places. FormatText finds the
 * braces, and Fill turns one place into text or refuses it. Inserted values are not scanned again,
 * so braces inside them stay as they are.
 */
#include "game/core/format.h"

#include <charconv>
#include <cstdio>
#include <optional>

namespace {

// One place, without its braces; none when it is no place at all.
std::optional<std::string> Fill(std::string_view place, const Args& values) {
  size_t index = 0;
  const char* end = place.data() + place.size();
  auto [rest, error] = std::from_chars(place.data(), end, index);
  if (error != std::errc() || index >= values.size()) return std::nullopt;
  std::string_view style(rest, end - rest);
  if (style.empty()) return values[index].ToText();
  if (style.size() != 3 || style[0] != ':' || style[2] < '0' || style[2] > '9') return std::nullopt;
  int digits = style[2] - '0';
  long long number = values.Long(index);
  // Room for the longest double: 309 digits, a sign, a point and nine decimals make 320
  // characters.
  char text[400];
  if (style[1] == 'D') {
    // The sign is written apart, so the digits alone fill the width: -5 with D2 gives -05.
    std::snprintf(text, sizeof text, "%s%0*lld", number < 0 ? "-" : "", digits, number < 0 ? -number : number);
  } else if (style[1] == 'F') {
    std::snprintf(text, sizeof text, "%.*f", digits, values[index].AsFloat(0));
  } else if (style[1] == 'X') {
    std::snprintf(text, sizeof text, "%0*llX", digits, number);
  } else {
    return std::nullopt;
  }
  return text;
}

}  // namespace

std::string FormatText(std::string_view format, const Args& values) {
  std::string text;
  while (!format.empty()) {
    size_t open = format.find_first_of("{}");
    text += format.substr(0, open);
    if (open == format.npos) break;
    format.remove_prefix(open);
    if (format.starts_with("{{") || format.starts_with("}}")) {
      text += format[0];
      format.remove_prefix(2);
      continue;
    }
    size_t close = format.find('}');
    auto filled = close == 0 || close == format.npos ? std::nullopt : Fill(format.substr(1, close - 1), values);
    // A refused place gives up only its first brace, and the next rounds copy the rest as text:
    // {7} with two values comes out as {7}.
    text += filled ? *filled : std::string(1, format[0]);
    format.remove_prefix(filled ? close + 1 : 1);
  }
  return text;
}
