// dz_Victory: the stars of a won level, then either a plate with coins for a video, or what was left and gained.
#pragma once

#include "game/core/popup_view.h"
#include "game/ids/ads.h"
#include "game/levelflow/bonus_plate.h"
#include "game/levelflow/lose_nodes.h"
#include "game/widgets/horizon_scroll.h"
#include "game/widgets/show_coin.h"

class Orvane_UIVictoryStarWidget final : public Orvane_UIVictoryStarWidgetBinding {
 public:
  void Hide() { star_img().image().SetAlpha(0); }
  engine::Tween Play(double delay, Orvane_AudioName sound);
};

class Orvane_UIVictoryView final : public PopInView<Orvane_UIVictoryViewBinding> {
 public:
  void OnInit() override;
  void SetSize() override { top_rect().rect().SetAnchoredPosition({0, -GetTopInset()}); }
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override { cards_->TickAutoAdvance(); }
  void OnClose() override;
  engine::Task PlayOpenAnim() override;

  void SetScene(UIViewId view) { scene_ = view; }
  void OnVideoOver(AdPlacement place);
  void OnVideoCancel(AdPlacement place);
  void OnPaySuccess(ProductId product) { cards_->NotifyPaySuccess(product); }
  void OnCardsEmpty(const Orvane_UIHorizonScrollWidget* cards);
  void ShowCoins(int coins);  // that the ad before home brought

 private:
  void ShowResult();
  void ShowStars();
  void ShowCards();
  void MakeRoom();
  void Leave(void (Orvane_UIVictoryView::*go)());
  engine::Task LeaveAfterAd(void (Orvane_UIVictoryView::*go)());
  void GoOn();
  void GoHome();
  engine::Task ShowBonus();

  Orvane_UIVictoryStarWidget* stars_[3] = {};
  engine::Tween star_motion_;
  BonusPlate plate_;
  WidgetList<Orvane_UIGameLoseNode> gained_;
  Orvane_UIHorizonScrollWidget* cards_ = nullptr;
  Orvane_UITopWidget* bar_ = nullptr;
  Orvane_UICommonShowCoin* coins_ = nullptr;
  UIViewId scene_ = dz_None;  // of an event, before home
  bool ad_on_click_ = false;
  bool asked_ = false;    // for a video, since it opened
  bool leaving_ = false;  // the player has chosen where to
};

class Orvane_UIVictoryViewCtrl final : public UIViewCtrl<Orvane_UIVictoryView> {
 public:
  Orvane_UIVictoryViewCtrl();
  void OnOpen(const Args& args) override { View->SetScene(args.Enum(0, dz_None)); }
};
