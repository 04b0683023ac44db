// dz_SlotActivityShow: all stages of the slot machine and what they give.
#pragma once

#include "game/core/popup_view.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/widgets/stage_track.h"
#include "ui/slot_popups_binding.h"

// A picture scaled to a common size: either one award with its count, or a box that tells its
// awards in a bubble when tapped.
class Orvane_UISlotActivityShowAward final : public Orvane_UISlotActivityShowAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
  void SetBox(const std::vector<Orvane_PropConfig>& awards);

 private:
  void Fit();
};

// One row of the track. It must keep to one stage, as SetStage fills awards_ only while it is
// empty and later changes just the state.
class Orvane_UISlotActivityShowNode final : public Orvane_UISlotActivityShowNodeBinding {
 public:
  void SetStage(const SlotStageConfig& stage, StageState state);

 protected:
  void Attached() override;

 private:
  WidgetList<Orvane_UISlotActivityShowAward> awards_;
  WidgetList<engine::Rect> plus_signs_;
};

class Orvane_UISlotActivityShowView final
    : public PopupView<Orvane_UISlotActivityShowViewBinding, dz_SlotActivityShow> {
 public:
  void OnInit() override;
  void OnShow() override;

 private:
  StageTrack<Orvane_UISlotActivityShowNode> track_;
};
