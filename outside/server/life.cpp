/*
 * Makes up the life of teams: members who arrive, chat, ask for lives, give them and share gifts.
 * Nothing runs in the background; LiveOn replays for each living team the minutes since it was
 * last brought up to date, and the time reached is stored in the team's "lived". Settle fills a
 * new world with people and teams, and WakeUp starts a team's life by replaying its last day.
 * Choices are drawn by topic, team and time or message.
 */
#include "outside/server/life.h"

#include <algorithm>
#include <functional>
#include <set>

#include "outside/server/board.h"
#include "outside/server/strategies.h"
#include "outside/server/team_events.h"
#include "outside/server/texts.h"

namespace server {
namespace {

constexpr int kPeople = 1000;                   // at the first start
constexpr int64_t kFirstTeams = 1640995200000;  // 2022, before any time that a test may choose
constexpr int64_t kLongestCatchUp = 7 * kDay;   // more than a board holds
constexpr int kLivesAsked = 5;

// When made-up players come into a new team, in minutes after it was founded. Ten are there within the hour, so that a
// founder's first request for lives is filled and his team may fight.
constexpr int kArrivals[] = {1, 3, 6, 9, 13, 17, 22, 27, 33, 40, 75, 130, 200, 300, 420, 560, 720, 900, 1100, 1300};
constexpr int kRoomLeft = 2;  // for real players

// Everything that happens at regular times does so once in each span of this length, at a minute that chance picks.
constexpr int64_t kChatEvery = 3 * kHour, kAskEvery = 8 * kHour, kGiftEvery = kDay;

// Lives come one after the other: soon to a real player, slowly to a made-up one. His last one is left to a real player
// for more than a day, so that there always is somebody to help.
constexpr int64_t kFirstLife = 2 * kMinute, kNextLife = 6 * kMinute;
// Counted from the request, a real player's five lives fall due after 2, 8, 14, 20 and 26 minutes.
// A made-up one's come after 2, 82, 162 and 242 minutes, and the fifth after 30 hours.
constexpr int64_t kNextSlowLife = 80 * kMinute, kLastSlowLife = 30 * kHour;
constexpr size_t kLately = 30;  // lines

// Handed to Chance as a key, so that who speaks and which line he takes are separate draws within
// one minute.
enum Topic : int64_t { kWhenChat = 100, kWhenAsk, kWhenGift, kWho, kWhat, kWhichLine, kAnswers, kGreets };

// One team from one minute to the next.
class TeamLife {
 public:
  // Members and open requests are read once and then kept up to date by Arrive, Ask and Give. The
  // team is held by reference and must outlive this object.
  TeamLife(World& world, const Team& team) : world_(world), team_(team), members_(Members(world, team.id)) {
    if (team.id <= world.Remembered("first teams")) {
      // The teams that Settle made were full enough from the start; only later ones get arrivals.
      still_to_come_ = 0;
    } else {
      // Who was sent away counts as arrived: nobody takes his place.
      still_to_come_ = static_cast<int64_t>(std::size(kArrivals)) -
                       world.store.Number(
                           "SELECT COUNT(*) FROM members m JOIN players p ON p.id = m.player "
                           "WHERE m.team = ?1 AND p.person > 0",
                           team.id);
    }
    asked_ = MessagesOf(world, team.id);
    std::erase_if(asked_, [](const Message& message) { return message.kind != kHelp; });
  }

  void Run(int64_t from, int64_t to) {
    // Looks back beyond `from`, because a reply may fall due up to four minutes after its message
    // and so belong to this run. Replies due after `to` are dropped here and worked out again by
    // the next run.
    for (const Message& message : MessagesOf(world_, team_.id, from - 10 * kMinute)) Answer(message, from);
    for (int64_t time = from + kMinute; time <= to; time += kMinute) {
      // Arrivals come first, so that a newcomer can take part in the same minute.
      Arrive(time);
      if (Due(kWhenChat, kChatEvery, time)) Chat(time);
      if (Due(kWhenAsk, kAskEvery, time)) Ask(time);
      if (Due(kWhenGift, kGiftEvery, time)) Share(time);
      Give(time);
      for (auto& [when, who, line] : replies_) {
        if (when == time / kMinute) Speak(who, line, time);
      }
    }
    DropOldGifts(world_, team_.id);
  }

 private:
  struct Reply {
    int64_t when;  // in minutes
    int64_t who;
    std::string line;
  };

  int Chance(int end, int64_t topic, int64_t time) const { return world_.people.Chance(end, topic, team_.id, time); }

  bool Due(Topic topic, int64_t every, int64_t time) const {
    int64_t span = time / every;
    // The draw depends on the span, not on the minute, so it stays the same throughout and one
    // minute meets it. For chat a span has 180 minutes: a draw of 47 means the minute numbered 47,
    // counted from 0. This needs a step of one minute in Run.
    return time / kMinute % (every / kMinute) == Chance(static_cast<int>(every / kMinute), topic, span);
  }

  // A made-up member whom it fits, another each time; nobody when there is none.
  const Player* Somebody(int64_t time, const std::function<bool(const Player&)>& fits) const {
    // The pointers lead into members_, so a result must not be kept beyond the next Arrive, which
    // may move them.
    std::vector<const Player*> all;
    for (const Member& member : members_) {
      if (member.player.MadeUp() && fits(member.player)) all.push_back(&member.player);
    }
    return all.empty() ? nullptr : all[static_cast<size_t>(Chance(static_cast<int>(all.size()), kWho, time / kMinute))];
  }

  // The gift is named only when Share sends one; the other messages carry an empty WelfareId.
  std::string Param(const Player& sender, const char* gift = "") const {
    Fields param;
    param.Set("GoldEndTIme", world_.people.GoldUntil(sender.person, world_.now))
        .Set("BlueEndTIme", 0)
        .Set("StarEndTIme", 0);
    return param.Set("WelfareId", gift).Json();
  }

  // Also false for a player who has left the team, whose open request then goes at the slow pace.
  bool IsReal(int64_t player) const {
    return std::ranges::any_of(
        members_, [&](const Member& member) { return member.player.id == player && !member.player.MadeUp(); });
  }

  // Says nothing when `who` is no longer a member.
  void Speak(int64_t who, const std::string& line, int64_t time) {
    for (const Member& member : members_) {
      if (member.player.id == who) Say(world_, team_.id, member.player, line, Param(member.player), time);
    }
  }

  void Arrive(int64_t time) {
    if (still_to_come_ <= 0 || members_.size() + kRoomLeft >= kTeamSize) return;
    // Counting back from the end finds the next arrival: with 20 still to come it is the first
    // entry, 1 minute, with 17 the fourth, 9 minutes.
    if (time < team_.founded + *(std::end(kArrivals) - still_to_come_) * kMinute) return;
    --still_to_come_;
    Player player = Stranger(world_, team_.min_level);
    Enter(world_, team_.id, player.id, time);
    Post(world_, team_.id, kJoined, player, {}, time);
    members_.push_back({player, time});
    // Of twenty arrivals the 1st, 4th, 7th and so on say something, seven in all.
    if (still_to_come_ % 3 == 1) Speak(player.id, Pick(Talk::kArrival, still_to_come_), time);
  }

  void Chat(int64_t time) {
    const Player* speaker = Somebody(time, [](const Player&) { return true; });
    if (!speaker) return;
    // Nobody says what was said lately, so what fits the event may be used up.
    std::vector<Message> board = MessagesOf(world_, team_.id);
    std::set<std::string> said;
    for (auto message = board.rbegin(); message != board.rend() && said.size() < kLately; ++message) {
      if (message->kind == kChat) said.insert(message->content.Text("chatContent"));
    }
    bool about_event = Chance(4, kWhat, time / kMinute) == 0;
    Talk event = RunningEvent(EventKind::kBattle, time) ? Talk::kBattle : Talk::kTreasure;
    // One time in four the event's lines are tried first, with the general ones to fall back on.
    // If all of them were said lately, nobody speaks.
    for (Talk talk : {about_event ? event : Talk::kAny, Talk::kAny}) {
      auto lines = Lines(talk);
      size_t first = static_cast<size_t>(Chance(static_cast<int>(lines.size()), kWhichLine, time / kMinute));
      for (size_t i = 0; i < lines.size(); ++i) {
        // Starts at the drawn line and goes round: of five lines with first at 3, the order is 3,
        // 4, 0, 1, 2.
        const char* line = lines[(first + i) % lines.size()];
        if (!said.contains(line)) return Speak(speaker->id, line, time);
      }
    }
  }

  void Ask(int64_t time) {
    const Player* player =
        Somebody(time, [&](const Player& each) { return !std::ranges::count(asked_, each.id, &Message::sender); });
    if (!player) return;
    int64_t message = AskForLives(world_, team_.id, *player, kLivesAsked, Param(*player), time);
    asked_.push_back(*GetMessage(world_, message));
  }

  void Share(int64_t time) {
    const Player* player = Somebody(time, [](const Player&) { return true; });
    if (!player) return;
    // One draw serves both the gift and its name in Param, so the two agree.
    int strategy = Chance(static_cast<int>(kStrategies.size()), kWhat, time / kMinute);
    SendGift(world_, team_.id, *player, strategy, Param(*player, kStrategies[static_cast<size_t>(strategy)]), time);
  }

  void Give(int64_t time) {
    for (Message& asked : asked_) {
      bool real = IsReal(asked.sender);
      std::vector<std::string> givers = asked.content.Texts("curProgress");
      int64_t given = static_cast<int64_t>(givers.size());
      // Lives from real players count in `given` too, and so put off the next made-up one.
      int64_t due = asked.created + kFirstLife + given * (real ? kNextLife : kNextSlowLife);
      if (!real && given + 1 == asked.content.Number("sumProgress")) due = asked.created + kLastSlowLife;
      if (time < due) continue;
      // The request's id shifts the time, so that requests served in the same minute draw their
      // givers separately. Nobody gives to himself or twice to the same request.
      const Player* giver = Somebody(time + asked.id * kMinute, [&](const Player& each) {
        return each.id != asked.sender && !std::ranges::count(givers, each.hash);
      });
      // Without a giver the request stays open and is tried again a minute later, when somebody
      // may have arrived.
      if (!giver) continue;
      GiveLife(world_, asked, *giver, time);
      std::optional<Message> still = GetMessage(world_, asked.id);
      if (!still && !real) Speak(asked.sender, Pick(Talk::kThanks, asked.id), time);
      // A request that is gone from the store is filled. It becomes an empty message with id 0 and
      // is erased after the loop, since erasing inside would upset the iteration.
      asked = still.value_or(Message());
    }
    std::erase_if(asked_, [](const Message& message) { return message.id == 0; });
  }

  std::string Pick(Talk talk, int64_t key) const {
    auto lines = Lines(talk);
    return lines[static_cast<size_t>(Chance(static_cast<int>(lines.size()), kWhichLine, key))];
  }

  // Real players are welcomed, greeted at their first line in a while, and now and then get an answer.
  void Answer(const Message& message, int64_t from) {
    const Member* sender = nullptr;
    for (const Member& member : members_) {
      if (member.player.id == message.sender && !member.player.MadeUp()) sender = &member;
    }
    if (!sender) return;
    std::string text = message.content.Text("chatContent");
    auto reply = [&](Talk talk, int64_t minutes) {
      int64_t time = message.created + minutes * kMinute;
      // An earlier run has dealt with this one. For a player who joined at 12:00, a run from 12:02
      // leaves out the welcome of 12:01 and still gives that of 12:04.
      if (time <= from) return;
      const Player* speaker = Somebody(time, [](const Player&) { return true; });
      if (!speaker) return;
      // The minutes are part of the key, so the two welcomes to one player are drawn separately.
      std::string line = Pick(talk, message.id + minutes);
      size_t place = line.find("{0}");
      if (place != std::string::npos) line.replace(place, 3, Nickname(world_, sender->player));
      replies_.push_back({time / kMinute, speaker->id, line});
    };
    if (message.kind == kJoined) {
      reply(Talk::kWelcome, 1);
      reply(Talk::kWelcome, 4);
    } else if (message.kind == kChat && text.ends_with('?')) {
      // Half of the questions are answered. The draw hangs on the message alone, so a later run
      // that sees it again decides the same.
      if (Chance(2, kAnswers, message.id)) reply(Talk::kQuestion, 3);
    } else if (message.kind == kChat && FirstInAWhile(message)) {
      reply(Talk::kHello, 2);
    }
  }

  bool FirstInAWhile(const Message& message) const {
    // Counts the sender's chat lines of the six hours before this one; the id keeps the message
    // itself out.
    return world_.store.Number(
               "SELECT COUNT(*) FROM messages WHERE team = ?1 AND sender = ?2 AND category = ?3 AND "
               "created > ?4 AND id < ?5",
               team_.id, message.sender, int{kChat}, message.created - 6 * kHour, message.id) == 0;
  }

  World& world_;
  const Team& team_;
  std::vector<Member> members_;
  std::vector<Reply> replies_;
  std::vector<Message> asked_;  // requests for lives that are open
  int64_t still_to_come_ = 0;   // of the arrivals
};

void Live(World& world, const Team& team, int64_t from) {
  // Only whole minutes are lived: at 12:34:56 life goes up to 12:34:00, and the rest is left for
  // the next call.
  int64_t to = world.now - world.now % kMinute;
  TeamLife(world, team).Run(std::max(from, to - kLongestCatchUp), to);
  world.store.Run("UPDATE teams SET lived = ?1 WHERE id = ?2", to, team.id);
}

}  // namespace

// Takes the first person after the last one used who reaches the level, or the highest of 200 if
// none does. With 1000 used and levels 40, 70 and 120 next, a minimum of 100 yields person 1003.
// Those passed over are not looked at again, as the next search starts after him.
Player Stranger(World& world, int min_level) {
  int next = static_cast<int>(world.Remembered("people")) + 1;
  int best = next;
  for (int person = next; person < next + 200; ++person) {
    if (world.people.Level(person, world.now) > world.people.Level(best, world.now)) best = person;
    if (world.people.Level(best, world.now) >= min_level) break;
  }
  world.Remember("people", best);
  return AddPerson(world, best);
}

void Settle(World& world) {
  int person = 0;
  for (const TeamTexts& texts : TeamNames()) {
    // The place in the list, from 1, serves as the key for the draws, because the team has no id
    // yet.
    int64_t id = static_cast<int64_t>(&texts - TeamNames().data()) + 1;
    Team team{0, "", texts.name, texts.description};
    team.status = world.people.Chance(7, kGreets, id) == 0 ? kClosed : kOpen;
    // Draws of 0 to 3 give no minimum, 4 gives 50 and 5 gives 100.
    team.min_level = 50 * std::max(0, world.people.Chance(6, kWho, id) - 3);
    team.founded = kFirstTeams + world.people.Chance(700, kWhenAsk, id) * kDay;
    int size = 12 + world.people.Chance(kTeamSize - kRoomLeft - 12, kWhenChat, id);
    int64_t team_id = 0;
    for (int i = 0; i < size; ++i) {
      Player player = AddPerson(world, ++person);
      // The leader must exist before the team can name him, and the team before anybody can enter
      // it. So the first person is made, then the team, then he enters like the rest, who follow
      // six hours apart.
      if (i == 0) {
        team.leader = player.id;
        team_id = AddTeam(world, team);
      }
      Enter(world, team_id, player.id, team.founded + i * kDay / 4);
    }
    world.Remember("first teams", team_id);
  }
  while (person < kPeople) AddPerson(world, ++person);
  // Stranger goes on from this number, so no person is used twice.
  world.Remember("people", person);
}

void HandOutBadges(World& world) {
  const std::vector<std::string>& badges = world.rules.badges;
  if (badges.empty()) return;
  // Only teams without a logo are touched, so this may be called again, also after new teams were
  // founded.
  for (const Row& row : world.store.Rows("SELECT id FROM teams WHERE logo = ''")) {
    size_t badge = static_cast<size_t>(world.people.Chance(static_cast<int>(badges.size()), kWhat, row.Long(0)));
    world.store.Run("UPDATE teams SET logo = ?1 WHERE id = ?2", badges[badge], row.Long(0));
  }
}

void LiveOn(World& world) {
  // Teams whose "lived" is 0 have not been woken and are left alone.
  for (const Row& row : world.store.Rows("SELECT id FROM teams WHERE lived > 0 AND lived <= ?1", world.now - kMinute)) {
    Team team = *GetTeam(world, row.Long(0));
    Live(world, team, team.lived);
  }
  // After a clock was set back, life goes on from there, and what was done in the future was done just now.
  if (world.store.Run("UPDATE teams SET lived = ?1 WHERE lived > ?1 + ?2", world.now, kDay) == 0) return;
  // Must come before the messages' own times are changed, as it needs the old ones. A message
  // created at 500 that ends at 800 will, with the clock at 100, end at 400 and keep its span of
  // 300.
  world.store.Run(
      "UPDATE messages SET content = json_set(content, '$.endTime', json_extract(content, '$.endTime') - created + ?1) "
      "WHERE created > ?1 AND json_extract(content, '$.endTime') IS NOT NULL",
      world.now);
  world.store.Run("UPDATE messages SET created = ?1 WHERE created > ?1", world.now);
  world.store.Run("UPDATE members SET joined = ?1 WHERE joined > ?1", world.now);
  world.store.Run("UPDATE teams SET founded = ?1 WHERE founded > ?1", world.now);
}

void WakeUp(World& world, const Team& team) {
  // The old board goes first, so that the replayed day does not mix with what was there. Live then
  // sets "lived", and from there LiveOn carries the team on.
  world.store.Run("DELETE FROM messages WHERE team = ?1", team.id);
  Live(world, team, world.now - kDay);
}

}  // namespace server
