#include "game/teams/team_hints.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

int CountTeamHints() {
  using HaldorDefine::TeamMsg;
  constexpr int kMostMails = 9;
  auto& backend = Orvane_BackendMgr::Instance();
  if (backend.TeamId().empty()) return 0;
  const std::vector<TeamMsg>& board = backend.GetTeamMsgList();
  auto asked = std::count_if(board.begin(), board.end(), [](const TeamMsg& message) {
    return message.MsgType == HaldorDefine::TeamMsgType::Help && !message.HasHelped && !message.IsMe;
  });
  bool may_ask = TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9LastRequestLifeTime) > std::chrono::hours(4) &&
                 backend.GetMailCount(HaldorDefine::EmailType::TeamGiveLife) <= kMostMails;
  return static_cast<int>(asked) + may_ask;
}
