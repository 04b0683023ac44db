/*
 * Shows five cards of coins and a mark on the one whose video comes next. What is drawn follows
 * the manager's stage: ShowStage repaints the cards, texts and mark from it, on refresh and on the
 * manager's event. OnVideoOver plays the coins of the card just paid and, after the fifth, has the
 * view closed once they have landed.
 */
#include "game/events/video_coin/video_coin_view.h"

#include <numeric>

#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/task_runner.h"
#include "game/core/view_flow.h"
#include "game/events/video_coin/video_coin_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"

namespace {

int Stage() { return VideoCoinMgr::GetInstance().Stage(); }

}  // namespace

// With two videos seen, the five cards get ahead as -2, -1, 0, 1 and 2. The present card is tested
// before the last, so the fifth one looks present when its turn comes.
void Orvane_UIVideoCoinNode::Show(int coins, int ahead, bool last) {
  struct Look {
    const char* sprite;
    int outline;
  };
  Look look = ahead < 0    ? Look{"OverSp", 0x1954B8}
              : ahead == 0 ? Look{"CurSp", 0x048004}
              : last       ? Look{"MaxSp", 0x860FB6}
                           : Look{"NormalSp", 0x1954B8};
  bg_img().image().SetSprite(GetObject().Data(look.sprite));
  coin_txt().text().SetText(std::to_string(coins));
  coin_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(look.outline));
  complete_go()->SetActive(ahead < 0);
}

void Orvane_UIVideoCoinView::OnInit() {
  Orvane_UIVideoCoinViewBinding::OnInit();
  mark_ = Orvane_ResMgr::GetInstance()
              .GetPrefab(m_UI_VIDEO_COIN_SELECT_NODE)
              ->MakeOrEnd(main_rect_select_show_rect())
              .GetRect();
  UIElement places[] = {main_rect_pos_1_rect(), main_rect_pos_2_rect(), main_rect_pos_3_rect(), main_rect_pos_4_rect(),
                        main_rect_pos_5_rect()};
  // The order of the places is the order of the stages, since PlaceOf and OnVideoOver pick a card
  // by stage.
  for (size_t i = 0; i < nodes_.size(); ++i) {
    nodes_[i] = MakeWidget<Orvane_UIVideoCoinNode>(m_UI_VIDEO_COIN_NODE, places[i]);
  }
  top_ = MakeWidget<Orvane_UITopWidget>(m_UI_SHOP_TOP_WIDGET, top_rect());
  top_->GetObject().SetSiblingIndex(0);  // the cross lies on it
  top_->ShowCoinsOnly();
  coins_ = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, &GetObject());
  coins_->Init(top_);

  CloseOnTap(top_rect_close_btn(), dz_VideoCoin);
  OnTap(main_rect_ad_btn(), [] { PlatformMgr::PlayRewardedVideo(bpj_video_coin); });
}

void Orvane_UIVideoCoinView::Refresh() {
  Orvane_UIVideoCoinViewBinding::Refresh();
  top_->RefreshTexts();
  ShowStage();
}

void Orvane_UIVideoCoinView::ShowStage() {
  // The ladder must hold an amount for each of the five cards, as it is indexed by card.
  const auto& coins = PlatformMgr::GetLadderCoins();
  int stage = Stage();
  for (size_t i = 0; i < nodes_.size(); ++i) {
    nodes_[i]->Show(coins[i], static_cast<int>(i) - stage, i + 1 == nodes_.size());
  }
  bool more = stage < VideoCoinMgr::kVideos;
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedFormat(&main_rect_desc_txt().text(), "VideoCoinDesc", LocalizationMgr::kDescription,
                           std::accumulate(coins.begin(), coins.end(), 0));
  texts.SetLocalizedFormat(&main_rect_ad_btn_coin_txt().text(), "VideoCoinAward", LocalizationMgr::kTitle,
                           more ? coins[static_cast<size_t>(stage)] : 0);
  // After the fifth video there is no next card: the mark hides, and PlaceOf must not be asked.
  mark_->GetObject().SetActive(more);
  if (more) engine::Move(mark_, PlaceOf(stage), 0.3).SetEase(engine::Ease::kInOutSine);
}

// A card hangs in a place of its own, so it is the parent's position that tells the cards apart.
// The stage must be below 5.
glm::vec2 Orvane_UIVideoCoinView::PlaceOf(int stage) const {
  return nodes_[static_cast<size_t>(stage)]->GetObject().Parent()->GetRect()->AnchoredPosition();
}

void Orvane_UIVideoCoinView::OnShow() {
  if (Stage() < VideoCoinMgr::kVideos) mark_->SetAnchoredPosition(PlaceOf(Stage()));
  top_->Bind();
  PlatformMgr::HideBanner();
  PlatformMgr::TrackVideoButton(bpj_video_coin);
  PlatformMgr::ShowVideoEntry(bpj_video_coin);
}

void Orvane_UIVideoCoinView::OnClose() {
  // Bind and HideBanner from OnShow are undone here, and coins still in flight are brought to
  // their end.
  top_->Unbind();
  coins_->CompleteAll();
  PlatformMgr::BringBackBanner();
}

// The coins are paid, and counted already: what is shown is the card before the present one.
void Orvane_UIVideoCoinView::OnVideoOver(AdPlacement place) {
  if (place != bpj_video_coin) return;
  // Counts on the manager having raised the stage for this same event: a stage of 3 now means that
  // card index 2 was paid.
  int seen = Stage() - 1;
  if (seen >= 0 && seen < VideoCoinMgr::kVideos) {
    auto card = static_cast<size_t>(seen);
    coins_->Play(GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1,
                 CommonUtil::GetScreenPoint(*nodes_[card]->GetRect()), PlatformMgr::GetLadderCoins()[card], false, {},
                 false);
  }
  if (Stage() >= VideoCoinMgr::kVideos) RunTask(CloseWhenLanded(coins_));
}

// Static, with a ref of its own, so the wait uses nothing of the view; a ref gone null ends it.
engine::Task Orvane_UIVideoCoinView::CloseWhenLanded(engine::Ref<Orvane_UICommonShowCoin> coins) {
  while (coins && coins->IsPlaying()) co_await engine::NextFrame{};
  UIMgr::GetInstance().CloseView(dz_VideoCoin);
}
