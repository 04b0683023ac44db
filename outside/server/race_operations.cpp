// Joining and reading race groups, the ordinary and the senior ones.
#include <algorithm>

#include "outside/server/operations.h"
#include "outside/server/races.h"

namespace server {
namespace {

// These two go out in seconds, while the start and end of a race count in the milliseconds of
// kDay.
constexpr int kSeniorLasts = 7 * 24 * 3600, kSeniorSettles = 3600;  // seconds

// Everybody's data but the ids by which they log in elsewhere.
Map DataOf(const std::vector<Racer>& racers) {
  // Each record is copied before FbId is taken out, so the racer keeps his data whole. The pairs
  // stay in the order of the racers.
  Map map;
  for (const Racer& racer : racers) map.pairs.emplace_back(racer.player.hash, Fields(racer.data).Remove("FbId").Json());
  return map;
}

List RaceReply(World& world, const Race& race) {
  return {kOk, std::to_string(race.id), DataOf(RacersOf(world, race)), race.level};
}

// The id is 0 because a wish has none yet: lookups compare the other five fields, and EnterRace
// sets the id of a race it has to create.
Race Wanted(const Request& request) {
  return {0, false, request.Int("category"), request.Int("level"), request.Long("start"), request.Long("end")};
}

// Gives nothing both for text that is too long and for text that does not parse; the length is
// checked first, so an oversized record is never parsed.
std::optional<Fields> ReadData(const Request& request) {
  const std::string& text = request.Text("data");
  return text.size() <= kLongestRecord ? Fields::Parse(text) : std::nullopt;
}

// Unreadable data is malformed. A group that does not exist, one the player is not in and a record
// that would grow too long are all refused alike.
List SaveData(World& world, const Request& request, const Player& me, bool senior) {
  std::optional<Fields> data = ReadData(request);
  if (!data) return {kMalformed, nullptr};
  std::optional<Race> race = FindRace(world, request.Text("group"), request.Int("category"), senior);
  return {race && SaveRacer(world, race->id, me.id, *data) ? kOk : kRefused, nullptr};
}

// The same racers go out twice: in the group by hash, as RacersOf gives them, and in the ranking
// by score.
List SeniorReply(World& world, const Race& race, const Player& me) {
  std::vector<Racer> racers = RacersOf(world, race);
  List group{std::to_string(race.id), "senior",       race.category, race.level, 10, kSeniorLasts,
             kSeniorSettles,          DataOf(racers), Map{},         Map{}};
  // Stable, so racers with equal scores keep their order by hash and do not swap places between
  // two calls.
  std::ranges::stable_sort(racers, std::greater(), [](const Racer& racer) { return racer.data.Number("CRScore"); });
  List ranking;
  int place = -1;
  for (const Racer& racer : racers) {
    // Taken before his row is added, so it counts from 0: with two racers ahead of him it is 2. It
    // stays -1 for a caller who is not in the race.
    if (racer.player.id == me.id) place = static_cast<int>(ranking.size());
    ranking.push_back(List{racer.player.hash, Fields(racer.data).Remove("FbId").Json()});
  }
  return {kOk, List{group, List{Map{}, ranking, place}}};
}

}  // namespace

// Joining again with the same terms leads back to his undecided race and merges the data there.
List GroupJoin(World& world, const Request& request, const Player& me) {
  std::optional<Fields> data = ReadData(request);
  if (!data || request.Long("start") >= request.Long("end")) return {kMalformed, nullptr};
  return RaceReply(world, EnterRace(world, Wanted(request), me, *data));
}

List GroupQuery(World& world, const Request& request, const Player&) {
  std::optional<Race> race = FindRace(world, request.Text("group"), request.Int("category"), false);
  return race ? RaceReply(world, *race) : List{kGone, nullptr};
}

List GroupQueryByCode(World& world, const Request& request, const Player& me) {
  // Answers kGone also when he has such a race but it is already decided for him.
  std::optional<Race> race = CurrentRace(world, Wanted(request), me.id);
  return race ? RaceReply(world, *race) : List{kGone, nullptr};
}

List GroupSaveData(World& world, const Request& request, const Player& me) {
  return SaveData(world, request, me, false);
}

List SeniorGroupJoin(World& world, const Request& request, const Player& me) {
  std::optional<Fields> data = ReadData(request);
  if (!data || request.Int("category") <= 0) return {kMalformed, nullptr};
  // The week comes from the server's clock and the level is fixed at 1, so within a week only the
  // category keeps senior racers apart.
  int64_t start = StartOfWeek(world.now);
  return SeniorReply(world, EnterRace(world, {0, true, request.Int("category"), 1, start, start + 7 * kDay}, me, *data),
                     me);
}

List SeniorGroupQuery(World& world, const Request& request, const Player& me) {
  std::optional<Race> race = FindRace(world, request.Text("group"), request.Int("category"), true);
  return race ? SeniorReply(world, *race, me) : List{kGone, nullptr};
}

List SeniorGroupSaveData(World& world, const Request& request, const Player& me) {
  return SaveData(world, request, me, true);
}

List SeniorGroupAward(World& world, const Request& request, const Player& me) {
  std::optional<Race> race = FindRace(world, request.Text("group"), request.Int("category"), true);
  // Saving empty fields changes nothing in the record, but it fails when the player is not in the
  // race, which makes it the test of membership.
  bool in_it = race && SaveRacer(world, race->id, me.id, {});
  return in_it ? List{kOk, List{0, "coin"}, List{0, "coin"}} : List{kRefused, nullptr};
}

}  // namespace server
