#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferTeamBattle() { OfferWidget<PlainEntry>("TeamBattleEntry"); }

void AddTeamBattleFinishPop(Pops&) {}
void AddTeamBattlePop(Pops&) {}
