// How fast the game is: prints our figures beside what we aim at.
//
//   speed          all of them, one after another
//   speed NAME …   only these: frame home physics rest picture memory start play canvas list board lake
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>

#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

namespace {

constexpr struct {
  const char* name;
  void (*run)();
} kMeasures[] = {
    {"frame", speed::MeasureFrame}, {"home", speed::MeasureHome},       {"physics", speed::MeasurePhysics},
    {"rest", speed::MeasureRest},   {"picture", speed::MeasurePicture}, {"memory", speed::MeasureMemory},
    {"start", speed::MeasureStart}, {"play", speed::MeasurePlay},       {"canvas", speed::MeasureCanvas},
    {"list", speed::MeasureList},   {"board", speed::MeasureBoard},     {"lake", speed::MeasureLake},
};

}  // namespace

int main(int count, char** words) {
  bool all = count == 1, alone = count == 3 && !std::strcmp(words[2], "alone");
  if (all) speed::Tell("", "ours", "aim");
  for (const auto& measure : kMeasures) {
    bool wanted = all;
    for (int i = 1; i < count; ++i) wanted = wanted || !std::strcmp(words[i], measure.name);
    if (!wanted) continue;
    if (alone) {
      measure.run();
      speed::EndGame();
    }
    // Each in a process of its own, so that none finds what another left.
    if (fork() == 0) {
      execl("/proc/self/exe", words[0], measure.name, "alone", nullptr);
      _exit(127);
    }
    int status = 0;
    wait(&status);
    if (status) std::printf("%s: ended with status %d\n", measure.name, status);
  }
}
