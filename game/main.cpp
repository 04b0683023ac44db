// The start of the game: the only place that knows everybody.
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>
#include <thread>

#include "engine/app/app.h"
#include "engine/audio/audio.h"
#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "engine/draw/device.h"
#include "game/core/date_time.h"
#include "engine/scene/scene.h"
#include "game/core/scenes.h"
#include "game/match/toys.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/game_words.h"
#include "game/tools/drive/match_words.h"
#include "game/tools/drive/screen_words.h"
#include "game/views.h"

namespace {

constexpr char kUsage[] =
    "quorynth [--home DIR] [--size 720x1280] [--seed N] [--set NAME=VALUE]\n"
    "         [--now \"2026-03-10 09:00:00\"] [--zone +02:00]\n";

struct Choices {
  std::string home;
  glm::ivec2 size{720, 1280};
  int driven_in = -1, driven_out = -1;
};

bool Read(int count, char** words, Choices* choices) {
  std::string now;
  for (int i = 1; i + 1 < count; i += 2) {
    std::string name = words[i], value = words[i + 1];
    if (name == "--home") {
      choices->home = value;
    } else if (name == "--size") {
      if (std::sscanf(value.c_str(), "%dx%d", &choices->size.x, &choices->size.y) != 2) return false;
    } else if (name == "--seed") {
      engine::TheRandom().Seed(std::strtoull(value.c_str(), nullptr, 10));
    } else if (name == "--now") {
      now = value;
    } else if (name == "--zone") {
      int hours = 0, minutes = 0;
      if (std::sscanf(value.c_str(), "%d:%d", &hours, &minutes) < 1) return false;
      engine::TheClock().SetZoneSeconds(hours * 3600 + (value[0] == '-' ? -60 : 60) * minutes);
    } else if (name == "--driven") {
      if (std::sscanf(value.c_str(), "%d,%d", &choices->driven_in, &choices->driven_out) != 2) return false;
    } else if (size_t equals = value.find('='); name == "--set" && equals != std::string::npos) {
      engine::settings::Set(value.substr(0, equals), value.substr(equals + 1));
    } else {
      return false;
    }
  }
  if (count % 2 == 0) return false;
  if (now.empty()) return true;
  int y = 0, m = 0, d = 0, h = 0, min = 0, s = 0;
  if (std::sscanf(now.c_str(), "%d-%d-%d %d:%d:%d", &y, &m, &d, &h, &min, &s) != 6) return false;
  engine::TheClock().SetUtcTicks(DateTime::Of(y, m, d, h, min, s).ticks -
                                 engine::TheClock().ZoneSeconds() * engine::Clock::kTicksPerSecond);
  return true;
}

// As fast as the screen shows them, never faster than 60 a second.
void PlayFrames() {
  using Clock = std::chrono::steady_clock;
  Clock::time_point last = Clock::now();
  while (!engine::app::Quitting() && engine::device::TakeEvents()) {
    Clock::time_point now = Clock::now();
    engine::app::Frame(std::chrono::duration<double>(now - last).count());
    last = now;
    std::this_thread::sleep_until(now + std::chrono::microseconds(16600));
  }
}

}  // namespace

int main(int count, char** words) {
  // Settings first: the command line may override them.
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  Choices choices;
  if (!Read(count, words, &choices)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  if (!choices.home.empty()) engine::paths::SetHome(choices.home);
  engine::settings::Read(engine::paths::Home() + "/settings.json");
  if (chdir(engine::paths::Home().c_str())) engine::Complain("cannot enter " + engine::paths::Home());
  engine::store::Open("values.db");

  bool driven = choices.driven_in >= 0;
  engine::audio::Open(driven ? engine::audio::Output::kLoopback : engine::audio::Output::kDevice);
  engine::device::Open({.size = choices.size, .window = !driven});
  OfferToys();
  OfferViews();
  DefineScenes();
  engine::scene::Load("Init");

  if (driven) {
    drive::AddScreenWords();
    drive::AddGameWords();
    drive::AddMatchWords();
    drive::Run(choices.driven_in, choices.driven_out);
  } else {
    PlayFrames();
  }
  engine::store::Close();
  engine::audio::Close();
  engine::device::Close();
  std::_Exit(0);  // managers live to the end of the process
}
