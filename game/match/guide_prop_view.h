// dz_GuideProp: the booster that has just unlocked shines through the dim, and a tap uses it. No finger reaches the
// board meanwhile.
#pragma once

#include <optional>

#include "game/core/ui_mgr.h"
#include "game/ids/resources.h"
#include "game/match/borrowed_element.h"
#include "game/match/guide_widgets.h"
#include "game/match/pause_hold.h"
#include "ui/level_guides_binding.h"

class Orvane_UIGuidePropView final : public Orvane_UIGuidePropViewBinding {
 public:
  ResKind PropKind = fr_None;

  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override { Follow(); }
  void OnClose() override;

 private:
  void Follow();
  void OnHandClick();

  std::optional<PauseHold> pause_;
  engine::Ref<engine::Rect> button_;  // of the booster, on the level's screen
  BorrowedElement icon_;
  Orvane_UIGuideHand* hand_ = nullptr;
  GuideSpeech speech_;
};

class Orvane_UIGuidePropViewCtrl final : public UIViewCtrl<Orvane_UIGuidePropView> {
 public:
  void OnOpen(const Args& args) override { View->PropKind = args.Enum(0, fr_None); }
};
