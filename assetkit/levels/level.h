// A level as the generator thinks of it. Its file says the same (docs/data.md).
#pragma once

#include <string>
#include <vector>

namespace levels {

enum Difficulty { kNormal, kHard, kExtreme };

struct Some {
  std::string toy;
  int count = 0;
};

struct Level {
  int id = 0;  // 0 for the tutorial, else the file's number
  Difficulty difficulty = kNormal;
  int seconds = 0;
  int assist = 0, ease = 0;  // per cent of the goals that lie on top, after so many failures
  std::vector<Some> goals, others;
};

}  // namespace levels
