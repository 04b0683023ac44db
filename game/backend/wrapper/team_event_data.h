// What teams win together, as the game reads it and as it lies in the cache.
#pragma once

#include <optional>

#include "game/backend/wrapper/haldor_define.h"

namespace HaldorDefine {

// A team mate in a battle or treasure; his profile carries what he has added.
struct TeamEventMemberData {
  std::string userIdMd5;
  HaldorData userData;
  bool isBan = false;

  void Members(auto& member) { member("userIdMd5", userIdMd5), member("userData", userData), member("isBan", isBan); }
};
using TeamBattleMemberData = TeamEventMemberData;
using TeamTreasureMemberData = TeamEventMemberData;

struct TeamBattleTeamData {
  std::string teamId, name, logo;
  int contribution = 0;

  void Members(auto& member) {
    member("teamId", teamId), member("name", name), member("logo", logo), member("contribution", contribution);
  }
};

struct TeamBattleInfo {
  std::string TeamBattleId;
  DateTime EndTime;  // UTC
  std::vector<TeamBattleMemberData> TeamMemberList;
  std::vector<TeamBattleTeamData> GlobalList;
};

struct TeamTreasureInfo {
  std::string TeamTreasureId;
  DateTime EndTime;  // UTC
  int Level = 0;
  int Score = 0;  // of the whole team
  std::vector<TeamTreasureMemberData> TeamMemberList;
};

}  // namespace HaldorDefine
