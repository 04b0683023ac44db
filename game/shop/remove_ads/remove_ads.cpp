/*
 * Leads players who see ads to the season pass, from a pop-up, a home entry and a card in a
 * scroll. IsOnOffer is the shared condition for all of them, and each way in except the view
 * itself adds an unlock check. The buttons do not buy anything: they open dz_BuyPass, where the
 * purchase is made.
 */
#include "game/shop/remove_ads/remove_ads.h"

#include "game/core/prefs_store.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/mainscreen/home/pops.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "game/widgets/joining.h"

namespace {

bool IsOnOffer() {
  // Either sign is enough: a banner is available, or at least one interstitial has been counted in
  // the prefs. Without both, there are no ads to be rid of and nothing is offered.
  const bool seen = PlatformMgr::BannerAvailable || PrefsStore::GetInt(cv_Z4K9TotalInterstitialTimes) > 0;
  return seen && Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer();
}

}  // namespace

void Orvane_UIRemoveAdsView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_pass_btn(), [] { OpenNext(dz_RemoveAds, dz_BuyPass, {fo_Main}); });
}

bool Orvane_UIRemoveAdsView::OnOffer() const { return IsOnOffer(); }

UIViewId NoAdsEntry::View() const {
  return CommonUtil::IsUnlocked("pop_remove_ads") && IsOnOffer() ? dz_RemoveAds : dz_None;
}

// After the first full-screen ad of a run, and then after every ten.
void AddRemoveAdsPop(Pops& pops) {
  if (!CommonUtil::IsUnlocked("pop_remove_ads") || !IsOnOffer()) return;
  if (!GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"enable_pop_endless_treasure"}).GetBool()) return;
  // The threshold is 1 until the offer has been shown, then 10. After the reset below, counts 1 to
  // 9 queue nothing and 10 does.
  if (ResourceMgr::interstitialsSinceOffer < (ResourceMgr::removeAdsOfferShown ? 10 : 1)) return;
  // The flag and the counter change in the callback, not here, so queueing the pop does not yet
  // use up the offer.
  pops.push_back(Pop(dz_RemoveAds, {dz_BuyPass, dz_Awards}, {}, [] {
    ResourceMgr::removeAdsOfferShown = true;
    ResourceMgr::interstitialsSinceOffer = 0;
  }));
}

// --- Below a won level -----------------------------------------------------------------------------------------------

void AddNoAdsCard(std::vector<IHorizonScrollItem*>& cards, engine::Object* place) {
  // The card has an unlock key of its own, so it can appear at another point than the home entry
  // and the pop, which share one.
  if (!CommonUtil::IsUnlocked("banner_revive") || !IsOnOffer()) return;
  cards.push_back(MakeWidget<Orvane_UIRemoveAdsScrollNode>(m_UI_REMOVE_ADS_SCROLL_NODE, place));
}

void Orvane_UIRemoveAdsScrollNode::Bind(Orvane_UIHorizonScrollWidget& scroll) {
  scroll_ = &scroll;
  OnTap(pass_btn(), [] { UIMgr::GetInstance().OpenView(dz_BuyPass, {fo_BottomBanner}); });
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_success);
}

void Orvane_UIRemoveAdsScrollNode::OnScrollPaySuccess(ProductId product) {
  // The card waits for the season pass, since that is what its button leads to. Other purchases
  // leave it in place.
  if (product == fp_SeasonPass) scroll_->RemoveItem(this);
}
