// What hangs on the entries of home, or flies to them.
#pragma once

#include "engine/draw/texture.h"
#include "ui/widgets_home_binding.h"

// How long everything found still counts twice. Looks for itself once a second, wherever it hangs.
class Orvane_UIMainDoubleCollectHint final : public Orvane_UIMainDoubleCollectHintBinding {
 public:
  void Refresh();

 protected:
  void Attached() override;
  void Update() override;

 private:
  double refreshed_ = 0;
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
