// Characters of UTF-8 texts. What is no UTF-8 reads as U+FFFD, byte by byte: nothing here fails.
#pragma once

#include <string>
#include <string_view>

namespace engine::utf8 {

char32_t Next(std::string_view& text);  // takes the first character off a text that is not empty
bool Valid(std::string_view text);
std::u32string Decode(std::string_view text);
std::string Encode(std::u32string_view characters);
char32_t Lower(char32_t character);  // Latin, Greek and Cyrillic; others stay

}  // namespace engine::utf8
