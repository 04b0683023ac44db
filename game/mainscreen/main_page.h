// What the main view asks of its five pages. Each is the widget of its template, in a folder of its own:
//
//   class Orvane_UIMainShopPageWidget final : public MainPage<Orvane_UIMainShopPageWidgetBinding> { … };
//
// A finger that moves sideways turns the pages, wherever it lies.
#pragma once

#include <glm/vec2.hpp>

#include "engine/ui/canvas.h"
#include "game/platform/platform_mgr.h"

class Orvane_UITopWidget;

class IMainPage {
 public:
  virtual void Setup() = 0;                                  // once
  virtual Orvane_UITopWidget* GetTopWidget() = 0;            // where coins fly; none without a bar
  virtual void Resize(glm::vec2 page, glm::vec2 cover) = 0;  // cover: with the room above, which backgrounds fill
  virtual void Localize() = 0;
  virtual void OpenPage() = 0;  // with the main view, whichever page is in view
  virtual void ClosePage() = 0;
  virtual void TickPage() = 0;                     // every frame while the main view is open
  virtual void SetOverlayEnabled(bool shown) = 0;  // canvases that sort by themselves, when a view covers the screen
  virtual void SetPagePosition(glm::vec2 anchored) = 0;
  virtual void SetPageVisible(bool visible) = 0;
  virtual void OnPageSettled(bool reselected) = 0;  // it is in view now; the page that was left is told nothing
  virtual void Relayout() = 0;                      // the banner came, went or changed
  virtual void RefreshPage() = 0;

 protected:
  ~IMainPage() = default;
};

// Draws an element of a page so far above the page itself.
inline void DrawAbove(engine::Object& element, const engine::Canvas& page, int order) {
  auto& canvas = element.GetOrAdd<engine::Canvas>();
  canvas.SetOverrideSorting(true);
  canvas.SetSortingLayer(page.SortingLayer());
  canvas.SetSortingOrder(page.SortingOrder() + order);
}

// What is the same for all of them; a page adds what it needs, and calls the base's where it overrides one of these
// with a body. Its template is also a canvas.
template <class Binding>
class MainPage : public Binding, public IMainPage {
 public:
  void Setup() override {}
  Orvane_UITopWidget* GetTopWidget() override { return nullptr; }
  void Resize(glm::vec2 page, glm::vec2) override {
    page_size_ = page;
    Relayout();
  }
  void Localize() override {}
  void OpenPage() override {}
  void ClosePage() override {}
  void TickPage() override {}
  void SetOverlayEnabled(bool) override {}
  void SetPagePosition(glm::vec2 anchored) override { this->GetRect()->SetAnchoredPosition(anchored); }
  void SetPageVisible(bool visible) override { this->GetObject().template Get<engine::Canvas>()->SetEnabled(visible); }
  void OnPageSettled(bool) override {}
  void Relayout() override { this->GetRect()->SetSize(page_size_ - glm::vec2(0, PlatformMgr::BottomBannerHeight)); }
  void RefreshPage() override {}

 protected:
  glm::vec2 page_size_{0};  // without a banner
};
