// The lucky wheel on home. It turns while there is a spin for a video.
#pragma once

#include "engine/motion/tween.h"
#include "game/events/wheel/wheel_mgr.h"
#include "game/mainscreen/home/home_entry.h"
#include "ui/wheel_entry_binding.h"

class WheelEntry final : public WheelEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return WheelMgr::GetInstance().IsWheelOpen() ? dz_Wheel : dz_None; }
  void Refresh() override {}
  void Tick() override;

 private:
  engine::Tween turn_;
};
