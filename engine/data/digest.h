// Digests, and bytes as text. MD5 names things and people; it protects nothing.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string Hex(std::string_view bytes);     // two digits each, lower case
std::string Md5Hex(std::string_view bytes);  // 32 digits

}  // namespace engine
