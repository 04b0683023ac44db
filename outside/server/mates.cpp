/*
 * Turns the words of a test command into the act of a made-up player. LetActMate finds the deed in
 * a table and the team through WatchedTeam; the deed then picks a mate, and for giving and taking
 * also the message to answer, before it calls the functions of the board, the teams or the team
 * events. LetScoreRival needs no team and sets a field of a racer directly. A missing team, mate,
 * message, gift or race ends in a runtime_error.
 */
#include "outside/server/mates.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "outside/server/board.h"
#include "outside/server/life.h"
#include "outside/server/races.h"
#include "outside/server/strategies.h"
#include "outside/server/team_events.h"
#include "outside/server/teams.h"

namespace server {
namespace {

// Real players are the rows with person 0. Among their memberships that are not over, the highest
// id is taken as the latest.
Team WatchedTeam(World& world) {
  std::optional<Team> team =
      GetTeam(world, world.store.Number("SELECT team FROM members m JOIN players p ON p.id = m.player "
                                        "WHERE gone = 0 AND person = 0 ORDER BY m.id DESC LIMIT 1"));
  if (!team) throw std::runtime_error("no real player is in a team");
  return *team;
}

// Takes the first made-up member whose hash is not in `but`. Give and Take pass the hashes that
// the message already carries in curProgress, so a mate who has answered it is not picked again.
Player MadeUpMate(World& world, const Team& team, const std::vector<std::string>& but = {}) {
  for (const Member& member : Members(world, team.id)) {
    if (member.player.MadeUp() && !std::ranges::count(but, member.player.hash)) return member.player;
  }
  throw std::runtime_error("no team mate is left for it");
}

// The newest message of that kind from a real player.
Message Theirs(World& world, const Team& team, int kind) {
  std::vector<Message> messages = MessagesOf(world, team.id);
  for (auto message = messages.rbegin(); message != messages.rend(); ++message) {
    if (message->kind == kind && !GetPlayer(world, message->sender).MadeUp()) return *message;
  }
  throw std::runtime_error("there is nothing of that kind on the board");
}

std::string GiftParam(const char* gift) { return Fields().Set("WelfareId", gift).Json(); }

void Join(World& world, const Team& team, const std::string&) {
  Player player = Stranger(world, team.min_level);
  Enter(world, team.id, player.id, world.now);
  Post(world, team.id, kJoined, player, {}, world.now);
}

void Chat(World& world, const Team& team, const std::string& text) {
  Say(world, team.id, MadeUpMate(world, team), text.empty() ? "Hello!" : text, "", world.now);
}

// Without a number atoi gives 0, which is raised to one life.
void Ask(World& world, const Team& team, const std::string& lives) {
  AskForLives(world, team.id, MadeUpMate(world, team), std::max(1, std::atoi(lives.c_str())), "", world.now);
}

void Give(World& world, const Team& team, const std::string&) {
  Message asked = Theirs(world, team, kHelp);
  GiveLife(world, asked, MadeUpMate(world, team, asked.content.Texts("curProgress")), world.now);
}

// The gift goes out twice: its place in kStrategies as the number of the strategy, its name inside
// the param. Without a word it is the first of the list.
void Send(World& world, const Team& team, const std::string& gift) {
  auto strategy = std::ranges::find(kStrategies, gift.empty() ? kStrategies[0] : gift);
  if (strategy == kStrategies.end()) throw std::runtime_error("no such gift: " + gift);
  SendGift(world, team.id, MadeUpMate(world, team), static_cast<int>(strategy - kStrategies.begin()),
           GiftParam(*strategy), world.now);
}

void Take(World& world, const Team& team, const std::string&) {
  Message gift = Theirs(world, team, kGift);
  TakeGift(world, gift, MadeUpMate(world, team, gift.content.Texts("curProgress")));
}

void Score(World& world, const Team& team, const std::string& points) {
  // Picked once, before the loop, so that both events credit the same mate.
  Player mate = MadeUpMate(world, team);
  for (EventKind kind : {EventKind::kBattle, EventKind::kTreasure}) {
    AddPoints(world, mate.id, kind, std::max(1, std::atoi(points.c_str())));
  }
}

// The function gets the third word of the command as `what`, or an empty text when there is none;
// Join, Give and Take ignore it.
constexpr struct {
  const char* word;
  void (*act)(World& world, const Team& team, const std::string& what);
} kDeeds[] = {{"joins", Join}, {"chats", Chat}, {"asks", Ask},    {"gives", Give},
              {"sends", Send}, {"takes", Take}, {"scores", Score}};

}  // namespace

// The first word is not looked at: "mate chats Hi" finds Chat by its second word and passes on
// "Hi". A command of one word matches nothing and ends in the error below.
void LetActMate(World& world, const std::vector<std::string>& words) {
  for (const auto& deed : kDeeds) {
    if (words.size() < 2 || words[1] != deed.word) continue;
    return deed.act(world, WatchedTeam(world), words.size() > 2 ? words[2] : "");
  }
  throw std::runtime_error("a mate joins, chats, asks, gives, sends, takes or scores");
}

void LetScoreRival(World& world, const std::vector<std::string>& words) {
  if (words.size() < 4) throw std::runtime_error("say: rival CATEGORY FIELD NUMBER [WHICH]");
  // WHICH counts from 1 in the order of joining, so 2 skips one row; left out, it means the first.
  // Rivals whose time of joining is still to come are passed over.
  int before = words.size() > 4 ? std::atoi(words[4].c_str()) - 1 : 0;
  std::optional<Row> race = world.store.One(
      "SELECT races.id, player FROM races JOIN racers ON race = races.id JOIN players p ON p.id = player "
      "WHERE category = ?1 AND person > 0 AND joined <= ?2 ORDER BY races.id DESC, joined LIMIT 1 OFFSET ?3",
      std::atoi(words[1].c_str()), world.now, before);
  if (!race) throw std::runtime_error("there is no such race");
  SaveRacer(world, race->Long(0), race->Long(1), Fields().Set(words[2], int64_t{std::atoi(words[3].c_str())}));
}

}  // namespace server
