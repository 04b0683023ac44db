/*
 * Registers the views and widgets of a running level under the names by which they are asked for.
 * It keeps no state of its own: one function hands each type to the shared offer templates.
 */
#include "game/core/offer.h"
#include "game/match/claim_prop_view.h"
#include "game/match/crown_level_view.h"
#include "game/match/game_view.h"
#include "game/match/guide_entity_view.h"
#include "game/match/guide_goal_view.h"
#include "game/match/guide_pre_prop_view.h"
#include "game/match/guide_prop_view.h"
#include "game/match/guide_view.h"
#include "game/match/guide_widgets.h"
#include "game/match/hud_nodes.h"

void OfferMatch() {
  // A view goes in with its controller and an id. The string repeats the class name letter for
  // letter, so renaming a class means changing both.
  OfferView<Orvane_UIGameView, Orvane_UIGameViewCtrl>(dz_Game, "Orvane_UIGameView");
  OfferView<Orvane_UIGuideEntityView, Orvane_UIGuideEntityViewCtrl>(dz_GuideEntity, "Orvane_UIGuideEntityView");
  OfferView<Orvane_UIGuideGoalView, Orvane_UIGuideGoalViewCtrl>(dz_GuideGoal, "Orvane_UIGuideGoalView");
  OfferView<Orvane_UIGuidePropView, Orvane_UIGuidePropViewCtrl>(dz_GuideProp, "Orvane_UIGuidePropView");
  OfferView<Orvane_UIGuidePrePropView, Orvane_UIGuidePrePropViewCtrl>(dz_GuidePreProp, "Orvane_UIGuidePrePropView");
  OfferView<Orvane_UIGameClaimPropView, Orvane_UIGameClaimPropViewCtrl>(dz_GameClaimProp, "Orvane_UIGameClaimPropView");
  OfferView<Orvane_UIGuideView, Orvane_UIGuideViewCtrl>(dz_Guide, "Orvane_UIGuideView");
  OfferView<Orvane_UICrownLvView, Orvane_UICrownLvViewCtrl>(dz_CrownLv, "Orvane_UICrownLvView");
  // Widgets have neither id nor controller, so the name alone tells them apart, and two rows must
  // not share one.
  OfferWidget<Orvane_UIGameGoalNode>("Orvane_UIGameGoalNode");
  OfferWidget<Orvane_UIGamePropNode>("Orvane_UIGamePropNode");
  OfferWidget<Orvane_UIGameCollectNode>("Orvane_UIGameCollectNode");
  OfferWidget<Orvane_UIGameCollectEntity>("Orvane_UIGameCollectEntity");
  OfferWidget<Orvane_UIGameShowUndoWidget>("Orvane_UIGameShowUndoWidget");
  OfferWidget<Orvane_UIGameClaimPropNode>("Orvane_UIGameClaimPropNode");
  OfferWidget<Orvane_UIGuideArrow>("Orvane_UIGuideArrow");
  OfferWidget<Orvane_UIGuideHand>("Orvane_UIGuideHand");
  OfferWidget<Orvane_UIGuideTextWidget>("Orvane_UIGuideTextWidget");
}
