// What a game asks for at its start, in one reply, and what the operators may tell it.
#include "engine/data/digest.h"
#include "outside/server/operations.h"
#include "outside/server/strategies.h"
#include "outside/server/teams.h"

namespace server {
namespace {

// Callers send these numbers in "sections", so a new section goes at the end and none may change
// its number.
enum Section { kTime = 1, kTops, kMails, kGifts, kProfile, kTeamId, kConfig, kSeniorGroups };

constexpr struct {
  int category;
  const char* text;
} kConfigs[] = {{1, "{}"}, {2, "{}"}, {3, "{}"}};  // common, messages, region

// One gift for each strategy, all running from the start of this week to its end. The third value
// is the time left: two days into the week it is five days.
Value Gifts(World& world, const Player& me) {
  List gifts;
  int64_t start = StartOfWeek(world.now), end = start + 7 * kDay;
  for (size_t i = 0; i < kStrategies.size(); ++i) {
    gifts.push_back(List{StrategyId(world, me.id, i), 0, end - world.now, start, start, end,
                         List{Fields().Set("_id", kStrategies[i]).Json()}});
  }
  return gifts;
}

// Each item, and whether the caller's copy is an old one.
Value Configs(const List& known) {
  List items;
  for (const auto& config : kConfigs) {
    std::string digest = engine::Md5Hex(config.text);
    // A category that the caller does not name counts as old. If he names one twice, his last
    // digest decides. The text goes along even when his copy is current.
    bool update = true;
    for (const Value& pair : known) {
      const List& copy = std::get<List>(pair.is);
      if (std::get<int64_t>(copy[0].is) == config.category) update = std::get<std::string>(copy[1].is) != digest;
    }
    items.push_back(List{config.category, update, digest, config.text});
  }
  return items;
}

Value SectionOf(World& world, const Request& request, const Player& me, int64_t section) {
  switch (section) {
    case kTime:
      return world.now;
    case kTops:
      return TopLists(world, me, request.Items("categories"));
    case kMails:
      return MailsOf(world, me);
    case kGifts:
      return Gifts(world, me);
    case kProfile:
      return UserEntry(world, me);
    case kTeamId: {
      std::optional<Team> team = TeamOf(world, me.id);
      // A player without a team still gets a list of one, with an empty value in it.
      return List{team ? Value(std::to_string(team->id)) : Value()};
    }
    case kConfig:
      return Configs(request.Items("digests"));
    case kSeniorGroups:
      return List{Value(List{1, "1.0", "senior", 1, 7 * 24 * 3600, 3600})};
    default:
      // An unknown section is answered with null, so one strange number does not spoil the rest of
      // the reply.
      return nullptr;
  }
}

}  // namespace

List Launch(World& world, const Request& request, const Player& me) {
  Map sections;
  for (const Value& key : request.Items("sections")) {
    // The caller's key comes back as he sent it, and the sections stand in the order he asked for.
    sections.pairs.emplace_back(key, SectionOf(world, request, me, std::get<int64_t>(key.is)));
  }
  return {kOk, sections};
}

List QueryConfigInfo(World&, const Request& request, const Player&) { return {kOk, Configs(request.Items("digests"))}; }

// A newer version is one that the settings name.
List QueryVersionUpdateInfo(World& world, const Request& request, const Player&) {
  const std::string& latest = world.rules.latest_version;
  // Versions are compared for equality, not order: with "1.2" in the settings, a caller with "1.3"
  // is told of "1.2" too.
  if (latest.empty() || latest == request.Text("version")) return {kOk, nullptr};
  return {kOk, true, 1, latest, "A new version is out."};
}

List QueryWeChatOpenId(World& world, const Request& request, const Player&) {
  // The same code gives the same id each time, as the digest depends on nothing but the code and
  // the server's secret.
  return {kOk, world.keys.Digest("weChat", request.Text("code"))};
}

}  // namespace server
