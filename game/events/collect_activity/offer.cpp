/*
 * Registers the key hunt's three popups under their view ids and its four widgets under their
 * class names, so that they can be made by id or name; a popup has to be offered here before it
 * can be opened.
 */
#include "game/core/offer.h"

#include "game/events/collect_activity/collect_claim_view.h"
#include "game/events/collect_activity/collect_strip.h"
#include "game/events/collect_activity/collect_views.h"

void OfferCollectActivity() {
  OfferView<Orvane_UICollectActivityView>(dz_CollectActivity, "Orvane_UICollectActivityView");
  // This popup and the claim popup name a controller of their own, while the stages popup takes
  // the default one.
  OfferView<Orvane_CollectActivityInfoView, ReturningPopupCtrl<Orvane_CollectActivityInfoView>>(
      dz_CollectActivityInfo, "Orvane_CollectActivityInfoView");
  OfferView<Orvane_UICollectActivityClaimView, Orvane_UICollectActivityClaimViewCtrl>(
      dz_CollectActivityClaim, "Orvane_UICollectActivityClaimView");
  OfferWidget<Orvane_UICollectActivityNode>("Orvane_UICollectActivityNode");
  OfferWidget<Orvane_UICollectActivityAward>("Orvane_UICollectActivityAward");
  OfferWidget<Orvane_CollectActivityItem>("Orvane_CollectActivityItem");
  OfferWidget<CollectStrip>("CollectStrip");
}
