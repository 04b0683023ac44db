// Who plays: registration, login by an account id of the device or another service, and the saved profile.
#include "outside/server/operations.h"
#include "outside/server/team_events.h"
#include "outside/server/teams.h"

namespace server {
namespace {

// Uploaded as points to add, not as values: they belong to the running event, never to the profile.
constexpr const char* kCounters[] = {"BattleCnt", "TeamTreasureCnt", "CRScore"};
// An upload whose reply was lost comes again under its number and counts once.
constexpr char kUploadNumber[] = "UploadNo";
// IsRepeated keeps this many of a player's latest upload numbers. A repeat that comes after 50
// newer ones is no longer recognised and counts again.
constexpr int kKeptNumbers = 50;

// The table holds a digest made with the world's keys, not the uid itself, so a login is found
// only with the same keys, category and uid that AddLogin used.
std::optional<Player> FindLogin(World& world, const std::string& category, const std::string& uid) {
  std::optional<Row> row = world.store.One("SELECT player FROM logins WHERE category = ?1 AND digest = ?2", category,
                                           world.keys.Digest(category, uid));
  if (!row) return std::nullopt;
  return GetPlayer(world, row->Long(0));
}

// Looks for no older row: callers ask FindLogin first and add only when it found nobody.
void AddLogin(World& world, const std::string& category, const std::string& uid, int64_t player) {
  world.store.Run("INSERT INTO logins VALUES (?1, ?2, ?3)", category, world.keys.Digest(category, uid), player);
}

// Asks and records in one step, so a second call with the same number gives true. The number 0
// stands for none: it is never recorded and such an upload counts each time.
bool IsRepeated(World& world, const Player& me, int64_t number) {
  if (number == 0) return false;
  // The insert changes no row when this player has the number already, and that is how a repeat
  // shows.
  if (world.store.Run("INSERT OR IGNORE INTO uploads (player, number) VALUES (?1, ?2)", me.id, number) == 0)
    return true;
  // With 51 rows the offset of 50 finds the oldest, and it goes. With 50 or fewer the inner query
  // finds nothing, the comparison is with NULL and no row is deleted.
  world.store.Run(
      "DELETE FROM uploads WHERE player = ?1 AND id <= "
      "(SELECT id FROM uploads WHERE player = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
      me.id, kKeptNumbers);
  return false;
}

// The score goes to the calendar month of the server's time, the other two to their events. Call
// it once for an upload: it adds, so a second call would double the points.
void Count(World& world, const Player& me, const Fields& points) {
  if (int score = Fitting(points.Number("CRScore")); score > 0) {
    // The first score of a month makes the row, later ones add to it: 30 and then 20 leave 50.
    world.store.Run("INSERT INTO scores VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET score = score + ?3",
                    MonthOf(world.now), me.id, score);
  }
  AddPoints(world, me.id, EventKind::kBattle, points.Number("BattleCnt"));
  AddPoints(world, me.id, EventKind::kTreasure, points.Number("TeamTreasureCnt"));
}

// The new data is merged into `profile`, which the caller picks: the stored one to add to it, an
// empty one to replace it. A malformed upload returns before its number is recorded, so the same
// number still counts when it comes again in good form.
List Save(World& world, const Player& me, const std::string& text, Fields profile) {
  std::optional<Fields> saved = text.size() <= kLongestRecord ? Fields::Read(text).Object("userData") : std::nullopt;
  if (!saved) return {kMalformed, nullptr};
  // Copied before the counters are removed, because Count and IsRepeated need them below.
  Fields counted = *saved;
  for (const char* counter : kCounters) saved->Remove(counter);
  saved->Remove(kUploadNumber);
  std::string merged = profile.Merge(*saved).Json();
  // Checked a second time, since a short upload can still make a long stored profile too long.
  if (merged.size() > kLongestRecord) return {kMalformed, nullptr};
  world.store.Run("UPDATE players SET data = ?1 WHERE id = ?2", merged, me.id);
  // A repeated upload writes its profile again, which does no harm to totals; only the points are
  // held back.
  if (!IsRepeated(world, me, counted.Number(kUploadNumber))) Count(world, me, counted);
  return {kOk, nullptr};
}

}  // namespace

// The data stays null for a player who has saved nothing yet. Otherwise it is a JSON text with the
// profile under "userData", the same wrapping that Save expects.
Value UserEntry(World& world, const Player& player) {
  Value data;
  if (!player.data.empty()) data = Fields().Set("userData", Fields::Read(player.data)).Json();
  return List{world.keys.UserId(player.id), data};
}

// Makes a new player at each call and ties no login to him; UserUidBind can do that later.
List UserUidRegister(World& world, const Request& request, const Player&) {
  return {kOk, UserEntry(world, AddPlayer(world, request.Text("country")))};
}

// An unknown login makes a player and ties the login to him at once, so the next call with the
// same category and uid finds him.
List UserUidLogin(World& world, const Request& request, const Player&) {
  const std::string &category = request.Text("uidCategory"), &uid = request.Text("uid"),
                    &country = request.Text("country");
  if (category.empty() || uid.empty()) return {kRefused, nullptr};
  std::optional<Player> player = FindLogin(world, category, uid);
  if (!player) {
    player = AddPlayer(world, country);
    AddLogin(world, category, uid, player->id);
  } else if (player->country != country) {
    // The copy in `player` keeps the old country, which is enough here: UserEntry reads only his
    // id and data.
    world.store.Run("UPDATE players SET country = ?1 WHERE id = ?2", country, player->id);
  }
  return {kOk, UserEntry(world, *player)};
}

List UserLogin(World& world, const Request&, const Player& me) { return {kOk, UserEntry(world, me)}; }

// A login that belongs to another player stays his, and the reply carries that player's entry. One
// that is the caller's already is confirmed without a second row.
List UserUidBind(World& world, const Request& request, const Player& me) {
  const std::string &category = request.Text("uidCategory"), &uid = request.Text("uid");
  if (category.empty() || uid.empty()) return {kRefused, nullptr};
  std::optional<Player> owner = FindLogin(world, category, uid);
  if (owner && owner->id != me.id) return {kTaken, UserEntry(world, *owner)};
  if (!owner) AddLogin(world, category, uid, me.id);
  return {kOk, nullptr};
}

List UserSaveData(World& world, const Request& request, const Player& me) {
  return Save(world, me, request.Text("data"), Fields::Read(me.data));
}

// Merges into an empty profile, so what the upload leaves out is gone afterwards. Its counters are
// still added as in UserSaveData.
List UserOverrideData(World& world, const Request& request, const Player& me) {
  return Save(world, me, request.Text("data"), {});
}

List QueryUserData(World& world, const Request&, const Player& me) { return {kOk, UserEntry(world, me)}; }

// He leaves his team first, while his own row is still there for Leave to find.
List DeleteUser(World& world, const Request&, const Player& me) {
  if (std::optional<Team> team = TeamOf(world, me.id)) Leave(world, *team, me.id);
  world.store.Run("DELETE FROM players WHERE id = ?1", me.id);
  return {kOk, nullptr};
}

List QueryServerTime(World& world, const Request&, const Player&) { return {kOk, world.now}; }

}  // namespace server
