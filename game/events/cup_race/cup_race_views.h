// The cup race before its ranking: what it is, and the gift for the first cups of a day.
#pragma once

#include "game/core/widget_list.h"
#include "game/widgets/returning_popup.h"
#include "ui/cup_race_binding.h"

class Orvane_UICupRaceView final : public ReturningPopup<Orvane_UICupRaceViewBinding, dz_CupRace> {
 public:
  void OnInit() override;
};

// While his lives are shown to him the player joins a group; he may leave it at that after a while.
class Orvane_UICupStartView final : public Orvane_UICupStartViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  engine::Task Welcome();
  engine::TaskHost tasks_;
  double shown_ = 0;
};
