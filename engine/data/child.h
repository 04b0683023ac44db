// A program of ours that runs beside this one: started with pipes to its ends, and ended with us, however we end.
#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

namespace engine {

class Child {
 public:
  Child() = default;
  Child(const Child&) = delete;
  Child& operator=(const Child&) = delete;
  ~Child() { Kill(); }

  // pipes: the program is told the numbers of its ends by "--driven IN,OUT", and keeps our own output; else it answers
  // on its standard output.
  void Start(std::vector<std::string> command, bool pipes);
  bool Running() const { return pid_ > 0; }
  void Write(const std::string& line);
  bool Read(std::string* line);  // false at the end
  // Closes its input, after a signal if one is given, and waits: its status, or 128 and the signal that ended it.
  int End(int signal = 0);
  void Kill();

 private:
  void Close();
  pid_t pid_ = 0;
  int in_ = -1, out_ = -1;
  std::string buffer_;
};

}  // namespace engine
