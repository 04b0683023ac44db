/*
 * Makes the views and widgets of the level flow known to the UI under their ids and names. One
 * call of OfferLevelFlow does it all, and a view can be opened by its id from then on. Behaviour
 * that depends on events or opening arguments sits in the controller that is offered along with a
 * view.
 */
#include "game/core/offer.h"
#include "game/levelflow/awards_view.h"
#include "game/levelflow/background_view.h"
#include "game/levelflow/buy_prop_view.h"
#include "game/levelflow/fail_view.h"
#include "game/levelflow/get_coin_view.h"
#include "game/levelflow/level_videos.h"
#include "game/levelflow/level_view.h"
#include "game/levelflow/pause_view.h"
#include "game/levelflow/prop_ad_view.h"
#include "game/levelflow/quit_level_view.h"
#include "game/levelflow/revive_views.h"
#include "game/levelflow/show_fly_view.h"
#include "game/levelflow/victory_view.h"

void OfferLevelFlow() {
  LevelVideos::Hear();
  OfferView<Orvane_UIAwardsView, Orvane_UIAwardsViewCtrl>(dz_Awards, "Orvane_UIAwardsView");
  // No controller is named here, nor for dz_Pause and dz_ShowFly; the pause view, for one, does
  // all its work in its own OnInit, OnShow and OnClose.
  OfferView<Orvane_UIBackgroundView>(dz_Background, "Orvane_UIBackgroundView");
  OfferView<Orvane_UIBuyPropView, Orvane_UIBuyPropViewCtrl>(dz_BuyProp, "Orvane_UIBuyPropView");
  OfferView<Orvane_UIFailView, Orvane_UIFailViewCtrl>(dz_Fail, "Orvane_UIFailView");
  OfferView<Orvane_UIGetCoinView, Orvane_UIGetCoinViewCtrl>(dz_GetCoin, "Orvane_UIGetCoinView");
  OfferView<Orvane_UILevelView, Orvane_UILevelViewCtrl>(dz_Level, "Orvane_UILevelView");
  OfferView<Orvane_UIPauseView>(dz_Pause, "Orvane_UIPauseView");
  OfferView<Orvane_UIPropAdView, Orvane_UIPropAdViewCtrl>(dz_PropAd, "Orvane_UIPropAdView");
  OfferView<Orvane_UIQuitLevelView, Orvane_UIQuitLevelViewCtrl>(dz_QuitLevel, "Orvane_UIQuitLevelView");
  OfferView<Orvane_UIShowFlyView>(dz_ShowFly, "Orvane_UIShowFlyView");
  // Both revives share one controller template, so each instance hears the same events and passes
  // them to the offer of its own view.
  OfferView<Orvane_UISlotFullView, ReviveViewCtrl<Orvane_UISlotFullView>>(dz_SlotFull, "Orvane_UISlotFullView");
  OfferView<Orvane_UITimeUpView, ReviveViewCtrl<Orvane_UITimeUpView>>(dz_TimeUp, "Orvane_UITimeUpView");
  OfferView<Orvane_UIVictoryView, Orvane_UIVictoryViewCtrl>(dz_Victory, "Orvane_UIVictoryView");
  // Widgets have no view id: they are made inside a view, as often as it needs them, and go by
  // name alone.
  OfferWidget<Orvane_UIFlyElementWidget>("Orvane_UIFlyElementWidget");
  OfferWidget<Orvane_UIGameLoseNode>("Orvane_UIGameLoseNode");
  OfferWidget<Orvane_UIVictoryStarWidget>("Orvane_UIVictoryStarWidget");
}
