// Digests as text. MD5 names things and people; it protects nothing.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string Md5Hex(std::string_view bytes);  // 32 digits, lower case

}  // namespace engine
