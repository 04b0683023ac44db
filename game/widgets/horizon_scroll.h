// Offers side by side, one in view: turned by swipes and, where the host asks for it, every five seconds. Dots below
// tell which.
//
// The host opens it with SetItems, tells it of purchases, videos and its own end, and hides it at
// bw_OnHorizonScrollEmpty. A card may leave or go to the end while it is told something.
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/core/widget_list.h"
#include "game/ids/ads.h"
#include "game/ids/products.h"
#include "ui/widgets_scroll_binding.h"

class Orvane_UIHorizonScrollWidget;

class IHorizonScrollItem {
 public:
  virtual engine::Rect* GetRect() = 0;
  virtual void Localize() = 0;
  virtual void Bind(Orvane_UIHorizonScrollWidget& scroll) = 0;
  virtual void OnScrollClose() {}
  virtual void OnScrollPaySuccess(ProductId product) {}
  virtual void OnScrollVideoOver(AdPlacement placement) {}

 protected:
  ~IHorizonScrollItem() = default;
};

class Orvane_UIHorizonScrollSelectNode final : public Orvane_UIHorizonScrollSelectNodeBinding {
 public:
  void SetSelected(bool on) { dot_img().image().SetSprite(GetObject().Data(on ? "SelectSp" : "NormalSp")); }
};

class Orvane_UIHorizonScrollWidget final : public Orvane_UIHorizonScrollWidgetBinding {
 public:
  static constexpr float TurnSpeed = 1200, SwipeFraction = 0.25f;  // units a second; of a page
  static constexpr double AutoInterval = 5;

  void Init(const engine::Rect& screen);  // a page is as wide
  void SetItems(const std::vector<IHorizonScrollItem*>& items);

  void LocalizeItems();
  void TickAutoAdvance();  // every frame
  void CloseItems();
  void NotifyPaySuccess(ProductId product);
  void NotifyVideoOver(AdPlacement placement);

  void MoveItemToEnd(IHorizonScrollItem* item);
  void RemoveItem(IHorizonScrollItem* item);

  bool IsPageTurning() const { return turn_.Running(); }
  size_t Count() const { return items_.size(); }
  int Page() const { return page_; }

 private:
  void HearSwipes();
  template <class Call>
  void Each(Call call);
  glm::vec2 GetPagePosition(int index) const;
  void GoToPage(int index);
  void Step();
  void FitPages();
  void PlaceItems(float shift = 0);
  void RefreshDots();
  void EndDrag(float moved);

  std::vector<IHorizonScrollItem*> items_;
  WidgetList<Orvane_UIHorizonScrollSelectNode> dots_;
  engine::Tween turn_;
  int page_ = 0;
  const engine::Rect* screen_ = nullptr;
  float page_width_ = 0;
  double next_auto_ = 0, drag_began_ = 0;
  float drag_from_ = 0;  // pixels
  bool dragging_ = false;
};
