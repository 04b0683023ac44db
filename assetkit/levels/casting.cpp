/*
 * Decides which toys fill the counts of a level. The constructor puts the toys in the order in
 * which they become known, and a level draws only from the front of that list. Choose picks goals
 * first, by theme and by how long ago each was a goal, then sorts the other known toys by their
 * likeness to them. What was used is remembered from call to call, so levels must come in rising
 * order, and lessons go through Meet before them.
 */
#include "assetkit/levels/casting.h"

#include <algorithm>
#include <cstddef>

namespace levels {
namespace {

constexpr int kKnownAtFirst = 40, kNewInALevel = 2;
constexpr int kNever = -100;  // longer ago than anything else

bool HasTag(const Toy& toy, const std::string& tag) {
  return std::find(toy.tags.begin(), toy.tags.end(), tag) != toy.tags.end();
}

bool IsColour(const std::string& tag) { return tag.starts_with("random_"); }

// "Food_carrot" gives "Food"; an id without "_" is a family of its own.
std::string FamilyOf(const Toy& toy) { return toy.id.substr(0, toy.id.find('_')); }

int WhenLast(const auto& times, const auto& who) {
  auto it = times.find(who);
  return it == times.end() ? kNever : it->second;
}

}  // namespace

Casting::Casting(const ToyBox& box, uint64_t seed) : random_(seed) {
  for (const Toy& toy : box.toys) {
    // These pointers lead into the box, which must outlive the Casting.
    if (!toy.special) toys_.push_back(&toy);
  }
  for (size_t i = toys_.size(); i > 1; --i) {
    std::swap(toys_[i - 1], toys_[static_cast<size_t>(random_.Int(0, static_cast<int>(i)))]);
  }
  std::map<std::string, int> sizes;  // the largest families come first
  // Counted downwards, so that twelve toys (-12) sort before five (-5). The stable sort keeps the
  // shuffled order within a family.
  for (const Toy* toy : toys_) --sizes[FamilyOf(*toy)];
  std::stable_sort(toys_.begin(), toys_.end(), [&](const Toy* a, const Toy* b) {
    return std::pair(sizes[FamilyOf(*a)], FamilyOf(*a)) < std::pair(sizes[FamilyOf(*b)], FamilyOf(*b));
  });
}

void Casting::Meet(int level, const std::string& goal) {
  auto it = std::find_if(toys_.begin(), toys_.end(), [&](const Toy* toy) { return toy->id == goal; });
  if (it == toys_.end()) return;
  // Noted before the rotation, after which the iterator points to another toy.
  last_goal_[*it] = level;
  std::rotate(toys_.begin(), it, it + 1);  // known from now on
}

int Casting::CountKnown(int level) const {
  // 40 toys up to level 10, 42 at level 11, 120 at level 50, if there are as many.
  return std::min(static_cast<int>(toys_.size()), kKnownAtFirst + kNewInALevel * std::max(0, level - 10));
}

Casting::Cast Casting::Choose(int level, int goals, int others, Looks looks) {
  Cast cast;
  cast.goals = ChooseGoals(level, goals, looks, &cast.theme);
  std::vector<std::pair<double, const Toy*>> rest;
  for (int i = 0; i < CountKnown(level); ++i) {
    const Toy* toy = toys_[static_cast<size_t>(i)];
    if (std::find(cast.goals.begin(), cast.goals.end(), toy) != cast.goals.end()) continue;
    auto like = [&](const Toy* goal) {
      return looks == Looks::kWorld ? FamilyOf(*toy) == FamilyOf(*goal) : toy->colour == goal->colour;
    };
    bool alike = std::any_of(cast.goals.begin(), cast.goals.end(), like);
    // Subtracting 1 puts the preferred toys before all the rest, with chance deciding within both
    // groups. It is no filter: when too few are preferred, the rest fill up.
    double early = looks == Looks::kMixed ? 0 : looks == Looks::kDifferent ? !alike : alike;
    rest.emplace_back(random_.Unit() - early, toy);
  }
  std::stable_sort(rest.begin(), rest.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  for (int i = 0; i < std::min(others, static_cast<int>(rest.size())); ++i) {
    cast.others.push_back(rest[static_cast<size_t>(i)].second);
  }
  return cast;
}

std::vector<const Toy*> Casting::ChooseGoals(int level, int count, Looks looks, std::string* theme) {
  std::vector<const Toy*> known(toys_.begin(), toys_.begin() + CountKnown(level));
  // A little story: fruit, a workshop, things that fly. Or all in red.
  if (looks == Looks::kWorld || looks == Looks::kColour) {
    std::map<std::string, int> tags;
    for (const Toy* toy : known) {
      // Tags of the other sort stay at 0 and drop out below.
      for (const std::string& tag : toy->tags) tags[tag] += IsColour(tag) == (looks == Looks::kColour);
    }
    double longest = -1;
    for (const auto& [tag, toys] : tags) {
      // One toy more than the goals need, so three goals ask for a tag with four.
      if (toys < count + 1) continue;
      double ago = level - WhenLast(last_theme_, tag) + random_.Unit();
      if (ago > longest) {
        longest = ago;
        *theme = tag;
      }
    }
    if (!theme->empty()) {
      last_theme_[*theme] = level;
      std::erase_if(known, [&](const Toy* toy) { return !HasTag(*toy, *theme); });
      // Only now, as the memory and the filter above need the real tag.
      if (looks == Looks::kColour) *theme = "all of one colour";
    }
  }
  std::vector<const Toy*> goals;
  while (static_cast<int>(goals.size()) < count && !known.empty()) {
    auto worth = [&](const Toy* toy) {
      bool same = std::any_of(goals.begin(), goals.end(), [&](const Toy* goal) { return goal->colour == toy->colour; });
      // A toy that was never a goal scores level + 100. Even after losing 60 for a colour already
      // chosen it beats any used one, which reaches level + 9 at most.
      return level - WhenLast(last_goal_, toy) - (same ? 60 : 0) + 10 * random_.Unit();
    };
    size_t best = 0;
    double most = -1e9;
    for (size_t i = 0; i < known.size(); ++i) {
      if (double value = worth(known[i]); value > most) {
        most = value;
        best = i;
      }
    }
    goals.push_back(known[best]);
    last_goal_[known[best]] = level;
    known.erase(known.begin() + static_cast<std::ptrdiff_t>(best));
  }
  return goals;
}

}  // namespace levels
