// What both revives have in common: a level is about to be lost, and the player may play on, for nothing, for coins or
// for a video. His cross leads through pages that tell what he would lose, and then out of the level.
#pragma once

#include <functional>

#include "game/core/binding.h"
#include "game/ids/ads.h"
#include "game/ids/resources.h"
#include "game/levelflow/lose_nodes.h"
#include "game/match/hint_mgr.h"
#include "game/widgets/common_badges.h"
#include "game/widgets/horizon_scroll.h"

struct ReviveKind {
  UIViewId view;
  AdPlacement video;
  PayScene shop, cards;
  ResUseNode spent;
  ResChangeReason reason;
};

struct ReviveParts {
  UIElement panel, panel_image, plate, title, close;
  UIElement inner_image, offer_page, lost_page, lost_text, lost_place, lava_page, lava_text, lava_count, cup_page,
      cup_place;
  UIElement buy, buy_text, coin, price, video, free, bottom;
};

class ReviveOffer {
 public:
  explicit ReviveOffer(const ReviveKind& kind) : kind_(kind), pages_(PassOn) {}

  // Puts the level back on its feet; the offer does all else.
  void Init(const ReviveParts& parts, const engine::Rect& screen, std::function<void(StoreNode how)> revive);
  void Refresh();
  void OnShow();
  void OnUpdate() { cards_->TickAutoAdvance(); }
  void OnClose();

  void OnVideoOver(AdPlacement place);
  void OnPaySuccess(ProductId product);
  void OnCardsEmpty(const Orvane_UIHorizonScrollWidget* cards);

 private:
  static engine::Task PassOn(engine::Ref<engine::Rect> from, engine::Ref<engine::Rect> to);
  static engine::Task GiveUp(UIViewId view);
  void ShowLosses();
  void ShowButtons();
  void ShowCards();
  void MakeRoom();
  void OnBuyClick();
  void OnVideoClick();
  void OnCloseClick();
  void Revive(StoreNode how);

  const ReviveKind kind_;
  ReviveParts parts_;
  const engine::Rect* screen_ = nullptr;
  std::function<void(StoreNode)> revive_;
  Orvane_HintMgr pages_;
  WidgetList<Orvane_UIGameLoseNode> lost_;
  Orvane_UICommonCupRaceMultiperWidget* cups_ = nullptr;
  Orvane_UIHorizonScrollWidget* cards_ = nullptr;
  bool strip_ = false;    // tells at the lower edge that a win streak is at stake
  bool decided_ = false;  // played on or given up: whatever else is tapped or comes late changes nothing
};
