// From the start of the process to the first picture and to the main screen, in real time, as a player waits for it.
#include <time.h>
#include <unistd.h>

#include <fstream>
#include <sstream>
#include <string>

#include "engine/app/app.h"
#include "engine/audio/audio.h"
#include "engine/draw/device.h"
#include "game/start/game_state.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

namespace speed {
namespace {

// Since the system started this process; it counts in 0.01 s.
double SecondsAlive() {
  std::stringstream text;
  text << std::ifstream("/proc/self/stat").rdbuf();
  std::string word, all = text.str();
  std::istringstream fields(all.substr(all.rfind(')') + 1));
  for (int field = 3; field <= 22; ++field) fields >> word;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9 -
         std::stod(word) / static_cast<double>(sysconf(_SC_CLK_TCK));
}

}  // namespace

void MeasureStart() {
  StartGame(false);
  engine::app::Frame(0);
  engine::device::Finish();
  double first = SecondsAlive(), last = first;
  engine::audio::Open(engine::audio::Output::kLoopback);  // only now, as the game's own main does
  while (GameStateMgr::CurrentState() != gv_Main || GameStateMgr::IsSwitching()) {
    double now = SecondsAlive();
    engine::app::Frame(now - last);
    engine::device::Finish();
    last = now;
    usleep(2000);
  }
  Tell("from the start to the first picture", Figure("%.2f s", first), "0.33 s");
  Tell("  to the main screen", Figure("%.2f s", SecondsAlive()), "4.1 s");
}

}  // namespace speed
