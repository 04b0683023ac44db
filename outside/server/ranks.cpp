// The leaderboards: of all time by level, of the running month by levels won, and the masters of the months before.
#include <algorithm>
#include <unordered_map>

#include "outside/server/operations.h"
#include "outside/server/teams.h"
#include "outside/server/texts.h"

namespace server {
namespace {

constexpr size_t kRankLength = 100, kMasters = 3;
constexpr int kMastersOfMonths = 3;
constexpr int kRefreshSeconds = 60;
constexpr int kPlayers = 1, kTeams = 2;  // what a month's rank is about
constexpr int kAMonth = 1;               // the length of a cycle, as the wire numbers it

// The team points into the list that Everybody holds, so it must not be used once that object is
// gone; null means no team. The player is a copy and lasts.
struct Standing {
  Player player;
  int64_t score = 0;
  const Team* team = nullptr;
};
// Sum over the present members of a team. The country is that of its leader and stays empty when
// he is not among the players summed.
struct TeamStanding {
  const Team* team;
  std::string country;
  int members = 0;
  int64_t score = 0;
};

// Everybody and his team, read once for a request.
class Everybody {
 public:
  // The players point into teams_, so that list has to be complete before they are read and must
  // not change afterwards.
  explicit Everybody(World& world) : world_(world), teams_(AllTeams(world)) {
    std::unordered_map<int64_t, const Team*> by_id;
    for (const Team& team : teams_) by_id[team.id] = &team;
    // The left join keeps players without a team. Only memberships with gone = 0 count, and the
    // index one_team_each allows one of these per player, so nobody appears twice.
    for (const Row& row :
         world.store.Rows("SELECT p.id, hash, person, country, data, COALESCE(m.team, 0) FROM players p "
                          "LEFT JOIN members m ON m.player = p.id AND m.gone = 0 ORDER BY p.id")) {
      // Team 0 stands for none: looking it up adds an empty entry to the map and yields null.
      players_.push_back({ToPlayer(row), 0, by_id[row.Long(5)]});
    }
  }

  // By levels won in a month, the best first.
  std::vector<Standing> InMonth(int month) const {
    // Only real players have rows here. One who won nothing in that month has no row, and the
    // lookup below then gives him 0.
    std::unordered_map<int64_t, int64_t> scores;
    for (const Row& row : world_.store.Rows("SELECT player, score FROM scores WHERE month = ?1", month)) {
      scores[row.Long(0)] = row.Long(1);
    }
    // A past month counts in full, the running one only up to now; otherwise made-up players would
    // be credited with wins still to come.
    int64_t start = StartOfMonth(month), end = std::min(StartOfMonth(month + 1), world_.now);
    return Sorted([&](const Player& player) {
      return player.MadeUp() ? world_.people.Wins(player.person, start, end) : scores[player.id];
    });
  }

  // By level.
  std::vector<Standing> OfAllTime() const {
    return Sorted([&](const Player& player) { return int64_t{LevelOf(world_, player)}; });
  }

  // Adds up whatever score the given players carry, so the same code serves levels and monthly
  // wins. A player without a team adds to none.
  std::vector<TeamStanding> Teams(const std::vector<Standing>& players) const {
    std::unordered_map<const Team*, TeamStanding> sums;
    for (const Standing& standing : players) {
      if (!standing.team) continue;
      TeamStanding& sum = sums[standing.team];
      sum.team = standing.team;
      sum.score += standing.score;
      ++sum.members;
      if (standing.player.id == standing.team->leader) sum.country = standing.player.country;
    }
    std::vector<TeamStanding> teams;
    for (const auto& [team, sum] : sums) teams.push_back(sum);
    // The map hands out its entries in no fixed order, so the comparison must settle ties itself:
    // of teams 3 and 7 with 40 points each, team 3 comes first.
    std::ranges::sort(teams, [](const auto& a, const auto& b) {
      return a.score != b.score ? a.score > b.score : a.team->id < b.team->id;
    });
    return teams;
  }

 private:
  // Works on a copy, so one Everybody can be ranked for several months in turn. Since players_ is
  // ordered by id and the sort is stable, the lower id goes first among equal scores.
  template <typename Score>
  std::vector<Standing> Sorted(Score score) const {
    std::vector<Standing> sorted = players_;
    for (Standing& standing : sorted) standing.score = score(standing.player);
    std::ranges::stable_sort(sorted, std::greater(), &Standing::score);
    return sorted;
  }

  World& world_;
  std::vector<Team> teams_;
  std::vector<Standing> players_;
};

// Where no made-up player speaks the caller's language, some of them count as neighbours all the same.
bool SameCountry(const std::string& country, const std::string& mine, int64_t key) {
  // For a country that is not in the list, every ninth key counts as well: 18 does, 19 does not.
  // The key is fixed for a player or team, so the neighbours stay the same from call to call.
  bool known = std::ranges::any_of(Countries(), [&](const Country& each) { return mine == each.code; });
  return country == mine || (!known && key % 9 == 0);
}

// Takes the rows by value, so the caller's full list survives. The order is kept, and places in
// the result count only the rows that are left.
template <typename Rows, typename Fits>
Rows Filter(Rows rows, Fits fits) {
  std::erase_if(rows, [&](const auto& row) { return !fits(row); });
  return rows;
}

std::vector<Standing> Neighbours(const std::vector<Standing>& players, const Player& me) {
  return Filter(players, [&](const Standing& standing) {
    // A real player has person 0, and 0 % 9 is 0, which would make all of them neighbours in an
    // unlisted country. With key 1 they count by their country alone.
    return SameCountry(standing.player.country, me.country, standing.player.person ? standing.player.person : 1);
  });
}
std::vector<TeamStanding> Neighbours(const std::vector<TeamStanding>& teams, const Player& me) {
  return Filter(teams, [&](const TeamStanding& team) { return SameCountry(team.country, me.country, team.team->id); });
}

std::string RowText(World& world, const Standing& standing) {
  Fields row;
  row.Set("teamName", standing.team ? standing.team->name : "").Set("logo", standing.team ? standing.team->logo : "");
  row.Set("score", Fitting(standing.score));
  // The profile carries the score of this very list, so it differs between the month's rank and
  // others.
  row.Set("userData", PublicProfile(world, standing.player).Set("CRScore", Fitting(standing.score)));
  return row.Set("teamId", standing.team ? std::to_string(standing.team->id) : "")
      .Set("md5UserId", standing.player.hash)
      .Json();
}
// The unused world gives both overloads the same shape, so that Texts and Scope can call either.
// The team may be null here, for the row of a caller who has none.
std::string RowText(World&, const TeamStanding& standing) {
  Fields row;
  row.Set("teamScore", Fitting(standing.score)).Set("maxMemberCount", kTeamSize);
  row.Set("teamId", standing.team ? std::to_string(standing.team->id) : "")
      .Set("name", standing.team ? standing.team->name : "");
  return row.Set("logo", standing.team ? standing.team->logo : "").Set("curMemberCount", standing.members).Json();
}

template <typename Row>
List Texts(World& world, const std::vector<Row>& rows, size_t length) {
  List texts;
  for (size_t i = 0; i < std::min(rows.size(), length); ++i) texts.push_back(RowText(world, rows[i]));
  return texts;
}

bool IsMine(const Standing& row, const Player& me, const Team*) { return row.player.id == me.id; }
// Compares ids, not pointers, because the caller's team was read separately and is not the object
// in Everybody's list.
bool IsMine(const TeamStanding& row, const Player&, const Team* mine) { return mine && row.team->id == mine->id; }

// The best, and where the caller stands. His own row always comes along: he may be far below them.
template <typename Row>
Value Scope(World& world, const std::string& name, const std::vector<Row>& rows, const Player& me, const Team* mine) {
  auto own = std::ranges::find_if(rows, [&](const Row& row) { return IsMine(row, me, mine); });
  int place = own == rows.end() ? -1 : static_cast<int>(own - rows.begin());
  // Without a row of his own the caller gets place -1 and an empty one. Row() zeroes even the team
  // pointer of TeamStanding, which has no initializer, and RowText relies on that null.
  return List{name, Texts(world, rows, kRankLength), place, RowText(world, own == rows.end() ? Row() : *own)};
}

Value PlayerRow(World& world, const Standing& standing) {
  return List{standing.player.hash, standing.team ? standing.team->name : "",
              standing.team ? std::to_string(standing.team->id) : "", PublicProfile(world, standing.player).Json()};
}
Value TeamRow(const TeamStanding& standing) {
  return List{std::to_string(standing.team->id),
              standing.team->name,
              standing.team->logo,
              standing.members,
              kTeamSize,
              Fitting(standing.score)};
}

}  // namespace

// The lists of all time that were asked for: 1 players, 2 those of the caller's country, 4 teams, 5 its teams.
Value TopLists(World& world, const Player& me, const List& categories) {
  Everybody everybody(world);
  std::vector<Standing> players = everybody.OfAllTime();
  std::vector<TeamStanding> teams = everybody.Teams(players);
  Map lists;
  for (const Value& wanted : categories) {
    int64_t category = std::get<int64_t>(wanted.is);
    List rows;
    auto add = [&](const auto& standings, auto row) {
      for (size_t i = 0; i < std::min(standings.size(), kRankLength); ++i) rows.push_back(row(standings[i]));
    };
    auto player_row = [&](const Standing& standing) { return PlayerRow(world, standing); };
    if (category == 1) add(players, player_row);
    if (category == 2) add(Neighbours(players, me), player_row);
    if (category == 4) add(teams, TeamRow);
    if (category == 5) add(Neighbours(teams, me), TeamRow);
    // The category is sent back as the key, also when it is none of the four above; its list is
    // then empty.
    lists.pairs.emplace_back(wanted, rows);
  }
  // QueryTopInfo takes the map out as the second item, so the order of these two matters.
  return Run{{kRefreshSeconds, lists}};
}

List QueryTopInfo(World& world, const Request& request, const Player& me) {
  return {kOk, kRefreshSeconds, std::get<Run>(TopLists(world, me, request.Items("categories")).is).items[1], world.now};
}

List QueryCycleTopInfo(World& world, const Request& request, const Player& me) {
  int category = request.Int("category"), month = MonthOf(world.now);
  if (category != kPlayers && category != kTeams) return {kMalformed, nullptr};
  Everybody everybody(world);
  std::optional<Team> mine = TeamOf(world, me.id);
  auto scopes = [&](const auto& rows) {
    return List{Scope(world, "global", rows, me, mine ? &*mine : nullptr),
                Scope(world, me.country, Neighbours(rows, me), me, mine ? &*mine : nullptr)};
  };
  // Past months are summed over today's teams: a player's old wins count for the team he is in
  // now. All months share the one reading of players and teams.
  auto best = [&](int past) {
    std::vector<Standing> players = everybody.InMonth(past);
    return category == kPlayers ? Texts(world, players, kMasters) : Texts(world, everybody.Teams(players), kMasters);
  };
  std::vector<Standing> players = everybody.InMonth(month);
  List ranks = category == kPlayers ? scopes(players) : scopes(everybody.Teams(players));
  List masters;
  for (int past = month - 1; past >= month - kMastersOfMonths; --past) {
    // Months are numbered through without a break over the years: 24311 splits into 2025 and 12,
    // the next one, 24312, into 2026 and 1. The newest month comes first.
    masters.push_back(List{kAMonth, past / 12, past % 12 + 1, best(past)});
  }
  return {kOk, List{category, StartOfMonth(month + 1), ranks, masters}};
}

List QueryFameInfo(World& world, const Request&, const Player&) {
  List members;
  // The Everybody made here is gone after this line and its teams with it, so only the players may
  // be used below, not their team pointers.
  std::vector<Standing> players = Everybody(world).OfAllTime();
  for (size_t i = 0; i < kMasters; ++i) {
    members.push_back(Map{{{players[i].player.hash, PublicProfile(world, players[i].player).Json()}}});
  }
  return {kOk, Map{{{1, members}}}};
}

}  // namespace server
