// Small pieces of the slot machine's screen.
#pragma once

#include "engine/motion/tween.h"
#include "game/core/prop_config.h"
#include "game/core/widget_list.h"
#include "ui/slot_machine_binding.h"

// --- Above the tokens: how much more wins in a row bring -------------------------------------------------------------

class Orvane_UISlotActivitySlotBubbleNode final : public Orvane_UISlotActivitySlotBubbleNodeBinding {
 public:
  void Show(int multiple, bool selected);
};

class Orvane_UISlotActivitySlotBubble final : public Orvane_UISlotActivitySlotBubbleBinding {
 public:
  void Refresh();

 private:
  WidgetList<Orvane_UISlotActivitySlotBubbleNode> nodes_;
};

// --- Above the bet: all bets, which glide on by one ------------------------------------------------------------------

class Orvane_UISlotActivityMultipleSelectNode final : public Orvane_UISlotActivityMultipleSelectNodeBinding {
 public:
  void Show(int multiple, bool selected);
};

class Orvane_UISlotActivityMultipleSelect final : public Orvane_UISlotActivityMultipleSelectBinding {
 public:
  void Slide(int from, int to);  // to the next one

 protected:
  void Attached() override;

 private:
  WidgetList<Orvane_UISlotActivityMultipleSelectNode> nodes_;
  engine::Tween slide_;
};

// --- What pops up and flies off --------------------------------------------------------------------------------------

class Orvane_UISlotActivityPopCount final : public Orvane_UISlotActivityPopCountBinding {
 public:
  void SetCount(int count) { count_txt().text().SetText("+" + std::to_string(count)); }
};

class Orvane_UISlotActivityFloatAward final : public Orvane_UISlotActivityFloatAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
};

// One award of a stage, or the box that holds all of them.
class Orvane_UISlotActivityAward final : public Orvane_UISlotActivityAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
  void SetBox();
};
