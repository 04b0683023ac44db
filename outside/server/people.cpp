/*
 * Works out made-up players from their number, the seed and the time instead of looking them up.
 * Chance supplies all the variety and gives the same answer to the same question, so a person
 * stays the same however often and in whatever order one asks. Wins and EachWin rest on the same
 * sittings, one in each half day, and so agree on when somebody wins. Level adds the wins since
 * birth to a starting level, and Profile is built on that level.
 */
#include "outside/server/people.h"

#include <algorithm>

#include "outside/server/clock.h"
#include "outside/server/texts.h"

namespace server {
namespace {

constexpr int64_t kHalfDay = 12 * kHour;
// CountOf depends on the half day only through its remainder by this, which lets Wins add whole
// patterns at once.
constexpr int kPattern = 56;  // half days after which somebody's habits repeat
constexpr int kPortraits = 18;
constexpr size_t kLongestName = 11;

// These numbers go into Chance, so moving or inserting one changes the people that a seed yields.
enum Topic : int64_t { kHabit, kCount, kPace, kStartTime, kLost, kKind, kPortrait, kStart, kLetter, kGold };

}  // namespace

// How people play: so many levels in a sitting, and so many in a hundred are lost.
struct Habit {
  int share;  // of the people, in percent
  int least, most;
  int lost;
};
// The shares have to add up to 100, or HabitOf would run past the end. The counts must stay below
// 32, because EachWin numbers its wins by half * 32 + i.
constexpr Habit kHabits[] = {{55, 1, 4, 30}, {33, 3, 9, 22}, {12, 8, 18, 14}};

int People::Chance(int end, int64_t a, int64_t b, int64_t c) const {
  // splitmix64 over each number in turn.
  uint64_t state = seed_;
  for (int64_t number : {a, b, c}) {
    state += 0x9e3779b97f4a7c15u + static_cast<uint64_t>(number);
    state = (state ^ (state >> 30)) * 0xbf58476d1ce4e5b9u;
    state = (state ^ (state >> 27)) * 0x94d049bb133111ebu;
    state ^= state >> 31;
  }
  // Scales the upper 32 bits to 0 up to end - 1: with end 10, an upper half of 2^31 gives 5.
  return static_cast<int>((state >> 32) * static_cast<uint64_t>(end) >> 32);
}

std::string People::Country(int person) const {
  // Shares are twelfths of the people: if the first country has 3, the remainders 0 to 2 belong to
  // it.
  int twelfth = person % 12;
  for (const server::Country& country : Countries()) {
    if ((twelfth -= country.share) < 0) return country.code;
  }
  return Countries().front().code;
}

std::string People::Name(int person) const {
  std::string code = Country(person);
  auto country = std::ranges::find_if(Countries(), [&](const auto& each) { return code == each.code; });
  // A country's remainders follow each other, so % share gives each a place of its own. With a
  // share of 3, person 26 gets 2 * 3 + 2 = 8.
  size_t place = static_cast<size_t>(person / 12 * country->share + person % 12 % country->share);
  std::string name = country->names[place % country->names.size()];
  // Some namesakes tell themselves apart, by a letter or a year.
  std::string more;
  // The first to bear a name keeps it plain, as does a name with a blank. Of the others, three in
  // ten get a letter, three in ten a number from 51 to 99.
  int way = place < country->names.size() || name.find(' ') != std::string::npos ? 0 : Chance(10, kLetter, person);
  if (way >= 7) more = std::string(" ") + static_cast<char>('A' + Chance(26, kLetter, person, 1));
  if (way >= 4 && way < 7) more = std::to_string(51 + Chance(49, kLetter, person, 1));
  return name.size() + more.size() <= kLongestName ? name + more : name;
}

const Habit& People::HabitOf(int person) const {
  // A draw of 60 passes the first habit, leaving 5, and stops at the second.
  int share = Chance(100, kHabit, person);
  const Habit* habit = kHabits;
  while ((share -= habit->share) >= 0) ++habit;
  return *habit;
}

int People::CountOf(int person, const Habit& habit, int64_t half_day) const {
  return habit.least + Chance(habit.most - habit.least + 1, kCount, person, half_day % kPattern);
}

People::Sitting People::SittingOf(int person, const Habit& habit, int64_t half_day) const {
  Sitting sitting;
  sitting.count = CountOf(person, habit, half_day);
  sitting.pace = (95 + Chance(140, kPace, person, half_day % kPattern)) * kSecond;
  // Room is kept for the whole sitting, so that its last win stays within the half day, as Wins
  // assumes. At the most, 18 wins 234 seconds apart, 19 * 234 = 4446 of 43200 seconds are taken.
  int free = static_cast<int>((kHalfDay - (sitting.count + 1) * sitting.pace) / kSecond);
  sitting.first = half_day * kHalfDay + sitting.pace + Chance(free, kStartTime, person, half_day % kPattern) * kSecond;
  return sitting;
}

// Counts the wins after `from`, up to and including `to`. The difference of the two partial half
// days comes first; then each half day from that of `from` up to, but without, that of `to` is
// added in full.
int People::Wins(int person, int64_t from, int64_t to) const {
  if (to <= from) return 0;
  const Habit& habit = HabitOf(person);
  auto until = [&](int64_t time) {  // since the half day began
    Sitting sitting = SittingOf(person, habit, time / kHalfDay);
    return time < sitting.first ? 0 : std::min<int64_t>(sitting.count, (time - sitting.first) / sitting.pace + 1);
  };
  int64_t wins = until(to) - until(from), half = from / kHalfDay, end = to / kHalfDay;
  // Of 130 half days, two patterns cover 112 and the loop below adds the other 18.
  if (int64_t patterns = (end - half) / kPattern; patterns > 0) {
    int64_t each = 0;
    for (int i = 0; i < kPattern; ++i) each += CountOf(person, habit, i);
    wins += each * patterns;
    half += patterns * kPattern;
  }
  for (; half < end; ++half) wins += CountOf(person, habit, half);
  return static_cast<int>(wins);
}

void People::EachWin(int person, int64_t from, int64_t to, const std::function<void(const Win&)>& visit) const {
  const Habit& habit = HabitOf(person);
  int in_a_row = 0;
  for (int64_t half = from / kHalfDay; half <= to / kHalfDay; ++half) {
    Sitting sitting = SittingOf(person, habit, half);
    for (int i = 0; i < sitting.count; ++i) {
      int64_t time = sitting.first + i * sitting.pace;
      if (time <= from || time > to) continue;
      // A loss comes before the win and only breaks the row, so the win is still visited, as the
      // first of a new one. Rows start afresh with each call.
      if (Chance(100, kLost, person, half * 32 + i) < habit.lost) in_a_row = 0;
      int kind = Chance(20, kKind, person, half * 32 + i);
      visit({time, ++in_a_row, kind == 0 ? 2 : kind <= 3 ? 1 : 0});
    }
  }
}

// Time is cut into spans of 30 days, and a person has gold in about one of nine, until the span
// ends; 0 means none.
int64_t People::GoldUntil(int person, int64_t now) const {
  constexpr int64_t kSpan = 30 * kDay;
  return Chance(9, kGold, person, now / kSpan) == 0 ? (now / kSpan + 1) * kSpan : 0;
}

int People::Level(int person, int64_t now) const {
  // Used twice as a factor below, which favours low levels: with 1000 levels, a start of 500 gives
  // 3 + 200 before any wins.
  int start = Chance(1000, kStart, person);
  return std::min(levels_, 3 + levels_ * 8 / 10 * start / 1000 * start / 1000 + Wins(person, born_, now));
}

Fields People::Profile(int person, int64_t now) const {
  int level = Level(person, now);
  Fields profile;
  profile.Set("PortraitId", Chance(kPortraits, kPortrait, person)).Set("Name", Name(person)).Set("CurLevel", level);
  profile.Set("Star", level * 2 + Chance(level, kStart, person));
  profile.Set("RoundCompCnt", level < levels_ ? -1 : Chance(20, kStart, person));
  if (int64_t gold = GoldUntil(person, now)) profile.Set("GoldPortrait", DateText(gold));
  return profile;
}

}  // namespace server
