// The leaderboards of all time: players and teams, everywhere and in the player's country.
#include "game/backend/client/ranks.h"

#include <algorithm>

#include "game/backend/client/constants.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"

using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;
using namespace HaldorDefine;

namespace {

// Ties a board to its number in requests and answers and to the name of its cache.
struct Kind {
  RankType type;
  int category;  // as the backend numbers it
  const char* cache;
};
// In the order of RankType, because KindOf uses the enum's value as the index. A new board must
// take the same place in both.
const Kind kKinds[] = {{RankType::Global, Constants::top_category_global, "RankCache_Global"},
                       {RankType::Local, Constants::top_category_local, "RankCache_Local"},
                       {RankType::Team, Constants::top_category_team, "RankCache_Team"},
                       {RankType::TeamLocal, Constants::top_category_team_local, "RankCache_TeamLocal"}};
const Kind& KindOf(RankType type) { return kKinds[static_cast<size_t>(type)]; }
bool OfTeams(RankType type) { return type == RankType::Team || type == RankType::TeamLocal; }

// A row as it is cached. The names given to member are the keys in the stored JSON, so renaming
// one loses that value from older caches. topData stays the raw profile text and is parsed in
// Rows.
struct TopInfoCache {
  std::string encryptUserId, topData, teamId, teamName;
  void Members(auto& member) {
    member("encryptUserId", encryptUserId), member("topData", topData);
    member("teamId", teamId), member("teamName", teamName);
  }
};
struct TeamTopInfoCache {
  std::string id, name, logo;
  int curMemberCount = 0, maxMemberCount = 0, score = 0;
  void Members(auto& member) {
    member("id", id), member("name", name), member("logo", logo);
    member("curMemberCount", curMemberCount), member("maxMemberCount", maxMemberCount), member("score", score);
  }
};
template <class Entry>
struct RankData {
  std::vector<Entry> Rank;
  void Members(auto& member) { member("Rank", Rank); }
};
using PlayerRankData = RankData<TopInfoCache>;
using TeamRankData = RankData<TeamTopInfoCache>;

template <class Data>
Data Load(RankType type) {
  Data data;
  backend_cache::Load(KindOf(type).cache, &data);
  return data;
}

// Higher level first, then more rounds; rows equal in both keep their order. Level 30 with 5
// rounds, 30 with 8 and 41 with 0 become 41, then 30 with 8, then 30 with 5.
void CompareByLevel(std::vector<RankField>& rows) {
  std::stable_sort(rows.begin(), rows.end(), [](const RankField& a, const RankField& b) {
    if (a.Data.CurLevel != b.Data.CurLevel) return a.Data.CurLevel > b.Data.CurLevel;
    return a.Data.RoundCompCnt > b.Data.RoundCompCnt;
  });
}

void CompareTeamByScore(std::vector<TeamRankField>& rows) {
  std::stable_sort(rows.begin(), rows.end(), [](const TeamRankField& a, const TeamRankField& b) {
    // The id settles equal scores, so the order does not depend on how the rows came in.
    return a.Score != b.Score ? a.Score > b.Score : a.Id < b.Id;
  });
}

std::vector<RankField> Rows(const PlayerRankData& data, const std::string& me) {
  std::vector<RankField> rows;
  bool listed = false;
  for (const TopInfoCache& entry : data.Rank) {
    std::optional<HaldorData> profile = HaldorData::Read(entry.topData);
    // A row with an unreadable profile is kept with default values, so the number of rows, from
    // which the ranked places are worked out, stays right.
    if (!profile) LogError("转换排行榜数据异常，index:{0} data:{1}", rows.size(), entry.topData);
    const bool mine = entry.encryptUserId == me;
    rows.push_back({entry.encryptUserId, entry.teamId, entry.teamName, profile.value_or(HaldorData()), mine});
    listed = listed || mine;
  }
  // A player who is not listed gets a row at the end with no EncryptUserId. ShowRank knows it by
  // that, and the result is never empty.
  if (!listed) rows.push_back({.IsMe = true});
  return rows;
}

// MyTeam stays false here; GetTeamRank sets it.
std::vector<TeamRankField> Rows(const TeamRankData& data) {
  std::vector<TeamRankField> rows;
  for (const TeamTopInfoCache& entry : data.Rank) {
    rows.push_back({entry.id, entry.name, entry.logo, entry.curMemberCount, entry.maxMemberCount, entry.score});
  }
  CompareTeamByScore(rows);
  return rows;
}

}  // namespace

namespace HaldorDefine {

// Rounds up: 0 rows give 100 through the max, 100 give 100, and 101 give 200.
int RankedPlaces(size_t rows) { return std::max(1, (static_cast<int>(rows) + 99) / 100) * 100; }

void SetOwnLook(HaldorData& me) {
  me.PortraitId = PrefsStore::GetInt(cv_Z4K9PortraitId);
  me.Name = PrefsStore::GetString(cv_Z4K9Name);
  me.GoldPortrait = HaldorData::Dt2Str(PrefsStore::GetTime(cv_Z4K9GoldProtraitPrivilegeEndTime));
}

}  // namespace HaldorDefine

engine::Task Orvane_BackendMgr::QueryRank(RankType type, bool showWaiting) {
  return backend_work::Start(AskRanks({type}), showWaiting);
}
engine::Task Orvane_BackendMgr::QueryRank(bool playerOrTeam, bool showWaiting) {
  const std::vector<RankType> players = {RankType::Global, RankType::Local},
                              teams = {RankType::Team, RankType::TeamLocal};
  return backend_work::Start(AskRanks(playerOrTeam ? players : teams), showWaiting);
}

engine::Task Orvane_BackendMgr::QueryRank(bool showWaiting) {
  return backend_work::Start(AskRanks({RankType::Global, RankType::Local, RankType::Team, RankType::TeamLocal}),
                             showWaiting);
}

// Asks for all the boards in one request, then stores them one by one.
engine::Task Orvane_BackendMgr::AskRanks(std::vector<RankType> types) {
  Log("查询排行榜数据");
  co_await GetUserId();
  if (HasLogin()) {
    std::vector<int32_t> categories;
    for (RankType type : types) categories.push_back(KindOf(type).category);
    auto reply = HaldorSdk::QueryTopInfo(UserId(), categories);
    co_await reply;
    if (CodeOf(reply, "QueryTopInfo") == 200) {
      Log("查询排行榜成功");
      for (RankType type : types) KeepRank(type, *reply.Value());
    }
  }
  // Sent after a failure or without a login too, so whoever waits for the answer is not left
  // waiting.
  ZEventSystem::Dispatch(bw_OnRankDataResponse);
}

// A list that the answer leaves out stays as it was.
void Orvane_BackendMgr::KeepRank(RankType type, const Res_TopInfo& reply) {
  const Kind& kind = KindOf(type);
  if (OfTeams(type)) {
    const auto* teams = reply.teamTopInfoDictionary.Find(kind.category);
    if (!teams) return;
    TeamRankData data;
    // The cache gets the rows in the backend's order; Rows sorts them, here and again when they
    // are loaded.
    for (const TeamTopInfo& team : *teams) {
      data.Rank.push_back({team.id.value_or(""), team.name.value_or(""), team.logo.value_or(""), team.curMemberCount,
                           team.maxMemberCount, team.score});
    }
    team_ranks_[type] = Rows(data);
    backend_cache::Save(kind.cache, data);
  } else {
    const auto* players = reply.topInfoDictionary.Find(kind.category);
    if (!players) return;
    PlayerRankData data;
    for (const TopInfo& player : *players) {
      data.Rank.push_back({player.encryptUserId.value_or(""), player.topData.value_or(""), player.teamId.value_or(""),
                           player.teamName.value_or("")});
    }
    ShowRank(type, Rows(data, UserIdMD5()));
    // Caches the answer itself, without the added row or the player's present values, which are
    // put in afresh after loading.
    backend_cache::Save(kind.cache, data);
  }
}

// Beyond the ranked places stands nobody but the player.
void Orvane_BackendMgr::ShowRank(RankType type, std::vector<RankField> rows) {
  // Must be read before the rows are moved and sorted: the added row is the last one only until
  // then. It does not count towards the ranked places.
  const bool added = rows.back().IsMe && rows.back().EncryptUserId.empty();
  PlayerRank& rank = ranks_[type];
  rank.max = RankedPlaces(rows.size() - added);
  rank.rows = std::move(rows);
  // Puts the player's present values into his row and sorts, which has to come before the cut.
  // ranks_[type] exists by now, so RankOf does not call back into ShowRank.
  GetRank(type);
  size_t place = 0;
  // With 100 listed rows and the player added, max is 100. If he sorts to index 40, the row at
  // index 100 is dropped; if he is last, he stays at index 100. The counter lives outside the
  // lambda, so copies of the lambda share it, and it rises for every row, dropped or not.
  std::erase_if(rank.rows, [&](const RankField& row) { return place++ >= static_cast<size_t>(rank.max) && !row.IsMe; });
}

Orvane_BackendMgr::PlayerRank& Orvane_BackendMgr::RankOf(RankType type) {
  // The first use of a board fills it from the cache, so there is something to show before the
  // backend has answered.
  if (!ranks_.contains(type)) ShowRank(type, Rows(Load<PlayerRankData>(type), UserIdMD5()));
  return ranks_[type];
}

// The player's own row is renewed on every call, since his level, name or team may have changed
// since the answer came, and the sort then moves him to his present place. The returned list is
// the stored one, so a later call can reorder it.
const std::vector<RankField>& Orvane_BackendMgr::GetRank(RankType type) {
  std::vector<RankField>& rows = RankOf(type).rows;
  for (RankField& row : rows) {
    if (!row.IsMe) continue;
    row.TeamId = TeamId();
    row.TeamName = TeamName();
    SetOwnLook(row.Data);
    row.Data.CurLevel = PrefsStore::GetInt(cv_Z4K9CurLevel);
    row.Data.Star = PrefsStore::GetInt(cv_Z4K9TotalStar);
    row.Data.RoundCompCnt = PrefsStore::GetInt(cv_Z4K9RoundCompCnt);
  }
  CompareByLevel(rows);
  return rows;
}

const std::vector<TeamRankField>& Orvane_BackendMgr::GetTeamRank(RankType type) {
  auto [rank, unread] = team_ranks_.try_emplace(type);
  if (unread) rank->second = Rows(Load<TeamRankData>(type));
  const std::string mine = TeamId();
  // Marked anew each time because the player may change teams. Without a team nothing is marked,
  // even a row whose id came in empty.
  for (TeamRankField& row : rank->second) row.MyTeam = !mine.empty() && row.Id == mine;
  return rank->second;
}

// Worked out when the list was stored; the player's own progress does not change it.
int Orvane_BackendMgr::GetRankMax(RankType type) { return RankOf(type).max; }

bool Orvane_BackendMgr::IsRankEmpty(RankType type) {
  if (OfTeams(type)) return GetTeamRank(type).empty();
  const auto& rows = GetRank(type);
  // The player's row is there even when nobody else is, so a board with him alone counts as empty.
  return std::all_of(rows.begin(), rows.end(), [](const RankField& row) { return row.IsMe; });
}
