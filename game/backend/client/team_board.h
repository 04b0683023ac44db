// The message board of a team: chat, requests for lives, gifts. Whoever posts gets the whole board back.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/wire.h"

struct TeamMsg {
  wire::Text id;
  int32_t category = 0;  // Constants::team_msg_category_*
  wire::Text md5SenderId;
  wire::Text senderNickname;
  wire::Text content;      // JSON, by category
  int64_t createTime = 0;  // ms since 1970, UTC

  void Deserialize(auto& r) { r(id, category, md5SenderId, senderNickname, content, createTime); }
};

struct BoardReply {
  int32_t code = 0;
  std::vector<TeamMsg> teamMsgList;
  int64_t serverTime = 0;
  wire::Text md5;  // of the list; sent back with the next query

  void Deserialize(auto& r) { r(serverTime, md5, teamMsgList); }
};
struct Res_TeamChat : BoardReply {};
struct Res_TeamApplyHelps : BoardReply {};
struct Res_TeamWelfareMsg : BoardReply {};

// The list comes only when it differs from the one whose digest was sent.
struct Res_TeamQueryMsg {
  int32_t code = 0;
  std::vector<TeamMsg> teamMsgList;
  int64_t serverTime = 0;
  wire::Text teamMsgMd5;
  bool isUpdate = false;

  void Deserialize(auto& r) {
    r(serverTime, teamMsgMd5, isUpdate);
    if (isUpdate) r(teamMsgList);
  }
};

struct Res_TeamGivingLife {
  int32_t code = 0;
};

namespace HaldorSdk {

// `param` is a JSON text that comes back in the message's content.
engine::Pending<Res_TeamQueryMsg> TeamQueryMsg(const wire::Text& userId, const wire::Text& teamMsgMd5);
engine::Pending<Res_TeamChat> TeamChat(const wire::Text& userId, const wire::Text& content, const wire::Text& param);
engine::Pending<Res_TeamApplyHelps> TeamApplyHelps(const wire::Text& userId, int32_t helpLimit,
                                                   const wire::Text& param);
engine::Pending<Res_TeamGivingLife> TeamGivingLife(const wire::Text& userId, const wire::Text& teamMsgId);
engine::Pending<Res_TeamWelfareMsg> TeamSendWelfareMsg(const wire::Text& userId, const wire::Text& userStrategyId,
                                                       const wire::Text& param);
engine::Pending<Res_TeamWelfareMsg> TeamReceiveWelfareMsg(const wire::Text& userId, const wire::Text& teamMsgId);

}  // namespace HaldorSdk
