// Leaderboards, the leaderboards of a period, and the hall of fame. The texts in them are the wrapper's to read.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/constants.h"
#include "game/backend/client/wire.h"

struct TopInfo {
  static constexpr bool kEmptyIsNone = true;
  wire::Text encryptUserId;
  wire::Text topData;
  wire::Text teamId;
  wire::Text teamName;

  // The reply has teamName before teamId and topData last, unlike the declarations above. Since
  // all four are texts, a wrong order would mix them up without an error.
  void Deserialize(auto& r) { r(encryptUserId, teamName, teamId, topData); }
};

struct TeamTopInfo {
  static constexpr bool kEmptyIsNone = true;
  wire::Text id;
  wire::Text name;
  wire::Text logo;
  int32_t curMemberCount = 0;
  int32_t maxMemberCount = 0;
  int32_t score = 0;

  void Deserialize(auto& r) { r(id, name, logo, curMemberCount, maxMemberCount, score); }
};

using TopInfoDictionary = wire::Dictionary<int32_t, std::vector<TopInfo>>;  // by category
using TeamTopInfoDictionary = wire::Dictionary<int32_t, std::vector<TeamTopInfo>>;

// One map holds the rows of players and of teams.
void ReadTops(auto& r, TopInfoDictionary& players, TeamTopInfoDictionary& teams) {
  // The key must be read first, because it decides the type of the rows that follow: the two team
  // categories hold TeamTopInfo, all others TopInfo. The loop consumes the whole map, so the
  // caller can go on with the field behind it.
  for (uint32_t left = r.Map(); left > 0; --left) {
    int32_t category = 0;
    r(category);
    if (category == Constants::top_category_team || category == Constants::top_category_team_local) {
      r(teams.Renew(category));
    } else {
      r(players.Renew(category));
    }
  }
}

struct Res_TopInfo {
  int32_t code = 0;
  TopInfoDictionary topInfoDictionary;
  TeamTopInfoDictionary teamTopInfoDictionary;
  int32_t refreshSecond = 0;
  int64_t curServerTime = 0;

  // The map of rows lies between the two numbers, so curServerTime can only be read after ReadTops
  // has used up every entry.
  void Deserialize(auto& r) {
    r(refreshSecond);
    ReadTops(r, topInfoDictionary, teamTopInfoDictionary);
    r(curServerTime);
  }
};

// The player's own place, from 0, and what the list would say there.
struct MyCycleTopInfo {
  int32_t index = 0;
  wire::Text data;
};

// The masters of a period that is over.
struct CycleTopMasterInfo {
  int32_t cycleCategory = 0;
  int32_t cycleYear = 0;
  int32_t cycleIndex = 0;
  std::vector<wire::Text> masterList;

  void Deserialize(auto& r) { r(cycleCategory, cycleYear, cycleIndex, masterList); }
};

struct CycleTopInfo {
  int32_t category = 0;
  int64_t endTime = 0;
  std::vector<wire::Text> globalCycleTopList;
  std::vector<wire::Text> regionCycleTopList;
  std::optional<MyCycleTopInfo> globalMyCycleTopInfo;
  std::optional<MyCycleTopInfo> regionMyCycleTopInfo;
  std::vector<CycleTopMasterInfo> masterCycleTopList;

  void Deserialize(auto& r) {
    r(category, endTime);
    // An entry holds its scope, the list, the player's index and the player's data. The scope has
    // to be read first, as it picks the targets: "global" with index 3 fills the global list and
    // puts the player fourth, and any other scope fills the region's.
    r.Each([&] {
      wire::Text scope;  // "global" or a country
      r.Array();
      r(scope);
      const bool global = scope == "global";
      // Present as soon as its scope occurs in the reply; a scope that does not occur leaves its
      // optional empty.
      MyCycleTopInfo& mine = (global ? globalMyCycleTopInfo : regionMyCycleTopInfo).emplace();
      r(global ? globalCycleTopList : regionCycleTopList, mine.index, mine.data);
    });
    r(masterCycleTopList);
  }
};

struct Res_QueryCycleTopInfo {
  int32_t code = 0;
  CycleTopInfo cycleTopInfo;

  // The whole reply is one CycleTopInfo; `code` is not read here.
  void Deserialize(auto& r) { r(cycleTopInfo); }
};

struct FameMemberInfo {
  wire::Text md5UserId;
  wire::Text data;
};

struct FameInfo {
  int32_t index = 0;
  std::vector<FameMemberInfo> fameMemberInfoList;
};

struct Res_FameInfo {
  int32_t code = 0;
  std::vector<FameInfo> fameInfosList;

  void Deserialize(auto& r) {
    // The outer map goes from a list's index to its members, and a member is itself a map from
    // md5UserId to data. One pair per member is what fits: with two, the second would overwrite
    // the first. An empty map still leaves a member, with nothing filled in.
    for (uint32_t lists = r.Map(); lists > 0; --lists) {
      FameInfo& fame = fameInfosList.emplace_back();
      r(fame.index);
      r.Each([&] {
        FameMemberInfo& member = fame.fameMemberInfoList.emplace_back();
        for (uint32_t pairs = r.Map(); pairs > 0; --pairs) r(member.md5UserId, member.data);
      });
    }
  }
};

namespace HaldorSdk {

engine::Pending<Res_TopInfo> QueryTopInfo(const wire::Text& userId, const std::vector<int32_t>& topCategoryList);
engine::Pending<Res_QueryCycleTopInfo> QueryCycleTopInfo(const wire::Text& userId, int32_t category);
engine::Pending<Res_FameInfo> QueryFameInfo();

}  // namespace HaldorSdk
