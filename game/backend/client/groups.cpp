/*
 * Sends the group requests as Call chains, with the platform id as the first value after the
 * project id. Joining and both queries answer with the same Res_GroupInfo, while saving brings
 * back only a code.
 */
#include "game/backend/client/groups.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_GroupInfo> GroupJoin(const std::optional<JoinGroupParams>& joinGroupParams) {
  // The arguments of Post are built even when Needs has refused, so p must be readable without
  // params; the default one stands in and is not sent.
  const JoinGroupParams p = joinGroupParams.value_or(JoinGroupParams{});
  return Call("Req_GroupJoin", "v3/joinGroup")
      .Needs(joinGroupParams.has_value(), "### JoinGroupParams could not to be null")
      .Post<Res_GroupInfo>(Settings().platformId, p.userId, p.startTime, p.endTime, p.data, p.category, p.level);
}

Pending<Res_GroupInfo> GroupQuery(const Text& groupId, int32_t category) {
  return Call("Req_GroupQuery", "v3/queryGroup")
      .NeedsText(groupId, "GroupQuery groupId")
      .Post<Res_GroupInfo>(Settings().platformId, groupId, category);
}

Pending<Res_GroupInfo> GroupQueryByCode(const std::optional<QueryGroupByCodeParams>& queryGroupByCodeParams) {
  const QueryGroupByCodeParams p = queryGroupByCodeParams.value_or(QueryGroupByCodeParams{});
  // The values are those of GroupJoin without data, so an order changed in one needs a look at the
  // other.
  return Call("Req_GroupQueryByCode", "v3/queryGroupByCode")
      .Needs(queryGroupByCodeParams.has_value(), "### QueryGroupByCodeParams could not to be null")
      .Post<Res_GroupInfo>(Settings().platformId, p.userId, p.startTime, p.endTime, p.category, p.level);
}

Pending<Res_GroupSaveData> GroupSaveData(const Text& userId, const Text& groupId, const Text& data, int32_t category) {
  return Call("Req_GroupSaveData", "v2/saveDataToGroup")
      .NeedsText(userId, "GroupSaveData userId")
      .NeedsText(groupId, "GroupSaveData groupId")
      .NeedsText(data, "GroupSaveData data")
      .Post<Res_GroupSaveData>(Settings().platformId, userId, groupId, data, category);
}

}  // namespace HaldorSdk
