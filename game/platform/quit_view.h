// dz_Quit: "Leave already?" The back key on the main screen asks.
#pragma once

#include "ui/quit_binding.h"

class Orvane_UIQuitView : public Orvane_UIQuitViewBinding {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
  engine::Task PlayCloseAnim() override;
};
