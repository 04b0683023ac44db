// The reels of the slot machine: strips of five symbols that run through a window each. A whole turn is 360 degrees.
#pragma once

#include <array>
#include <vector>

#include "engine/motion/tween.h"
#include "game/core/widget_list.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "ui/slot_machine_binding.h"

class Orvane_UISlotActivitySlotNode final : public Orvane_UISlotActivitySlotNodeBinding {
 public:
  void SetSymbol(SlotPrizeKind symbol);
  void SetBlur(bool on);
};

class Orvane_UISlotActivitySlot final : public Orvane_UISlotActivitySlotBinding {
 public:
  void Reset(bool shuffled = false);                 // to the usual order of its symbols, or any
  void SetAngle(float angle);                        // symbols move down as it grows
  float GetSymbolAngle(SlotPrizeKind symbol) const;  // where it stands in the middle
  void SetBlur(bool on);

 protected:
  void Attached() override;

 private:
  WidgetList<Orvane_UISlotActivitySlotNode> nodes_;
  std::vector<SlotPrizeKind> strip_;  // from the lowest up
  float node_height_ = 0;
};

using SlotReels = std::array<Orvane_UISlotActivitySlot*, 3>;

// They stop one after another. After two of a kind the third one keeps the player waiting.
engine::Sequence TurnReels(const SlotReels& reels, const SlotSpinResult& result);
