// The server as a program of its own.
#pragma once

#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "tests/unit/folder.h"

class Program {
 public:
  explicit Program(const std::string& home) {
    int in[2], out[2];
    if (pipe2(in, O_CLOEXEC) != 0 || pipe2(out, O_CLOEXEC) != 0) std::abort();
    child_ = fork();
    if (child_ == 0) {
      dup2(in[0], STDIN_FILENO);
      dup2(out[1], STDOUT_FILENO);
      std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorynth-server";
      execl(program.c_str(), program.c_str(), "--home", home.c_str(), nullptr);
      _exit(127);
    }
    close(in[0]);
    close(out[1]);
    in_ = in[1];
    FILE* lines = fdopen(out[0], "r");
    if (std::fscanf(lines, "port %d control %d", &port_, &control_) != 2) port_ = 0;
    std::fclose(lines);
  }
  ~Program() { End(SIGKILL); }

  int Port() const { return port_; }  // 0 when it did not start
  int Control() const { return control_; }
  // Its exit status, or minus the signal that ended it.
  int End(int signal) {
    if (child_ <= 0) return 0;
    if (signal) kill(child_, signal);
    close(in_);
    int status = 0;
    waitpid(child_, &status, 0);
    child_ = 0;
    return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
  }

 private:
  pid_t child_ = 0;
  int in_ = -1, port_ = 0, control_ = 0;
};
