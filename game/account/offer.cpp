/*
 * Ties the ids of the account pop-ups to the classes that draw them, all in one call of
 * OfferAccount(). Each view comes with its class name as a string, and some also with a
 * controller, which passes on opening arguments or events. Widgets have no id and go by name
 * alone.
 */
#include "game/core/offer.h"
#include "game/account/change_name_view.h"
#include "game/account/language_view.h"
#include "game/account/privacy_view.h"
#include "game/account/quit_view.h"
#include "game/account/rate_views.h"
#include "game/account/select_portrait_view.h"
#include "game/account/settings.h"
#include "game/account/social_view.h"
#include "game/account/update_view.h"
#include "game/core/text_effects.h"

void OfferAccount() {
  OfferView<Orvane_UISettingView, Orvane_UISettingViewCtrl>(dz_Setting, "Orvane_UISettingView");
  OfferView<Orvane_UIChangeNameView, Orvane_UIChangeNameViewCtrl>(dz_ChangeName, "Orvane_UIChangeNameView");
  OfferView<Orvane_UISelectPortraitView, Orvane_UISelectPortraitViewCtrl>(dz_SelectPortrait,
                                                                          "Orvane_UISelectPortraitView");
  // The controller hands the two login flags to the view when it opens.
  OfferView<Orvane_UIFbView, Orvane_UIFbViewCtrl>(dz_Fb, "Orvane_UIFbView");
  OfferView<Orvane_UIFbFailedView>(dz_FbFailed, "Orvane_UIFbFailedView");
  OfferView<Orvane_UIRateView>(dz_Rate, "Orvane_UIRateView");
  OfferView<Orvane_UIRateSimpleView>(dz_RateSimple, "Orvane_UIRateSimpleView");
  // Without its controller, the publisher's item would not reach the view's Item.
  OfferView<Orvane_UIRateInGameView, Orvane_UIRateInGameViewCtrl>(dz_RateInGame, "Orvane_UIRateInGameView");
  OfferView<Orvane_UIUpdateView, Orvane_UIUpdateViewCtrl>(dz_Update, "Orvane_UIUpdateView");
  OfferView<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  OfferView<Orvane_UIPrivacyPolocyView>(dz_PrivacyPolocy, "Orvane_UIPrivacyPolocyView");
  OfferView<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");
  OfferWidget<Orvane_UIMainSettingPageWidget>("Orvane_UIMainSettingPageWidget");
  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
  // PlayerBlock uses this part for the name while the gold privilege is active.
  OfferWidget<Orvane_GoldName>("Orvane_GoldName");
}
