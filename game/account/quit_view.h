// dz_Quit: "Leave already?" The back key on the main screen asks.
#pragma once

#include "game/core/popup_view.h"
#include "ui/quit_binding.h"

class Orvane_UIQuitView : public PopupView<Orvane_UIQuitViewBinding, dz_Quit> {
 public:
  void OnInit() override;
};
