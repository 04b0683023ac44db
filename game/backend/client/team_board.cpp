/*
 * Sends the requests of the team board. Each function names its request and path, marks the texts
 * it cannot do without, and posts the rest by position, so the order of the arguments to Post is
 * the layout of the request. The reply type given to Post decides how the answer is read.
 */
#include "game/backend/client/team_board.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

// When the reply has isUpdate false, teamMsgList stays empty. That means the board is unchanged,
// not that it has no messages, so look at isUpdate before replacing a list.
Pending<Res_TeamQueryMsg> TeamQueryMsg(const Text& userId, const Text& teamMsgMd5) {
  return Call("Req_TeamQueryMsg", "v3/queryTeamMsg")
      .NeedsText(userId, "TeamQueryMsg userId")
      .Post<Res_TeamQueryMsg>(userId, teamMsgMd5);
}

// A missing param becomes an empty text, because wire::Writer throws on a Text without a value.
Pending<Res_TeamChat> TeamChat(const Text& userId, const Text& content, const Text& param) {
  return Call("Req_TeamChat", "v2/chatInTeam")
      .NeedsText(userId, "TeamChat userId")
      .NeedsText(content, "TeamChat content")
      .Post<Res_TeamChat>(userId, content, param.value_or(""));
}

Pending<Res_TeamApplyHelps> TeamApplyHelps(const Text& userId, int32_t helpLimit, const Text& param) {
  return Call("Req_TeamApplyHelps", "v3/applyHelpInTeam")
      .NeedsText(userId, "TeamApplyHelps userId")
      .Post<Res_TeamApplyHelps>(userId, helpLimit, param.value_or(""));
}

// The reply is a bare code, so unlike the other posts to the board this one brings no new list.
Pending<Res_TeamGivingLife> TeamGivingLife(const Text& userId, const Text& teamMsgId) {
  return Call("Req_TeamGivingLife", "v1/givingLifeInTeam")
      .NeedsText(userId, "TeamGivingLife userId")
      .NeedsText(teamMsgId, "TeamGivingLife teamMsgId")
      .Post<Res_TeamGivingLife>(userId, teamMsgId);
}

Pending<Res_TeamWelfareMsg> TeamSendWelfareMsg(const Text& userId, const Text& userStrategyId, const Text& param) {
  return Call("Req_TeamSendWelfareMsg", "v1/sendTeamWelfareMsg")
      .NeedsText(userId, "TeamSendWelfareMsg userId")
      .NeedsText(userStrategyId, "TeamSendWelfareMsg userStrategyId")
      .Post<Res_TeamWelfareMsg>(userId, userStrategyId, param.value_or(""));
}

Pending<Res_TeamWelfareMsg> TeamReceiveWelfareMsg(const Text& userId, const Text& teamMsgId) {
  return Call("Req_TeamReceiveWelfareMsg", "v1/receiveWelfareTeamMsg")
      .NeedsText(userId, "TeamReceiveWelfareMsg userId")
      .NeedsText(teamMsgId, "TeamReceiveWelfareMsg teamMsgId")
      .Post<Res_TeamWelfareMsg>(userId, teamMsgId);
}

}  // namespace HaldorSdk
