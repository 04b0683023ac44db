// dz_Fail: a lost level. Once more, with boosters or one for a video, or home.
#pragma once

#include "game/core/popup_view.h"
#include "game/ids/ads.h"
#include "game/levelflow/booster_row.h"
#include "game/levelflow/crown_bar.h"
#include "ui/fail_binding.h"

class Orvane_UIFailView final : public PopInView<Orvane_UIFailViewBinding> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnClose() override;
  engine::Task PlayOpenAnim() override;

  void RefreshBoosters() { boosters_.Refresh(); }
  void OnVideoOver(AdPlacement place);

 private:
  static bool CanRetry();
  void Leave(std::function<void()> go);
  bool Retry(ResKind extra);  // false when no level begins

  BoosterRow boosters_;
  CrownBar crowns_;
  bool ad_on_click_ = false;
};

class Orvane_UIFailViewCtrl final : public UIViewCtrl<Orvane_UIFailView> {
 public:
  Orvane_UIFailViewCtrl() {
    Hear(bw_OnAddProp, &Orvane_UIFailView::RefreshBoosters);
    Hear(bw_OnVideoAdOver, [](Orvane_UIFailView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
  }
};
