/*
 * Registers the testers' two views, each with its id and controller, and the two widgets that
 * serve as rows in the panel's lists.
 */
#include "game/tools/tester/offer.h"

#include "game/core/offer.h"
#include "game/tools/tester/frame_rate_view.h"
#include "game/tools/tester/panel_view.h"

void OfferTesterPanel() {
  OfferView<Orvane_UIDebugView, Orvane_UIDebugViewCtrl>(dz_Debug, "Orvane_UIDebugView");
  OfferView<Orvane_UIDebugInfoView, Orvane_UIDebugInfoViewCtrl>(dz_DebugInfo, "Orvane_UIDebugInfoView");
  OfferWidget<Orvane_UIDebugServerPopNode>("Orvane_UIDebugServerPopNode");
  OfferWidget<Orvane_UIOnlineParamNodeWidget>("Orvane_UIOnlineParamNodeWidget");
}
