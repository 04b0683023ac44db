/*
 * Reads and writes whole files, turning a failure into an exception that names the path.
 */
#include "assetkit/files.h"

#include <stdexcept>

#include "engine/data/paths.h"

std::string ReadText(const std::string& path) {
  std::string text;
  if (!engine::paths::ReadFile(path, &text)) throw std::runtime_error(path + ": cannot be read");
  return text;
}

void WriteChanged(const std::string& path, const std::string& content) {
  std::string old;
  // A file that cannot be read, such as a new one, counts as changed.
  if (engine::paths::ReadFile(path, &old) && old == content) return;
  if (!engine::paths::WriteFile(path, content)) throw std::runtime_error(path + ": cannot be written");
}
