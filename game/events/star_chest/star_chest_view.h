// dz_StarChest: how many stars the next chest needs.
#pragma once

#include "game/core/popup_view.h"
#include "ui/star_chest_binding.h"

class Orvane_UIStarChestView final : public PopupView<Orvane_UIStarChestViewBinding, dz_StarChest> {
 public:
  void OnInit() override;
  void OnShow() override;
};
