/*
 * Ties the ids of the account's views, from settings and portrait to rating and update, to the
 * classes that make them, and offers two widgets besides. The text beside each class is an
 * ordinary string, so renaming a class does not rename what it is offered as.
 */
#include "game/core/offer.h"
#include "game/core/text_effects.h"
#include "game/platform/account/change_name_view.h"
#include "game/platform/account/rate_views.h"
#include "game/platform/account/select_portrait_view.h"
#include "game/platform/account/settings.h"
#include "game/platform/account/social_view.h"
#include "game/platform/account/update_view.h"

void OfferAccount() {
  OfferView<Orvane_UISettingView, Orvane_UISettingViewCtrl>(dz_Setting, "Orvane_UISettingView");
  OfferView<Orvane_UIChangeNameView, Orvane_UIChangeNameViewCtrl>(dz_ChangeName, "Orvane_UIChangeNameView");
  OfferView<Orvane_UISelectPortraitView, Orvane_UISelectPortraitViewCtrl>(dz_SelectPortrait,
                                                                          "Orvane_UISelectPortraitView");
  OfferView<Orvane_UIFbView, Orvane_UIFbViewCtrl>(dz_Fb, "Orvane_UIFbView");
  // Unlike the view above, this one names no controller of its own.
  OfferView<Orvane_UIFbFailedView>(dz_FbFailed, "Orvane_UIFbFailedView");
  OfferView<Orvane_UIRateView>(dz_Rate, "Orvane_UIRateView");
  OfferView<Orvane_UIRateSimpleView>(dz_RateSimple, "Orvane_UIRateSimpleView");
  OfferView<Orvane_UIRateInGameView, Orvane_UIRateInGameViewCtrl>(dz_RateInGame, "Orvane_UIRateInGameView");
  OfferView<Orvane_UIUpdateView, Orvane_UIUpdateViewCtrl>(dz_Update, "Orvane_UIUpdateView");
  // Widgets have no view id: the name is all they are offered under.
  OfferWidget<Orvane_UIMainSettingPageWidget>("Orvane_UIMainSettingPageWidget");
  OfferWidget<Orvane_GoldName>("Orvane_GoldName");
}
