/*
 * Hands home's shared offering template the group rank widget and its name.
 */
#include "game/core/offer.h"
#include "game/events/group_rank/group_rank_list.h"

void OfferGroupRank() { OfferWidget<Orvane_UICommonGroupRankWidget>("Orvane_UICommonGroupRankWidget"); }
