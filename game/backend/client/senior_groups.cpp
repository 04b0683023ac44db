/*
 * Builds the requests to join a senior group, query it, save data in it and complete its award.
 * Each takes the platform from the settings at the time of the call and posts its fields by
 * position, platform first and category last.
 */
#include "game/backend/client/senior_groups.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

// Category 0 is refused like a negative one. This is the only one of the four that checks the
// category, and it has no group id to send.
Pending<Res_SeniorGroup> SeniorGroupJoin(int32_t category, const Text& userId, const Text& data) {
  return Call("Req_SeniorGroupJoin", "v1/joinSeniorGroup")
      .Needs(category > 0, "### SeniorGroupJoin category can not be less than 0")
      .NeedsText(userId, "SeniorGroupJoin userId")
      .NeedsText(data, "SeniorGroupJoin data")
      .Post<Res_SeniorGroup>(Settings().platformId, userId, data, category);
}

// Only groupId is checked here; userId and category are passed on as they come.
Pending<Res_SeniorGroup> SeniorGroupQuery(const Text& userId, const Text& groupId, int32_t category) {
  return Call("Req_SeniorGroupQuery", "v1/querySeniorGroup")
      .NeedsText(groupId, "SeniorGroupQuery groupId")
      .Post<Res_SeniorGroup>(Settings().platformId, userId, groupId, category);
}

Pending<Res_OperationStatus> SeniorGroupSaveData(const Text& userId, const Text& groupId, const Text& data,
                                                 int32_t category) {
  return Call("Req_SeniorGroupSaveData", "v1/saveDataSeniorGroup")
      .NeedsText(userId, "SeniorGroupSaveData userId")
      .NeedsText(groupId, "SeniorGroupSaveData groupId")
      .NeedsText(data, "SeniorGroupSaveData data")
      .Post<Res_OperationStatus>(Settings().platformId, userId, groupId, data, category);
}

// As in SeniorGroupQuery, groupId is the one field checked before posting.
Pending<Res_SeniorGroupAward> SeniorGroupAward(const Text& userId, const Text& groupId, int32_t category) {
  return Call("Req_SeniorGroupAward", "v1/completeAwardSeniorGroup")
      .NeedsText(groupId, "SeniorGroupAward groupId")
      .Post<Res_SeniorGroupAward>(Settings().platformId, userId, groupId, category);
}

}  // namespace HaldorSdk
