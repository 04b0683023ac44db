// Every view and widget that is built, offered to those who open them. Each folder has an offer.cpp with its own.
#pragma once

void OfferViews();
