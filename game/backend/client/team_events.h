// The two events that teams play together: battle and treasure.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/wire.h"

// An empty array in a member list adds no entry: three elements of which one is empty give two
// members. Positions in the list may therefore differ from those on the wire.
struct TeamEventMember {
  static constexpr bool kEmptyIsNone = true;
  wire::Text md5UserId;
  wire::Text userData;
  bool isBan = false;  // kept out of the event

  // isBan comes before userData on the wire, though it is declared after it.
  void Deserialize(auto& r) { r(md5UserId, isBan, userData); }
};
using TeamBattleMemberInfo = TeamEventMember;
using TeamTreasureMemberInfo = TeamEventMember;

struct Res_TeamBattleInfo {
  int32_t code = 0;
  wire::Text battleId;
  int32_t validTime = 0;
  int64_t endTime = 0;  // ms since 1970, UTC
  std::optional<std::vector<TeamBattleMemberInfo>> teamMemberList;
  std::optional<std::vector<wire::Text>> globalList;  // the ranking, one text a team

  // Reading sets both optional lists, even when they are empty; they stay unset only if the reply
  // had no data. The end time comes before validTime, and the ranking before the members.
  void Deserialize(auto& r) { r(battleId, endTime, validTime, globalList, teamMemberList); }
};

struct Res_TeamTreasureInfo {
  int32_t code = 0;
  wire::Text treasureId;
  int32_t validTime = 0;
  int64_t endTime = 0;
  int32_t level = 0;
  int32_t sumItemCount = 0;  // of the whole team
  std::optional<std::vector<TeamTreasureMemberInfo>> teamMemberList;

  // The members come first here, whereas the battle has them last. Each record keeps its own
  // order.
  void Deserialize(auto& r) { r(teamMemberList, treasureId, endTime, validTime, level, sumItemCount); }
};

// Without a Deserialize, ReadReply stops after the code and leaves whatever follows unread.
struct Res_CompleteTeamTreasure {
  int32_t code = 0;
};

namespace HaldorSdk {

engine::Pending<Res_TeamBattleInfo> QueryTeamBattleInfo(const wire::Text& userId);
engine::Pending<Res_TeamBattleInfo> QueryHistoryTeamBattleInfo(const wire::Text& battleId, const wire::Text& userId);
engine::Pending<Res_TeamTreasureInfo> QueryTeamTreasureInfo(const wire::Text& userId);
// The id of the past event is the first parameter here, the user the second.
engine::Pending<Res_TeamTreasureInfo> QueryHistoryTeamTreasureInfo(const wire::Text& treasureId,
                                                                   const wire::Text& userId);
engine::Pending<Res_CompleteTeamTreasure> CompleteTeamTreasure(const wire::Text& treasureId, const wire::Text& userId);

}  // namespace HaldorSdk
