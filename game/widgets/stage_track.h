// The stages of an event in a list, the first at the bottom: a row each with a numbered dot beside it. The present one
// is in the middle. The layout has the part "stage-list".
//
//   track_.Init(main_rect_activity_rect(), {.row = m_UI_COLLECT_ACTIVITY_NODE});
//   track_.Show(stages.size(), current, [&](Orvane_UICollectActivityNode& row, int i, StageState state) {
//     row.SetNode(stages[i].award, state);
//   });
//
// `current` counts from 0; the number of stages means that all are done, and leaves the list where it was.
#pragma once

#include "game/core/widget_list.h"
#include "ui/stage_widgets_binding.h"

enum class StageState { kLocked = 1, kCurrent, kDone };
constexpr StageState StageStateOf(int stage, int current) {
  return stage > current ? StageState::kLocked : stage == current ? StageState::kCurrent : StageState::kDone;
}

class Orvane_UICollectActivityBigDot final : public Orvane_UICollectActivityBigDotBinding {
 public:
  void SetDot(StageState state, int number);
};

class Orvane_UICollectActivitySmallDot final : public Orvane_UICollectActivitySmallDotBinding {
 public:
  void SetLight(bool on);
};

struct StageTrackLook {
  Orvane_PrefabName row{};
  float gap = 10;
  bool small_dots = false;  // two between the numbered ones, lit as far as the player has come
};

// Without the rows' own class: where everything stands.
class StageTrackPlaces {
 public:
  void Init(const UIElement& area, StageTrackLook look);
  void Show(int count, int current);
  engine::Object* Rows() const { return rows_; }
  float RowTop(int stage) const { return step_ * static_cast<float>(count_ - 1 - stage) + look_.gap / 2; }

 private:
  void ScrollTo(int stage);

  StageTrackLook look_;
  UIElement list_, viewport_, content_, rows_;
  WidgetList<Orvane_UICollectActivityBigDot> big_;
  WidgetList<Orvane_UICollectActivitySmallDot> small_;
  float step_ = 0;
  int count_ = 0;
};

template <class Row>
class StageTrack {
 public:
  void Init(const UIElement& area, StageTrackLook look) {
    places_.Init(area, look);
    rows_.Init(look.row, places_.Rows());
  }
  template <class Fill>
  void Show(size_t count, int current, Fill fill) {
    places_.Show(static_cast<int>(count), current);
    rows_.Show(count, [&](Row& row, size_t i) {
      int stage = static_cast<int>(i);
      fill(row, stage, StageStateOf(stage, current));
      row.GetRect()->SetAnchoredPosition({0, -places_.RowTop(stage)});
    });
  }

 private:
  StageTrackPlaces places_;
  WidgetList<Row> rows_;
};
