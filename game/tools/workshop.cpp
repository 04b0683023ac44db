/*
 * Takes in the options of the command line and decides who plays. ReadOption acts at once or keeps
 * what Prepare, UseSettings and Play need later. Play then takes over the run, either driven
 * through two descriptors or alone without a window, or returns false and leaves it to the caller.
 */
#include "game/tools/workshop.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <utility>
#include <vector>

#include "engine/app/app.h"
#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "game/core/prefs_store.h"
#include "game/state/item_mgr.h"
#include "game/tools/drive/backend_words.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/game_words.h"
#include "game/tools/drive/match_words.h"
#include "game/tools/drive/network_words.h"
#include "game/tools/drive/publisher_words.h"
#include "game/tools/drive/screen_words.h"
#include "game/tools/editor/offer.h"
#include "game/tools/self_play.h"
#include "game/tools/tester/offer.h"

namespace workshop {
namespace {

// Negative means not driven; Driven looks at the first of the two alone.
int driven_in = -1, driven_out = -1;
std::string now;
std::vector<std::pair<std::string, std::string>> settings;

// Nobody can see or touch the game: it plays by itself for two minutes of its own time and leaves pictures.
void PlayUnseen() {
  std::string folder = std::filesystem::path(engine::paths::Assets()).parent_path() / "pictures";
  std::error_code error;
  // With an error code given, a failure does not throw, and the run goes on without a folder.
  std::filesystem::create_directories(folder, error);
  std::printf("The game plays by itself and writes pictures to %s\n", folder.c_str());
  // The level that the end cuts off costs a life: without these, the sixth start would only show that none is left.
  PrefsStore::SetInt(cv_Z4K9Life, CommonUtil::GetMaxLives());
  SelfPlay player;
  constexpr int kSeconds = 120, kEvery = 8;
  for (int second = 1; second <= kSeconds && !engine::app::Quitting(); ++second) {
    bool picture = second % kEvery == 0;
    // Sixty steps of a sixtieth make one second of the game. Only the last frame of every eighth
    // second is drawn for a picture, so a full run leaves 15, from play-008 to play-120.
    for (int frame = 1; frame <= 60; ++frame) engine::app::Frame(1 / 60.0, picture && frame == 60);
    char name[40];
    std::snprintf(name, sizeof name, "/play-%03d.png", second);
    if (picture) engine::device::SavePicture(folder + name);
  }
}

void PlayDriven() {
  drive::AddScreenWords();
  drive::AddGameWords();
  drive::AddNetworkWords();
  drive::AddPublisherWords();
  drive::AddMatchWords();
  drive::AddBackendWords();
  drive::Run(driven_in, driven_out);
}

}  // namespace

// False means that the option is unknown or its value could not be used.
bool ReadOption(const std::string& name, const std::string& value) {
  if (name == "--seed") {
    engine::TheRandom().Seed(std::strtoull(value.c_str(), nullptr, 10));
    // Always the same seed, whatever the value was, apart from the one that the option sets.
    engine::LooksRandom().Seed(2);
    return true;
  }
  if (name == "--now") {
    now = value;
    return drive::SetLocalClock(now);
  }
  if (name == "--zone") return drive::SetZone(value);
  if (name == "--boot") return engine::TheClock().SetBoot(value), true;
  if (name == "--driven") return std::sscanf(value.c_str(), "%d,%d", &driven_in, &driven_out) == 2;
  size_t equals = value.find('=');
  if (name != "--set" || equals == std::string::npos) return false;
  // Split at the first equals sign: a=b=c sets a to b=c.
  settings.emplace_back(value.substr(0, equals), value.substr(equals + 1));
  return true;
}

void Prepare() {
  if (!now.empty()) drive::SetLocalClock(now);
}

void UseSettings() {
  // In the order given, so of two with the same name the later is set last.
  for (const auto& [name, value] : settings) engine::settings::Set(name, value);
}

bool Driven() { return driven_in >= 0; }

void Offer() {
  OfferEditor();
  OfferTesterPanel();
}

bool Play() {
  // Being driven comes first: it takes over even when there is a window.
  if (!Driven() && engine::device::HasWindow()) return false;
  Driven() ? PlayDriven() : PlayUnseen();
  return true;
}

}  // namespace workshop
