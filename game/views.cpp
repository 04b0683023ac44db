#include "game/views.h"

#include "engine/ui/templates.h"
#include "game/core/ui_mgr.h"
#include "game/levelflow/pause_view.h"
#include "game/levelflow/quit_level_view.h"
#include "game/mainscreen/prop_widgets.h"
#include "game/match/claim_prop_view.h"
#include "game/match/game_view.h"
#include "game/platform/language_view.h"
#include "game/platform/quit_view.h"

namespace {

template <class T>
void OfferWidget(const char* name) {
  engine::templates::OfferClass(name, [] { return std::make_unique<T>(); });
}

}  // namespace

void OfferViews() {
  UIMgr::Offer<Orvane_UIGameView, Orvane_UIGameViewCtrl>(dz_Game, "Orvane_UIGameView");
  UIMgr::Offer<Orvane_UIPauseView>(dz_Pause, "Orvane_UIPauseView");
  UIMgr::Offer<Orvane_UIQuitLevelView, Orvane_UIQuitLevelViewCtrl>(dz_QuitLevel, "Orvane_UIQuitLevelView");
  UIMgr::Offer<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  UIMgr::Offer<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");
  UIMgr::Offer<Orvane_UIGameClaimPropView, Orvane_UIGameClaimPropViewCtrl>(dz_GameClaimProp, "Orvane_UIGameClaimPropView");

  OfferWidget<Orvane_UIGameGoalNode>("Orvane_UIGameGoalNode");
  OfferWidget<Orvane_UIGamePropNode>("Orvane_UIGamePropNode");
  OfferWidget<Orvane_UIGameCollectNode>("Orvane_UIGameCollectNode");
  OfferWidget<Orvane_UIGameCollectEntity>("Orvane_UIGameCollectEntity");
  OfferWidget<Orvane_UIGameShowUndoWidget>("Orvane_UIGameShowUndoWidget");
  OfferWidget<Orvane_UIGameClaimPropNode>("Orvane_UIGameClaimPropNode");
  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
  OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget");
}
