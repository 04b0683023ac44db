/*
 * Turns the publisher's item into four packs with their awards, prices and a common end. Start
 * registers the sales and then loads; a purchase and an expired offer load again through the same
 * method, which dispatches its event whether or not an offer came out.
 */
#include "game/shop/choose_gift/choose_gift_mgr.h"

#include "engine/data/words.h"
#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/product_tables.h"
#include "game/platform/store.h"
#include "outside/publisher/publisher.h"

namespace {

const std::string kItem = "ps_singleChoice";

std::vector<Orvane_PropConfig> Read(const publisher::Item& part) {
  std::vector<Orvane_PropConfig> awards;
  for (const auto& [name, count] : part.goods) {
    Orvane_PropConfig award;
    // Rewards that cannot be parsed are dropped, so a part with nothing else comes out empty and
    // closes the offer.
    if (CommonUtil::ParseReward(name, count, &award)) awards.push_back(award);
  }
  return awards;
}

}  // namespace

void Orvane_ChooseGiftMgr::Start() {
  for (size_t i = 0; i < Products.size(); ++i) {
    // Looks the awards up by index at the time of the call, so a reload also changes what is sold.
    PlatformMgr::Sell(Products[i], {[this, i](PayScene) -> PlatformMgr::Sale {
                                      return {awards_[i], bi_singleChoiceRewards, fq_ChooseGift};
                                    },
                                    [this] { LoadChooseGiftOffer(); }, kItem + "/" + std::to_string(i)});
  }
  LoadChooseGiftOffer();
}

void Orvane_ChooseGiftMgr::CheckExpire() {
  if (open_ && TimeUtil::GetUtcNow() >= end_) LoadChooseGiftOffer();
}

// A pack without anything in it is none, and without four there is no offer.
void Orvane_ChooseGiftMgr::LoadChooseGiftOffer() {
  const publisher::Item* item = publisher::FindItem(kItem);
  open_ = item && item->parts.size() >= Products.size();
  // Stops after the first empty pack, whose price is still set. A price that is no number becomes
  // 0.
  for (size_t i = 0; open_ && i < Products.size(); ++i) {
    awards_[i] = Read(item->parts[i]);
    open_ = !awards_[i].empty();
    CommonUtil::SetProductPrice(Products[i], engine::ReadNumber<float>(item->parts[i].price).value_or(0));
  }
  if (open_) end_ = TimeUtil::GetUtcNow() + std::chrono::seconds(publisher::SecondsLeft(kItem));
  ZEventSystem::Dispatch(bw_OnRereshChooseGift);
}

const std::vector<Orvane_PropConfig>& Orvane_ChooseGiftMgr::GetChooseGiftAwards(ProductId product) const {
  // Needs the four products to be consecutive: fp_ChooseGift3 gives index 2. Others make at()
  // throw.
  return awards_.at(static_cast<size_t>(product - fp_ChooseGift1));
}

void Orvane_ChooseGiftMgr::ShowChooseGiftTimeLeft(engine::Text& text) const {
  CommonUtil::ShowCountdown(&text, std::chrono::duration<double>(end_ - TimeUtil::GetUtcNow()).count());
}
