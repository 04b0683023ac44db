#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferWinStreak() { OfferWidget<PlainEntry>("WinStreakEntry"); }

void AddWinStreakPop(Pops&) {}
