// dz_LevelChest: there is a chest every ten levels.
#pragma once

#include "game/core/popup_view.h"
#include "game/core/task_runner.h"
#include "game/levelflow/next_level.h"
#include "ui/hints_binding.h"

class Orvane_UILevelChestView final : public PopupView<Orvane_UILevelChestViewBinding, dz_LevelChest> {
 public:
  void OnInit() override {
    PopupView::OnInit();
    // The lambda captures nothing, so the task does not hold on to this view, which it closes
    // before the next level opens.
    OnTap(main_rect_continue_btn(), [] { RunTask(CommonUtil::CloseAndOpenNextLevel(dz_LevelChest)); });
  }
};
