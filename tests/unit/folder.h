// An empty folder that goes away with the test. No two have the same one, however many tests run at once.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

class Folder {
 public:
  Folder() {
    static int count = 0;
    path_ = std::filesystem::temp_directory_path() /
            ("quorynth-test-" + std::to_string(getpid()) + "-" + std::to_string(++count));
    std::filesystem::remove_all(path_);
    std::filesystem::create_directories(path_);
  }
  ~Folder() { std::filesystem::remove_all(path_); }
  Folder(const Folder&) = delete;
  Folder& operator=(const Folder&) = delete;
  std::string Path() const { return path_.string(); }

 private:
  std::filesystem::path path_;
};
