/*
 * Shows the lives and the time to the next one, and offers a refill for coins, a video or lives
 * from the team, with a strip of paid cards below. OnInit wires the buttons and makes the strip
 * once, OnShow decides afresh what is on offer and how tall the panel is, and OnUpdate keeps only
 * the strip and the lives current. Closing by the player, a refill, a finished video and the
 * change to the free lives go through CloseAndReturn, which brings back the view kept by
 * SetReturnView.
 */
#include "game/shop/buy_lives_view.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/task_runner.h"
#include "game/platform/video_entries.h"
#include "game/shop/gift_packages.h"
#include "game/shop/pay_life_card.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"
#include "game/widgets/side_by_side.h"

namespace {

constexpr float kHigh = 771.19f, kLow = 600;  // with something for free, and without
constexpr float kCardGap = 30;

}  // namespace

void Orvane_UIBuyLivesView::OnInit() {
  PopupView::OnInit();
  bg_close_go().button().OnClick = {};  // one tap too many must not cost the way back
  OnTap(main_rect_close_btn(), [this] { CloseAndReturn(); });
  OnTap(main_rect_buy_btn(), [this] { BuyLivesWithCoins(); });
  main_rect_buy_btn_price_txt().text().SetText(std::to_string(RefillPrice));
  OnTap(main_rect_free_btn(), [] { PlatformMgr::PlayRewardedVideo(bpj_add_life); });
  OnTap(main_rect_free_life_btn(), [this] { RunTask(SwitchToFreeLives()); });

  // Made as a child of the panel, so it moves along when MakeRoom shifts it. The other methods use
  // card_ unchecked, so it has to exist before any of them runs.
  card_ = MakeWidget<Orvane_UIHorizonScrollWidget>(m_UI_HORIZON_SCROLL_WIDGET, main_rect());
  card_->Init(*GetRect());
  card_->GetRect()->SetAnchoredPosition({0, -kCardGap});
}

void Orvane_UIBuyLivesView::SetReturnView(UIViewId view, Args args) {
  return_view_ = view;
  return_args_ = std::move(args);
}

// With dz_None as the view to return to, the popup just closes.
void Orvane_UIBuyLivesView::CloseAndReturn() {
  UIMgr::GetInstance().CloseView(dz_BuyLives);
  if (return_view_ != dz_None) UIMgr::GetInstance().OpenView(return_view_, return_args_);
}

// --- Shown -----------------------------------------------------------------------------------------------------------

void Orvane_UIBuyLivesView::Refresh() {
  PopupView::Refresh();
  PlaceSideBySide({main_rect_buy_btn_buy_txt(), main_rect_buy_btn_coin_rect(), main_rect_buy_btn_price_txt()}, 10);
  card_->LocalizeItems();
}

// Lives from the team go before the video: with two gifts waiting and a video ready only the
// team's button is shown. With neither, both are hidden and the panel shrinks to kLow.
void Orvane_UIBuyLivesView::OnShow() {
  PlatformMgr::ShowVideoEntry(bpj_add_life);
  bool video = PlatformMgr::HasVideoEntry(bpj_add_life);
  int gifts = Orvane_BackendMgr::Instance().GetMailCount(HaldorDefine::EmailType::TeamGiveLife);
  main_rect_free_life_btn_hint_free_life_hint_txt().text().SetText(std::to_string(gifts));
  main_rect_free_life_btn()->SetActive(gifts > 0);
  main_rect_free_btn()->SetActive(gifts <= 0 && video);
  main_rect().rect().SetHeight(gifts > 0 || video ? kHigh : kLow);
  RefreshLives();
  if (video) PlatformMgr::TrackVideoButton(bpj_add_life);
  ShowCard();
}

// No time left to wait for counts as full, and the countdown text is then left as it was, since it
// is hidden.
void Orvane_UIBuyLivesView::RefreshLives() {
  float next = Orvane_ItemMgr::GetInstance().GetLifeRecoverTime();
  main_rect_life_rect_time_txt()->SetActive(next > 0);
  main_rect_life_rect_full_txt()->SetActive(next <= 0);
  if (next > 0) main_rect_life_rect_time_txt().text().SetText(CommonUtil::FormatMinutesSeconds(next));
  main_rect_life_rect_life_life_txt().text().SetText(std::to_string(ResourceMgr::GetCount(fr_Life)));
}

void Orvane_UIBuyLivesView::OnUpdate() {
  // The strip is ticked on each update, the lives only when look_ is due, every 0.1.
  card_->TickAutoAdvance();
  if (!look_.Due()) return;
  RefreshLives();
}

void Orvane_UIBuyLivesView::ShowCard() {
  std::vector<IHorizonScrollItem*> cards;
  if (Orvane_UIPayLifeScrollNode::OnOffer()) {
    cards.push_back(MakeWidget<Orvane_UIPayLifeScrollNode>(m_UI_PAY_LIFE_SCROLL_NODE, main_rect()));
  }
  card_->GetObject().SetActive(!cards.empty());
  card_->SetItems(cards);
  // Comes last, because it reads whether the strip is active and how high it is.
  MakeRoom();
}

void Orvane_UIBuyLivesView::MakeRoom() {
  bool shown = card_->GetObject().ActiveSelf();
  // Raises the panel by half of what hangs below it, less 50: a strip 300 high gives (300 + 30) /
  // 2 - 50 = 115. Without a strip the panel goes back to 0.
  main_rect().rect().SetAnchoredPosition({0, shown ? (card_->GetRect()->Height() + kCardGap) / 2 - 50 : 0});
}

// --- More lives ------------------------------------------------------------------------------------------------------

void Orvane_UIBuyLivesView::BuyLivesWithCoins() {
  // The price is the same however many are missing, and with full lives nothing is charged.
  int missing = CommonUtil::GetMaxLives() - ResourceMgr::GetCount(fr_Life);
  if (missing <= 0) return;
  // Lives are added only once the coins are taken. If that fails, the shop opens at its lives
  // section instead, and CloseAndReturn is not called.
  if (ResourceMgr::AddResource(fr_Coin, -RefillPrice, NameOf(bk_buyLife), fq_AddLife)) {
    ResourceMgr::AddResource(fr_Life, missing, NameOf(bi_coin), fq_AddLife);
    CloseAndReturn();
    return;
  }
  UIMgr::GetInstance().OpenView(dz_Shop, {fo_AddLife});
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_live);
}

void Orvane_UIBuyLivesView::OnVideoOver(const Args& args) {
  auto place = args.Enum(0, bpj_None);
  // No lives are added here, this only leaves the popup. The cards hear of each video, whatever
  // its place.
  if (place == bpj_add_life) CloseAndReturn();
  card_->NotifyVideoOver(place);
}

engine::Task Orvane_UIBuyLivesView::SwitchToFreeLives() {
  // Held until the task ends, so it spans the gap between this popup closing and the free lives
  // opening.
  KeptBackground background;
  CloseAndReturn();
  co_await CommonUtil::WaitViewClosed(dz_BuyLives);
  UIMgr::GetInstance().OpenView(dz_FreeLives);
}

void Orvane_UIBuyLivesView::OnPaySuccess(const Args& args) { card_->NotifyPaySuccess(args.Enum(0, fp_None)); }

void Orvane_UIBuyLivesView::OnCardsEmpty(const Args& args) {
  const auto* empty = args.Record<Orvane_UIHorizonScrollWidget*>(0);
  // The event may come from another strip, so only the one that is this view's own counts.
  if (!empty || *empty != card_) return;
  card_->GetObject().SetActive(false);
  MakeRoom();
}
