// The small pieces of a level's screen: goal cards, booster buttons, counters of found things, and icons that fly.
#pragma once

#include <functional>
#include <string>

#include "engine/motion/tween.h"
#include "game/ids/resources.h"
#include "ui/claim_prop_binding.h"
#include "ui/game_binding.h"

class Orvane_UIGameGoalNode final : public Orvane_UIGameGoalNodeBinding {
 public:
  std::string Id;  // of the toy that is wanted
  int Count = 0;

  void SetStyle(bool newLook);
  void SetGoalId(const std::string& id);
  void SetGoalCount(int count);  // 0: done
  void ShowFront(bool on);
  void ShowCount(bool on) { front_go_ui_goal_count_go()->SetActive(on); }

  void MoveTo(glm::vec2 place);
  void Shrink(std::function<void()> then);
  void StopMoving();
  bool IsIdle() const { return !scaling_.Running() && !moving_.Running(); }
  void ResetScale() { GetObject().SetLocalScale(1); }

 private:
  engine::Tween scaling_, moving_, counting_;
};

// A booster: locked, free in this level, owned, or to be bought.
class Orvane_UIGamePropNode final : public Orvane_UIGamePropNodeBinding {
 public:
  void Init(ResKind kind, int unlockLevel);
  void SetStyle(bool newLook);
  void Localize();
  void RefreshPropNode();

  ResKind GetKind() const { return kind_; }

 private:
  int unlock_level_ = 0;
  ResKind kind_ = fr_None;
};

class Orvane_UIGameCollectNode final : public Orvane_UIGameCollectNodeBinding {
 public:
  std::string ItemId;
  void SetStyle(bool newLook);
  void ShowCollectItem(const std::string& id, int count);
};

class Orvane_UIGameCollectEntity final : public Orvane_UIGameCollectEntityBinding {
 public:
  void SetFlyEntity(const std::string& id);
};

class Orvane_UIGameShowUndoWidget final : public Orvane_UIGameShowUndoWidgetBinding {};

class Orvane_UIGameClaimPropNode final : public Orvane_UIGameClaimPropNodeBinding {
 public:
  void SetClaimProp(ResKind kind);
};
