#include "outside/server/people.h"

#include <algorithm>

#include "outside/server/clock.h"
#include "outside/server/texts.h"

namespace server {
namespace {

constexpr int64_t kHalfDay = 12 * kHour;
constexpr int kPattern = 56;  // half days after which somebody's habits repeat
constexpr int kPortraits = 18;
constexpr size_t kLongestName = 11;

// How people play: so many levels in a sitting, and one in so many is lost.
struct Habit {
  int share;  // in percent
  int least, most;
  int lost;  // in percent
};
constexpr Habit kHabits[] = {{55, 1, 4, 30}, {33, 3, 9, 22}, {12, 8, 18, 14}};

enum Topic : int64_t { kHabit, kCount, kPace, kHour0, kLost, kKind, kPortrait, kStart, kLetter, kGold };

}  // namespace

int People::Chance(int end, int64_t a, int64_t b, int64_t c) const {
  // splitmix64 over each number in turn.
  uint64_t state = seed_;
  for (int64_t number : {a, b, c}) {
    state += 0x9e3779b97f4a7c15u + static_cast<uint64_t>(number);
    state = (state ^ (state >> 30)) * 0xbf58476d1ce4e5b9u;
    state = (state ^ (state >> 27)) * 0x94d049bb133111ebu;
    state ^= state >> 31;
  }
  return static_cast<int>((state >> 32) * static_cast<uint64_t>(end) >> 32);
}

std::string People::Country(int person) const {
  int twelfth = person % 12;
  for (const server::Country& country : Countries()) {
    if ((twelfth -= country.share) < 0) return country.code;
  }
  return Countries().front().code;
}

std::string People::Name(int person) const {
  std::string code = Country(person);
  auto country = std::ranges::find_if(Countries(), [&](const auto& each) { return code == each.code; });
  size_t place = static_cast<size_t>(person / 12 * country->share + person % 12 % country->share);
  std::string name = country->names[place % country->names.size()];
  // Namesakes tell themselves apart as people do: by a letter, then by a year.
  size_t round = place / country->names.size();
  std::string more;
  if (round == 1) more = std::string(" ") + static_cast<char>('A' + Chance(26, kLetter, person));
  if (round > 1) more = std::to_string(51 + Chance(49, kLetter, person));
  return name.size() + more.size() <= kLongestName ? name + more : name;
}

People::Sitting People::SittingOf(int person, int64_t half_day) const {
  int64_t key = half_day % kPattern;
  int share = Chance(100, kHabit, person);
  const Habit* habit = kHabits;
  while ((share -= habit->share) >= 0) ++habit;
  Sitting sitting;
  sitting.count = habit->least + Chance(habit->most - habit->least + 1, kCount, person, key);
  sitting.pace = (95 + Chance(140, kPace, person, key)) * kSecond;
  int free = static_cast<int>((kHalfDay - (sitting.count + 1) * sitting.pace) / kSecond);
  sitting.first = half_day * kHalfDay + sitting.pace + Chance(free, kHour0, person, key) * kSecond;
  return sitting;
}

int People::Wins(int person, int64_t from, int64_t to) const {
  if (to <= from) return 0;
  int wins = 0;
  int64_t patterns = (to - from) / (kPattern * kHalfDay);
  if (patterns > 0) {
    int each = 0;
    for (int half = 0; half < kPattern; ++half) each += SittingOf(person, half).count;
    wins += each * static_cast<int>(patterns);
    from += patterns * kPattern * kHalfDay;
  }
  for (int64_t half = from / kHalfDay; half <= to / kHalfDay; ++half) {
    Sitting sitting = SittingOf(person, half);
    auto until = [&](int64_t time) {
      return time < sitting.first ? 0 : std::min<int64_t>(sitting.count, (time - sitting.first) / sitting.pace + 1);
    };
    wins += static_cast<int>(until(to) - until(from));
  }
  return wins;
}

void People::EachWin(int person, int64_t from, int64_t to, const std::function<void(const Win&)>& visit) const {
  int share = Chance(100, kHabit, person);
  const Habit* habit = kHabits;
  while ((share -= habit->share) >= 0) ++habit;
  int in_a_row = 0;
  for (int64_t half = from / kHalfDay; half <= to / kHalfDay; ++half) {
    Sitting sitting = SittingOf(person, half);
    for (int i = 0; i < sitting.count; ++i) {
      int64_t time = sitting.first + i * sitting.pace;
      if (time <= from || time > to) continue;
      if (Chance(100, kLost, person, half * 32 + i) < habit->lost) in_a_row = 0;
      int kind = Chance(20, kKind, person, half * 32 + i);
      visit({time, ++in_a_row, kind == 0 ? 2 : kind <= 3 ? 1 : 0});
    }
  }
}

int People::Level(int person, int64_t now) const {
  int start = Chance(1000, kStart, person);
  return std::min(levels_, 3 + levels_ * 8 / 10 * start / 1000 * start / 1000 + Wins(person, born_, now));
}

Fields People::Profile(int person, int64_t now) const {
  int level = Level(person, now);
  Fields profile;
  profile.Set("PortraitId", Chance(kPortraits, kPortrait, person)).Set("Name", Name(person)).Set("CurLevel", level);
  profile.Set("Star", level * 2 + Chance(level, kStart, person));
  profile.Set("RoundCompCnt", level < levels_ ? -1 : Chance(20, kStart, person));
  bool gold = Chance(9, kGold, person, now / (30 * kDay)) == 0;
  if (gold) profile.Set("GoldPortrait", DateText((now / (30 * kDay) + 1) * 30 * kDay));
  return profile;
}

}  // namespace server
