// Inside of the win streak's page: the ladder with its steps and boxes, and the player who climbs it or falls.
#pragma once

#include <array>
#include <vector>

#include "engine/motion/tween.h"
#include "game/core/widget_list.h"
#include "game/events/win_streak/win_streak_mgr.h"
#include "game/widgets/prop_widgets.h"
#include "ui/win_streak_binding.h"

class Orvane_UIWinStreakBox final : public Orvane_UIWinStreakBoxBinding {
 public:
  void SetBox(const WinStreakLadderRow& box);
  void SetClaimed(bool claimed);

 protected:
  void Attached() override;

 private:
  std::vector<Orvane_PropConfig> rewards_;
};

class Orvane_UIWinStreakNode final : public Orvane_UIWinStreakNodeBinding {
 public:
  void SetStage(int stage);
  void SetReached(bool reached);
  void SetClaimed(bool claimed) {
    if (box_) box_->SetClaimed(claimed);
  }

 private:
  Orvane_UIWinStreakBox* box_ = nullptr;  // where there ever was one
};

class Orvane_UIWinStreakLadder final : public Orvane_UIWinStreakLadderBinding {
 public:
  void Init(engine::ScrollView& view) { view_ = &view; }
  void Build(int step);                        // this weekend's ladder, with the player on that step
  engine::Task ShowWay();                      // from the top down to the ground
  engine::Task MoveClimber(int from, int to);  // boxes change their look as he passes them

 protected:
  void Attached() override;

 private:
  float HeightOf(int step);  // of who stands there
  void Place(float height);  // him, his light, and the list with him in the middle
  void ShowPassed(int step);
  engine::Sequence ClimbUp(int from, int to);
  engine::Sequence Fall(int from, int to);
  engine::Tween Travel(int from, int to, double seconds);

  engine::ScrollView* view_ = nullptr;
  std::array<float, 9> steps_{};  // heights on the ladder: the ground, and a cycle of eight
  WidgetList<Orvane_UIWinStreakNode> nodes_;
  Orvane_UIWinStreakBox* top_box_ = nullptr;
  Orvane_UIPortraitNode* portrait_ = nullptr;
  int top_ = 0, passed_ = 0;
};
