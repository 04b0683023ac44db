#include "game/core/offer.h"
#include "game/mainscreen/home/pops.h"
#include "game/mainscreen/main_page.h"
#include "game/teams/team_badge.h"

void OfferTeams() {
  OfferWidget<PlainPage>("TeamPage");
  OfferWidget<Orvane_UICommonTeamBadge>("Orvane_UICommonTeamBadge");
}

void AddJoinTeamHintPop(Pops&) {}
