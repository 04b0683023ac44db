// The server as a program of its own.
#pragma once

#include <filesystem>
#include <string>

#include "engine/data/child.h"
#include "tests/unit/folder.h"

class Program {
 public:
  explicit Program(const std::string& home) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorynth-server";
    child_.Start({program, "--home", home}, false);
    std::string port, control;
    if (!child_.Read(&port) || !child_.Read(&control)) return;
    port_ = std::stoi(port.substr(5));
    control_ = std::stoi(control.substr(8));
  }

  int Port() const { return port_; }  // 0 when it did not start
  int Control() const { return control_; }
  // Its exit status, or minus the signal that ended it.
  int End(int signal) {
    int status = child_.End(signal);
    return status > 128 ? 128 - status : status;
  }

 private:
  engine::Child child_;
  int port_ = 0, control_ = 0;
};
