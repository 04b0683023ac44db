#include "assetkit/levels/generate.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "assetkit/files.h"
#include "assetkit/levels/casting.h"
#include "assetkit/levels/curve.h"
#include "assetkit/levels/report.h"
#include "assetkit/parallel.h"

namespace levels {
namespace {

constexpr int kPlays = 600;  // of each try; tells the share of won plays within two in a hundred
constexpr int kFewest = 60, kMost = 190;  // things on a floor

using Triples = std::vector<int>;  // of each kind

// n triples for so many kinds: each has one, chance gives the others away.
Triples Share(int n, int kinds, engine::Random& random) {
  Triples triples(static_cast<size_t>(kinds), 1);
  for (int i = kinds; i < n; ++i) ++triples[static_cast<size_t>(random.Int(0, kinds))];
  std::sort(triples.rbegin(), triples.rend());
  return triples;
}

Level Fill(const Triples& goals, const Triples& others) {
  Level level{.seconds = 3600};
  for (int triples : goals) level.goals.push_back({"", 3 * triples});
  for (int triples : others) level.others.push_back({"", 3 * triples});
  return level;
}

int RoundUp(double seconds) { return 5 * static_cast<int>(std::ceil(seconds / 5)); }

class Search {
 public:
  Search(int level, int known) : level_(level), wish_(WishFor(level)), known_(known) {}

  // More kinds make a level harder, and so do more things. Kinds are changed first, things when kinds alone do not do.
  MadeLevel Run() {
    MadeLevel best;
    double nearest = 2;
    for (int things = wish_.things / 3 * 3, tries = 0; tries < 12 && things >= kFewest && things <= kMost; ++tries) {
      int triples = things / 3;
      Triples goals = ShareGoals(triples);
      int rest = triples - std::accumulate(goals.begin(), goals.end(), 0);
      int fewest = std::max(4, rest / 4), most = std::min({rest, wish_.most, known_ - wish_.goals});
      int low = fewest, high = most;
      while (low < high) {  // the fewest kinds that are as hard as wished
        int middle = (low + high) / 2;
        if (Try(goals, rest, middle).odds.won > wish_.won) low = middle + 1;
        else high = middle;
      }
      for (int kinds : {low - 1, low}) {
        if (kinds < fewest) continue;
        MadeLevel made = Try(goals, rest, kinds);
        if (double off = std::abs(made.odds.won - wish_.won); off < nearest) {
          nearest = off;
          best = made;
        }
      }
      if (nearest < 0.03) break;
      bool too_easy = best.odds.won > wish_.won;
      if (too_easy && wish_.difficulty == kNormal) break;  // then let it be easy
      things += too_easy ? 6 : -6;
    }
    best.level.difficulty = wish_.difficulty;
    best.level.seconds = RoundUp(best.odds.seconds * wish_.time);
    ChooseHelp(&best);
    return best;
  }

 private:
  // A quarter to a third of all things.
  Triples ShareGoals(int triples) const {
    engine::Random random(static_cast<uint64_t>(level_));
    int goals = static_cast<int>(triples * random.Float(0.25f, 0.33f));
    if (wish_.goals == 1) goals = std::min(goals, 7);
    return Share(std::max(goals, wish_.goals * 2), wish_.goals, random);
  }

  MadeLevel Try(const Triples& goals, int rest, int kinds) const {
    engine::Random random(static_cast<uint64_t>(level_));
    MadeLevel made{.level = Fill(goals, Share(rest, kinds, random))};
    made.odds = GuessOdds(made.level, 0, kPlays, static_cast<uint64_t>(level_));
    return made;
  }

  // Who fails twice, or three times a normal level, finds goals on top: as many as it takes to make it clearly easier.
  void ChooseHelp(MadeLevel* made) const {
    made->level.ease = wish_.difficulty == kNormal ? 3 : 2;
    double wanted = std::min(0.97, made->odds.won + 0.2);
    for (int assist = 40; assist <= 100; assist += 10) {
      made->level.assist = assist;
      made->helped = GuessOdds(made->level, assist, kPlays, static_cast<uint64_t>(level_));
      if (made->helped.won >= wanted) break;
    }
  }

  int level_;
  Wish wish_;
  int known_;
};

MadeLevel MakeLesson(int level, const ToyBox& toys) {
  const Lesson& lesson = Lessons()[static_cast<size_t>(level - 1)];
  MadeLevel made;
  made.level.seconds = lesson.seconds;
  made.level.goals = lesson.goals;
  made.level.others = lesson.others;
  made.note = lesson.teaches;
  if (level > 2) {
    made.level.ease = 2;
    made.level.assist = 100;
  }
  made.odds = GuessOdds(made.level, 0, kPlays, 1);
  made.helped = GuessOdds(made.level, made.level.assist, kPlays, 1);
  return made;
}

void Fill(std::vector<Some>* list, const std::vector<const Toy*>& toys) {
  for (size_t i = 0; i < list->size(); ++i) (*list)[i].toy = toys.at(i)->id;
}

}  // namespace

std::vector<MadeLevel> MakeLevels(const ToyBox& toys) {
  std::vector<MadeLevel> made(kLevels);
  Casting casting(toys, 1);
  int lessons = static_cast<int>(Lessons().size());
  OnAllCores(kLevels, [&](size_t i) {
    int level = static_cast<int>(i) + 1;
    made[i] = level <= lessons ? MakeLesson(level, toys) : Search(level, casting.CountKnown(level)).Run();
  });
  for (int level = 1; level <= kLevels; ++level) {
    MadeLevel& one = made[static_cast<size_t>(level - 1)];
    one.level.id = level == 1 ? 0 : level;  // 0 is the tutorial
    if (level <= lessons) {
      for (const Some& goal : one.level.goals) casting.Meet(level, goal.toy);
      continue;
    }
    auto cast = casting.Choose(level, static_cast<int>(one.level.goals.size()),
                               static_cast<int>(one.level.others.size()), WishFor(level).alike);
    Fill(&one.level.goals, cast.goals);
    Fill(&one.level.others, cast.others);
    one.note = cast.theme;
  }
  return made;
}

void GenerateLevels(const std::string& toys, const std::string& project) {
  std::vector<MadeLevel> levels = MakeLevels(ReadToyBox(toys + "/Entity.json"));
  WriteLevels(levels, project + "/assets");
  WriteReport(levels, project + "/docs/levels.md");
}

}  // namespace levels
