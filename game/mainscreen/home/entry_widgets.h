// What hangs on the entries of home, or flies to them.
#pragma once

#include "engine/app/task.h"
#include "engine/data/every.h"
#include "engine/draw/texture.h"
#include "game/core/prop_config.h"
#include "ui/widgets_home_binding.h"

// How long everything found still counts twice. Looks for itself once a second, wherever it hangs.
class Orvane_UIMainDoubleCollectHint final : public Orvane_UIMainDoubleCollectHintBinding {
 public:
  void Refresh();

 protected:
  void Attached() override;
  void Update() override;

 private:
  engine::Every look_{1};
};

// Something that an event brought. It flies alone, or stands for many.
class Orvane_UIMainShowEntryCollectWidget final : public Orvane_UIMainShowEntryCollectWidgetBinding {
 public:
  void Show(const engine::Sprite* sprite, int count, float scale);
  void SetAlpha(float alpha) { show_img().image().SetAlpha(alpha); }
};

class Orvane_UIMainShowEntryCollectCnt final : public Orvane_UIMainShowEntryCollectCntBinding {
 public:
  void SetCount(int count) { cnt_tmpu().text().SetText("+" + std::to_string(count)); }
  void SetAlpha(float alpha) { cnt_tmpu().text().SetAlpha(alpha); }
};

// A ring that fills around an entry's picture, and shines when it is full.
class Orvane_UIMainCircleProWidget final : public Orvane_UIMainCircleProWidgetBinding {
 public:
  void SetProgress(float share);
  engine::Task AnimateProgress(float share);

 private:
  float progress_ = 0;
};

// A star with a number that shows itself and drops into the place where the widget hangs.
class Orvane_UIMainFlyStarWidget final : public Orvane_UIMainFlyStarWidgetBinding {
 public:
  void SetCount(int count) { pos_rect_star_txt().text().SetText("+" + std::to_string(count)); }
  engine::Task Play(glm::vec2 from, glm::vec2 to);  // seen from there
};

// Something that counts twice, and how much of it. Its layout says both: an award changes nothing.
class Orvane_UIiDoubleCollectAward final : public Orvane_UIiDoubleCollectAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig&) {}
};

// A star that home moves itself.
class Orvane_UiMainShowStarWidget final : public Orvane_UiMainShowStarWidgetBinding {};
