#include "game/core/offer.h"
#include "game/mainscreen/common_badges.h"
#include "game/mainscreen/common_pop.h"
#include "game/mainscreen/horizon_scroll.h"
#include "game/mainscreen/prop_widgets.h"
#include "game/mainscreen/show_coin.h"
#include "game/mainscreen/top_widget.h"

void OfferMainScreen() {
  OfferWidget<Orvane_UICommonPop>("Orvane_UICommonPop");
  OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget");
  OfferWidget<Orvane_UIPropWidget>("Orvane_UIPropWidget");
  OfferWidget<Orvane_UICommonCoinGroup>("Orvane_UICommonCoinGroup");
  OfferWidget<Orvane_UIWheeAwardNode>("Orvane_UIWheeAwardNode");
  OfferWidget<Orvane_UIPrePropNode>("Orvane_UIPrePropNode");
  OfferWidget<Orvane_UIPortraitNode>("Orvane_UIPortraitNode");
  OfferWidget<Orvane_UITopWidget>("Orvane_UITopWidget");
  OfferWidget<Orvane_UICommonShowCoin>("Orvane_UICommonShowCoin");
  OfferWidget<Orvane_UIShowCoinNode>("Orvane_UIShowCoinNode");
  OfferWidget<Orvane_UIShowCoinTxtNode>("Orvane_UIShowCoinTxtNode");
  OfferWidget<Orvane_UICommonCrownLvWidget>("Orvane_UICommonCrownLvWidget");
  OfferWidget<Orvane_UICommonCupRaceMultiperNode>("Orvane_UICommonCupRaceMultiperNode");
  OfferWidget<Orvane_UICommonCupRaceMultiperWidget>("Orvane_UICommonCupRaceMultiperWidget");
  OfferWidget<Orvane_UICommonShakeLockWidget>("Orvane_UICommonShakeLockWidget");
  OfferWidget<Orvane_UIHorizonScrollWidget>("Orvane_UIHorizonScrollWidget");
  OfferWidget<Orvane_UIHorizonScrollSelectNode>("Orvane_UIHorizonScrollSelectNode");
}
