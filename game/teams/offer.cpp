#include "game/core/offer.h"
#include "game/mainscreen/home/pops.h"
#include "game/mainscreen/main_page.h"

void OfferTeams() {
  OfferWidget<PlainPage>("RanksPage");
  OfferWidget<PlainPage>("TeamPage");
}

void AddJoinTeamHintPop(Pops&) {}
