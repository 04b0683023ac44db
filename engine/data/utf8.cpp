/*
 * Reads and writes UTF-8 by way of one test, Length, which tells how many bytes the first
 * character takes. Next and Valid both step by it: Next puts U+FFFD for a bad byte where Valid
 * gives up. Decode repeats Next until the text is empty, and Encode goes the other way.
 */
#include "engine/data/utf8.h"

namespace engine::utf8 {
namespace {

constexpr char32_t kBroken = 0xfffd;

// The length of the character at the start of the text, 0 when there is none that is well formed.
int Length(std::string_view text) {
  // Behind the end it reads 0, which is no following byte, so a character that was cut off fails
  // below. An empty text gives length 1, so callers test for that first.
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(0);
  if (first < 0x80) return 1;
  // 0xc0 and 0xc1 could only begin characters that fit into one byte, and from 0xf5 on they would
  // lie beyond U+10FFFF.
  int length = first >= 0xf0 && first < 0xf5   ? 4
               : first >= 0xe0 && first < 0xf0 ? 3
               : first >= 0xc2 && first < 0xe0 ? 2
                                               : 0;
  for (int i = 1; i < length; ++i) {
    if ((byte(i) & 0xc0) != 0x80) return 0;
  }
  // Longer than needed, half of a surrogate pair, or beyond the last character.
  unsigned second = byte(1);
  bool wrong = (first == 0xe0 && second < 0xa0) || (first == 0xed && second >= 0xa0) ||
               (first == 0xf0 && second < 0x90) || (first == 0xf4 && second >= 0x90);
  return wrong ? 0 : length;
}

}  // namespace

char32_t Next(std::string_view& text) {
  int length = Length(text);
  char32_t character = kBroken;
  if (length > 0) {
    // The mask strips the length bits: for e2 82 ac it is 0x0f, leaving 2; the next bytes make it
    // 0x82 and then 0x20ac.
    character = static_cast<unsigned char>(text[0]) & (length == 1 ? 0x7f : 0x7f >> length);
    for (int i = 1; i < length; ++i) character = character << 6 | (static_cast<unsigned char>(text[i]) & 0x3f);
  }
  // One bad byte is skipped alone, so a good character right behind it is still found.
  text.remove_prefix(length > 0 ? length : 1);
  return character;
}

bool Valid(std::string_view text) {
  while (!text.empty()) {
    int length = Length(text);
    if (length == 0) return false;
    text.remove_prefix(length);
  }
  return true;
}

std::u32string Decode(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  while (!text.empty()) characters += Next(text);
  return characters;
}

std::string Encode(std::u32string_view characters) {
  std::string text;
  text.reserve(characters.size());
  auto tail = [&](char32_t c, int shift) { text += static_cast<char>(0x80 | (c >> shift & 0x3f)); };
  for (char32_t c : characters) {
    // Surrogates and numbers beyond the last character have no UTF-8 form, and the result must
    // stay valid.
    if (c > 0x10ffff || (c >= 0xd800 && c < 0xe000)) c = kBroken;
    if (c < 0x80) {
      text += static_cast<char>(c);
    } else if (c < 0x800) {
      text += static_cast<char>(0xc0 | c >> 6), tail(c, 0);
    } else if (c < 0x10000) {
      text += static_cast<char>(0xe0 | c >> 12), tail(c, 6), tail(c, 0);
    } else {
      text += static_cast<char>(0xf0 | c >> 18), tail(c, 12), tail(c, 6), tail(c, 0);
    }
  }
  return text;
}

char32_t Lower(char32_t c) {
  if ((c >= 'A' && c <= 'Z') || (c >= 0xc0 && c <= 0xde && c != 0xd7)) return c + 32;
  if (c >= 0x391 && c <= 0x3a9) return c + 32;
  if (c >= 0x410 && c <= 0x42f) return c + 32;
  if (c >= 0x400 && c <= 0x40f) return c + 80;
  bool odd_capitals = (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17e);
  if (c >= 0x100 && c <= 0x17e && c != 0x130 && c != 0x138 && c != 0x149 && c != 0x178) {
    // Capital and small letter are neighbours here. Mostly the capital is even, 0x100 to 0x101; in
    // the odd stretches 0x139 goes to 0x13a. Small letters come out unchanged.
    return odd_capitals ? c + (c & 1) : c | 1;
  }
  return c;
}

}  // namespace engine::utf8
