// dz_SlotActivityShowPrize: what three of a kind stand for grows out of the reels and bursts, over the machine.
#pragma once

#include <functional>

#include "engine/motion/tween.h"
#include "game/core/ui_mgr.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "ui/slot_popups_binding.h"

struct Orvane_SlotActivityShowPrizeParam {
  SlotPrizeKind Symbol = SlotPrizeKind::Rose;
  glm::vec2 StartPoint{0}, EndPoint{0};  // pixels; only free spins fly there
  std::function<void()> OnShown;         // now the prize may go where it belongs
};

class Orvane_UISlotActivityShowPrizeView final : public Orvane_UISlotActivityShowPrizeViewBinding {
 public:
  void SetParam(const Orvane_SlotActivityShowPrizeParam& param) { param_ = param; }
  void OnShow() override;

 private:
  engine::Task Play();
  engine::Tween FlyToButton(engine::Rect& prize) const;
  Orvane_SlotActivityShowPrizeParam param_;
};

class Orvane_UISlotActivityShowPrizeViewCtrl final : public UIViewCtrl<Orvane_UISlotActivityShowPrizeView> {
 public:
  void OnOpen(const Args& args) override;
};
