/*
 * Runs another program joined to this one by two pipes, trades lines of text with it and collects
 * its status. Start kills a program that is still running; Read gathers bytes in buffer_ until a
 * newline is there. End lets the program finish, Kill forces it, and both reap the process before
 * Close resets the descriptors, buffer_ and pid_.
 */
#include "engine/data/child.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>

namespace engine {

void Child::Start(std::vector<std::string> command, bool pipes) {
  Kill();
  int to[2], from[2];
  if (pipe2(to, O_CLOEXEC) || pipe2(from, O_CLOEXEC)) throw std::runtime_error("no pipes");
  if (pipes) command.insert(command.end(), {"--driven", std::to_string(to[0]) + "," + std::to_string(from[1])});
  pid_ = fork();
  if (pid_ < 0) throw std::runtime_error("cannot start " + command[0]);
  if (pid_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (pipes) {
      // Clearing close-on-exec keeps these two ends open across execv, under the numbers passed in
      // the command.
      fcntl(to[0], F_SETFD, 0);
      fcntl(from[1], F_SETFD, 0);
    } else {
      dup2(to[0], STDIN_FILENO);
      dup2(from[1], STDOUT_FILENO);
    }
    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    execv(words[0], words.data());
    _exit(127);
  }
  close(to[0]);
  // If this copy of the write end stayed open, Read would wait for ever after the program ends.
  close(from[1]);
  in_ = to[1];
  out_ = from[0];
}

void Child::Write(const std::string& line) {
  std::string text = line + "\n";
  if (write(in_, text.data(), text.size()) != static_cast<ssize_t>(text.size()))
    throw std::runtime_error("it has ended");
}

bool Child::Read(std::string* line) {
  for (;;) {
    if (size_t end = buffer_.find('\n'); end != std::string::npos) {
      *line = buffer_.substr(0, end);
      buffer_.erase(0, end + 1);
      return true;
    }
    char part[4096];
    ssize_t n = read(out_, part, sizeof part);
    if (n <= 0) return false;
    buffer_.append(part, static_cast<size_t>(n));
  }
}

void Child::Close() {
  if (in_ >= 0) close(in_);
  if (out_ >= 0) close(out_);
  in_ = out_ = -1;
  buffer_.clear();
  pid_ = 0;
}

int Child::End(int signal) {
  if (pid_ <= 0) return 0;
  if (signal) kill(pid_, signal);
  close(in_);
  in_ = -1;
  int status = 0;
  waitpid(pid_, &status, 0);
  Close();
  // A program ended by SIGKILL, signal 9, gives 137.
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

void Child::Kill() {
  if (pid_ <= 0) return;
  kill(pid_, SIGKILL);
  waitpid(pid_, nullptr, 0);
  Close();
}

}  // namespace engine
