// The leaderboards of a month: players and teams, everywhere and in the player's country, and the first of past months.
#include "game/backend/client/constants.h"
#include "game/backend/client/ranks.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"

using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;
using namespace HaldorDefine;

namespace {

constexpr int kPlayers = Constants::cycle_top_category_user, kTeams = Constants::cycle_top_category_team;
// Whatever is not the team category shares the player file.
const char* CacheOf(int category) { return category == kTeams ? "CycleRankCache_Team" : "CycleRankCache_Player"; }

// What came, as it came; rows are JSON texts.
struct CycleRankMyRawData {
  // Minus one stands for a player without a place. It stays so when the answer holds nothing about
  // him.
  int Index = -1;
  std::string Data;
  void Members(auto& member) { member("Index", Index), member("Data", Data); }
};
struct CycleMasterRawData {
  int Category = 0, Year = 0, Index = 0;
  std::vector<std::string> MasterList;
  void Members(auto& member) {
    member("Category", Category), member("Year", Year), member("Index", Index), member("MasterList", MasterList);
  }
};
struct CycleRankRawData {
  int Caetgory = 0;
  std::string EndTime;
  std::vector<std::string> GlobalRankList;
  CycleRankMyRawData GlobalMyData;
  std::vector<std::string> LocalRankList;
  CycleRankMyRawData LocalMyData;
  std::vector<CycleMasterRawData> MasterDataList;
  // The quoted names are the keys of the cache file. Renaming one changes the format, and files
  // written before would no longer match it.
  void Members(auto& member) {
    member("Caetgory", Caetgory), member("EndTime", EndTime);
    member("GlobalRankList", GlobalRankList), member("GlobalMyData", GlobalMyData);
    member("LocalRankList", LocalRankList), member("LocalMyData", LocalMyData);
    member("MasterDataList", MasterDataList);
  }
};

// An absent text becomes an empty one instead of being skipped, so the list keeps its length and
// the places keep their numbers.
std::vector<std::string> Texts(const std::vector<wire::Text>& list) {
  std::vector<std::string> texts;
  for (const wire::Text& text : list) texts.push_back(text.value_or(""));
  return texts;
}

// Without an entry of his own the result has index -1 and empty data, which ScopeOf takes as
// nothing to append.
CycleRankMyRawData Raw(const std::optional<MyCycleTopInfo>& mine) {
  return mine ? CycleRankMyRawData{mine->index, mine->data.value_or("")} : CycleRankMyRawData();
}

// Turns the answer into the form that is both converted for the game and written to the cache, so
// fresh and cached data take the same way through Converted. The end time becomes a text of Dt2Str
// and loses what is below a second.
CycleRankRawData Raw(const CycleTopInfo& info) {
  CycleRankRawData raw{info.category,
                       HaldorData::Dt2Str(ServerTimeToDateTime(info.endTime)),
                       Texts(info.globalCycleTopList),
                       Raw(info.globalMyCycleTopInfo),
                       Texts(info.regionCycleTopList),
                       Raw(info.regionMyCycleTopInfo),
                       {}};
  for (const CycleTopMasterInfo& period : info.masterCycleTopList) {
    raw.MasterDataList.push_back({period.cycleCategory, period.cycleYear, period.cycleIndex, Texts(period.masterList)});
  }
  return raw;
}

// One that cannot be read keeps its place.
template <class Row>
std::vector<Row> Rows(const std::vector<std::string>& texts) {
  // All rows exist before the first is read. MyIndex counts by position, so leaving out an
  // unreadable row would shift all those behind it.
  std::vector<Row> rows(texts.size());
  for (size_t i = 0; i < texts.size(); ++i) {
    if (!json_record::FromJson(texts[i], &rows[i])) LogError("转换周期排行数据异常，数据{0}", texts[i]);
  }
  return rows;
}

// ScopeOf picks one of these two by its row type; they decide whether the own row is worth
// appending.
bool Counts(const CyclePlayerRankFiled&) { return true; }
bool Counts(const CycleTeamRankFiled& team) { return !team.teamId.empty(); }  // of a player without a team: none

template <class Row>
typename CycleRankData<Row>::Scope ScopeOf(const std::vector<std::string>& texts, const CycleRankMyRawData& mine) {
  const int count = static_cast<int>(texts.size());
  // Max is taken from the rows that came, before the own row may be appended, so that extra row
  // does not count in it.
  typename CycleRankData<Row>::Scope scope{Rows<Row>(texts), mine.Index, RankedPlaces(texts.size())};
  // With 100 texts and an index of 7 the own row is in the list already, and nothing changes. With
  // an index of 250 and data beside it, his row is appended at position 100 and MyIndex becomes
  // 100. With an index of 250 but no data, MyIndex stays 250, beyond the list, so a reader must
  // check it before use.
  if (mine.Data.empty() || (mine.Index >= 0 && mine.Index < count)) return scope;
  // One text gives exactly one row, even if it cannot be read, so front() is there.
  Row row = std::move(Rows<Row>({mine.Data}).front());
  if (!Counts(row)) return scope;
  scope.RankList.push_back(std::move(row));
  scope.MyIndex = count;
  return scope;
}

// Categories 1 to 5 become the enumerators 0 to 4: a 3 gives the value 2. All others, such as 0 or
// 6, count as a month.
CycleType PeriodOf(int category) {
  return category >= 1 && category <= 5 ? static_cast<CycleType>(category - 1) : CycleType::Month;
}

template <class Row>
CycleRankData<Row> Converted(const CycleRankRawData& raw) {
  CycleRankData<Row> data{HaldorData::Str2Dt(raw.EndTime),
                          ScopeOf<Row>(raw.GlobalRankList, raw.GlobalMyData),
                          ScopeOf<Row>(raw.LocalRankList, raw.LocalMyData),
                          {}};
  for (const CycleMasterRawData& period : raw.MasterDataList) {
    data.MasterDataList.push_back({PeriodOf(period.Category), period.Year, period.Index, Rows<Row>(period.MasterList)});
  }
  return data;
}

// The first access without an answer fills the table from the cache file. It is filled even if
// there is no file, so later calls find it set and do not read again.
template <class Row>
CycleRankData<Row>& Loaded(std::optional<CycleRankData<Row>>& rank, int category) {
  if (!rank) {
    CycleRankRawData raw;
    const bool found = backend_cache::Load(CacheOf(category), &raw);
    rank = Converted<Row>(raw);
    // Without a cache the empty text of the end time would still convert to a date, the first
    // moment. Reset, it lets GetCycleEndTime go on to the teams.
    if (!found) rank->EndTime.reset();
  }
  return *rank;
}

}  // namespace

engine::Task Orvane_BackendMgr::QueryCycleRank(CycleRankType type, bool showWaiting) {
  return backend_work::Start(AskCycleRank(type == CycleRankType::Team ? kTeams : kPlayers), showWaiting);
}

// What was won a moment ago counts in it.
engine::Task Orvane_BackendMgr::AskCycleRank(int category) {
  Log("查询周期排行榜数据, category:{0}", category);
  co_await backend_work::ChangesOver();
  co_await GetUserId();
  // GetUserId also returns after a login that failed, so the id has to be checked here. Without
  // one only the event goes out.
  if (HasLogin()) {
    auto reply = HaldorSdk::QueryCycleTopInfo(UserId(), category);
    co_await reply;
    if (CodeOf(reply, "QueryCycleTopInfo") == 200) {
      Log("查询周期排行榜成功");
      const CycleRankRawData raw = Raw(reply.Value()->cycleTopInfo);
      // The category in the answer, not the one asked for, picks the table and the cache file.
      // Both branches are cast to void because the two assignments have different types.
      raw.Caetgory == kTeams ? void(month_teams_ = Converted<CycleTeamRankFiled>(raw))
                             : void(month_players_ = Converted<CyclePlayerRankFiled>(raw));
      backend_cache::Save(CacheOf(raw.Caetgory), raw);
    }
  }
  // Sent after a failure too. It carries no result: whoever listens reads the getters, which then
  // still give the earlier data or the cache.
  ZEventSystem::Dispatch(bw_OnCycleRankDataResponse);
}

CycleRankData<CyclePlayerRankFiled>& Orvane_BackendMgr::MonthOfPlayers() { return Loaded(month_players_, kPlayers); }
CycleRankData<CycleTeamRankFiled>& Orvane_BackendMgr::MonthOfTeams() { return Loaded(month_teams_, kTeams); }

// The returned list is the stored one, not a copy, and the next answer for players replaces it.
// The own row goes through SetOwnLook at each call, so the stored row itself may change.
const std::vector<CyclePlayerRankFiled>& Orvane_BackendMgr::GetCyclePlayerRank(bool global) {
  auto& scope = global ? MonthOfPlayers().Global : MonthOfPlayers().Local;
  // MyIndex may be -1, or lie beyond the list when the backend gave a place without a row.
  if (scope.MyIndex >= 0 && scope.MyIndex < static_cast<int>(scope.RankList.size())) {
    SetOwnLook(scope.RankList[static_cast<size_t>(scope.MyIndex)].userData);
  }
  return scope.RankList;
}

const std::vector<CycleTeamRankFiled>& Orvane_BackendMgr::GetCycleTeamRank(bool global) {
  return global ? MonthOfTeams().Global.RankList : MonthOfTeams().Local.RankList;
}

const std::vector<CycleMasterData<CyclePlayerRankFiled>>& Orvane_BackendMgr::GetPlayerMasterData() {
  return MonthOfPlayers().MasterDataList;
}
const std::vector<CycleMasterData<CycleTeamRankFiled>>& Orvane_BackendMgr::GetTeamMasterData() {
  return MonthOfTeams().MasterDataList;
}

int Orvane_BackendMgr::GetCycleRankMax(CycleRankType type, bool global) {
  // A generic lambda, because the tables of players and teams are different types.
  auto max = [&](auto& month) { return global ? month.Global.Max : month.Local.Max; };
  return type == CycleRankType::Team ? max(MonthOfTeams()) : max(MonthOfPlayers());
}

int Orvane_BackendMgr::GetCycleRankMeIndex(CycleRankType type, bool global) {
  auto place = [&](auto& month) { return global ? month.Global.MyIndex : month.Local.MyIndex; };
  return type == CycleRankType::Team ? place(MonthOfTeams()) : place(MonthOfPlayers());
}

// Both tables may carry the end; that of the players goes first, and that of the teams is loaded
// only if the first has none.
std::optional<DateTime> Orvane_BackendMgr::GetCycleEndTime() {
  const auto& players = MonthOfPlayers().EndTime;
  return players ? players : MonthOfTeams().EndTime;
}

// Past months do not count here: a table with nothing but earlier winners is still empty.
bool Orvane_BackendMgr::IsCycleRankEmpty(CycleRankType type) {
  auto empty = [](auto& month) { return month.Global.RankList.empty() && month.Local.RankList.empty(); };
  return type == CycleRankType::Team ? empty(MonthOfTeams()) : empty(MonthOfPlayers());
}
