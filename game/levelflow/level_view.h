// dz_Level, between home and a level: what it is called and how hard it is, crowns, and boosters to take along.
#pragma once

#include "game/core/popup_view.h"
#include "game/ids/ads.h"
#include "game/ids/levels.h"
#include "game/levelflow/booster_row.h"
#include "game/levelflow/crown_bar.h"
#include "game/levelflow/limit_time_banner.h"
#include "game/match/guide_pre_prop_view.h"
#include "ui/level_start_binding.h"

class Orvane_UILevelView final : public PopupView<Orvane_UILevelViewBinding, dz_Level>, public IPrePropNodes {
 public:
  void OnInit() override;
  void SetSize() override;
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override;
  void OnClose() override;

  void SetLevel(GameMode mode, int number);
  void RefreshBoosters() { boosters_.Refresh(); }
  void OnVideoOver(AdPlacement place);
  engine::Rect* FindPrePropNode(ResKind kind) const override { return boosters_.Find(kind); }

 private:
  void ShowTitle(Difficulty difficulty);
  void ShowBanner();
  bool CanPlay();
  bool Play(ResKind extra);  // false when it does not begin
  void OnCrownInfoClick();

  GameMode mode_ = fm_Normal;
  int number_ = 0;  // of the level, or of the round
  BoosterRow boosters_;
  CrownBar crowns_;
  LimitTimeBanners banners_;
};

class Orvane_UILevelViewCtrl final : public UIViewCtrl<Orvane_UILevelView> {
 public:
  Orvane_UILevelViewCtrl() {
    Hear(bw_OnAddProp, &Orvane_UILevelView::RefreshBoosters);
    Hear(bw_OnVideoAdOver,
         [](Orvane_UILevelView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
  }
  void OnOpen(const Args& args) override {
    GameMode mode = args.Enum(0, fm_Normal);
    if (mode == fm_Normal || mode == fm_Round) View->SetLevel(mode, args.Int(1));
  }
};
