/*
 * Calls the offer functions of four folders, declared right here, in turn.
 */
#include "game/start/views.h"

void OfferLevelFlow();
void OfferMainScreen();
void OfferMatch();
void OfferPlatform();

void OfferViews() {
  OfferLevelFlow();
  OfferMainScreen();
  OfferMatch();
  OfferPlatform();
}
