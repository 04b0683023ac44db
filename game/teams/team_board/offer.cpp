/*
 * Offers the board, its row classes and the coin award as widgets, each under a string that must
 * match its class name letter for letter.
 */
#include "game/core/offer.h"

#include "game/teams/team_board/team_board.h"

void OfferTeamBoard() {
  OfferWidget<TeamBoard>("TeamBoard");
  OfferWidget<Orvane_UIMainTeamChatNode>("Orvane_UIMainTeamChatNode");
  OfferWidget<Orvane_UIMainTeamHelpNode>("Orvane_UIMainTeamHelpNode");
  OfferWidget<Orvane_UIMainTeamNoticeNode>("Orvane_UIMainTeamNoticeNode");
  OfferWidget<Orvane_UIMainTeamWelfareNode>("Orvane_UIMainTeamWelfareNode");
  OfferWidget<Orvane_UIMainTeamShowCoinAward>("Orvane_UIMainTeamShowCoinAward");
}
