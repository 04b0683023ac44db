/*
 * Reads and writes whole texts by name in one folder below the home folder. A file that does not
 * exist reads as an empty text without a log line; other failures are logged with the system's
 * error text.
 */
#include "game/backend/wrapper/cache.h"

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/data/paths.h"

namespace backend_cache {
namespace {

std::string Folder() { return engine::paths::Home() + "/HaldorCache/"; }

}  // namespace

std::string Read(const std::string& name) {
  std::string text;
  if (engine::paths::ReadFile(Folder() + name, &text)) return text;
  if (errno != ENOENT) backend_work::LogError("读文件发生错误，{0}\n{1}", std::strerror(errno), name);
  return {};
}

void Write(const std::string& name, const std::string& text) {
  std::error_code error;
  std::filesystem::create_directories(Folder(), error);
  if (engine::paths::WriteFile(Folder() + name, text)) return;
  backend_work::LogError("写文件发生错误，{0}\n{1}", std::strerror(errno), name);
}

}  // namespace backend_cache
