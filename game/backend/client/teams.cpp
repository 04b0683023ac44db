/*
 * Sends the requests for making, changing, joining, leaving and finding teams and for naming their
 * admins. The acting player is given by plain id, other players by the MD5 of theirs. Each
 * function marks its needed arguments, then posts them in the order the request lays down.
 * Parameter structs are flattened into single values on the way.
 */
#include "game/backend/client/teams.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_TeamCreate> TeamCreate(const Text& userId, const std::optional<CreateTeamParams>& createTeamParams) {
  // The arguments of Post are evaluated even when the check below finds no parameters, so an empty
  // struct stands in; dereferencing the empty optional would be undefined.
  const CreateTeamParams p = createTeamParams.value_or(CreateTeamParams{});
  return Call("Req_TeamCreate", "v1/createTeam")
      .NeedsText(userId, "TeamCreate userId")
      .Needs(createTeamParams.has_value(), "### TeamCreate createTeamParams could not to be null")
      .Post<Res_TeamCreate>(userId, p.logo, p.name, p.description, p.status, p.minJoinLevel, p.data);
}

// status is sent before minJoinLevel, although EditTeamParams declares them the other way round.
// Both are int32_t, so a swap would compile unnoticed.
Pending<Res_TeamEdit> TeamEdit(const Text& userId, const std::optional<EditTeamParams>& editTeamParams) {
  const EditTeamParams p = editTeamParams.value_or(EditTeamParams{});
  return Call("Req_TeamEdit", "v1/editTeam")
      .NeedsText(userId, "TeamEdit userId")
      .Needs(editTeamParams.has_value(), "### TeamEdit editTeamParams could not to be null")
      .Post<Res_TeamEdit>(userId, p.logo, p.description, p.status, p.minJoinLevel);
}

// The team is filled for code 200 and also for 1007. With another code it stays at its defaults
// and its id is missing, so check the code before using it.
Pending<Res_TeamJoin> TeamJoin(const Text& userId, const Text& teamId) {
  return Call("Req_TeamJoin", "v2/joinTeam")
      .NeedsText(userId, "TeamJoin userId")
      .NeedsText(teamId, "TeamJoin teamId")
      .Post<Res_TeamJoin>(userId, teamId);
}

Pending<Res_TeamLeave> TeamLeave(const Text& userId) {
  return Call("Req_TeamLeave", "v1/leaveTeam").NeedsText(userId, "TeamLeave userId").Post<Res_TeamLeave>(userId);
}

Pending<Res_TeamKickMember> TeamKickMember(const Text& userId, const Text& kickMd5UserId) {
  return Call("Req_TeamKickMember", "v1/kickTeamMember")
      .NeedsText(userId, "TeamKickMember userId")
      .NeedsText(kickMd5UserId, "TeamKickMember kickMd5UserId")
      .Post<Res_TeamKickMember>(userId, kickMd5UserId);
}

// The result is a list of short TeamBaseInfo records, without members or leader.
Pending<Res_TeamQuery> TeamQuery(const Text& userId) {
  return Call("Req_TeamQuery", "v2/queryTeam").NeedsText(userId, "TeamQuery userId").Post<Res_TeamQuery>(userId);
}

// No user is named; the platform from the settings goes before the team id. This is the reply that
// also fills adminList, which stays unset when the list is empty.
Pending<Res_TeamQueryInfo> TeamQueryInfo(const Text& teamId) {
  return Call("Req_TeamQueryInfo", "v3/queryTeamInfo")
      .NeedsText(teamId, "TeamQueryInfo teamId")
      .Post<Res_TeamQueryInfo>(Settings().platformId, teamId);
}

Pending<Res_TeamSearch> TeamSearch(const Text& searchName) {
  return Call("Req_TeamSearch", "v2/searchTeam")
      .NeedsText(searchName, "TeamSearch searchName")
      .Post<Res_TeamSearch>(Settings().platformId, searchName);
}

// The reply carries an admin list, which is unset when no data came with the code. TeamRemoveAdmin
// answers in the same form.
Pending<Res_TeamAddAdmin> TeamAddAdmin(const Text& userId, const Text& selectedMd5UserId) {
  return Call("Req_TeamAddAdmin", "v1/addTeamAdmin")
      .NeedsText(userId, "TeamAddAdmin userId")
      .NeedsText(selectedMd5UserId, "TeamAddAdmin selectedMd5UserId")
      .Post<Res_TeamAddAdmin>(userId, selectedMd5UserId);
}

Pending<Res_TeamRemoveAdmin> TeamRemoveAdmin(const Text& userId, const Text& selectedMd5UserId) {
  return Call("Req_TeamRemoveAdmin", "v1/removeTeamAdmin")
      .NeedsText(userId, "TeamRemoveAdmin userId")
      .NeedsText(selectedMd5UserId, "TeamRemoveAdmin selectedMd5UserId")
      .Post<Res_TeamRemoveAdmin>(userId, selectedMd5UserId);
}

Pending<Res_QueryUserTeamData> QueryUserTeamData(const Text& userId) {
  return Call("Req_QueryUserTeamData", "v1/queryUserTeamData").Post<Res_QueryUserTeamData>(userId);
}

}  // namespace HaldorSdk
