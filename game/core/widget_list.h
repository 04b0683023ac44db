// Widgets of one template in one place: who needs one takes it, hidden ones are used again.
//
//   rows_.Init(m_UI_RANK_NODE, list_rect());
//   rows_.Show(ranks.size(), [&](Orvane_UIRankNode& row, size_t i) { row.SetRank(ranks[i]); });
#pragma once

#include <algorithm>
#include <vector>

#include "game/core/res_mgr.h"

template <class T>
class WidgetList {
 public:
  void Init(Orvane_PrefabName name, engine::Object* parent) { name_ = name, parent_ = parent; }

  T& Take() {
    T* widget = nullptr;
    if (spare_.empty()) {
      widget = MakeWidget<T>(name_, parent_.Get());
    } else {
      widget = spare_.back();
      spare_.pop_back();
      widget->GetObject().SetActive(true);
    }
    shown_.push_back(widget);
    return *widget;
  }
  void GiveBack(T& widget) {
    if (std::erase(shown_, &widget) == 0) return;
    widget.GetObject().SetActive(false);
    spare_.push_back(&widget);
  }

  // Exactly so many are shown, in order; fill(widget, index) says what.
  template <class Fill>
  void Show(size_t count, Fill fill) {
    while (shown_.size() > count) GiveBack(*shown_.back());
    while (shown_.size() < count) Take();
    for (size_t i = 0; i < count; ++i) fill(*shown_[i], i);
  }

  const std::vector<T*>& Shown() const { return shown_; }

 private:
  Orvane_PrefabName name_{};
  engine::Ref<engine::Object> parent_;
  std::vector<T*> shown_, spare_;  // they live as long as the parent
};
