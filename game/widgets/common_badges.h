// Small marks that several screens share: the crown, the row of win factors, and a padlock that wiggles.
#pragma once

#include <optional>
#include <vector>

#include "engine/motion/tween.h"
#include "ui/widgets_rewards_binding.h"
#include "ui/widgets_scroll_binding.h"

class Orvane_UICommonCrownLvWidget final : public Orvane_UICommonCrownLvWidgetBinding {
 public:
  void Init(bool showLight) { light_img()->SetActive(showLight); }
  void SetCrownLevel(int level);  // 0: empty
  void SetLit(bool lit);

 private:
  int level_ = 1;
};

class Orvane_UICommonCupRaceMultiperNode final : public Orvane_UICommonCupRaceMultiperNodeBinding {
 public:
  static constexpr float NormalWidth = 113, SelectWidth = 140, SelectOffset = -1;
  void Setup(int multiplier, std::optional<bool> leftEnd);  // true: the first, false: the last, none: between them
  void SetSelected(bool selected);

 private:
  std::optional<bool> left_end_;
};

class Orvane_UICommonCupRaceMultiperWidget final : public Orvane_UICommonCupRaceMultiperWidgetBinding {
 public:
  void SetMultipliers(const std::vector<int>& multipliers);  // once
  void SelectMultiplier(int index);

 private:
  std::vector<Orvane_UICommonCupRaceMultiperNode*> nodes_;
};

class Orvane_UICommonShakeLockWidget final : public Orvane_UICommonShakeLockWidgetBinding {
 public:
  void Shake();
  void StopShake() { shake_.Complete(); }

 protected:
  void Destroyed() override { shake_.Kill(); }

 private:
  engine::Tween shake_;
};
