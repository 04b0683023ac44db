/*
 * Makes all levels in two passes and writes them with a report. In the first, Search plays a level
 * on paper with nameless kinds until its share of won plays comes near the wish, then sets the
 * clock. In the second, Casting gives the kinds their toys, one level after another, since each
 * choice depends on earlier ones. Both passes meet in the same list, where the number of goals and
 * others found first is what Casting is asked for.
 */
#include "assetkit/levels/generate.h"

#include <algorithm>
#include <cmath>

#include "assetkit/files.h"
#include "assetkit/levels/casting.h"
#include "assetkit/levels/curve.h"
#include "assetkit/levels/report.h"
#include "assetkit/parallel.h"

namespace levels {
namespace {

constexpr int kFewest = 60, kMost = 190;  // things on a floor
constexpr int kFewestOthers = 9;          // kinds, for the eye
constexpr int kAssist = 100;              // help lifts all goals: a few of them on top would bury the others
constexpr int kPlays = 1000;              // of what is made
constexpr int kTryPlays = 400;            // of what is tried: tells the share of won plays within two in a hundred

using Triples = std::vector<int>;  // of each kind

// n triples for so many kinds: each has some, chance gives the others away.
Triples Share(int n, int kinds, int each, engine::Random& random) {
  // Callers must keep kinds * each within n, or more than n are given out. Ten triples for three
  // kinds with two each leave four to chance.
  Triples triples(static_cast<size_t>(kinds), each);
  for (int i = kinds * each; i < n; ++i) ++triples[static_cast<size_t>(random.Int(0, kinds))];
  std::sort(triples.rbegin(), triples.rend());
  return triples;
}

// The counts of a level. More kinds make it harder, and so do more things: kinds are changed first, things when kinds
// alone do not do.
class Search {
 public:
  Search(int level, int known) : level_(level), wish_(WishFor(level)), known_(known) {}

  MadeLevel Run() {
    Try best;
    // Shares differ by 1 at most, so the first try is always taken.
    double nearest = 2;
    // Three alike leave the bar together, so every count is a multiple of three: 110 things become
    // 108.
    int things = wish_.things / 3 * 3;
    for (int tries = 0; tries < 12 && things >= kFewest && things <= kMost; ++tries) {
      Try found = FindKinds(things / 3);
      bool too_easy = found.won > wish_.won;
      if (double off = std::abs(found.won - wish_.won); off < nearest) {
        nearest = off;
        best = std::move(found);
      }
      if (nearest < 0.03) break;
      if (too_easy && wish_.difficulty == kNormal) break;  // then let it be easy
      // Two triples more or fewer. The same number of things gives the same result again, so the
      // limit of tries ends a swing between two sizes.
      things += too_easy ? 6 : -6;
    }
    MadeLevel made{.level = std::move(best.level)};
    made.level.difficulty = wish_.difficulty;
    // The level still has the hour from FindKinds here, so the clock hardly cuts plays short. Nine
    // in ten won plays end within the guessed time: 150 seconds and a wish of 1.3 give 195. The
    // guesses below then run against this clock.
    made.level.seconds =
        static_cast<int>(std::ceil(Guess(Player::kThoughtful, made.level, 0, kPlays).seconds * wish_.time));
    made.thoughtful = Guess(Player::kThoughtful, made.level, 0, kPlays);
    made.careless = Guess(Player::kCareless, made.level, 0, kPlays);
    made.level.assist = kAssist;
    made.level.ease = wish_.ease;
    made.helped = Guess(Player::kCareless, made.level, kAssist, kPlays);
    return made;
  }

 private:
  struct Try {
    Level level;
    double won = 0;
  };

  // One seed for the whole level, so that tries differ by their counts and not by their luck.
  Odds Guess(Player player, const Level& level, int assist, int plays) const {
    return GuessOdds(player, level, assist, plays, static_cast<uint64_t>(level_));
  }

  // Of all numbers of kinds the one that comes nearest to the wish.
  Try FindKinds(int triples) const {
    engine::Random random(static_cast<uint64_t>(level_));
    double wanted = wish_.wanted * random.Float(0.85f, 1.15f);
    // At least two triples for each goal, which Share relies on below.
    int collected = std::max(2 * wish_.goals, static_cast<int>(triples * wanted));
    // About two thirds are shared evenly: 14 triples for three goals give each 3, and chance deals
    // out the other 5.
    const Triples goals = Share(collected, wish_.goals, std::max(2, collected * 2 / 3 / wish_.goals), random);

    int rest = triples - collected;
    auto made_with = [&](int kinds) {
      // A copy, so every number of kinds starts from the same chance.
      engine::Random same = random;
      Try made{.level = {.seconds = 3600}};
      for (int n : goals) made.level.goals.push_back({"", 3 * n});
      for (int n : Share(rest, kinds, 1, same)) made.level.others.push_back({"", 3 * n});
      made.won = Guess(wish_.against, made.level, 0, kTryPlays).won;
      return made;
    };
    Try easy = made_with(std::min(rest, std::max(kFewestOthers, rest / 4)));
    // Each kind needs a triple of its own, and no more kinds may be asked for than Casting has
    // toys left after the goals.
    Try hard = made_with(std::min(rest, known_ - wish_.goals));
    // Halves the range only while the wish lies between both ends; otherwise the nearer end is the
    // answer. From 9 and 25 kinds it tries 17 next.
    while (easy.won > wish_.won && hard.won < wish_.won) {
      size_t low = easy.level.others.size(), high = hard.level.others.size();
      if (high - low < 2) break;
      Try middle = made_with(static_cast<int>((low + high) / 2));
      (middle.won > wish_.won ? easy : hard) = std::move(middle);
    }
    return std::abs(easy.won - wish_.won) < std::abs(hard.won - wish_.won) ? easy : hard;
  }

  int level_;
  Wish wish_;
  int known_;
};

MadeLevel MakeLesson(int level) {
  const Lesson& lesson = Lessons()[static_cast<size_t>(level - 1)];
  MadeLevel made;
  made.level.seconds = lesson.seconds;
  made.level.goals = lesson.goals;
  made.level.others = lesson.others;
  made.note = lesson.teaches;
  // The first two lessons keep the defaults of a Level.
  if (level > 2) {
    made.level.ease = 2;
    made.level.assist = kAssist;
  }
  made.thoughtful = GuessOdds(Player::kThoughtful, made.level, 0, kPlays, 1);
  made.careless = GuessOdds(Player::kCareless, made.level, 0, kPlays, 1);
  made.helped = GuessOdds(Player::kCareless, made.level, made.level.assist, kPlays, 1);
  return made;
}

void Fill(std::vector<Some>* list, const std::vector<const Toy*>& toys) {
  // With fewer toys than kinds, at() throws, so no kind goes on without a toy.
  for (size_t i = 0; i < list->size(); ++i) (*list)[i].toy = toys.at(i)->id;
}

}  // namespace

std::vector<MadeLevel> MakeLevels(const ToyBox& toys, int count) {
  std::vector<MadeLevel> made(static_cast<size_t>(count));
  Casting casting(toys, 1);
  int lessons = static_cast<int>(Lessons().size());
  // Safe on many cores because each call writes only its own element and CountKnown reads nothing
  // but the number of toys, which Meet and Choose leave alone.
  OnAllCores(made.size(), [&](size_t i) {
    int level = static_cast<int>(i) + 1;
    made[i] = level <= lessons ? MakeLesson(level) : Search(level, casting.CountKnown(level)).Run();
  });
  for (int level = 1; level <= count; ++level) {
    MadeLevel& one = made[static_cast<size_t>(level - 1)];
    one.level.id = level == 1 ? 0 : level;  // 0 is the tutorial
    if (level <= lessons) {
      // Only the goals of a lesson are noted; its other toys keep their place in the order.
      for (const Some& goal : one.level.goals) casting.Meet(level, goal.toy);
      continue;
    }
    auto cast = casting.Choose(level, static_cast<int>(one.level.goals.size()),
                               static_cast<int>(one.level.others.size()), WishFor(level).looks);
    Fill(&one.level.goals, cast.goals);
    Fill(&one.level.others, cast.others);
    one.note = cast.theme;
  }
  return made;
}

void GenerateLevels(const std::string& toys, const std::string& project) {
  // All levels are finished before the first file is written, so a failure up to here leaves the
  // project as it was.
  std::vector<MadeLevel> levels = MakeLevels(ReadToyBox(toys + "/Entity.json"), kLevels);
  WriteLevels(levels, project + "/assets");
  WriteReport(levels, project + "/docs/levels.md");
}

}  // namespace levels
