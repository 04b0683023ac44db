// The paid card below the lives: three hours of endless ones, and coins. Who paid before gets more coins.
#pragma once

#include "game/widgets/horizon_scroll.h"
#include "ui/lives_binding.h"

void SellLifePacks();  // once at every start: this card, and a life for a video

class Orvane_UIPayLifeScrollNode final : public Orvane_UIPayLifeScrollNodeBinding, public IHorizonScrollItem {
 public:
  static bool OnOffer();  // not for beginners, and not within three hours after one was bought

  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override {}
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override;
  void OnScrollPaySuccess(ProductId product) override;

 protected:
  void Attached() override;

 private:
  ProductId product_ = fp_None;
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
};
