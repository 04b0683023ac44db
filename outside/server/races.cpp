#include "outside/server/races.h"

#include <algorithm>
#include <cstdlib>

#include "outside/server/teams.h"

namespace server {
namespace {

enum Category { kGraduate = 0, kCup = 1, kSky = 2, kSpace = 3 };

constexpr int kBigRace = 30, kOtherRace = 10;
constexpr int kSkyRacers = 5, kSkyGoal = 15, kSkyPrizes = 3;
constexpr int kCupMultiples[] = {1, 2, 4, 6, 10}, kHardness[] = {1, 3, 5};
constexpr int64_t kGraduateLasts = 14 * kDay;
constexpr int64_t kOpenFor = kHour;  // so long after its start others still come into a race
constexpr int64_t kLastArrives = 3 * kHour, kLastOfFewArrives = 15 * kMinute;

// The game lets one rival win the stage in this time, which nobody here hears of.
constexpr struct {
  int racers, goal;
  int64_t rival_wins;
} kStages[] = {{5, 5, 900 * kSecond}, {4, 10, 1600 * kSecond}, {3, 15, 2250 * kSecond}};

const auto& StageOf(const Race& race) { return kStages[std::clamp(race.level, 0, 2)]; }

int SizeOf(const Race& race) {
  if (race.senior) return kOtherRace;
  switch (race.category) {
    case kGraduate:
    case kCup:
      return kBigRace;
    case kSky:
      return kSkyRacers;
    case kSpace:
      return StageOf(race).racers;
    default:
      return kOtherRace;
  }
}

int64_t LastMoment(const World& world, const Race& race, int64_t joined) {
  return race.end > joined ? std::min(world.now, race.end) : world.now;
}

// What a made-up racer has won since he came.
Fields Progress(World& world, const Race& race, const Racer& racer) {
  Fields profile = world.people.Profile(racer.player.person, world.now), data;
  data.Set("PortraitId", profile.Number("PortraitId"))
      .Set("Name", profile.Text("Name"))
      .Set("GoldPortrait", profile.Text("GoldPortrait"));
  int wins = 0, cups = 0, sky = 0, space = 0;
  int64_t sky_time = racer.joined, space_time = racer.joined;
  world.people.EachWin(racer.player.person, racer.joined, LastMoment(world, race, racer.joined), [&](const Win& win) {
    ++wins;
    cups += kCupMultiples[std::min(win.in_a_row, 5) - 1] * kHardness[win.kind];
    if (sky < kSkyGoal) ++sky, sky_time = win.time;
    if (space < StageOf(race).goal) space = win.in_a_row, space_time = win.time;
  });
  if (race.senior) return data.Set("CRScore", wins);
  switch (race.category) {
    case kGraduate:
      return data.Set("RoundCompCnt", wins);
    case kCup:
      return data.Set("CupCnt", cups);
    case kSky: {
      std::optional<Team> team = TeamOf(world, racer.player.id);
      data.Set("SkyRaceCnt", sky).Set("SkyRaceTime", DateText(sky_time));
      return data.Set("TeamId", team ? std::to_string(team->id) : "").Set("TeamName", team ? team->name : "");
    }
    default:
      return data.Set("SpaceMissionCnt", space).Set("SpaceMissionTime", DateText(space_time));
  }
}

Race ToRace(const Row& row) { return {row.Long(0), row.Int(1) != 0, row.Int(2), row.Int(3), row.Long(4), row.Long(5)}; }

// Whether the race is decided for the player, so that his next one is another.
bool IsOver(World& world, const Race& race, int64_t player) {
  if (race.senior) return false;
  int at_goal = 0;
  for (const Racer& racer : RacersOf(world, race)) {
    bool me = racer.player.id == player;
    if (race.category == kGraduate && me && world.now >= racer.joined + kGraduateLasts) return true;
    if (race.category == kSky && racer.data.Number("SkyRaceCnt") >= kSkyGoal) {
      if (me || ++at_goal == kSkyPrizes) return true;
    }
    if (race.category == kSpace) {
      const auto& stage = StageOf(race);
      if (racer.data.Number("SpaceMissionCnt") >= stage.goal) return true;
      if (me && world.now >= racer.joined + stage.rival_wins * 4 / 5) return true;
    }
  }
  return false;
}

// False when he is in it already.
bool AddRacer(World& world, int64_t race, int64_t player, int64_t joined, const Fields& data) {
  return world.store.Run("INSERT OR IGNORE INTO racers VALUES (?1, ?2, ?3, ?4)", race, player, joined, data.Json()) > 0;
}

// Who meets in a race is playing just then. So the first of a few rivals is at it at once, the next ones soon, and of
// many one after the other begins; all win something within a day.
struct Zeal {
  int wins;
  int64_t within;
};
constexpr Zeal kFewRivals[] = {{5, 90 * kMinute}, {2, kHour}, {1, 3 * kHour}, {1, 12 * kHour}};
constexpr int64_t kNextOfManyBegins = 45 * kMinute;

// Some rivals are there from the start, of a few all but one; the others come later and leave room for real players
// until then.
void AddRivals(World& world, const Race& race) {
  int rivals = SizeOf(race) - 1, people = static_cast<int>(world.Remembered("people"));
  bool few = rivals <= static_cast<int>(std::size(kFewRivals));
  int at_once = few ? rivals - 1 : rivals / 3;
  int64_t left = race.end > world.now ? std::min(kDay, race.end - world.now) : kDay;
  int64_t last = std::min(few ? kLastOfFewArrives : kLastArrives, left / 4);
  for (int i = 0; i < rivals; ++i) {
    int64_t joined = world.now + (i < at_once ? 0 : last * (i - at_once + 1) / (rivals - at_once));
    Zeal zeal = few ? kFewRivals[i] : Zeal{1, (i + 1) * kNextOfManyBegins};
    for (int attempt = 0;; ++attempt) {
      int person = 1 + world.people.Chance(people, race.id, i, attempt);
      int wins = world.people.Wins(person, joined, std::max(joined, world.now + std::min(left, zeal.within)));
      if (wins < zeal.wins && attempt < 500) continue;  // near the end of a race there may be nobody like that
      int64_t player = world.store.Number("SELECT id FROM players WHERE person = ?1", person);
      if (player && AddRacer(world, race.id, player, joined, {})) break;
    }
  }
}

// The made-up racer who is to come last, when somebody still is.
std::optional<Row> Awaited(World& world, int64_t race) {
  return world.store.One(
      "SELECT player FROM racers JOIN players p ON p.id = player WHERE race = ?1 AND person > 0 AND joined > ?2 "
      "ORDER BY joined DESC LIMIT 1",
      race, world.now);
}

// A race that somebody else began lately and that still awaits a made-up racer.
std::optional<Race> JoinableRace(World& world, const Race& wanted, int64_t player) {
  for (const Row& row : world.store.Rows(
           "SELECT id, senior, category, level, start, end FROM races r "
           "WHERE senior = ?1 AND category = ?2 AND level = ?3 AND start = ?4 AND end = ?5 AND created > ?6 "
           "AND NOT EXISTS (SELECT 1 FROM racers WHERE race = r.id AND player = ?7) ORDER BY id",
           int{wanted.senior}, wanted.category, wanted.level, wanted.start, wanted.end, world.now - kOpenFor, player)) {
    Race race = ToRace(row);
    if (Awaited(world, race.id) && !IsOver(world, race, 0)) return race;
  }
  return std::nullopt;
}

}  // namespace

std::optional<Race> FindRace(World& world, const std::string& id, int category, bool senior) {
  std::optional<Row> row = world.store.One(
      "SELECT id, senior, category, level, start, end FROM races "
      "WHERE id = ?1 AND category = ?2 AND senior = ?3",
      std::strtoll(id.c_str(), nullptr, 10), category, int{senior});
  return row ? std::optional(ToRace(*row)) : std::nullopt;
}

std::optional<Race> CurrentRace(World& world, const Race& wanted, int64_t player) {
  std::optional<Row> row = world.store.One(
      "SELECT id, senior, category, level, start, end FROM races JOIN racers ON race = id "
      "WHERE player = ?1 AND senior = ?2 AND category = ?3 AND level = ?4 AND start = ?5 AND end = ?6 ORDER BY id DESC",
      player, int{wanted.senior}, wanted.category, wanted.level, wanted.start, wanted.end);
  if (!row || IsOver(world, ToRace(*row), player)) return std::nullopt;
  return ToRace(*row);
}

Race EnterRace(World& world, const Race& wanted, const Player& player, const Fields& data) {
  if (std::optional<Race> mine = CurrentRace(world, wanted, player.id)) {
    SaveRacer(world, mine->id, player.id, data);
    return *mine;
  }
  if (std::optional<Race> race = JoinableRace(world, wanted, player.id)) {
    world.store.Run("DELETE FROM racers WHERE race = ?1 AND player = ?2", race->id, Awaited(world, race->id)->Long(0));
    AddRacer(world, race->id, player.id, world.now, data);
    return *race;
  }
  Race race = wanted;
  world.store.Run("INSERT INTO races (senior, category, level, start, end, created) VALUES (?1, ?2, ?3, ?4, ?5, ?6)",
                  int{race.senior}, race.category, race.level, race.start, race.end, world.now);
  race.id = world.store.NewId();
  AddRacer(world, race.id, player.id, world.now, data);
  AddRivals(world, race);
  return race;
}

std::vector<Racer> RacersOf(World& world, const Race& race) {
  std::vector<Racer> racers;
  for (const Row& row : world.store.Rows(
           "SELECT p.id, hash, person, country, '', joined, r.data FROM racers r "
           "JOIN players p ON p.id = r.player WHERE race = ?1 AND (joined <= ?2 OR person = 0) ORDER BY hash",
           race.id, world.now)) {
    Racer racer{ToPlayer(row), row.Long(5), Fields::Read(row.Text(6))};
    // What a test has set for a made-up racer holds against what he would have won.
    if (racer.player.MadeUp()) racer.data = Progress(world, race, racer).Merge(racer.data);
    racers.push_back(std::move(racer));
  }
  return racers;
}

bool SaveRacer(World& world, int64_t race, int64_t player, const Fields& data) {
  std::optional<Row> row = world.store.One("SELECT data FROM racers WHERE race = ?1 AND player = ?2", race, player);
  if (!row) return false;
  std::string merged = Fields::Read(row->Text(0)).Merge(data).Json();
  if (merged.size() > kLongestRecord) return false;
  world.store.Run("UPDATE racers SET data = ?1 WHERE race = ?2 AND player = ?3", merged, race, player);
  return true;
}

}  // namespace server
