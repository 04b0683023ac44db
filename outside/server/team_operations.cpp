// Finding, founding, joining, leading and leaving teams.
#include <algorithm>

#include "outside/server/board.h"
#include "outside/server/life.h"
#include "outside/server/operations.h"
#include "outside/server/teams.h"

namespace server {
namespace {

// Limits both the suggestions of TeamQuery and the results of TeamSearch.
constexpr size_t kShownTeams = 30;
constexpr size_t kLongestText = 200;  // bytes; the game lets a player type 30 characters

std::string HashOf(World& world, int64_t player) {
  std::optional<Row> row = world.store.One("SELECT hash FROM players WHERE id = ?1", player);
  // A player who is not in the table gives an empty hash instead of an error.
  return row ? row->Text(0) : "";
}

Value MemberProfiles(World& world, const Team& team, int64_t* score) {
  // Builds a map from player hash to profile and adds every member's level to score on the way.
  // The caller has to start score at 0.
  Map profiles;
  for (const Member& member : Members(world, team.id)) {
    Fields profile = PublicProfile(world, member.player);
    profile.Set("TeamId", std::to_string(team.id)).Set("TeamName", team.name);
    // Only lives given this week within this team count; help given in an earlier team stays
    // there.
    profile.Set("weeklyHelps",
                world.store.Number("SELECT lives FROM helps WHERE week = ?1 AND team = ?2 AND player = ?3",
                                   StartOfWeek(world.now), team.id, member.player.id));
    *score += Fitting(profile.Number("CurLevel"));
    profiles.pairs.emplace_back(member.player.hash, profile.Json());
  }
  return profiles;
}

// The team as it lies flat in a reply.
List TeamReply(World& world, int code, const Team& team) {
  int64_t score = 0;
  // This has to come before the reply is put together, because it also fills in score.
  Value members = MemberProfiles(world, team, &score);
  int64_t helps =
      world.store.Number("SELECT SUM(lives) FROM helps WHERE week = ?1 AND team = ?2", StartOfWeek(world.now), team.id);
  return {
      code,
      std::to_string(team.id),
      team.logo,
      team.name,
      team.description,
      kTeamSize,
      team.min_level,
      Fitting(score),
      helps,
      HashOf(world, team.leader),
      team.status,
      members,
  };
}

Value Admins(World& world, int64_t team) {
  List admins;
  // Only present members are listed, in the order of their membership rows, so the list keeps its
  // order between calls.
  for (const Row& row : world.store.Rows("SELECT hash FROM members m JOIN players p ON p.id = m.player "
                                         "WHERE m.team = ?1 AND m.gone = 0 AND m.admin = 1 ORDER BY m.id",
                                         team)) {
    admins.push_back(row.Text(0));
  }
  return admins;
}

bool ValidSettings(const Request& request) {
  // Shared by founding and editing. The name is not looked at here, since only TeamCreate takes
  // one.
  int status = request.Int("status");
  return (status == kOpen || status == kClosed) && request.Int("minJoinLevel") >= 0 &&
         request.Text("description").size() <= kLongestText && request.Text("logo").size() <= kLongestText;
}

Value Summary(World& world, const Team& team, int members) {
  return List{std::to_string(team.id), team.logo, team.name, kTeamSize, members};
}

// The caller's team when he leads it and the other one is in it too; a reply code when not.
struct Lead {
  int refusal = 0;
  Team team;
  Player other;
};
Lead LeadOver(World& world, const Player& me, const std::string& hash) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, {}, {}};
  std::optional<Player> other = FindHash(world, hash);
  std::optional<Team> others = other ? TeamOf(world, other->id) : std::nullopt;
  // An unknown hash, a member of another team and the leader himself all get the same refusal. So
  // a leader can neither kick himself nor change his own admin mark.
  if (team->leader != me.id || !others || others->id != team->id || other->id == me.id) return {kRefused, {}, {}};
  return {0, *team, *other};
}

List ChangeAdmin(World& world, const Request& request, const Player& me, bool admin) {
  Lead lead = LeadOver(world, me, request.Text("member"));
  if (lead.refusal) return {lead.refusal, nullptr};
  // The condition on admin makes Run return 0 when the member already has the wanted state. A
  // repeated request therefore posts no second message, but still gets the current list of admins.
  if (world.store.Run("UPDATE members SET admin = ?1 WHERE player = ?2 AND gone = 0 AND admin <> ?1", admin,
                      lead.other.id)) {
    Post(world, lead.team.id, admin ? kAdminAdded : kAdminRemoved, me,
         Fields().Set("adminName", Nickname(world, lead.other)).Set("md5UserId", lead.other.hash), world.now);
  }
  return {kOk, Admins(world, lead.team.id)};
}

}  // namespace

List TeamCreate(World& world, const Request& request, const Player& me) {
  // Somebody who is already in a team founds nothing and gets that team back, under the code
  // kNoTeam.
  if (std::optional<Team> mine = TeamOf(world, me.id)) return TeamReply(world, kNoTeam, *mine);
  const std::string& name = request.Text("name");
  if (!ValidSettings(request) || name.empty() || name.size() > kLongestText) return {kMalformed, nullptr};
  Team team{.logo = request.Text("logo"),
            .name = name,
            .description = request.Text("description"),
            .status = request.Int("status"),
            .min_level = request.Int("minJoinLevel"),
            .leader = me.id,
            .founded = world.now,
            .lived = world.now};
  // The id exists only after the team is stored, and both Enter and the reply need it.
  team.id = AddTeam(world, team);
  Enter(world, team.id, me.id, world.now);
  return TeamReply(world, kOk, team);
}

List TeamEdit(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  // Being an admin is not enough to edit; only the leader may.
  if (team->leader != me.id) return {kRefused, nullptr};
  if (!ValidSettings(request)) return {kMalformed, nullptr};
  // The name stays as it was founded. Members below a raised minimum level are not removed, as the
  // level is compared only on joining.
  world.store.Run("UPDATE teams SET logo = ?1, description = ?2, status = ?3, min_level = ?4 WHERE id = ?5",
                  request.Text("logo"), request.Text("description"), request.Int("status"), request.Int("minJoinLevel"),
                  team->id);
  return {kOk, nullptr};
}

List TeamJoin(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = FindTeam(world, request.Text("team")), old = TeamOf(world, me.id);
  if (!team) return {kGone, nullptr};
  // This comes before the check for room, so that a member of a full team gets his team and not
  // kTeamFull.
  if (old && old->id == team->id) return TeamReply(world, kSameTeam, *team);
  if (MemberCount(world, team->id) >= kTeamSize) return {kTeamFull, nullptr};
  if (team->status != kOpen || LevelOf(world, me) < team->min_level) return {kRefused, nullptr};
  // The old team is left only after every check on the new one has passed; a refused player keeps
  // the team he has.
  if (old) {
    // The message is posted before leaving, because a team is forgotten with its last member.
    Post(world, old->id, kLeft, me, {}, world.now);
    Leave(world, *old, me.id);
  }
  // A team whose lived is still 0 is woken before the player enters it.
  if (!team->lived) WakeUp(world, *team);
  Enter(world, team->id, me.id, world.now);
  Post(world, team->id, kJoined, me, {}, world.now);
  return TeamReply(world, kOk, *team);
}

List TeamLeave(World& world, const Request&, const Player& me) {
  // Without a team there is nothing to do, and the reply is a success all the same, so the call
  // can be repeated.
  if (std::optional<Team> team = TeamOf(world, me.id)) {
    Post(world, team->id, kLeft, me, {}, world.now);
    Leave(world, *team, me.id);
  }
  return {kOk, nullptr};
}

List TeamKickMember(World& world, const Request& request, const Player& me) {
  Lead lead = LeadOver(world, me, request.Text("member"));
  if (lead.refusal) return {lead.refusal, nullptr};
  // The message is posted in the leader's name; the kicked member appears only in its fields.
  Post(world, lead.team.id, kKicked, me,
       Fields().Set("md5UserId", lead.other.hash).Set("kickedNickname", Nickname(world, lead.other)), world.now);
  Leave(world, lead.team, lead.other.id);
  return {kOk, nullptr};
}

List TeamAddAdmin(World& world, const Request& request, const Player& me) {
  return ChangeAdmin(world, request, me, true);
}
List TeamRemoveAdmin(World& world, const Request& request, const Player& me) {
  return ChangeAdmin(world, request, me, false);
}

// Open teams with room for somebody of the caller's level, others every day.
List TeamQuery(World& world, const Request&, const Player& me) {
  std::optional<Team> mine = TeamOf(world, me.id);
  std::vector<std::pair<int, Value>> teams;
  // A caller whose level is below 1 is treated as level 1 here.
  int level = std::max(1, LevelOf(world, me));
  for (const Team& team : AllTeams(world)) {
    int members = MemberCount(world, team.id);
    if (mine && mine->id == team.id) continue;
    if (team.status != kOpen || members >= kTeamSize || team.min_level > level) continue;
    // The draw depends on the team and the number of the day, so the order holds for a day and
    // changes with the next.
    teams.emplace_back(world.people.Chance(1 << 20, team.id, world.now / kDay), Summary(world, team, members));
  }
  // Sorts by the drawn number alone; the summaries are not compared.
  std::ranges::sort(teams, {}, [](const auto& team) { return team.first; });
  List shown;
  for (size_t i = 0; i < std::min(teams.size(), kShownTeams); ++i) shown.push_back(teams[i].second);
  return {kOk, shown};
}

List TeamSearch(World& world, const Request& request, const Player&) {
  List found;
  // The check for an empty name is needed because instr finds an empty text in every name. The
  // first sort key is 0 for a name equal to the search and 1 otherwise, so a search for "lions"
  // lists "Lions" before an older "Sea Lions". Upper and lower case are treated alike.
  for (const Row& row : world.store.Rows("SELECT id FROM teams WHERE ?1 <> '' AND instr(lower(name), lower(?1)) > 0 "
                                         "ORDER BY lower(name) <> lower(?1), id LIMIT ?2",
                                         request.Text("name"), kShownTeams)) {
    // The ids come straight from the teams table, which is why the result of GetTeam is used
    // without a check.
    found.push_back(Summary(world, *GetTeam(world, row.Long(0)), MemberCount(world, row.Long(0))));
  }
  return {kOk, found};
}

List TeamQueryInfo(World& world, const Request& request, const Player&) {
  std::optional<Team> team = FindTeam(world, request.Text("team"));
  if (!team) return {kGone, nullptr};
  List reply = TeamReply(world, kOk, *team);
  // Only this reply carries the admins, as a thirteenth entry after the twelve of TeamReply.
  reply.push_back(Admins(world, team->id));
  return reply;
}

}  // namespace server
