// Rows of the leaderboards: of all time, and of a month.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/backend/wrapper/haldor_define.h"

namespace HaldorDefine {

enum class RankType { Global, Local, Team, TeamLocal };  // Local: of the player's country
enum class CycleRankType { Player, Team };

struct TeamRankField {
  std::string Id, Name, Logo;
  int CurMember = 0, MaxMember = 0;
  int Score = 0;
  bool MyTeam = false;
};

struct CyclePlayerRankFiled {
  std::string teamName, logo;
  int score = 0;
  HaldorData userData;
  std::string teamId, md5UserId;

  void Members(auto& member) {
    member("teamName", teamName), member("logo", logo), member("score", score), member("userData", userData);
    member("teamId", teamId), member("md5UserId", md5UserId);
  }
};

struct CycleTeamRankFiled {
  int teamScore = 0;
  int maxMemberCount = 0;
  std::string teamId, name, logo;
  int curMemberCount = 0;

  void Members(auto& member) {
    member("teamScore", teamScore), member("maxMemberCount", maxMemberCount), member("teamId", teamId);
    member("name", name), member("logo", logo), member("curMemberCount", curMemberCount);
  }
};

// The first of a period that is over.
template <class Row>
struct CycleMasterData {
  CycleType Category = CycleType::Month;
  int Year = 0, Index = 0;
  std::vector<Row> MasterList;
};

template <class Row>
struct CycleRankData {
  // In the backend's order. A player beyond the ranked places stands behind them.
  struct Scope {
    std::vector<Row> RankList;
    int MyIndex = -1;
    int Max = 0;  // how many places are ranked
  };
  std::optional<DateTime> EndTime;  // UTC; none before the first answer
  Scope Global, Local;
  std::vector<CycleMasterData<Row>> MasterDataList;
};

// The hall of fame.
struct FameInfoMember {
  std::string UserIdMd5;
  HaldorData Data;
  void Members(auto& member) { member("UserIdMd5", UserIdMd5), member("Data", Data); }
};
struct FameInfo {
  int Index = 0;
  std::vector<FameInfoMember> MemberList;
  void Members(auto& member) { member("Index", Index), member("MemberList", MemberList); }
};
struct FameInfoList {
  std::vector<FameInfo> List;
  void Members(auto& member) { member("List", List); }
};

// Whole hundreds, at least one.
int RankedPlaces(size_t rows);
// Portrait, name and golden frame as the player has them now, whatever the backend has heard of it.
void SetOwnLook(HaldorData& me);

}  // namespace HaldorDefine
