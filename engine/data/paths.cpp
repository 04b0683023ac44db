/*
 * Finds the folders for assets and for the player's data, and reads, replaces and sets aside whole
 * files. Both folders are looked up on first use and kept in assets and home, unless a setter
 * names them earlier. LockHome calls Home, so the folder must be chosen before it is locked.
 */
#include "engine/data/paths.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace engine::paths {
namespace {

namespace fs = std::filesystem;

std::string assets, home;

std::string FindAssets() {
  std::error_code error;
  fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
  for (const char* place : {"assets", "../share/quorynth", "../assets"}) {
    if (fs::is_directory(program / place, error)) return (program / place).lexically_normal().string();
  }
  return (program / "assets").string();
}

std::string FindHome() {
  // An empty variable counts as unset.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/quorynth";
  const char* user = std::getenv("HOME");
  return std::string(user && *user ? user : "/tmp") + "/.local/share/quorynth";
}

}  // namespace

std::string Assets() {
  if (assets.empty()) assets = FindAssets();
  return assets;
}

void SetAssets(std::string folder) { assets = std::move(folder); }

std::string Home() {
  // SetHome also makes the folder and turns its path absolute, so a later change of the working
  // folder does no harm.
  if (home.empty()) SetHome(FindHome());
  return home;
}

void SetHome(std::string folder) {
  std::error_code error;
  fs::create_directories(folder, error);
  home = fs::absolute(folder, error).string();
}

// A file system without locks lets everybody in.
bool LockHome() {
  // Stays open, since closing it would release the lock.
  int folder = open(Home().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  return folder < 0 || flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool ReadFile(const std::string& path, std::string* text) {
  std::error_code error;
  // Opening a directory for reading can succeed on Linux, so it is caught here.
  if (fs::is_directory(path, error)) {
    errno = EISDIR;
    return false;
  }
  std::ifstream in(path, std::ios::binary);
  if (!in) return false;
  std::ostringstream all;
  all << in.rdbuf();
  *text = std::move(all).str();
  return !in.bad();
}

bool WriteFile(const std::string& path, const std::string& text) {
  std::string next = path + ".new";
  int file = open(next.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
  if (file < 0) return false;
  size_t done = 0;
  while (done < text.size()) {
    ssize_t n = write(file, text.data() + done, text.size() - done);
    if (n <= 0) break;
    done += static_cast<size_t>(n);
  }
  // The bytes must reach the disk before the rename, or a crash could leave the final name on an
  // incomplete file.
  bool ok = done == text.size() && fsync(file) == 0;
  ok = close(file) == 0 && ok;
  if (ok) ok = rename(next.c_str(), path.c_str()) == 0;
  if (!ok) unlink(next.c_str());
  return ok;
}

std::string SetAside(const std::string& path, bool leave) {
  std::error_code error;
  int number = 1;
  auto name = [&] { return path + ".damaged-" + std::to_string(number); };
  while (fs::exists(name(), error)) ++number;
  std::string aside = name();
  // A journal that is missing only sets error, which is ignored.
  for (const char* part : {"", "-wal", "-shm"}) {
    leave ? void(fs::copy_file(path + part, aside + part, error)) : fs::rename(path + part, aside + part, error);
  }
  return aside;
}

}  // namespace engine::paths
