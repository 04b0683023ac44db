// The screen between two levels: five pages side by side, the tabs below them, and what flies or rises over them.
//
// Tabs and fingers turn the pages; input is locked while they move by themselves. The view opens on home. Behind a view
// that covers the whole screen it is switched off, or stands still as a picture.
#pragma once

#include <array>
#include <memory>
#include <optional>

#include "engine/data/every.h"
#include "engine/motion/tween.h"
#include "game/core/ui_view_root.h"
#include "game/mainscreen/main_page.h"
#include "game/widgets/common_pop.h"
#include "game/widgets/show_coin.h"
#include "ui/main_binding.h"

class Orvane_UIMainView final : public Orvane_UIMainViewBinding {
 public:
  enum Page { kShop, kRanks, kHome, kTeam, kSettings, kPages };

  void OnInit() override;
  void SetSize() override;
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override;
  void OnUpdate() override;
  void OnClose() override;

  void GoToPage(int page, bool instant);
  IMainPage* GetPage(int page) const;  // none for a number that is no page

  // What the bus tells.
  void RefreshPages();
  void FitBanner();
  void RefreshShopFreeCoin();
  void RefreshTeamLifeBadge();
  void RefreshAIHelpBadge();
  void ShowPopHint(const Orvane_PopParam& param);
  void ShowCoinFly(const Args& args);
  void ShowMain(bool shown, bool with_texture);
  void ReleaseCapture();
  engine::Task ShowNewTeam();

 private:
  struct Tab {
    UIElement node, inner, icon, label;
  };

  void CreatePages();
  void CreateOverlays();
  void ClickTab(int page);

  void LayoutPages(float position);
  void LayoutTabs(float position);
  void RaiseTab(engine::Sequence& with);
  void StopSwitch();

  void OnDragStart(const engine::PointerEvent& event);
  void OnDrag(const engine::PointerEvent& event);
  void OnDragEnd(const engine::PointerEvent& event);

  void ApplyBannerOffset();
  void AdjustUISize();
  void SyncInfinityLife();
  bool Covered() { return !main_rect().part<engine::Canvas>().Enabled(); }

  std::array<IMainPage*, kPages> pages_{};
  std::array<Orvane_UICommonPop*, kPages> pops_{};
  std::array<Orvane_UICommonShowCoin*, kPages> coin_shows_{};
  std::array<Tab, kPages> tabs_;
  std::array<UIElement, kPages - 1> separators_;

  float view_width_ = 0, tab_width_ = 0, selected_tab_width_ = 0;
  glm::vec2 page_size_{0}, origin_offset_min_{0};
  float position_ = 0;  // in pages: 2.5 is halfway between home and team
  int current_ = kShop;
  engine::Sequence switch_;
  std::optional<InputLock> switch_lock_;

  static constexpr int kNoFinger = -1;
  int finger_ = kNoFinger;  // the one that turns the pages
  bool dragging_ = false;   // it has gone far enough
  glm::vec2 drag_origin_{0};
  double drag_start_time_ = 0;
  float drag_start_position_ = 0;

  engine::Every look_{1};
  std::shared_ptr<engine::Texture> captured_;
};

class Orvane_UIMainViewCtrl final : public UIViewCtrl<Orvane_UIMainView> {
 public:
  Orvane_UIMainViewCtrl();
};
