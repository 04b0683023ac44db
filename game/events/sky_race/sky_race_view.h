// What the sky race is about, for who is in none, with the way into one.
#pragma once

#include "game/core/popup_view.h"
#include "game/widgets/joining.h"
#include "ui/sky_race_binding.h"

class Orvane_UISkyRaceView final : public PopupView<Orvane_UISkyRaceViewBinding, dz_SkyRace> {
 public:
  void OnInit() override;
  void OnShow() override { join_.Refresh(); }

 private:
  JoinButton join_;
};
