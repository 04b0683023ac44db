// dz_VideoCoin: five cards of coins, one for each video of the day.
#pragma once

#include <array>

#include "game/core/ui_mgr.h"
#include "game/ids/ads.h"
#include "game/widgets/show_coin.h"
#include "ui/video_coin_binding.h"

class Orvane_UIVideoCoinNode final : public Orvane_UIVideoCoinNodeBinding {
 public:
  void Show(int coins, int ahead, bool last);  // videos until its own: below 0 it has been seen
};

// The widget pointers are filled in OnInit and used unchecked by the methods after it, so OnInit
// must have run first.
class Orvane_UIVideoCoinView final : public Orvane_UIVideoCoinViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnClose() override;
  void OnVideoOver(AdPlacement place);
  // Public because the controller hands it to the refresh event.
  void ShowStage();

 private:
  glm::vec2 PlaceOf(int stage) const;
  static engine::Task CloseWhenLanded(engine::Ref<Orvane_UICommonShowCoin> coins);
  // Indexed by stage, so its size must match VideoCoinMgr::kVideos.
  std::array<Orvane_UIVideoCoinNode*, 5> nodes_{};
  engine::Rect* mark_ = nullptr;
  Orvane_UITopWidget* top_ = nullptr;
  Orvane_UICommonShowCoin* coins_ = nullptr;
};

// Passes on the end of a video, for the flying coins, and the manager's refresh, for the cards and
// the mark.
class Orvane_UIVideoCoinViewCtrl final : public UIViewCtrl<Orvane_UIVideoCoinView> {
 public:
  Orvane_UIVideoCoinViewCtrl() {
    Hear(bw_OnVideoAdOver,
         [](Orvane_UIVideoCoinView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
    Hear(bw_OnRefreshVideoCoin, &Orvane_UIVideoCoinView::ShowStage);
  }
};
