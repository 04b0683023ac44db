// The space mission's three stages, for who is in no race, with the way into one.
#pragma once

#include <vector>

#include "game/core/popup_view.h"
#include "game/widgets/common_badges.h"
#include "game/widgets/joining.h"
#include "ui/space_mission_binding.h"

// One stage on the pop-up. InitStage has to be called once before the other methods, which rely on
// its index and its lock.
class Orvane_UISpaceMissionStage final : public Orvane_UISpaceMissionStageBinding {
 public:
  void InitStage(int index);
  void RefreshStageTexts();
  void SetCurrentStage(int stage);

 private:
  int index_ = 0;
  // Null until InitStage makes it.
  Orvane_UICommonShakeLockWidget* lock_ = nullptr;
};

// The coins of one stage, or the mark that they were taken. InitStageAward must come first, as the
// mark depends on the index.
class Orvane_UISpaceMissionStageAward final : public Orvane_UISpaceMissionStageAwardBinding {
 public:
  void InitStageAward(int index);
  void SetCurrentStage(int stage);

 private:
  int index_ = 0;
};

class Orvane_UISpaceMissionView final : public PopupView<Orvane_UISpaceMissionViewBinding, dz_SpaceMission> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;

 private:
  // Filled once in OnInit, in stage order like the awards, so that place i belongs to stage i.
  std::vector<Orvane_UISpaceMissionStage*> stages_;
  std::vector<Orvane_UISpaceMissionStageAward*> awards_;
  JoinButton join_;
};
