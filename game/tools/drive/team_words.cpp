// Teams, mails and leaderboards as the game knows them from its backend, also where no screen shows them yet. Scripts
// name no ids: a deed concerns the newest thing of its kind.
#include "game/tools/drive/team_words.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/tools/drive/backend_words.h"
#include "game/tools/drive/drive.h"

using namespace HaldorDefine;
using Message = HaldorDefine::TeamMsg;

namespace drive {
namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

// The mails that the words here list, count and complete are those that give a life; other types
// are left out.
const std::vector<EmailData>& Lives() { return Backend().GetEmailListByType(EmailType::TeamGiveLife); }

// --- The board

// By which a script names it.
std::string NameOf(const Message& msg) {
  // The value of MsgType is the index, so the order and length of this table must follow the enum.
  // Chats and welfares never reach it: they go by their content and their welfare id.
  constexpr const char* kNames[] = {"", "joined", "left", "kicked", "lives", "", "admin", "no admin", ""};
  if (msg.MsgType == TeamMsgType::Chat) return msg.Content;
  if (msg.MsgType == TeamMsgType::Welfare) return msg.MsgParam.WelfareId;
  return kNames[static_cast<size_t>(msg.MsgType)];
}

std::string StateOf(const Message& msg) {
  // A message without an id counts as still on its way, whatever its type, so this test comes
  // before the others.
  if (msg.Id.empty()) return "sending";
  if (msg.MsgType == TeamMsgType::Help) {
    // Two helpers out of five, the player among them, read "2/5 helped".
    return std::to_string(msg.HelpCur.size()) + "/" + std::to_string(msg.HelpMax) + (msg.HasHelped ? " helped" : "");
  }
  return msg.HasClaimed ? "claimed" : "there";
}

void PrintBoard(const Words&) {
  for (const Message& msg : Backend().GetTeamMsgList()) {
    Print((msg.IsMe ? "me" : msg.SenderNickName) + ": " + NameOf(msg) + " (" + StateOf(msg) + ")");
  }
}

// "board hello = there": the newest of that name, or none
bool BoardIs(const Words& words) {
  const auto& board = Backend().GetTeamMsgList();
  // Takes the first match, so "newest" holds as long as the list has its newest message in front.
  auto msg = std::find_if(board.begin(), board.end(), [&](const Message& m) { return NameOf(m) == words.at(0); });
  // A missing message compares as "none", so a script can also check that something is not on the
  // board.
  return Compare(msg == board.end() ? "none" : StateOf(*msg), words.at(1), words.at(2));
}

// Gives the id that helping and claiming need. The player's own messages are passed over, and so
// are those without an id, which could not be named to the backend.
std::string NewestOf(TeamMsgType type) {
  for (const Message& msg : Backend().GetTeamMsgList()) {
    if (msg.MsgType == type && !msg.IsMe && !msg.Id.empty()) return msg.Id;
  }
  throw Failure("there is none on the board");
}

// --- Leaderboards

struct Standing {
  // Each row is already the line that "rank" prints, such as "Anna 12 me".
  std::vector<std::string> rows;
  int me = 0;  // from 1; 0 when the player is not listed
  int score = 0;
};

template <class Row>
void Add(Standing& standing, const Row& row, const std::string& name, int score, bool me) {
  standing.rows.push_back(name + " " + std::to_string(score) + (me ? " me" : ""));
  if (!me) return;
  // The row has just been added, so the size of the list is its place counted from 1.
  standing.me = static_cast<int>(standing.rows.size());
  standing.score = score;
}

Standing StandingOf(const std::string& name) {
  Standing standing;
  const std::string scopes[] = {"Global", "Local", "Team", "TeamLocal"};
  // The place in the list is cast to RankType, so the two orders must agree: "Team" gives 2. A
  // name that is not in the list gives 4, and the branches for the monthly boards then decide by
  // the name itself.
  const auto scope = static_cast<RankType>(std::find(scopes, scopes + 4, name) - scopes);
  // Used by the monthly boards only: "Month" is global, "MonthLocal" is not.
  const bool global = !name.ends_with("Local");
  if (scope <= RankType::Local) {
    for (const auto& row : Backend().GetRank(scope)) Add(standing, row, row.Data.Name, row.Data.CurLevel, row.IsMe);
  } else if (scope <= RankType::TeamLocal) {
    for (const auto& row : Backend().GetTeamRank(scope)) Add(standing, row, row.Name, row.Score, row.MyTeam);
  } else if (name.starts_with("TeamMonth")) {
    // These rows do not say which is the player's team, so each row's place, counted from 0, is
    // compared with the index asked for beforehand. If no row has that index, me and score stay 0.
    int place = 0, mine = Backend().GetCycleRankMeIndex(CycleRankType::Team, global);
    for (const auto& row : Backend().GetCycleTeamRank(global))
      Add(standing, row, row.name, row.teamScore, place++ == mine);
  } else if (name.starts_with("Month")) {
    // Works as for the teams above, with the index of the player.
    int place = 0, mine = Backend().GetCycleRankMeIndex(CycleRankType::Player, global);
    for (const auto& row : Backend().GetCyclePlayerRank(global)) {
      Add(standing, row, row.userData.Name, row.score, place++ == mine);
    }
  } else {
    throw Failure("no such leaderboard: " + name);
  }
  return standing;
}

// "rank Month size = 101", "… me = 7", "… score = 3"
bool RankIs(const Words& words) {
  const Standing standing = StandingOf(words.at(0));
  // Any word other than "size" and "me" is taken for the score. The operator and the wanted value
  // follow it as the third and fourth words.
  const int value = words.at(1) == "size" ? static_cast<int>(standing.rows.size())
                    : words[1] == "me"    ? standing.me
                                          : standing.score;
  return Compare(std::to_string(value), words.at(2), words.at(3));
}

// --- The team

std::string TeamNamed(const std::string& name) {
  // The first team of that name is taken, so teams of the same name cannot be told apart here. One
  // without an id gives an empty string; no match at all is a Failure.
  for (const TeamBaseInfo& team : Backend().GetTeamList()) {
    if (team.name == name) return team.id.value_or("");
  }
  throw Failure("no such team was found: " + name);
}

// Picks the first member who is not the player, in the order of the dictionary. In a team of two
// that is clear; in a larger one the order decides who is kicked or made admin.
std::string Mate() {
  auto team = Backend().GetMyTeamData();
  if (!team || !team->memberDictionary) throw Failure("nobody knows the team's members");
  for (const auto& [id, data] : *team->memberDictionary) {
    // The dictionary's keys are compared with UserIdMD5, so it is this form of the player's id
    // that must be used to leave him out.
    if (id != Backend().UserIdMD5()) return id;
  }
  throw Failure("the player is alone in his team");
}

// "team = Foxes", "team members = 2"
bool TeamIs(const Words& words) {
  // For the name the operator is the first word; after "members" everything moves on by one.
  if (words.at(0) != "members") return Compare(Backend().TeamName(), words[0], words.at(1));
  auto team = Backend().GetMyTeamData();
  // No team, or a team whose members are not known, counts as 0 and does not fail as it does in
  // Mate.
  const size_t members = team && team->memberDictionary ? team->memberDictionary->size() : 0;
  return Compare(std::to_string(members), words.at(1), words.at(2));
}

void PrintTeam(const Words&) {
  Print(Backend().TeamName() + " " + Backend().TeamLogo());
  if (auto team = Backend().GetMyTeamData()) {
    Print(team->description.value_or("") + ", score " + std::to_string(team->score));
    // Without a dictionary an empty one takes its place, so only the lines about the team itself
    // are printed.
    for (const auto& [id, data] : team->memberDictionary.value_or(wire::Dictionary<std::string, wire::Text>())) {
      // The member's name lies inside the text of his data, which has to be read first; a member
      // without data goes in as an empty text.
      Print(HaldorData::ReadOrEmpty(data.value_or("")).Name);
    }
  }
}

// Arguments begin at w.at(1) here, while the commands further down begin at w.at(0). Where a row
// needs a mate, a team or a message, the lookup throws before the backend is called, so a failed
// lookup sends nothing.
const std::pair<const char*, Operation> kOperations[] = {
    {"QueryTeam", [](const Words&) { return Backend().QueryTeam(true); }},
    {"SearchTeam", [](const Words& w) { return Backend().SearchTeam(w.at(1), true); }},
    {"QueryTeamInfo", [](const Words&) { return Backend().QueryTeamInfo(Backend().TeamId(), true); }},
    {"CreateTeam", [](const Words& w) { return Backend().CreateTeam("team_1", w.at(1), "We play", 1, 0, "{}"); }},
    {"EditTeam", [](const Words& w) { return Backend().EditTeam("team_2", w.at(1), 1, 0, true); }},
    {"JoinTeam", [](const Words& w) { return Backend().JoinTeam(TeamNamed(w.at(1)), true); }},
    {"LeaveTeam", [](const Words&) { return Backend().LeaveTeam(true); }},
    {"KickTeamMember", [](const Words&) { return Backend().KickTeamMember(Mate(), true); }},
    {"AddTeamAdmin", [](const Words&) { return Backend().AddTeamAdmin(Mate(), true); }},
    {"RemoveTeamAdmin", [](const Words&) { return Backend().RemoveTeamAdmin(Mate(), true); }},
    {"QueryUserTeamData", [](const Words&) { return Backend().QueryUserTeamData(true); }},
    {"QueryTeamMsg", [](const Words& w) { return Backend().QueryTeamMsg(w.size() > 1, true); }},
    {"TeamChat", [](const Words& w) { return Backend().TeamChat(w.at(1), true); }},
    {"RequestTeamHelp",
     [](const Words& w) { return Backend().RequestTeamHelp(static_cast<int>(Number(w.at(1))), true); }},
    {"GiveTeamHelp", [](const Words&) { return Backend().GiveTeamHelp(NewestOf(TeamMsgType::Help), true); }},
    {"SendTeamWelfare", [](const Words& w) { return Backend().SendTeamWelfare(w.at(1), true); }},
    {"ClaimTeamWelfare", [](const Words&) { return Backend().ClaimTeamWelfare(NewestOf(TeamMsgType::Welfare), true); }},
    {"QueryEmail", [](const Words&) { return Backend().QueryEmail(true); }},
    {"CompleteEmail",
     [](const Words&) {
       // front() on an empty list is undefined, so the empty case has to fail first.
       if (Lives().empty()) throw Failure("there is no mail");
       return Backend().CompleteEmail(Lives().front().Id, "", true);
     }},
    {"QueryFameInfo", [](const Words&) { return Backend().QueryFameInfo(true); }},
    {"AddFakeData", [](const Words& w) { return Backend().AddFakeData(static_cast<int>(Number(w.at(1)))); }},
    {"QueryRank", [](const Words& w) { return Backend().QueryRank(w.at(1) == "players", true); }},
    {"QueryCycleRank",
     [](const Words& w) {
       // Any word other than "players" asks for the teams.
       return Backend().QueryCycleRank(w.at(1) == "players" ? CycleRankType::Player : CycleRankType::Team, true);
     }},
};

}  // namespace

// "board", "team", "rank" and "mails" are each added twice: as a command the word prints, as a
// condition it compares. Every row of kOperations is added under its own name.
void AddTeamWords() {
  for (const auto& [name, operation] : kOperations) AddOperation(name, operation);
  AddCommand("board", PrintBoard);
  AddCondition("board", BoardIs);
  AddCommand("team", PrintTeam);
  AddCondition("team", TeamIs);
  AddCommand("rank", [](const Words& w) {
    // The loop binds to a member of the returned Standing, which keeps the whole temporary alive
    // until the loop ends. Fetching the rows through a function that returns a reference would not
    // extend its life in the same way.
    for (const std::string& row : StandingOf(w.at(0)).rows) Print(row);
  });
  AddCondition("rank", RankIs);
  AddCommand("mails", [](const Words&) {
    for (const EmailData& mail : Lives()) Print("a life from " + mail.TeamGiveLifeData.nickname);
  });
  AddCondition("mails", [](const Words& w) { return Compare(std::to_string(Lives().size()), w.at(0), w.at(1)); });
}

}  // namespace drive
