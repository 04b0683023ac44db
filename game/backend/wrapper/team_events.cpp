// Team battle and team treasure: the standings that the backend keeps.
#include <algorithm>

#include "engine/data/store.h"
#include "game/backend/client/team_events.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"

using backend_work::CodeOf;
using backend_work::kNoTeam;
using backend_work::Log;
using backend_work::LogError;
using engine::store::Text;
using namespace HaldorDefine;

namespace {

// The ids lie in the store, apart from the standings in the cache. GetBattleInfo and
// GetTreasureInfo need both: while the id is empty they give out nothing, even with standings in
// memory.
constexpr char kBattleId[] = "Haldor_TeamBattleId", kTreasureId[] = "Haldor_TeamTreasureIdKey";
constexpr char kBattleCache[] = "TeamBattleCache", kTreasureCache[] = "TeamTreasureCache";

// --- Caches

struct TeamBattleData {  // each member and team is a JSON text of its own
  std::string TeamBattleId;
  // The backend's own number, unconverted; LoadTeamEvents turns it into a DateTime in the same way
  // as KeepBattle.
  int64_t EndTimeUnix = 0;
  std::vector<std::string> TeamMemberList, GlobalTeamList;

  // The cached text is read by these names, so after a change of name the field is no longer found
  // in a cache written before.
  void Members(auto& member) {
    member("TeamBattleId", TeamBattleId), member("EndTimeUnix", EndTimeUnix);
    member("TeamMemberList", TeamMemberList), member("GlobalTeamList", GlobalTeamList);
  }
};

// Unlike in TeamBattleData, the members are nested as records and not as texts, so they need
// neither Texts nor Records.
struct TeamTreasureData {
  std::string TeamTreasureId;
  std::string EndTime;  // for people; EndTimeLong is what counts
  int64_t EndTimeLong = 0;
  int Level = 0, Score = 0;
  std::vector<TeamTreasureMemberData> TeamMemberList;

  void Members(auto& member) {
    member("TeamTreasureId", TeamTreasureId), member("EndTime", EndTime), member("EndTimeLong", EndTimeLong);
    member("Level", Level), member("Score", Score), member("TeamMemberList", TeamMemberList);
  }
};

// The way back from Records, for the lists of TeamBattleData.
template <class T>
std::vector<std::string> Texts(const std::vector<T>& records) {
  std::vector<std::string> texts;
  for (const T& record : records) texts.push_back(json_record::ToJson(record));
  return texts;
}

// What is no record is left out.
template <class T>
std::vector<T> Records(const std::vector<std::string>& texts) {
  std::vector<T> records;
  for (const std::string& text : texts) {
    T record;
    if (json_record::FromJson(text, &record)) {
      records.push_back(std::move(record));
    } else if (!text.empty()) {
      // Only a text that is there but cannot be read is logged. An empty one is passed over in
      // silence, since KeepBattle makes one of each absent entry in globalList.
      LogError("转换团战团队数据异常，json:{0}", text);
    }
  }
  return records;
}

// --- Replies

std::vector<TeamEventMemberData> MembersOf(const std::optional<std::vector<TeamEventMember>>& list) {
  // Unlike Records, this drops nobody: a member whose profile is missing or unreadable stays, with
  // an empty HaldorData. An absent list gives an empty one.
  std::vector<TeamEventMemberData> members;
  for (const TeamEventMember& member : list.value_or(std::vector<TeamEventMember>())) {
    const std::string text = member.userData.value_or("");
    const std::optional<HaldorData> data = HaldorData::Read(text);
    if (!data && !text.empty()) LogError("转换团战社团成员数据异常，json:{0}", text);
    members.push_back({member.md5UserId.value_or(""), data.value_or(HaldorData()), member.isBan});
  }
  return members;
}

// He may have let go of an event while its answer was on its way: that brings back none but the one that he has now.
bool IsLetGo(const wire::Text& event, const std::string& held_when_asked, const std::string& held) {
  // Say A was held when asking and B is held now: a reply about A is dropped, one about B is kept.
  // While the held id has not changed every reply is kept, also one that brings a new event.
  return held != held_when_asked && event != held;
}

// Most points first; who is kept out of the event stands below all others.
void Order(std::vector<TeamEventMemberData>& members, int HaldorData::*points) {
  // Who is banned counts as -1, below a member with no points. Members with 5 and 0 points and a
  // banned one with 9 come out as 5, 0, banned.
  auto key = [points](const TeamEventMemberData& m) { return m.isBan ? -1 : m.userData.*points; };
  std::sort(members.begin(), members.end(), [&](const auto& a, const auto& b) {
    // Equal points are settled by id, because std::sort promises no order among equals and the
    // list could otherwise change between two answers.
    return key(a) != key(b) ? key(a) > key(b) : a.userIdMd5 < b.userIdMd5;
  });
}

// The same for whole teams, where nobody is banned and only the contribution counts.
void Order(std::vector<TeamBattleTeamData>& teams) {
  std::sort(teams.begin(), teams.end(), [](const auto& a, const auto& b) {
    return a.contribution != b.contribution ? a.contribution > b.contribution : a.teamId < b.teamId;
  });
}

}  // namespace

std::string Orvane_BackendMgr::TeamBattleId() const { return Text(kBattleId); }
std::string Orvane_BackendMgr::TeamTreasureId() const { return Text(kTreasureId); }
void Orvane_BackendMgr::SetTeamBattleId(const std::string& id) { engine::store::SetText(kBattleId, id); }
void Orvane_BackendMgr::SetTeamTreasureId(const std::string& id) { engine::store::SetText(kTreasureId, id); }

// --- Team battle

engine::Task Orvane_BackendMgr::QueryTeamBattle(bool showWaiting) {
  return backend_work::Start(AskBattle(std::nullopt), showWaiting);
}
engine::Task Orvane_BackendMgr::QueryHistoryTeamBattle(const std::string& battleId, bool showWaiting) {
  return backend_work::Start(AskBattle(battleId), showWaiting);
}
engine::Task Orvane_BackendMgr::RefreshTeamBattle(bool showWaiting) {
  // A held id is asked for by name, so a battle that is over can still be read. Without one the
  // question is for the running battle.
  return TeamBattleId().empty() ? QueryTeamBattle(showWaiting) : QueryHistoryTeamBattle(TeamBattleId(), showWaiting);
}

// The running one, or a past one by its id. What was won a moment ago counts in it.
engine::Task Orvane_BackendMgr::AskBattle(std::optional<std::string> past) {
  past ? Log("查询历史团战信息, battleId:{0}", *past) : Log("查询团战信息");
  co_await backend_work::ChangesOver();
  co_await GetUserId();
  // Noted only after both waits, so that a change finished before the request does not void its
  // answer. Only what happens while the request is on its way does.
  const int joined = team_changes_;
  const std::string held = TeamBattleId();
  int code = 0;
  if (HasLogin()) {
    auto reply =
        past ? HaldorSdk::QueryHistoryTeamBattleInfo(past, UserId()) : HaldorSdk::QueryTeamBattleInfo(UserId());
    co_await reply;
    code = CodeOf(reply, past ? "QueryHistoryTeamBattleInfo" : "QueryTeamBattleInfo", {kNoTeam});
    if (code == 200) Log(past ? "查询历史团战信息成功" : "查询团战信息成功");
    // Comes before the test for kNoTeam, so that an old answer cannot take away a team joined
    // since.
    if (joined != team_changes_) code = 0;  // it speaks of another team
    if (code == kNoTeam) LoseTeam();
    // TeamBattleId() is read afresh here and compared with the id noted before the request.
    if (code == 200 && IsLetGo(reply.Value()->battleId, held, TeamBattleId())) code = 0;
    if (code == 200) KeepBattle(*reply.Value());
  }
  // Sent in every case. True means that KeepBattle has run, so GetBattleInfo has the new
  // standings; a kNoTeam counts as false here.
  ZEventSystem::Dispatch(bw_OnQueryTeamBattleResponse, {code == 200});
}

void Orvane_BackendMgr::KeepBattle(const Res_TeamBattleInfo& reply) {
  std::vector<std::string> teams;
  for (const wire::Text& team : reply.globalList.value_or(std::vector<wire::Text>()))
    teams.push_back(team.value_or(""));
  battle_ = {reply.battleId.value_or(""), ServerTimeToDateTime(reply.endTime), MembersOf(reply.teamMemberList),
             Records<TeamBattleTeamData>(teams)};
  // Both lists are sorted before they are cached, for LoadTeamEvents takes them over in the order
  // in which they lie there.
  Order(battle_->TeamMemberList, &HaldorData::BattleCnt);
  Order(battle_->GlobalList);
  SetTeamBattleId(battle_->TeamBattleId);
  backend_cache::Save(kBattleCache, TeamBattleData{battle_->TeamBattleId, reply.endTime, Texts(battle_->TeamMemberList),
                                                   Texts(battle_->GlobalList)});
}

// Points into battle_, which KeepBattle overwrites and EnterTeam may empty, so it should be
// fetched anew after a wait.
const TeamBattleInfo* Orvane_BackendMgr::GetBattleInfo() const {
  return battle_ && !TeamBattleId().empty() ? &*battle_ : nullptr;
}

// --- Team treasure

engine::Task Orvane_BackendMgr::QueryTeamTreasure(bool showWaiting) {
  return backend_work::Start(AskTreasure(std::nullopt), showWaiting);
}
engine::Task Orvane_BackendMgr::QueryHistoryTeamTreasure(const std::string& treasureId, bool showWaiting) {
  return backend_work::Start(AskTreasure(treasureId), showWaiting);
}
engine::Task Orvane_BackendMgr::RefreshTeamTreasure(bool showWaiting) {
  return TeamTreasureId().empty() ? QueryTeamTreasure(showWaiting)
                                  : QueryHistoryTeamTreasure(TeamTreasureId(), showWaiting);
}

engine::Task Orvane_BackendMgr::AskTreasure(std::optional<std::string> past) {
  past ? Log("查询历史团队宝藏信息，treasureId:{0}", *past) : Log("查询团队宝藏信息");
  // False from the start of the question until KeepTreasure sets it again. It stays false after
  // each way out without new standings, and no event is sent here as AskBattle does.
  treasure_current_ = false;
  co_await backend_work::ChangesOver();
  co_await GetUserId();
  const int joined = team_changes_;
  const std::string held = TeamTreasureId();
  if (!HasLogin()) co_return;
  auto reply =
      past ? HaldorSdk::QueryHistoryTeamTreasureInfo(past, UserId()) : HaldorSdk::QueryTeamTreasureInfo(UserId());
  co_await reply;
  const int code = CodeOf(reply, past ? "QueryHistoryTeamTreasureInfo" : "QueryTeamTreasureInfo", {kNoTeam});
  if (code == 200) Log(past ? "查询历史团队宝藏信息成功" : "查询团队宝藏信息成功");
  // Returns before kNoTeam is looked at, for the same reason as in AskBattle.
  if (joined != team_changes_) co_return;
  if (code == kNoTeam) LoseTeam();
  if (code == 200 && !IsLetGo(reply.Value()->treasureId, held, TeamTreasureId())) KeepTreasure(*reply.Value());
}

void Orvane_BackendMgr::KeepTreasure(const Res_TeamTreasureInfo& reply) {
  treasure_ = {reply.treasureId.value_or(""), ServerTimeToDateTime(reply.endTime), reply.level, reply.sumItemCount,
               MembersOf(reply.teamMemberList)};
  treasure_current_ = true;
  // Sorted before the cache is written below, as for the battle.
  Order(treasure_->TeamMemberList, &HaldorData::TeamTreasureCnt);
  SetTeamTreasureId(treasure_->TeamTreasureId);
  Log("获取到社团宝藏信息 treasureId:{0} endTime:{1} level:{2} score:{3}", treasure_->TeamTreasureId, reply.endTime,
      reply.level, reply.sumItemCount);
  backend_cache::Save(kTreasureCache,
                      TeamTreasureData{treasure_->TeamTreasureId, HaldorData::Dt2Str(treasure_->EndTime), reply.endTime,
                                       reply.level, reply.sumItemCount, treasure_->TeamMemberList});
}

const TeamTreasureInfo* Orvane_BackendMgr::GetTreasureInfo() const {
  return treasure_ && !TeamTreasureId().empty() ? &*treasure_ : nullptr;
}

engine::Task Orvane_BackendMgr::CompleteTeamTreasure(const std::string& treasureId, bool showWaiting) {
  return backend_work::Start(SendTreasureClaimed(treasureId), showWaiting);
}

// Takes a turn as the team changes do, because AskBattle and AskTreasure wait on ChangesOver
// before they ask. A 200 is only logged: treasure_ and its id stay as they are.
engine::Task Orvane_BackendMgr::SendTreasureClaimed(std::string treasureId) {
  backend_work::ChangeTurn turn;
  Log("领取社团宝藏:{0}", treasureId);
  co_await turn.Mine();
  co_await GetUserId();
  if (!HasLogin()) co_return;
  auto reply = HaldorSdk::CompleteTeamTreasure(treasureId, UserId());
  co_await reply;
  const int code = CodeOf(reply, "CompleteTeamTreasure", {kNoTeam});
  if (code == kNoTeam) LoseTeam();
  if (code == 200) Log("领取社团宝藏成功");
}

// Battle and treasure are loaded independently, and one that fails leaves its member as it was.
// The ids are not set from the cache, as they have their own place in the store.
void Orvane_BackendMgr::LoadTeamEvents() {
  if (TeamBattleData battle; backend_cache::Load(kBattleCache, &battle)) {
    battle_ = {battle.TeamBattleId, ServerTimeToDateTime(battle.EndTimeUnix),
               Records<TeamBattleMemberData>(battle.TeamMemberList),
               Records<TeamBattleTeamData>(battle.GlobalTeamList)};
  }
  // treasure_current_ is not set, so a treasure from the cache is not taken for one that the
  // backend has just told.
  if (TeamTreasureData treasure; backend_cache::Load(kTreasureCache, &treasure)) {
    treasure_ = {treasure.TeamTreasureId, ServerTimeToDateTime(treasure.EndTimeLong), treasure.Level, treasure.Score,
                 std::move(treasure.TeamMemberList)};
  }
}
