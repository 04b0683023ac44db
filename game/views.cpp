/*
 * Makes the views of a match, its guides, pausing, quitting, language and flying elements known to
 * the view manager, and a set of widgets known to the templates. A view goes to UIMgr under its
 * dz_ id together with its name as a string, and with a controller type where one is given. A
 * widget has no id, only a name and a factory that builds a fresh object when it is called. The
 * strings repeat the class names, but the compiler does not compare them.
 */
#include "game/views.h"

#include "engine/ui/templates.h"
#include "game/core/ui_mgr.h"
#include "game/levelflow/pause_view.h"
#include "game/levelflow/quit_level_view.h"
#include "game/levelflow/show_fly_view.h"
#include "game/mainscreen/prop_widgets.h"
#include "game/match/claim_prop_view.h"
#include "game/match/game_view.h"
#include "game/match/guide_entity_view.h"
#include "game/match/guide_goal_view.h"
#include "game/match/guide_pre_prop_view.h"
#include "game/match/guide_prop_view.h"
#include "game/match/guide_view.h"
#include "game/platform/language_view.h"
#include "game/platform/quit_view.h"

namespace {

// The factory captures nothing and hands over a new T at each call, so T must be constructible
// without arguments and the caller owns the result.
template <class T>
void OfferWidget(const char* name) {
  engine::templates::OfferClass(name, [] { return std::make_unique<T>(); });
}

}  // namespace

void OfferViews() {
  UIMgr::Offer<Orvane_UIGameView, Orvane_UIGameViewCtrl>(dz_Game, "Orvane_UIGameView");
  // No controller type is named here, so what happens on opening is left to what Offer does for a
  // view alone.
  UIMgr::Offer<Orvane_UIPauseView>(dz_Pause, "Orvane_UIPauseView");
  UIMgr::Offer<Orvane_UIQuitLevelView, Orvane_UIQuitLevelViewCtrl>(dz_QuitLevel, "Orvane_UIQuitLevelView");
  UIMgr::Offer<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  UIMgr::Offer<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");
  UIMgr::Offer<Orvane_UIGuideEntityView, Orvane_UIGuideEntityViewCtrl>(dz_GuideEntity, "Orvane_UIGuideEntityView");
  UIMgr::Offer<Orvane_UIGuideGoalView, Orvane_UIGuideGoalViewCtrl>(dz_GuideGoal, "Orvane_UIGuideGoalView");
  UIMgr::Offer<Orvane_UIGuidePropView, Orvane_UIGuidePropViewCtrl>(dz_GuideProp, "Orvane_UIGuidePropView");
  UIMgr::Offer<Orvane_UIGuidePrePropView, Orvane_UIGuidePrePropViewCtrl>(dz_GuidePreProp, "Orvane_UIGuidePrePropView");
  UIMgr::Offer<Orvane_UIGameClaimPropView, Orvane_UIGameClaimPropViewCtrl>(dz_GameClaimProp,
                                                                           "Orvane_UIGameClaimPropView");
  UIMgr::Offer<Orvane_UIShowFlyView>(dz_ShowFly, "Orvane_UIShowFlyView");
  UIMgr::Offer<Orvane_UIGuideView, Orvane_UIGuideViewCtrl>(dz_Guide, "Orvane_UIGuideView");

  // From here on the name is the only key: renaming a class means looking at its string too.
  OfferWidget<Orvane_UIFlyElementWidget>("Orvane_UIFlyElementWidget");
  OfferWidget<Orvane_UIGameGoalNode>("Orvane_UIGameGoalNode");
  OfferWidget<Orvane_UIGamePropNode>("Orvane_UIGamePropNode");
  OfferWidget<Orvane_UIGameCollectNode>("Orvane_UIGameCollectNode");
  OfferWidget<Orvane_UIGameCollectEntity>("Orvane_UIGameCollectEntity");
  OfferWidget<Orvane_UIGameShowUndoWidget>("Orvane_UIGameShowUndoWidget");
  OfferWidget<Orvane_UIGameClaimPropNode>("Orvane_UIGameClaimPropNode");
  OfferWidget<Orvane_UIGuideArrow>("Orvane_UIGuideArrow");
  OfferWidget<Orvane_UIGuideHand>("Orvane_UIGuideHand");
  OfferWidget<Orvane_UIGuideTextWidget>("Orvane_UIGuideTextWidget");
  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
  OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget");
}
