#include "game/core/offer.h"
#include "game/core/init_screen.h"
#include "game/core/localization.h"
#include "game/core/text_effects.h"
#include "game/mainscreen/home/home_page.h"
#include "game/mainscreen/main_view.h"
#include "game/widgets/bubbles.h"
#include "game/widgets/common_badges.h"
#include "game/widgets/common_pop.h"
#include "game/widgets/horizon_scroll.h"
#include "game/widgets/idle_motion.h"
#include "game/widgets/prop_widgets.h"
#include "game/widgets/show_coin.h"
#include "game/widgets/stage_track.h"
#include "game/widgets/top_widget.h"

void OfferMainScreen() {
  OfferView<Orvane_UIMainView, Orvane_UIMainViewCtrl>(dz_Main, "Orvane_UIMainView");
  OfferView<Orvane_UIMainEntryBubbleView, Orvane_UIMainEntryBubbleViewCtrl>(dz_ShowEntryBubble,
                                                                            "Orvane_UIMainEntryBubbleView");
  OfferView<Orvane_UIShowBubbleView, Orvane_UIShowBubbleViewCtrl>(dz_ShowBubble, "Orvane_UIShowBubbleView");
  OfferView<Orvane_UIShowFuncBubbleView, Orvane_UIShowFuncBubbleViewCtrl>(dz_ShowFuncBubble,
                                                                          "Orvane_UIShowFuncBubbleView");
  OfferWidget<Orvane_CoverScreen>("Orvane_CoverScreen");
  OfferWidget<Orvane_IdleMotion>("Orvane_IdleMotion");
  OfferWidget<Orvane_UIShowFuncBubbleNode>("Orvane_UIShowFuncBubbleNode");
  OfferWidget<Orvane_UIMainHomePageWidget>("Orvane_UIMainHomePageWidget");
  OfferWidget<Orvane_UIMainDoubleCollectHint>("Orvane_UIMainDoubleCollectHint");
  OfferWidget<Orvane_UIiDoubleCollectAward>("Orvane_UIiDoubleCollectAward");
  OfferWidget<Orvane_UIMainCircleProWidget>("Orvane_UIMainCircleProWidget");
  OfferWidget<Orvane_UIMainFlyStarWidget>("Orvane_UIMainFlyStarWidget");
  OfferWidget<Orvane_UiMainShowStarWidget>("Orvane_UiMainShowStarWidget");
  OfferWidget<Orvane_UIMainShowEntryCollectWidget>("Orvane_UIMainShowEntryCollectWidget");
  OfferWidget<Orvane_UIMainShowEntryCollectCnt>("Orvane_UIMainShowEntryCollectCnt");
  OfferWidget<Orvane_UICommonPop>("Orvane_UICommonPop");
  OfferWidget<Orvane_EnsureTextSingle>("Orvane_EnsureTextSingle");
  OfferWidget<VertexEffect::CircleOutline>("CircleOutline");
  OfferWidget<VertexEffect::Outline8>("Outline8");
  OfferWidget<VertexEffect::BoxOutline>("BoxOutline");
  OfferWidget<TextPopInEffect>("TextPopInEffect");
  OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget");
  OfferWidget<Orvane_UIPropWidget>("Orvane_UIPropWidget");
  OfferWidget<Orvane_UIIconDescNode>("Orvane_UIIconDescNode");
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
  OfferWidget<Orvane_UICollectActivityBigDot>("Orvane_UICollectActivityBigDot");
  OfferWidget<Orvane_UICollectActivitySmallDot>("Orvane_UICollectActivitySmallDot");
  OfferWidget<Orvane_UIHorizonScrollWidget>("Orvane_UIHorizonScrollWidget");
  OfferWidget<Orvane_UIHorizonScrollSelectNode>("Orvane_UIHorizonScrollSelectNode");
}
