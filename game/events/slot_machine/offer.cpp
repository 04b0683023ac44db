#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferSlotMachine() { OfferWidget<PlainEntry>("SlotEntry"); }

void AddSlotActivityPop(Pops&) {}
void AddSlotStartPop(Pops&) {}
