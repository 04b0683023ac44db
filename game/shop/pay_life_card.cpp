/*
 * Sells packs of endless lives with coins, and shows one of them as a card in a scroll.
 * SellLifePacks tells the store what each product brings and also grants the life for a watched
 * video. Attached picks the product, Bind puts it on the button, and OnScrollPaySuccess shows the
 * goods and takes the card away.
 */
#include "game/shop/pay_life_card.h"

#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/store.h"
#include "game/shop/gift_packages.h"
#include "game/shop/offer_popup.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"

namespace {

std::vector<Orvane_PropConfig> Goods(ProductId product) {
  // The order matters: Attached reads entry 0 as the endless lives and entry 1 as the coins. 3 *
  // 3600 is 10800, three hours in seconds.
  return {{fr_InfinityLife, 3 * 3600}, {fr_Coin, product == fp_PayLife2 ? 1500 : 1000}};
}

}  // namespace

void SellLifePacks() {
  for (ProductId product : {fp_PayLife, fp_PayLife2}) {
    PlatformMgr::Sell(product, {[product](PayScene) -> PlatformMgr::Sale {
                        return {Goods(product), bi_bottomBannerLifeRewards, fq_BottomBannerLife};
                      }});
  }
  // The answer to a video may come when its view has gone.
  static int owner;
  // The address of a static serves as the owner, so it stays valid for the whole run, whichever
  // view is open.
  ZEventSystem::Register(bw_OnVideoAdOver, &owner, [](const Args& args) {
    if (args.Enum(0, bpj_None) != bpj_add_life) return;
    ResourceMgr::AddResource(fr_Life, 1, NameOf(bi_video), fq_VideoAddLife);
  });
}

bool Orvane_UIPayLifeScrollNode::OnOffer() {
  const DateTime bought = PrefsStore::GetTime(cv_Z4K9PayLifeTime), now = TimeUtil::GetLocalNow();
  // Bought at 12:00, the card is hidden until 15:00. The second test covers a clock that was set
  // back: at 11:00 the card shows again, instead of waiting until the clock catches up.
  return CommonUtil::IsUnlocked("banner_life") && (now >= bought + std::chrono::hours(3) || now < bought);
}

void Orvane_UIPayLifeScrollNode::Attached() {
  Orvane_UIPayLifeScrollNodeBinding::Attached();
  // Chosen once and kept, so the texts, the button and the check in OnScrollPaySuccess agree on
  // one product even when the purchase itself raises the total paid.
  product_ = PrefsStore::GetFloat(cv_Z4K9TotalPay) > 0 ? fp_PayLife2 : fp_PayLife;
  std::vector<Orvane_PropConfig> goods = Goods(product_);
  infinity_life_rect_infinity_life_txt().text().SetText(goods[0].GetCountText());
  coin_rect_coin_txt().text().SetText("+" + goods[1].GetCountText());
  pay_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(product_));
}

void Orvane_UIPayLifeScrollNode::Bind(Orvane_UIHorizonScrollWidget& scroll) {
  scroll_ = &scroll;
  SellBy(pay_btn(), product_, fo_AddLife);
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_life);
}

void Orvane_UIPayLifeScrollNode::OnScrollPaySuccess(ProductId product) {
  if (product != product_) return;
  ShowBoughtGoods();
  scroll_->RemoveItem(this);
}
