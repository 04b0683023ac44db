// Plays levels in the real game, with its own rules and physics but without pictures, by the player that levels are tuned
// against, and compares with what the levels' generator expects.
//
//   levels_bench [plays] [level …]     10 plays each of 20 levels, when left out
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <numeric>
#include <string>
#include <vector>

#include "assetkit/levels/heap.h"
#include "assetkit/levels/player.h"
#include "engine/app/app.h"
#include "engine/audio/audio.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "game/core/game_state.h"
#include "game/core/scenes.h"
#include "game/match/game_mgr.h"
#include "game/match/toys.h"
#include "game/views.h"

namespace {

constexpr double kFrame = 1 / 60.0;
constexpr double kLook = 3;  // until things lie still

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

void Wait(double seconds) {
  for (long frames = std::lround(seconds / kFrame); frames > 0; --frames) engine::app::Frame(kFrame, false);
}

struct Hud final : IGameHud {
  float TopHeight() const override { return 185; }
  float BottomHeight() const override { return 197; }
  float TopInset() const override { return 0; }
  float BottomInset() const override { return 0; }
  bool GoalsIdle() const override { return true; }
};

void StartGame() {
  std::string home = std::filesystem::temp_directory_path() / ("levels-bench-" + std::to_string(getpid()));
  std::filesystem::remove_all(home);
  std::filesystem::create_directories(home);
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  engine::paths::SetHome(home);
  engine::store::Open(home + "/values.db");
  engine::audio::Open(engine::audio::Output::kLoopback);
  engine::device::Open({.window = false});
  OfferViews();
  OfferToys();
  DefineScenes();
  engine::scene::Load("Init");
  for (int i = 0; i < 3000 && GameStateMgr::CurrentState() != gv_Main; ++i) Wait(kFrame);
  Wait(2);
  static Hud hud;
  if (!Game().Hud) Game().Hud = &hud;
  GameStateMgr::SwitchState(gv_Game);
  for (int i = 0; i < 3000 && (GameStateMgr::IsSwitching() || GameStateMgr::CurrentState() != gv_Game); ++i) Wait(kFrame);
}

struct Kinds {
  std::map<std::string, int> numbers;
  size_t Of(const std::string& id) {
    return static_cast<size_t>(numbers.emplace(id, static_cast<int>(numbers.size())).first->second);
  }
};

levels::Play PlayForReal(const Orvane_LevelData& level, uint64_t seed) {
  engine::TheRandom().Seed(seed);
  engine::Random dice(seed);
  Orvane_LevelData plain = level;
  plain.LevelID = 1000;  // no guide
  Game().StartTryLevel(plain, false);
  Wait(kLook);
  Kinds kinds;
  for (const auto* list : {&level.Targets, &level.Items}) {
    for (const auto& entry : *list) kinds.Of(entry.Id);
  }

  levels::Play play;
  while (Game().State == GameState::Play) {
    levels::Sight sight;
    sight.open.resize(kinds.numbers.size());
    sight.held = sight.goals = sight.open;
    std::vector<Orvane_MatchEntity*> open;
    for (Orvane_MatchEntity* entity : Game().FloorEntities) {
      if (!entity->IsUncovered()) continue;
      open.push_back(entity);
      ++sight.open[kinds.Of(entity->Id)];
    }
    for (const auto* entity : Game().SlotEntities) ++sight.held[kinds.Of(entity->Id)];
    for (const auto& goal : Game().Goals) sight.goals[kinds.Of(goal.Id)] = goal.Count;
    int kind = levels::ChooseKind(sight, dice);
    auto taken = std::find_if(open.begin(), open.end(), [&](auto* e) { return static_cast<int>(kinds.Of(e->Id)) == kind; });
    if (taken != open.end()) {
      Game().AddToSlot(*taken);
      ++play.taps;
      play.open += static_cast<double>(open.size());
    }
    Wait(levels::kTapEvery);
  }
  play.seconds = Game().TimeUsed;
  play.open /= std::max(1, play.taps);
  play.end = Game().State == GameState::End ? levels::End::kWon
             : Game().LostBySlotFull        ? levels::End::kBarFull
                                            : levels::End::kTimeUp;
  return play;
}

}  // namespace

int main(int count, char** words) {
  int plays = count > 1 ? std::atoi(words[1]) : 10;
  StartGame();
  for (int w = 2; w < count; ++w) {
    std::string text, error;
    auto level = engine::paths::ReadFile(words[w], &text) ? LevelConfigLoader::ReadLevelText(text, &error)
                                                          : LevelConfigLoader::LoadLevelData(std::atoi(words[w]), 0);
    if (!level) return std::fprintf(stderr, "there is no level %s\n", words[w]), 1;
    for (int i = 0; i < plays; ++i) {
      levels::Play play = PlayForReal(*level, static_cast<uint64_t>(i) + 1);
      std::printf("%s: %d, %.0f s, %d taps, %.1f open\n", words[w], int(play.end), play.seconds, play.taps, play.open);
      std::fflush(stdout);
    }
  }
  std::_Exit(0);
}
