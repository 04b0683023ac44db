#include "game/core/offer.h"
#include "game/levelflow/pause_view.h"
#include "game/levelflow/quit_level_view.h"
#include "game/levelflow/show_fly_view.h"

void OfferLevelFlow() {
  OfferView<Orvane_UIPauseView>(dz_Pause, "Orvane_UIPauseView");
  OfferView<Orvane_UIQuitLevelView, Orvane_UIQuitLevelViewCtrl>(dz_QuitLevel, "Orvane_UIQuitLevelView");
  OfferView<Orvane_UIShowFlyView>(dz_ShowFly, "Orvane_UIShowFlyView");
  OfferWidget<Orvane_UIFlyElementWidget>("Orvane_UIFlyElementWidget");
}
