// The player as others see him, on the settings page and beside the portraits: his portrait, and his name with a pencil
// as long as it can be changed.
#pragma once

#include "game/core/binding.h"
#include "game/widgets/prop_widgets.h"

class PlayerBlock {
 public:
  struct Parts {
    UIElement portrait, name_info, name, gold_name, edit;
  };

  void Init(const Parts& parts);
  void Refresh() const;
  Orvane_UIPortraitNode& Portrait() const { return *portrait_; }

 private:
  Parts parts_;
  engine::Ref<Orvane_UIPortraitNode> portrait_;
};
