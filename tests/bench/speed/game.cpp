/*
 * Runs the real game inside the measuring process, with a fresh temporary folder as its home and a
 * fixed 1/60 s of game time per frame. StartGame comes before the rest, since it opens the store,
 * device and scenes that they use. ReachMainScreen and StartLevel play frames until the game's own
 * state says it has arrived. PickAny taps things of the level that StartLevel began, and EndGame
 * closes all and ends the process.
 */
#include "tests/bench/speed/game.h"

#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/app/app.h"
#include "engine/audio/audio.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "engine/ui/pointer.h"
#include "game/core/prefs_store.h"
#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"
#include "game/match/toys.h"
#include "game/start/game_state.h"
#include "game/start/scenes.h"
#include "game/start/views.h"

namespace speed {
namespace {

// Stays empty when a measure never calls StartGame, as MeasurePhysics does; EndGame then has no
// folder to remove.
std::string home;

// Targets make 9 + 9 + 6 = 24 things of 3 kinds, and 14 more kinds of 9 add 126: 150 things of 17
// kinds.
Orvane_LevelData FullLevel() {
  Orvane_LevelData level;
  level.LevelID = 9000;
  level.Duration = 3000;
  level.Targets = {{"Food_apple", 9}, {"Toys_duck", 9}, {"Vehicles_car", 6}};
  level.Items.assign(14, {"?", 9});
  return level;
}

}  // namespace

void StartGame(bool sound) {
  mallopt(M_MMAP_THRESHOLD, 256 << 10);  // as the game's own main does
  mallopt(M_TRIM_THRESHOLD, 32 << 20);
  char name[] = "/tmp/quorynth-speed-XXXXXX";
  home = mkdtemp(name);
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  engine::settings::Set("backend.https", "false");
  engine::settings::Set("backend.port", "1");  // nobody is there
  engine::paths::SetHome(home);
  if (chdir(home.c_str())) std::abort();
  engine::store::Open("values.db");
  if (sound) engine::audio::Open(engine::audio::Output::kLoopback);
  engine::device::Open({.window = false});
  engine::device::SetFine(false);
  OfferToys();
  OfferViews();
  DefineScenes();
  engine::scene::Load("Init");
}

void EndGame() {
  // _Exit flushes no stdio buffers, so printed lines must go out first.
  std::fflush(stdout);
  engine::store::Close();
  engine::audio::Close();
  engine::device::Close();
  std::error_code error;
  if (!home.empty()) std::filesystem::remove_all(home, error);
  std::_Exit(0);  // managers live to the end of the process
}

void PlayFrame(bool draw) { engine::app::Frame(1 / 60.0, draw); }
void PlaySeconds(double seconds) {
  // A part of a frame counts as a whole one: 0.51 s is 30.6 frames and plays 31.
  for (int frame = 0; frame < seconds * 60; ++frame) PlayFrame();
}

void ReachMainScreen() {
  while (GameStateMgr::CurrentState() != gv_Main || GameStateMgr::IsSwitching()) PlayFrame();
}

void StartLevel(uint64_t seed) {
  // Seeded before the level is built, so that a seed brings back the same random numbers.
  engine::TheRandom().Seed(seed);
  if (GameStateMgr::CurrentState() == gv_Game) GameStateMgr::SwitchState(gv_Main);
  ReachMainScreen();
  PrefsStore::SetInt(cv_Z4K9CurLevel, 20);
  PrefsStore::SetInt(cv_Z4K9Life, 5);
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  if (!game.StartGivenLevel(false, FullLevel())) std::abort();
  while (game.FloorEntities.empty()) PlayFrame();
}

bool PickAny() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  // Its own dice, so that picking takes no numbers from the game's; static, so that the row goes
  // on from call to call.
  static engine::Random dice(7);
  for (int tries = 0; tries < 50 && !game.FloorEntities.empty(); ++tries) {
    Orvane_MatchEntity* entity =
        game.FloorEntities[static_cast<size_t>(dice.Int(0, static_cast<int>(game.FloorEntities.size())))];
    glm::vec2 pixel = game.board->GameCamera->WorldToPixel(entity->GetObject().Position());
    // Another thing may cover this one, and a tap would then hit that. Such a draw is skipped, and
    // after 50 tries the answer is false.
    if (Orvane_EntityPicker::GetInstance().FindEntityAt(pixel) != entity) continue;
    engine::input::PostTouch(0, engine::input::TouchPhase::kBegan, pixel);
    PlayFrame();
    engine::input::PostTouch(0, engine::input::TouchPhase::kEnded, pixel);
    PlayFrame();
    return true;
  }
  return false;
}

}  // namespace speed
