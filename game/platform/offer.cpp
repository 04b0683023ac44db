/*
 * Offers the PublisherSheet widget under the name "PublisherSheet".
 */
#include "game/core/offer.h"
#include "game/platform/publisher_sheet.h"

void OfferPlatform() { OfferWidget<PublisherSheet>("PublisherSheet"); }
