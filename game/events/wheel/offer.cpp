/*
 * Offers the wheel screen with its controller, and its home entry.
 */
#include "game/core/offer.h"
#include "game/events/wheel/wheel_entry.h"
#include "game/events/wheel/wheel_view.h"

void OfferWheel() {
  OfferView<Orvane_UIWheelView, Orvane_UIWheelViewCtrl>(dz_Wheel, "Orvane_UIWheelView");
  OfferWidget<WheelEntry>("WheelEntry");
}
