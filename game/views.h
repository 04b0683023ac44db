// Every view that is built, offered to the view manager in the registry's order.
#pragma once

void OfferViews();
