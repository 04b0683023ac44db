#include "game/core/offer.h"
#include "game/mainscreen/main_page.h"

void OfferShop() { OfferWidget<PlainPage>("Orvane_UIMainShopPageWidget"); }
