// The key hunt's stages with their prizes, and what it is about.
#pragma once

#include "game/events/collect_activity/collect_widgets.h"
#include "game/widgets/returning_popup.h"
#include "game/widgets/stage_track.h"
#include "ui/collect_activity_binding.h"

// How far the present stage has come: its bar, the toy, and the prize at the end.
class CollectBar {
 public:
  void Init(const UIElement& prize);
  void Show(const UIElement& bar, const UIElement& text, const UIElement& toy);

 private:
  engine::Ref<Orvane_UICollectActivityAward> award_;
};

class Orvane_UICollectActivityNode final : public Orvane_UICollectActivityNodeBinding {
 public:
  void SetNode(const Orvane_PropConfig& award, StageState state);

 protected:
  void Attached() override;

 private:
  engine::Ref<Orvane_UICollectActivityAward> award_;
};

class Orvane_UICollectActivityView final : public PopupView<Orvane_UICollectActivityViewBinding, dz_CollectActivity> {
 public:
  void OnInit() override;
  void OnShow() override;

 private:
  CollectBar bar_;
  StageTrack<Orvane_UICollectActivityNode> track_;
};

class Orvane_CollectActivityInfoView final
    : public ReturningPopup<Orvane_CollectActivityInfoViewBinding, dz_CollectActivityInfo> {
 public:
  void OnInit() override;
  void OnShow() override;

 private:
  CollectBar bar_;
};
