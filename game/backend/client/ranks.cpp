/*
 * Builds the leaderboard and hall of fame requests. The two leaderboard queries check the user id
 * first; the hall of fame is asked for by platform alone.
 */
#include "game/backend/client/ranks.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_TopInfo> QueryTopInfo(const Text& userId, const std::vector<int32_t>& topCategoryList) {
  return Call("Req_TopInfo", "v4/queryTopInfo")
      .NeedsText(userId, "query top info userId")
      .Post<Res_TopInfo>(userId, Settings().platformId, topCategoryList);
}

Pending<Res_QueryCycleTopInfo> QueryCycleTopInfo(const Text& userId, int32_t category) {
  return Call("Req_QueryCycleTopInfo", "v1/queryCycleTopInfo")
      .NeedsText(userId, "query cycle top info userId")
      .Post<Res_QueryCycleTopInfo>(userId, category);
}

Pending<Res_FameInfo> QueryFameInfo() {
  return Call("Req_FameInfo", "v1/queryFameInfo").Post<Res_FameInfo>(Settings().platformId);
}

}  // namespace HaldorSdk
