// Small files of the build.
#pragma once

#include <string>

std::string ReadText(const std::string& path);  // throws when it cannot be read
// Leaves an equal file alone: what uses it stays built.
void WriteChanged(const std::string& path, const std::string& content);
