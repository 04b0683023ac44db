// A long list in a scroll view: widgets exist only for the rows in sight and are used again.
//
//   rows_.Init(ranks_sr().scroll(), {.below = inset, .mask_ends_higher = true}, [this](engine::Object& row) {
//     Orvane_ZEventListener::Get(&row)->OnClick = [this, &row] { ShowBubble(rows_.IndexOf(row)); };
//   });
//   rows_.Show(ranks.size(), [](int) { return RowKind{m_UI_RANK_NODE, 96}; },
//              [&](int i, engine::Object& row) { row.Get<Orvane_UIRankNode>()->SetRank(ranks[i]); }, my_place - 1);
//
// The content hangs from the view's upper edge, its rows from the content's. A row is named after its place, from 1.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/app/task.h"
#include "engine/motion/tween.h"
#include "engine/ui/controls.h"
#include "game/ids/templates.h"

struct RowKind {
  Orvane_PrefabName widget{};
  float height = 0;  // 0: as high as the widget is once it is filled
};
RowKind RowAsLaidOut(Orvane_PrefabName widget);

class RowList {
 public:
  struct Look {
    float gap = 10, margin = 15;
    bool gap_after_last = false;
    float below = 0;                // room under the last row, and under the own one while that is pinned
    bool mask_ends_higher = false;  // nothing is seen in that room, also without an own row
  };
  using Fill = std::function<void(int index, engine::Object& row)>;

  // `made` hears once of each new widget: its taps and drags.
  void Init(engine::ScrollView& view, Look look, std::function<void(engine::Object& row)> made = {});
  void SetBelow(float room);  // then Show places all anew

  // The list stays where it was scrolled to. The own row is pinned to the lower edge while its place lies below it.
  void Show(int count, const std::function<RowKind(int index)>& kind, Fill fill, int own = -1);
  void Show(int count, Orvane_PrefabName widget, Fill fill, int own = -1);  // all of one kind

  void Refill();                                 // what is in sight
  void Place();                                  // after the view changed its size; scrolling does it by itself
  int IndexOf(const engine::Object& row) const;  // -1 for none of the rows in sight

  void JumpTo(bool end);
  engine::Task GlideTo(bool end);
  engine::Task Enter();  // the rows in sight slide in; it ends with its task
  bool Entering() const { return entering_; }

 private:
  struct Row {
    RowKind kind;
    float top = 0;
    engine::Object* shown = nullptr;
  };
  engine::Object* Take(Orvane_PrefabName widget);
  void Hide(Row& row);
  void Show(int index);
  float Scrolled() const { return view_->Position().y; }
  float End() const;
  void PinOwn(bool pinned);

  engine::Ref<engine::ScrollView> view_;
  Look look_;
  std::function<void(engine::Object&)> made_;
  Fill fill_;
  std::vector<Row> rows_;
  std::map<Orvane_PrefabName, std::vector<engine::Object*>> spare_;  // they live as long as the content
  int own_ = -1;
  bool pinned_ = false, entering_ = false;
};
