// dz_Pause: the level stands still. Switches for sound, music and vibration, on with the game, or home.
#pragma once

#include <optional>

#include "game/account/switches.h"
#include "game/core/popup_view.h"
#include "game/match/pause_hold.h"
#include "ui/pause_binding.h"

class Orvane_UIPauseView final : public PopupView<Orvane_UIPauseViewBinding, dz_Pause> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { pause_.reset(); }

 private:
  SoundSwitches switches_;
  std::optional<PauseHold> pause_;
};
