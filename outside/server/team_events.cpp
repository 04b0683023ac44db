/*
 * Splits each week into a treasure and a battle and keeps score for the teams in them. The start
 * of an event goes to the game as text and comes back as the id of a past event, which FindEvent
 * checks. Points of players are stored by event, team and player; those of made-up members are
 * worked out from their wins whenever somebody asks. The queries for running and past events share
 * Battle and Treasure and differ only in how they find the event.
 */
#include "outside/server/team_events.h"

#include <algorithm>
#include <cstdlib>

#include "outside/server/operations.h"
#include "outside/server/teams.h"

namespace server {
namespace {

constexpr int kLeastFighters = 10;     // members that a team needs for the battle
constexpr size_t kBattlingTeams = 20;  // that are ranked against each other
constexpr int kTreasureLevels = 5, kMembersPerLevel = 7;
constexpr int64_t kBattleOffset = 4 * kDay;  // from the start of the week

TeamEvent InWeek(EventKind kind, int64_t week) {
  // The battle begins at the instant the treasure ends and lasts until the next week starts, so
  // the two leave no gap: days 0 to 4, then 4 to 7.
  int64_t battle = week + kBattleOffset;
  return kind == EventKind::kBattle ? TeamEvent{kind, battle, week + 7 * kDay} : TeamEvent{kind, week, battle};
}

// The event that an earlier reply named.
std::optional<TeamEvent> FindEvent(EventKind kind, const std::string& id, int64_t now) {
  // Text that is no number parses as 0 and is refused, like a start in the future. The event is
  // then built anew from its week, and only its exact start passes: a time on Wednesday leads back
  // to Monday and does not match, nor does the start of the other kind of event.
  int64_t start = std::strtoll(id.c_str(), nullptr, 10);
  if (start <= 0 || start > now) return std::nullopt;
  TeamEvent event = InWeek(kind, StartOfWeek(start));
  return event.start == start ? std::optional(event) : std::nullopt;
}

bool IsOver(const World& world, const TeamEvent& event) { return event.end <= world.now; }

// Who is in the team, or was when the event ended.
std::vector<Member> Fighters(World& world, const TeamEvent& event, int64_t team) {
  // The end itself no longer belongs to the event, so the last moment that counts is one before
  // it. A 0 asks for the present members.
  return Members(world, team, IsOver(world, event) ? event.end - 1 : 0);
}

// A level counts more the harder it is.
int64_t PointsOf(World& world, const TeamEvent& event, int64_t team, const Member& member) {
  // Without a row this is 0, so a member who has done nothing needs no entry.
  int64_t points = world.store.Number("SELECT points FROM points WHERE event = ?1 AND team = ?2 AND player = ?3",
                                      event.start, team, member.player.id);
  if (member.player.MadeUp()) {
    // Wins count from the later of the event's start and his joining to the earlier of its end and
    // now. A win of kind 0 gives 1 point, one of kind 2 gives 5.
    world.people.EachWin(member.player.person, std::max(event.start, member.joined), std::min(event.end, world.now),
                         [&](const Win& win) { points += 1 + 2 * win.kind; });
  }
  return points;
}

// Nobody takes part twice: not in the battle once he has fought for another team, not in the treasure once he has
// opened another team's.
bool Barred(World& world, const TeamEvent& event, int64_t team, int64_t player) {
  // Only rows of other teams are counted. In the battle a row with 0 points bars nobody; in the
  // treasure points alone do not bar either, only having completed it.
  return world.store.Number(
             event.kind == EventKind::kBattle
                 ? "SELECT COUNT(*) FROM points WHERE event = ?1 AND player = ?2 AND team <> ?3 AND points > 0"
                 : "SELECT COUNT(*) FROM points WHERE event = ?1 AND player = ?2 AND team <> ?3 AND completed > 0",
             event.start, player, team) > 0;
}

struct Standing {
  List members;
  int64_t total = 0;
};
Standing MembersIn(World& world, const TeamEvent& event, int64_t team) {
  Standing standing;
  for (const Member& member : Fighters(world, event, team)) {
    int64_t points = PointsOf(world, event, team, member);
    // The total adds up the full numbers; Fitting is applied only to what is sent.
    standing.total += points;
    Fields profile = PublicProfile(world, member.player);
    profile.Set(event.kind == EventKind::kBattle ? "BattleCnt" : "TeamTreasureCnt", Fitting(points));
    standing.members.push_back(List{member.player.hash, Barred(world, event, team, member.player.id), profile.Json()});
  }
  return standing;
}

int64_t Total(World& world, const TeamEvent& event, int64_t team, size_t* fighters) {
  // The same sum as in MembersIn, but without building profiles, since it is needed for many teams
  // at once.
  std::vector<Member> members = Fighters(world, event, team);
  *fighters = members.size();
  int64_t total = 0;
  for (const Member& member : members) total += PointsOf(world, event, team, member);
  return total;
}

// The player's own team, those of other real players, and made-up ones that differ from battle to battle.
List BattlingTeams(World& world, const TeamEvent& event, const Team& mine) {
  std::vector<std::pair<int, Team>> teams;
  int64_t first_teams = world.Remembered("first teams");
  for (const Team& team : AllTeams(world)) {
    // The lowest place comes first: the player's own team, then teams with an id above the
    // remembered one, then the rest in drawn order. The draw takes the day of the event's start,
    // not the present time, so that asking again during a battle does not change the opponents.
    int place = team.id == mine.id      ? -2
                : team.id > first_teams ? -1
                                        : world.people.Chance(1 << 20, event.start / kDay, team.id);
    teams.emplace_back(place, team);
  }
  std::ranges::stable_sort(teams, {}, &std::pair<int, Team>::first);
  std::vector<std::pair<int64_t, Value>> rows;
  for (const auto& [place, team] : teams) {
    if (rows.size() == kBattlingTeams) break;
    size_t fighters = 0;
    int64_t total = Total(world, event, team.id, &fighters);
    // A team that is too small takes up none of the twenty rows; the next in line gets its chance.
    // This holds for the player's own team too.
    if (fighters < kLeastFighters) continue;
    Fields row;
    row.Set("teamId", std::to_string(team.id)).Set("name", team.name).Set("logo", team.logo);
    rows.emplace_back(total, row.Set("contribution", Fitting(total)).Json());
  }
  // Highest total first. The sort is stable, so with equal totals the player's own team stays
  // ahead.
  std::ranges::stable_sort(rows, std::greater(), &std::pair<int64_t, Value>::first);
  List texts;
  for (auto& [total, text] : rows) texts.push_back(std::move(text));
  return texts;
}

int TimeLeft(const World& world, const TeamEvent& event) {
  // An event that is over gives 0 instead of a negative number; a part of a second is dropped.
  return static_cast<int>(std::max<int64_t>(0, event.end - world.now) / kSecond);
}

// As many as the team had members when the event began for it: a full team gets a bigger treasure.
int TreasureLevel(World& world, const TeamEvent& event, const Team& team) {
  // A team founded during the event had no members at its start, so it is counted at its founding.
  // The division drops the rest: 6 members give level 1, 7 give level 2, 28 give level 5, which is
  // also the highest.
  size_t members = Members(world, team.id, std::max(event.start, team.founded)).size();
  return std::min(kTreasureLevels, 1 + static_cast<int>(members) / kMembersPerLevel);
}

// The team that the player was in when the event ended, else the one he is in.
std::optional<Team> TeamThen(World& world, const std::optional<TeamEvent>& event, int64_t player) {
  if (!event || !IsOver(world, *event)) return TeamOf(world, player);
  // Finds the membership that covered the last moment of the event. With an end of 100, a player
  // who joined at 40 and left at 100 still counts for that team, one who left at 99 does not. When
  // no such team is found, his present one is taken.
  std::optional<Team> then = GetTeam(
      world,
      world.store.Number("SELECT team FROM members WHERE player = ?1 AND joined < ?2 AND (gone = 0 OR gone >= ?2)",
                         player, event->end));
  return then ? then : TeamOf(world, player);
}

List Battle(World& world, const std::optional<TeamEvent>& event, const Player& me) {
  std::optional<Team> team = TeamThen(world, event, me.id);
  // The team is checked before the event, so a player without one gets kNoTeam even when no event
  // is found. A team without an event is a success with nothing in it.
  if (!team) return {kNoTeam, nullptr};
  if (!event) return {kOk, nullptr};
  return {kOk,
          std::to_string(event->start),
          event->end,
          TimeLeft(world, *event),
          BattlingTeams(world, *event, *team),
          MembersIn(world, *event, team->id).members};
}

List Treasure(World& world, const std::optional<TeamEvent>& event, const Player& me) {
  std::optional<Team> team = TeamThen(world, event, me.id);
  if (!team) return {kNoTeam, nullptr};
  if (!event) return {kOk, nullptr};
  // Computed once, because the reply needs both the member list and the total.
  Standing standing = MembersIn(world, *event, team->id);
  return {kOk,
          standing.members,
          std::to_string(event->start),
          event->end,
          TimeLeft(world, *event),
          TreasureLevel(world, *event, *team),
          Fitting(standing.total)};
}

}  // namespace

std::optional<TeamEvent> RunningEvent(EventKind kind, int64_t now) {
  TeamEvent event = InWeek(kind, StartOfWeek(now));
  // The start belongs to the event and the end does not, so at the moment of change only the new
  // event runs.
  return now >= event.start && now < event.end ? std::optional(event) : std::nullopt;
}

void AddPoints(World& world, int64_t player, EventKind kind, int64_t points) {
  std::optional<TeamEvent> event = RunningEvent(kind, world.now);
  // A team is looked up only when there are points and a running event, so a team found here also
  // means that event has a value.
  std::optional<Team> team = points > 0 && event ? TeamOf(world, player) : std::nullopt;
  if (!team || Barred(world, *event, team->id, player)) return;
  // The first points make the row and later ones are added to it. Points won for an earlier team
  // stay in that team's row.
  world.store.Run(
      "INSERT INTO points (event, team, player, points) VALUES (?1, ?2, ?3, ?4) "
      "ON CONFLICT DO UPDATE SET points = points + ?4",
      event->start, team->id, player, Fitting(points));
}

List QueryTeamBattleInfo(World& world, const Request&, const Player& me) {
  return Battle(world, RunningEvent(EventKind::kBattle, world.now), me);
}
List QueryHistoryTeamBattleInfo(World& world, const Request& request, const Player& me) {
  return Battle(world, FindEvent(EventKind::kBattle, request.Text("event"), world.now), me);
}
List QueryTeamTreasureInfo(World& world, const Request&, const Player& me) {
  return Treasure(world, RunningEvent(EventKind::kTreasure, world.now), me);
}
List QueryHistoryTeamTreasureInfo(World& world, const Request& request, const Player& me) {
  return Treasure(world, FindEvent(EventKind::kTreasure, request.Text("event"), world.now), me);
}

List CompleteTeamTreasure(World& world, const Request& request, const Player& me) {
  std::optional<TeamEvent> event = FindEvent(EventKind::kTreasure, request.Text("event"), world.now);
  std::optional<Team> team = TeamThen(world, event, me.id);
  if (!team) return {kNoTeam, nullptr};
  if (!event) return {kGone, nullptr};
  // A repeated call leaves completed at 1, and points already in the row are untouched. The event
  // may still be running or be over, as FindEvent accepts both.
  world.store.Run(
      "INSERT INTO points (event, team, player, completed) VALUES (?1, ?2, ?3, 1) "
      "ON CONFLICT DO UPDATE SET completed = 1",
      event->start, team->id, me.id);
  return {kOk, nullptr};
}

List QueryUserTeamData(World& world, const Request&, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNotInTeam, nullptr};
  std::optional<TeamEvent> battle = RunningEvent(EventKind::kBattle, world.now),
                           treasure = RunningEvent(EventKind::kTreasure, world.now);
  // A team is forgotten with its last member, but not who opened its treasure.
  bool changed =
      treasure && (Barred(world, *treasure, team->id, me.id) ||
                   world.store.Number("SELECT COUNT(*) FROM members WHERE player = ?1 AND team <> ?2 AND gone > ?3",
                                      me.id, team->id, treasure->start) > 0);
  return {kOk, List{battle.has_value(), MemberCount(world, team->id) < kLeastFighters,
                    battle && Barred(world, *battle, team->id, me.id), treasure.has_value(), changed}};
}

}  // namespace server
