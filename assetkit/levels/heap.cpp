#include "assetkit/levels/heap.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

namespace levels {
namespace {

// Measured on the real heap, at any time of a level and with 60 to 190 things at its start.
constexpr double kRoom = 68;      // as many would lie open in a heap without end
constexpr double kTumble = 0.28;  // how far a thing falls from its place in the order, as a share of the heap
constexpr double kFall = 3;       // seconds until things lie still and the player begins

// What lies above covers what lies below: the uppermost lie open, and each that is taken lets the next ones be seen.
class Heap {
 public:
  // Kinds, the first dropped to the top. open: how many of each can be seen.
  Heap(const std::vector<int>& kinds, engine::Random& random, std::vector<int>* open)
      : left_(kinds.size()), open_(open) {
    std::vector<std::pair<double, int>> depths;
    for (size_t i = 0; i < kinds.size(); ++i) {
      double bell = (random.Unit() + random.Unit() + random.Unit() + random.Unit() - 2) * std::sqrt(3);
      depths.emplace_back(static_cast<double>(i) / static_cast<double>(kinds.size()) + kTumble * bell, kinds[i]);
    }
    std::sort(depths.begin(), depths.end());
    for (const auto& [depth, kind] : depths) order_.push_back(kind);
    Uncover();
  }

  int CountOpen() const { return static_cast<int>(seen_ - taken_); }

  void Take(int kind) {
    --(*open_)[static_cast<size_t>(kind)];
    ++taken_;
    --left_;
    Uncover();
  }

 private:
  void Uncover() {
    double n = static_cast<double>(left_);
    auto open = static_cast<size_t>(std::lround(n / std::hypot(1, n / kRoom)));
    for (; seen_ - taken_ < open && seen_ < order_.size(); ++seen_) ++(*open_)[static_cast<size_t>(order_[seen_])];
  }

  std::vector<int> order_;  // from the top
  size_t seen_ = 0, taken_ = 0, left_;
  std::vector<int>* open_;
};

// As the game lays them: goals first by their share, all others mixed.
std::vector<int> Mix(const Level& level, int assist, engine::Random& random) {
  std::vector<int> mixed, first;
  int kind = 0, goals = 0, done = 0;
  for (const Some& goal : level.goals) goals += goal.count;
  int cut = goals - assist * goals / 100;
  for (const Some& goal : level.goals) {
    for (int i = 0; i < goal.count; ++i) (done++ < cut ? mixed : first).push_back(kind);
    ++kind;
  }
  for (const Some& other : level.others) mixed.insert(mixed.end(), static_cast<size_t>(other.count), kind++);
  for (int i = static_cast<int>(mixed.size()); i > 1; --i) {
    std::swap(mixed[static_cast<size_t>(i - 1)], mixed[static_cast<size_t>(random.Int(0, i))]);
  }
  first.insert(first.end(), mixed.begin(), mixed.end());
  return first;
}

}  // namespace

Play PlayOnPaper(Player player, const Level& level, int assist, engine::Random& random) {
  Sight sight;
  sight.open.resize(level.goals.size() + level.others.size());
  sight.held = sight.goals = sight.open;
  Heap heap(Mix(level, assist, random), random, &sight.open);
  int goals = 0, held = 0;
  for (size_t i = 0; i < level.goals.size(); ++i) goals += sight.goals[i] = level.goals[i].count;

  Play play{.seconds = kFall};
  for (; play.seconds < level.seconds; play.seconds += TapEvery(player)) {
    int choice = ChooseKind(player, sight, random);
    if (choice < 0) break;
    auto kind = static_cast<size_t>(choice);
    ++play.taps;
    play.open += heap.CountOpen();
    heap.Take(choice);
    if (sight.goals[kind] > 0) {
      --sight.goals[kind];
      --goals;
    }
    ++held;
    if (++sight.held[kind] == 3) {
      sight.held[kind] = 0;
      held -= 3;
    }
    if (goals == 0 || held == kSlots) {
      play.end = goals == 0 ? End::kWon : End::kBarFull;
      play.open /= play.taps;
      return play;
    }
  }
  play.seconds = level.seconds;
  play.open /= std::max(1, play.taps);
  return play;
}

Odds GuessOdds(Player player, const Level& level, int assist, int plays, uint64_t seed) {
  engine::Random random(seed);
  Odds odds;
  std::vector<double> seconds;
  for (int i = 0; i < plays; ++i) {
    Play play = PlayOnPaper(player, level, assist, random);
    (play.end == End::kWon ? odds.won : play.end == End::kBarFull ? odds.bar_full : odds.time_up) += 1.0 / plays;
    if (play.end == End::kWon) seconds.push_back(play.seconds);
  }
  if (!seconds.empty()) {
    auto ninth = seconds.begin() + static_cast<std::ptrdiff_t>(seconds.size() * 9 / 10);
    std::nth_element(seconds.begin(), ninth, seconds.end());
    odds.seconds = *ninth;
  }
  return odds;
}

}  // namespace levels
