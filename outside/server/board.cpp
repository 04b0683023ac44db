/*
 * Keeps each team's messages in one table and answers the requests that read or change them. A
 * request first finds the caller's team, then checks its input, then acts through functions such
 * as Say, GiveLife or TakeGift, which take a team or a message as given and check only the rules
 * of the act itself. Requests for lives and gifts carry their progress in the content as JSON:
 * "curProgress" lists the hashes of those who have given or taken. A digest of the board lets the
 * game ask again cheaply, and most changes answer with the new board and its digest.
 */
#include "outside/server/board.h"

#include <algorithm>
#include <cstdlib>

#include "engine/data/digest.h"
#include "outside/server/operations.h"
#include "outside/server/strategies.h"
#include "outside/server/teams.h"

namespace server {
namespace {

// For each team, of all kinds together; Post removes what goes beyond.
constexpr int kKeptMessages = 100;
constexpr int64_t kGiftLasts = kDay;
constexpr int kMostLives = 10;        // a life box holds no more
// Counted in bytes because that is what size() gives: 150 characters of four bytes in UTF-8 make
// 600, which fits.
constexpr size_t kLongestLine = 800;  // bytes; the game lets a player type 150 characters
constexpr size_t kLongestParam = 2000;
constexpr int kLifeMail = 6;

// Writes the whole content anew, so the caller must start from the message's present content or
// lose what others added. The digest of the board changes with it.
void SetContent(World& world, int64_t message, const Fields& content) {
  world.store.Run("UPDATE messages SET content = ?1 WHERE id = ?2", content.Json(), message);
}

// Adds the player to those who have given or taken; false when he is there already.
bool AddTo(Fields* content, const Player& player) {
  std::vector<std::string> all = content->Texts("curProgress");
  if (std::ranges::count(all, player.hash)) return false;
  all.push_back(player.hash);
  content->Set("curProgress", all);
  return true;
}

// Both come from the same pass over the rows, so the digest always belongs to these messages.
struct BoardView {
  std::string digest;
  List messages;
};

// The LEFT JOIN keeps messages whose sender has no player row any more: they show an empty hash
// and the nickname that was stored with them.
BoardView View(World& world, int64_t team) {
  BoardView view;
  std::string all = std::to_string(team);
  for (const Row& row :
       world.store.Rows("SELECT m.id, category, COALESCE(hash, ''), nickname, content, created FROM messages m "
                        "LEFT JOIN players p ON p.id = m.sender WHERE team = ?1 ORDER BY created, m.id",
                        team)) {
    // An id holds no hyphen: the game joins ids with it.
    view.messages.push_back(
        List{std::to_string(row.Long(0)), row.Int(1), row.Text(2), row.Text(3), row.Text(4), row.Long(5)});
    // Id and content are enough: a message that comes, goes or gains a giver changes the text.
    // Team 7 with message 12 gives "7 12" followed by its content.
    all += " " + std::to_string(row.Long(0)) + row.Text(4);
  }
  view.digest = engine::Md5Hex(all);
  return view;
}

// For a caller who has just changed the board. With this digest his next TeamQueryMsg gets the
// short answer until something changes.
List WholeBoard(World& world, int64_t team) {
  BoardView view = View(world, team);
  return {kOk, world.now, view.digest, view.messages};
}

// The message that a request names, when it is on the board of the caller's team and of that kind.
std::optional<Message> Named(World& world, const Request& request, const Team& team, int kind) {
  std::optional<Message> message = GetMessage(world, std::strtoll(request.Text("message").c_str(), nullptr, 10));
  return message && message->team == team.id && message->kind == kind ? message : std::nullopt;
}

bool ValidParam(const Request& request) { return request.Text("param").size() <= kLongestParam; }

// Takes the columns by position: id, team, category, sender, created, content. The queries of
// GetMessage and MessagesOf must both keep this order.
Message ToMessage(const Row& row) {
  return {row.Long(0), row.Long(1), row.Int(2), row.Long(3), row.Long(4), Fields::Read(row.Text(5))};
}

}  // namespace

// The nickname is stored as it is now, so a later change of name does not reach old messages.
// `time` may differ from the world's time; it decides the place on the board.
int64_t Post(World& world, int64_t team, MessageKind kind, const Player& sender, const Fields& content, int64_t time) {
  world.store.Run(
      "INSERT INTO messages (team, category, sender, nickname, content, created) VALUES (?1, ?2, ?3, ?4, ?5, ?6)", team,
      int{kind}, sender.id, Nickname(world, sender), content.Json(), time);
  int64_t id = world.store.NewId();
  // Goes by id, not by time, so what was posted first is dropped first. With 101 messages the
  // offset of 100 finds the oldest one; with 100 it finds none and nothing goes.
  world.store.Run(
      "DELETE FROM messages WHERE team = ?1 AND id <= "
      "(SELECT id FROM messages WHERE team = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
      team, kKeptMessages);
  return id;
}

// Finds a message of any team and kind. Whoever takes the id from a request has to check both, as
// Named does.
std::optional<Message> GetMessage(World& world, int64_t id) {
  std::optional<Row> row =
      world.store.One("SELECT id, team, category, sender, created, content FROM messages WHERE id = ?1", id);
  return row ? std::optional(ToMessage(*row)) : std::nullopt;
}

// A message created exactly at `since` is included. Equal times are put in order by id.
std::vector<Message> MessagesOf(World& world, int64_t team, int64_t since) {
  std::vector<Message> messages;
  for (const Row& row : world.store.Rows("SELECT id, team, category, sender, created, content FROM messages "
                                         "WHERE team = ?1 AND created >= ?2 ORDER BY created, id",
                                         team, since)) {
    messages.push_back(ToMessage(row));
  }
  return messages;
}

// Checks no lengths; TeamChat does that for what players send.
void Say(World& world, int64_t team, const Player& sender, const std::string& text, const std::string& param,
         int64_t time) {
  Post(world, team, kChat, sender, Fields().Set("chatContent", text).Set("param", param), time);
}

int64_t AskForLives(World& world, int64_t team, const Player& sender, int lives, const std::string& param,
                    int64_t time) {
  // Only the request goes. Lives already given to it were sent as mails and stay.
  world.store.Run("DELETE FROM messages WHERE team = ?1 AND sender = ?2 AND category = ?3", team, sender.id,
                  int{kHelp});
  Fields content;
  content.Set("sumProgress", lives).Set("curProgress", std::vector<std::string>()).Set("param", param);
  return Post(world, team, kHelp, sender, content, time);
}

// The giver's hash in the content is what stops him from giving twice to one request. `request`
// must be freshly read, as its content is written back with him added.
bool GiveLife(World& world, const Message& request, const Player& giver, int64_t time) {
  Fields content = request.content;
  if (giver.id == request.sender || !AddTo(&content, giver)) return false;
  // The giver is in the list by now: with 5 lives asked and 4 given before, his makes 5 and the
  // request is deleted. With fewer the longer list is stored.
  if (static_cast<int64_t>(content.Texts("curProgress").size()) >= content.Number("sumProgress")) {
    world.store.Run("DELETE FROM messages WHERE id = ?1", request.id);
  } else {
    SetContent(world, request.id, content);
  }
  // Made-up players get no mail, but the help still counts for the giver below.
  if (!GetPlayer(world, request.sender).MadeUp()) {
    world.store.Run("INSERT INTO mails (player, category, content, created) VALUES (?1, ?2, ?3, ?4)", request.sender,
                    kLifeMail, Fields().Set("nickname", Nickname(world, giver)).Json(), time);
  }
  CountHelp(world, request.team, giver.id, time);
  return true;
}

// Stores the strategy both as an id and as the index it came from. The gift's end is reckoned from
// `time`, so one posted with a past time ends earlier.
void SendGift(World& world, int64_t team, const Player& sender, int strategy, const std::string& param, int64_t time) {
  Fields content;
  content.Set("strategyId", StrategyId(world, sender.id, static_cast<size_t>(strategy))).Set("index", strategy);
  content.Set("endTime", time + kGiftLasts).Set("curProgress", std::vector<std::string>()).Set("param", param);
  Post(world, team, kGift, sender, content, time);
}

// Taking twice is no error: the second call gives true and leaves the content as it is. At the
// very millisecond of "endTime" the gift is already over.
bool TakeGift(World& world, const Message& gift, const Player& taker) {
  if (gift.sender == taker.id || gift.content.Number("endTime") <= world.now) return false;
  Fields content = gift.content;
  if (AddTo(&content, taker)) SetContent(world, gift.id, content);
  return true;
}

// Uses the same bound as TakeGift, so a gift is removed only once nobody can take it.
void DropOldGifts(World& world, int64_t team) {
  world.store.Run("DELETE FROM messages WHERE team = ?1 AND category = ?2 AND json_extract(content, '$.endTime') <= ?3",
                  team, int{kGift}, world.now);
}

// The fourth value tells whether messages follow. When the game's digest still fits, it is false
// and the list is left out.
List TeamQueryMsg(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  BoardView view = View(world, team->id);
  if (view.digest == request.Text("digest")) return {kOk, world.now, view.digest, false};
  return {kOk, world.now, view.digest, true, view.messages};
}

List TeamChat(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  const std::string& text = request.Text("content");
  if (text.empty() || text.size() > kLongestLine || !ValidParam(request)) return {kMalformed, nullptr};
  Say(world, team->id, me, text, request.Text("param"), world.now);
  return WholeBoard(world, team->id);
}

// Asks for 1 to 10 lives; anything else is malformed and leaves an older request in place.
List TeamApplyHelps(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  int lives = request.Int("lives");
  if (lives < 1 || lives > kMostLives || !ValidParam(request)) return {kMalformed, nullptr};
  AskForLives(world, team->id, me, lives, request.Text("param"), world.now);
  return WholeBoard(world, team->id);
}

// A request that is closed, on another team's board or of another kind counts as gone. One that is
// there but is his own, or has his life already, is refused. The reply is the bare status, without
// the board.
List TeamGivingLife(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  std::optional<Message> asked = Named(world, request, *team, kHelp);
  if (!asked) return {kGone, nullptr};
  return {GiveLife(world, *asked, me, world.now) ? kOk : kRefused, nullptr};
}

// The strategy is looked up among those of the caller, and a negative index means that it was not
// found.
List TeamSendWelfareMsg(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  if (!ValidParam(request)) return {kMalformed, nullptr};
  int strategy = FindStrategy(world, me.id, request.Text("strategy"));
  if (strategy < 0) return {kRefused, nullptr};
  SendGift(world, team->id, me, strategy, request.Text("param"), world.now);
  return WholeBoard(world, team->id);
}

// Distinguishes a gift that is no longer on the board, which is gone, from one that is there but
// over or his own, which is refused.
List TeamReceiveWelfareMsg(World& world, const Request& request, const Player& me) {
  std::optional<Team> team = TeamOf(world, me.id);
  if (!team) return {kNoTeam, nullptr};
  std::optional<Message> gift = Named(world, request, *team, kGift);
  if (!gift) return {kGone, nullptr};
  if (!TakeGift(world, *gift, me)) return {kRefused, nullptr};
  return WholeBoard(world, team->id);
}

}  // namespace server
