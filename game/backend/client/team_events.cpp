/*
 * Asks about the team battle and the team treasure, and reports a treasure as completed. No
 * argument is checked here before it is posted. Battle and treasure each have a query by user and
 * one for a past event, which also takes the id of that event.
 */
#include "game/backend/client/team_events.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_TeamBattleInfo> QueryTeamBattleInfo(const Text& userId) {
  return Call("Req_QueryTeamBattleInfo", "v1/queryTeamBattleInfo").Post<Res_TeamBattleInfo>(userId);
}

// The event id goes first, then the user. Both are Text, so the compiler would not notice a swap.
Pending<Res_TeamBattleInfo> QueryHistoryTeamBattleInfo(const Text& battleId, const Text& userId) {
  return Call("Req_QueryHistoryTeamBattleInfo", "v1/queryHistoryTeamBattleInfo")
      .Post<Res_TeamBattleInfo>(battleId, userId);
}

Pending<Res_TeamTreasureInfo> QueryTeamTreasureInfo(const Text& userId) {
  return Call("Req_QueryTeamTreasureInfo", "v1/queryTeamTreasureInfo").Post<Res_TeamTreasureInfo>(userId);
}

Pending<Res_TeamTreasureInfo> QueryHistoryTeamTreasureInfo(const Text& treasureId, const Text& userId) {
  return Call("Req_QueryHistoryTeamTreasureInfo", "v1/queryHistoryTeamTreasureInfo")
      .Post<Res_TeamTreasureInfo>(treasureId, userId);
}

// The user comes first here, unlike in the two queries of the past.
Pending<Res_CompleteTeamTreasure> CompleteTeamTreasure(const Text& treasureId, const Text& userId) {
  return Call("Req_CompleteTeamTreasure", "v1/completeTeamTreasure").Post<Res_CompleteTeamTreasure>(userId, treasureId);
}

}  // namespace HaldorSdk
