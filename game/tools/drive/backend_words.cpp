// The online backend as the game's wrapper sees it: calls and what they brought, also where no screen shows it yet.
#include "game/tools/drive/backend_words.h"

#include <algorithm>
#include <map>

#include "engine/data/clock.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/task_runner.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/team_words.h"

using namespace HaldorDefine;

namespace drive {
namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

// What the last call answered, of those that answer.
std::string answer;

// A group exists if its profile has a fields function. JoinGroup calls that function, so the word
// has to pass through here first.
int Kind(const std::string& word) {
  const int kind = static_cast<int>(Number(word));
  if (!Backend().GetGroupProfile(kind).fields) throw Failure("no such group: " + word);
  return kind;
}
// The profile's count is a pointer to a member of Data, so the same line reads whichever counter
// belongs to this kind of group.
std::string CountOf(int kind, const RankField& row) {
  return std::to_string(row.Data.*Backend().GetGroupProfile(kind).count);
}

// Races last for the three days from today's midnight.
constexpr std::chrono::days kRace(3);
// Midnight in UTC, so the zone that a script sets does not move the start of a race.
DateTime Midnight() {
  const DateTime now{engine::TheClock().UtcTicks(), DateTime::Kind::kUtc};
  return now - now.TimeOfDay();
}

// The words still begin with the operation's name, so the kind is word 1 and the level, 0 when
// left out, is word 2. The commands below get their words without the name and count from 0.
engine::Task JoinGroup(const Words& words) {
  const int kind = Kind(words.at(1)), level = words.size() > 2 ? static_cast<int>(Number(words[2])) : 0;
  return Backend().JoinGroup(kind, Midnight(), Midnight() + kRace, true, level, {}, true,
                             Backend().GetGroupProfile(kind).fields());
}

void PrintGroup(const Words& words) {
  const int kind = Kind(words.at(0));
  for (const auto& row : Backend().GetGroupRankData(kind)) {
    Print(row.Data.Name + " " + CountOf(kind, row) + (row.IsMe ? " me" : ""));
  }
}

// "group 2 size = 5", "group 2 me = 3"
bool GroupIs(const Words& words) {
  const int kind = Kind(words.at(0));
  const auto& rows = Backend().GetGroupRankData(kind);
  // The size is compared before the player is looked for, so it can be asked of a group without
  // the player. Any other second word is taken as "me".
  if (words.at(1) == "size") return Compare(std::to_string(rows.size()), words.at(2), words.at(3));
  auto me = std::find_if(rows.begin(), rows.end(), [](const auto& row) { return row.IsMe; });
  if (me == rows.end()) throw Failure("the player is in no such group");
  return Compare(CountOf(kind, *me), words.at(2), words.at(3));
}

// The pointer to a member picks the counter to print, which lets battle and treasure share this
// although their member types differ.
template <class Member>
void PrintMembers(const std::vector<Member>& members, int HaldorData::*points) {
  for (const Member& member : members) {
    Print(member.userData.Name + " " + std::to_string(member.userData.*points) + (member.isBan ? " barred" : ""));
  }
}

void PrintBattle(const Words&) {
  const auto* battle = Backend().GetBattleInfo();
  if (!battle) return Print("no battle");
  for (const auto& team : battle->GlobalList) Print(team.name + " " + std::to_string(team.contribution));
  PrintMembers(battle->TeamMemberList, &HaldorData::BattleCnt);
}

void PrintTreasure(const Words&) {
  const auto* treasure = Backend().GetTreasureInfo();
  if (!treasure) return Print("no treasure");
  Print("level " + std::to_string(treasure->Level) + " score " + std::to_string(treasure->Score));
  PrintMembers(treasure->TeamMemberList, &HaldorData::TeamTreasureCnt);
}

// Each entry gets the words from the operation's name on, so its arguments start at 1. When a
// condition makes the call, the sign and the wanted value stand at the end of the same list. An
// entry with nothing to wait for returns an empty Task.
std::map<std::string, Operation> operations = {
    {"Login", [](const Words&) { return Backend().Login(LoginType::Device, true); }},
    {"LoadStrategy", [](const Words&) { return Backend().LoadStrategy(true); }},
    {"QueryServerTime", [](const Words&) { return Backend().QueryServerTime(true); }},
    {"ValidateTime",
     [](const Words&) { return Backend().ValidateTime(true, [](bool valid) { answer = valid ? "true" : "false"; }); }},
    {"JoinGroup", JoinGroup},
    {"AddFakeDataOfGroup",
     [](const Words& w) { return Backend().AddFakeDataOfGroup(Kind(w.at(1)), Midnight(), Midnight() + kRace, 0); }},
    {"QueryGroupMember", [](const Words& w) { return Backend().QueryGroupMember(Kind(w.at(1))); }},
    {"SaveGroupData",
     [](const Words& w) {
       Backend().SaveGroupData(Kind(w.at(1)), {IntDataField(w.at(2), static_cast<int>(Number(w.at(3))))});
       return engine::Task();
     }},
    {"SaveDataWithCallback",  // what the named counter holds
     [](const Words& w) {
       Backend().SaveDataWithCallback({IntDataField(w.at(1), 0)});
       return engine::Task();
     }},
    {"RefreshTeamBattle", [](const Words&) { return Backend().RefreshTeamBattle(true); }},
    {"RefreshTeamTreasure", [](const Words&) { return Backend().RefreshTeamTreasure(true); }},
};

// Waits as a view does, a second at most: what is held back goes on beside the script, until a state switch.
std::string Call(const Words& words) {
  auto operation = operations.find(words.at(0));
  if (operation == operations.end()) throw Failure("no such operation: " + words[0]);
  // Without this, an operation that gives no answer would return the one of an earlier call.
  answer.clear();
  engine::TaskHandle call = StateTaskHost::GetInstance().tasks.Start(operation->second(words));
  // Sixty frames of 1/60 s make the second. A task that is still running then is left to its host,
  // and its callback may write the answer after this function has returned; that is why the answer
  // is not a local variable.
  for (int frame = 0; frame < 60 && call.Running(); ++frame) PlayFrame();
  return answer;
}

}  // namespace

// A name that is already in the table gets the new operation in place of the old one.
void AddOperation(const std::string& name, Operation operation) { operations[name] = std::move(operation); }

void AddBackendWords() {
  AddTeamWords();
  AddCommand("backend", [](const Words& w) { Print(Call(w)); });
  AddCommand("group", PrintGroup);
  AddCommand("battle", PrintBattle);
  AddCommand("treasure", PrintTreasure);
  AddCondition("group", GroupIs);
  // "expect backend ValidateTime = true" calls with all three words and compares the answer with
  // the last two. Each check makes the call again, so "until" repeats it every time it looks. With
  // a single word the index wraps around and at() throws, which Run reports as a missing word.
  AddCondition("backend", [](const Words& w) { return Compare(Call(w), w.at(w.size() - 2), w.back()); });
}

}  // namespace drive
