/*
 * Works out the number on the team tab from the team's messages, the mail count and the wait
 * between requests.
 */
#include "game/teams/team_hints.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/teams/team_board/board_rules.h"

int CountTeamHints() {
  using HaldorDefine::TeamMsg;
  auto& backend = Orvane_BackendMgr::Instance();
  if (backend.TeamId().empty()) return 0;
  const std::vector<TeamMsg>& board = backend.GetTeamMsgList();
  auto asked = std::count_if(board.begin(), board.end(), [](const TeamMsg& message) {
    return message.MsgType == HaldorDefine::TeamMsgType::Help && !message.HasHelped && !message.IsMe;
  });
  // The bool adds 0 or 1: three open requests and a wait that is over give 4, but 3 if the mails
  // have reached kMostMails.
  const bool may_ask = BoardRules::SecondsToNextRequest() <= 0 &&
                       backend.GetMailCount(HaldorDefine::EmailType::TeamGiveLife) < BoardRules::kMostMails;
  return static_cast<int>(asked) + may_ask;
}
