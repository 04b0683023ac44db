// What lies over the board while a level is played: title, clock, goal cards, found things, boosters and pause.
//
// It shows the level and hands the player's wishes on; it decides nothing but whether a booster is used or has to be
// bought. Open from the level's loading to the way out of it.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/widget_list.h"
#include "game/match/game_hud.h"
#include "game/match/hud_nodes.h"
#include "game/match/match_types.h"

class Orvane_UIGameView final : public Orvane_UIGameViewBinding, public IGameHud {
 public:
  void OnInit() override;
  void OnViewDestroyed() override;
  void SetSize() override;
  void OnShow() override;
  void OnClose() override;
  void Refresh() override;
  void OnUpdate() override;

  // The bars above and below the board.
  engine::Rect* GetTopRect() const { return top_.Get(); }
  engine::Rect* GetBottomRect() const { return bottom_.Get(); }
  float TopHeight() const override { return top_->Height(); }
  float BottomHeight() const override { return bottom_->Height(); }
  float TopInset() const override { return GetTopInset(); }
  float BottomInset() const override { return GetBottomInset(); }
  bool GoalsIdle() const override { return AreGoalNodesIdle(); }
  bool AreGoalNodesIdle() const;
  Orvane_UIGameGoalNode* GetFirstGoalNode() const { return goals_.empty() ? nullptr : goals_.front(); }
  Orvane_UIGamePropNode* GetPropNode(ResKind kind) const;  // null for what is no booster
  void ShowClock(bool on);

  // What the level tells.
  void RefreshLevelTitle();
  void RefreshGoal(const std::string& id, int count);
  void RemoveGoal(const std::string& id);
  void RefreshProp(ResKind kind);
  void ShowFreezeTime(bool on);
  void RefreshCollected();
  void FlyCollectEntity(glm::vec3 from, const std::string& id, EntityKind kind);

 private:
  void ApplyStyle();
  void LayoutTop();
  void LayoutBottom();
  std::string GetLevelTitle() const;

  void BuildGoalNodes();
  Orvane_UIGameGoalNode& AddGoalNode();
  void RecycleGoalNode(Orvane_UIGameGoalNode& node);
  float CardsWidth() const;
  glm::vec2 GoalPlace(size_t index) const;
  void FitTray(double seconds);
  engine::Task DealGoals();

  engine::Task Fly(glm::vec3 from, std::string id, EntityKind kind);
  Orvane_UIGameCollectNode* FindCollectNode(const std::string& id) const;

  void Ring(std::initializer_list<engine::Object*> parts);
  void OnPropClick(ResKind kind);
  void TryUseOrBuyProp(ResKind kind, const std::function<bool()>& use);
  void SpendProp(ResKind kind);
  bool PullWithMagnet();
  glm::vec2 FindPulledSlots();
  bool BlowWithFan();
  static void PlayEffect(const UIElement& effect);
  bool StartUndoSweep();
  engine::Task SweepUndo();
  void SweepTo(float x);
  glm::vec2 ToShowPoint(glm::vec3 boardPoint);

  engine::Ref<engine::Rect> top_, bottom_;

  glm::vec2 goal_size_{0};
  std::vector<Orvane_UIGameGoalNode*> goals_;  // from left to right
  WidgetList<Orvane_UIGameGoalNode> goal_nodes_;
  engine::TaskHandle deal_;
  engine::Tween deal_motion_, tray_motion_;

  std::array<Orvane_UIGamePropNode*, ObjectUtil::kProps.size()> props_{};
  ResKind used_ = fr_None;  // last, and when
  double used_at_ = 0;
  std::vector<Orvane_UIGameCollectNode*> collected_;
  WidgetList<Orvane_UIGameCollectEntity> icons_;  // on their way to where they count

  int shown_seconds_ = -1;
  engine::Tween freeze_, ring_, pull_;

  Orvane_UIGameShowUndoWidget* undo_ = nullptr;
  engine::TaskHandle undo_task_;
  engine::Tween undo_motion_;
  std::vector<glm::vec2> undo_points_;
  float undo_x_ = 0;
};

class Orvane_UIGameViewCtrl final : public UIViewCtrl<Orvane_UIGameView> {
 public:
  Orvane_UIGameViewCtrl();
};
