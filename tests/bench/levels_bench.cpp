// Plays levels in the real game, with its own rules and physics but without pictures, by the player that levels are
// tuned against, and sets beside it what the levels' generator expects of them.
//
//   levels_bench [careless] [plays [level …]]     a level is a number or a file; when left out, ten plays each of
//   twenty
//
// "careless" lets the careless player play instead of the thoughtful one.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "assetkit/levels/heap.h"
#include "assetkit/levels/player.h"
#include "engine/app/app.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "game/match/game_mgr.h"
#include "game/start/game_state.h"
#include "tests/bench/speed/game.h"

namespace {

// Plays each level many times in the real game and 1000 times on paper, and prints both means side
// by side. main loads the levels, then forks workers that each start a game, play their share
// through PlayForReal and write the outcomes into shared memory. The parent waits for them to
// finish before it reads the outcomes and plays on paper itself. The player kind and the levels
// are settled before the fork, so every worker inherits the same ones.
constexpr int kWorkers = 4;
constexpr double kFrame = 1 / 60.0;
constexpr double kLook = 3;  // seconds until things lie still and the player begins

levels::Player player = levels::Player::kThoughtful;

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

// Game time passes by whole frames: 3 seconds are 180 calls, and anything under half a frame
// rounds to none.
void Wait(double seconds) {
  for (long frames = std::lround(seconds / kFrame); frames > 0; --frames) engine::app::Frame(kFrame, false);
}

void WaitFor(GameStateId state) {
  for (int i = 0; GameStateMgr::IsSwitching() || GameStateMgr::CurrentState() != state; ++i) {
    // About 3600 frames, a minute of game time, is the limit. _Exit ends the worker at once with a
    // status that the parent counts as a failure.
    if (i > 3600) std::fprintf(stderr, "the game hangs\n"), std::_Exit(1);
    Wait(kFrame);
  }
}

struct Kinds {
  std::map<std::string, int> numbers;
  size_t Of(const std::string& id) {
    // emplace leaves a known id alone, so each id keeps the number it got when first seen: "a",
    // "b", "a" give 0, 1, 0.
    return static_cast<size_t>(numbers.emplace(id, static_cast<int>(numbers.size())).first->second);
  }
};

// A tap, if there is anything to take.
void Tap(Kinds* kinds, engine::Random* dice, levels::Play* play) {
  levels::Sight sight;
  // The lists are sized once, so every id met below must already have a number; PlayForReal
  // registers those of the level's targets and items before the first tap.
  sight.open.resize(kinds->numbers.size());
  sight.held = sight.goals = sight.open;
  std::vector<Orvane_MatchEntity*> open;
  for (Orvane_MatchEntity* entity : Game().FloorEntities) {
    if (!entity->IsUncovered()) continue;
    open.push_back(entity);
    ++sight.open[kinds->Of(entity->Id)];
  }
  for (const auto* entity : Game().SlotEntities) ++sight.held[kinds->Of(entity->Id)];
  for (const auto& goal : Game().Goals) sight.goals[kinds->Of(goal.Id)] = goal.Count;
  int kind = levels::ChooseKind(player, sight, *dice);
  // A negative kind means no tap. The caller's loop still waits afterwards, so game time goes on.
  if (kind < 0) return;
  // Takes the first uncovered entity of the chosen kind. The result is used without a test, so the
  // kind must be one that was counted as open above.
  Game().AddToSlot(*std::find_if(open.begin(), open.end(),
                                 [&](auto* entity) { return kinds->Of(entity->Id) == static_cast<size_t>(kind); }));
  ++play->taps;
  play->open += static_cast<double>(open.size());
}

levels::Play PlayForReal(const Orvane_LevelData& level, uint64_t seed) {
  // The game's random numbers and the player's dice both start from the play's seed, which ties a
  // play to its number and not to what the worker played before.
  engine::TheRandom().Seed(seed);
  engine::Random dice(seed);
  Kinds kinds;
  for (const auto* list : {&level.Targets, &level.Items}) {
    for (const auto& entry : *list) kinds.Of(entry.Id);
  }
  Game().LevelData = level;
  Game().LevelData->LevelID = 1000;  // no guide
  Game().Mode = fm_Try;
  GameStateMgr::SwitchState(gv_Game);
  WaitFor(gv_Game);
  Wait(kLook);

  levels::Play play;
  for (; Game().State == GameState::Play; Wait(levels::TapEvery(player))) Tap(&kinds, &dice, &play);
  play.seconds = Game().TimeUsed;
  // Turns the sum of open things into a mean per tap; the max avoids dividing zero by zero when no
  // tap was made.
  play.open /= std::max(1, play.taps);
  play.end = Game().State == GameState::End ? levels::End::kWon
             : Game().LostBySlotFull        ? levels::End::kBarFull
                                            : levels::End::kTimeUp;
  GameStateMgr::SwitchState(gv_Main);
  WaitFor(gv_Main);
  return play;
}

levels::Level OnPaper(const Orvane_LevelData& data) {
  levels::Level level{.seconds = data.Duration};
  for (const auto& target : data.Targets) level.goals.push_back({target.Id, target.Count});
  for (const auto& item : data.Items) level.others.push_back({item.Id, item.Count});
  return level;
}

// A name made of digits alone is a level number, anything else a path. The result is empty when
// the file can't be read.
std::optional<Orvane_LevelData> Find(const std::string& name) {
  std::string text, error;
  if (name.find_first_not_of("0123456789") == std::string::npos)
    return LevelConfigLoader::LoadLevelData(std::atoi(name.c_str()), 0);
  return engine::paths::ReadFile(name, &text) ? LevelConfigLoader::ReadLevelText(text, &error) : std::nullopt;
}

// The mean of many plays.
struct Sum {
  double won = 0, full = 0, taps = 0, open = 0;
  void Add(const levels::Play& play, double share) {
    won += share * (play.end == levels::End::kWon);
    full += share * (play.end == levels::End::kBarFull);
    taps += share * play.taps;
    open += share * play.open;
  }
};

}  // namespace

int main(int count, char** words) {
  if (count > 1 && std::string(words[1]) == "careless") {
    player = levels::Player::kCareless;
    // Dropping the word moves the others up, so the number of plays is words[1] either way.
    ++words, --count;
  }
  int plays = count > 1 ? std::atoi(words[1]) : 10;
  std::vector<std::string> names(words + std::min(count, 2), words + count);
  if (names.empty()) {
    names = {"8",  "12", "15",  "19",  "25",  "30",  "38",  "45",  "50",  "64",
             "75", "90", "101", "110", "125", "134", "150", "167", "185", "200"};
  }
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  std::vector<Orvane_LevelData> played;
  for (const std::string& name : names) {
    auto level = Find(name);
    if (!level) return std::fprintf(stderr, "there is no level %s\n", name.c_str()), 1;
    played.push_back(*level);
  }

  // Every worker is a game of its own and takes its share of the plays.
  size_t all = names.size() * static_cast<size_t>(plays);
  // The mapping has to be shared: in ordinary memory a worker's writes would stay in its own copy
  // after the fork and the parent would never see them.
  auto* results = static_cast<levels::Play*>(
      mmap(nullptr, all * sizeof(levels::Play), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  for (size_t worker = 0; worker < kWorkers; ++worker) {
    // The parent goes on to the next worker, while the child runs the body. The body has no exit
    // of its own, so EndGame has to end the process, or the child would go round and fork again.
    if (fork() > 0) continue;
    speed::StartGame();
    WaitFor(gv_Main);
    // Workers take every fourth play: worker 1 gets 1, 5, 9 and so on. With ten plays a level,
    // play 57 belongs to level index 5 and has seed 58, however many workers there are.
    for (size_t i = worker; i < all; i += kWorkers) {
      results[i] = PlayForReal(played[i / static_cast<size_t>(plays)], i + 1);
    }
    speed::EndGame();
  }
  bool failed = false;
  // wait returns -1 once no child is left. The status is nonzero for an error code as well as for
  // a death by signal.
  for (int status = 0; wait(&status) > 0;) failed = failed || status != 0;
  if (failed) return std::fprintf(stderr, "a game ended early\n"), 1;

  std::printf(
      "          real game               on paper\n"
      "level      won  full  taps  open   won  full  taps  open\n");
  Sum real_total, paper_total;
  auto print = [](const char* name, const Sum& real, const Sum& paper) {
    std::printf("%-8s %5.0f %5.0f %5.0f %5.0f %5.0f %5.0f %5.0f %5.0f\n", name, 100 * real.won, 100 * real.full,
                real.taps, real.open, 100 * paper.won, 100 * paper.full, paper.taps, paper.open);
  };
  for (size_t i = 0; i < names.size(); ++i) {
    Sum real, paper;
    for (int k = 0; k < plays; ++k) {
      const levels::Play& play = results[i * static_cast<size_t>(plays) + static_cast<size_t>(k)];
      real.Add(play, 1.0 / plays);
      real_total.Add(play, 1.0 / static_cast<double>(all));
    }
    // Starting afresh for every level keeps its figures on paper independent of which levels were
    // listed before it.
    engine::Random random(1);
    for (int k = 0; k < 1000; ++k) {
      levels::Play play = levels::PlayOnPaper(player, OnPaper(played[i]), 0, random);
      paper.Add(play, 1e-3);
      paper_total.Add(play, 1e-3 / static_cast<double>(names.size()));
    }
    print(names[i].c_str(), real, paper);
  }
  print("all", real_total, paper_total);
}
