// Teams: who is in them, who leads them, and how one gets in and out. Other players are named by the MD5 of their id.
#pragma once

#include <array>

#include "engine/app/pending.h"
#include "game/backend/client/wire.h"

struct Team {
  wire::Text id;
  wire::Text logo;
  wire::Text name;
  wire::Text description;
  int32_t maxMemberCount = 0;
  int32_t minJoinLevel = 0;  // 0: no limit
  int32_t score = 0;
  int32_t weekHelps = 0;
  wire::Text leaderId;
  int32_t status = 0;                                                         // Constants::team_status_*
  std::optional<wire::Dictionary<std::string, wire::Text>> memberDictionary;  // to profiles, as JSON
  std::optional<std::vector<wire::Text>> adminList;                           // only where a team's info is asked for

  void Deserialize(auto& r) {
    r(id, logo, name, description, maxMemberCount, minJoinLevel, score, weekHelps, leaderId, status);
    r.Some(memberDictionary);
  }
};

struct TeamBaseInfo {
  wire::Text id;
  wire::Text logo;
  wire::Text name;
  int32_t maxMemberCount = 0;
  int32_t curMemberCount = 0;

  void Deserialize(auto& r) { r(id, logo, name, maxMemberCount, curMemberCount); }
};

struct CreateTeamParams {
  wire::Text logo;
  wire::Text name;
  wire::Text description;
  int32_t status = 0;
  int32_t minJoinLevel = 0;
  wire::Text data;
};

struct EditTeamParams {
  wire::Text logo;
  wire::Text description;
  int32_t minJoinLevel = 0;
  int32_t status = 0;
};

// How the player stands with the team events.
struct UserTeamData {
  bool isBattleOpen = false;
  bool isBattleLessMinMember = false;
  bool isBattleBan = false;
  bool isTreasureOpen = false;
  bool isTreasureChangeTeam = false;

  void Deserialize(auto& r) {
    r(isBattleOpen, isBattleLessMinMember, isBattleBan, isTreasureOpen, isTreasureChangeTeam);
  }
};

struct TeamReply {
  int32_t code = 0;
  Team team;  // its fields stand in the reply itself

  void Deserialize(auto& r) { team.Deserialize(r); }
};
struct Res_TeamCreate : TeamReply {
  static constexpr std::array kDataCodes{200, 1005};  // 1005: the team that the player is already in
};
struct Res_TeamJoin : TeamReply {
  static constexpr std::array kDataCodes{200, 1007};  // 1007: the player is in this very team
};
struct Res_TeamQueryInfo : TeamReply {
  void Deserialize(auto& r) {
    team.Deserialize(r);
    r.Some(team.adminList);
  }
};

struct TeamListReply {
  int32_t code = 0;
  std::vector<TeamBaseInfo> teamBaseInfoList;

  void Deserialize(auto& r) { r(teamBaseInfoList); }
};
struct Res_TeamQuery : TeamListReply {};
struct Res_TeamSearch : TeamListReply {};

struct AdminReply {
  int32_t code = 0;
  std::optional<std::vector<wire::Text>> adminList;

  void Deserialize(auto& r) { r(adminList); }
};
struct Res_TeamAddAdmin : AdminReply {};
struct Res_TeamRemoveAdmin : AdminReply {};

struct Res_QueryUserTeamData {
  int32_t code = 0;
  UserTeamData userTeamData;

  void Deserialize(auto& r) { r(userTeamData); }
};

struct Res_TeamEdit {
  int32_t code = 0;
};
struct Res_TeamLeave {
  int32_t code = 0;
};
struct Res_TeamKickMember {
  int32_t code = 0;
};

namespace HaldorSdk {

engine::Pending<Res_TeamCreate> TeamCreate(const wire::Text& userId,
                                           const std::optional<CreateTeamParams>& createTeamParams);
engine::Pending<Res_TeamEdit> TeamEdit(const wire::Text& userId, const std::optional<EditTeamParams>& editTeamParams);
engine::Pending<Res_TeamJoin> TeamJoin(const wire::Text& userId, const wire::Text& teamId);
engine::Pending<Res_TeamLeave> TeamLeave(const wire::Text& userId);
engine::Pending<Res_TeamKickMember> TeamKickMember(const wire::Text& userId, const wire::Text& kickMd5UserId);
engine::Pending<Res_TeamQuery> TeamQuery(const wire::Text& userId);  // those that the backend recommends
engine::Pending<Res_TeamQueryInfo> TeamQueryInfo(const wire::Text& teamId);
engine::Pending<Res_TeamSearch> TeamSearch(const wire::Text& searchName);
engine::Pending<Res_TeamAddAdmin> TeamAddAdmin(const wire::Text& userId, const wire::Text& selectedMd5UserId);
engine::Pending<Res_TeamRemoveAdmin> TeamRemoveAdmin(const wire::Text& userId, const wire::Text& selectedMd5UserId);
engine::Pending<Res_QueryUserTeamData> QueryUserTeamData(const wire::Text& userId);

}  // namespace HaldorSdk
