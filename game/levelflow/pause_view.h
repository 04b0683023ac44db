// The level stands still: switches for sound, music and vibration, on with the game, or home.
#pragma once

#include <optional>

#include "game/match/game_mgr.h"
#include "ui/pause_binding.h"

class Orvane_UIPauseView final : public Orvane_UIPauseViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { pause_.reset(); }
  engine::Task PlayOpenAnim() override;
  engine::Task PlayCloseAnim() override;

 private:
  void RefreshSoundIcon();
  void RefreshMusicIcon();
  void RefreshShakeIcon();
  void OnSoundClick();
  void OnMusicClick();
  void OnShakeClick();
  void OnHomeClick();

  std::optional<PauseHold> pause_;
};
