#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferPiggyBank() { OfferWidget<PlainEntry>("PiggyBankEntry"); }

void StartPiggyBankIfIdle(Pops&) {}
void AddOpsPops(Pops&) {}
