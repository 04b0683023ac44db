// dz_OpenBox: a chest drops onto the screen, and what is in it fans out. A video brings a second one. Its open argument
// is the kind of chest.
#pragma once

#include "engine/motion/skeleton.h"
#include "engine/motion/tween.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/events/star_chest/chests.h"
#include "game/ids/ads.h"
#include "game/widgets/prop_widgets.h"
#include "ui/star_chest_binding.h"

class Orvane_UIOpenBoxView final : public Orvane_UIOpenBoxViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { RemoveBox(); }
  void OnVideoOver(AdPlacement place);

  BoxKind Kind = BoxKind::kStar;

 private:
  engine::Task Drop();
  engine::Task Open();
  engine::Task Leave(bool another);
  void FanOut(engine::Sequence& all, const std::vector<Orvane_PropConfig>& items);
  void RemoveBox();

  engine::Ref<engine::Skeleton> box_;
  WidgetList<Orvane_UIPropQuadWidget> prizes_;
  bool second_ = false;
};

class Orvane_UIOpenBoxViewCtrl final : public UIViewCtrl<Orvane_UIOpenBoxView> {
 public:
  Orvane_UIOpenBoxViewCtrl() {
    Hear(bw_OnVideoAdOver,
         [](Orvane_UIOpenBoxView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
  }
  void OnOpen(const Args& args) override { View->Kind = args.Int(0) == 1 ? BoxKind::kLevel : BoxKind::kStar; }
};
