/*
 * Puts the sign-in week on offer: its view with the controller under dz_Sign, and the day, award
 * and home widgets under their names.
 */
#include "game/core/offer.h"
#include "game/events/sign_in/sign_entry.h"
#include "game/events/sign_in/sign_in_view.h"

void OfferSignIn() {
  OfferView<Orvane_UISignView, Orvane_UISignViewCtrl>(dz_Sign, "Orvane_UISignView");
  OfferWidget<Orvane_UISignNodeWidget>("Orvane_UISignNodeWidget");
  OfferWidget<Orvane_UISignNodeSevenWidget>("Orvane_UISignNodeSevenWidget");
  OfferWidget<Orvane_UISignAwardWidget>("Orvane_UISignAwardWidget");
  OfferWidget<SignEntry>("SignEntry");
}
