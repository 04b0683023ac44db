/*
 * Steps through a series of panels in the order they were added, where a later panel appears just
 * when its condition holds and the supplied passage makes the change.
 */
#include "game/match/hint_mgr.h"

#include "game/core/task_runner.h"

void Orvane_HintMgr::AddHint(engine::Rect* panel, std::function<bool()> condition) {
  items_.push_back({panel, std::move(condition)});
}

void Orvane_HintMgr::ResetHints() {
  current_ = 0;
  for (size_t i = 0; i < items_.size(); ++i) {
    if (!items_[i].Target) continue;
    engine::Object& panel = items_[i].Target->GetObject();
    panel.SetLocalScale(1);
    panel.SetActive(i == current_);
  }
}

bool Orvane_HintMgr::ShowNextHint() {
  if (current_ >= items_.size()) return false;
  Panel from = items_[current_].Target;
  while (++current_ < items_.size()) {
    const Orvane_HintItem& next = items_[current_];
    // A panel added without a condition is passed over here too.
    if (!next.Condition || !next.Condition()) continue;
    if (switch_) RunTask(switch_(from, next.Target));
    return true;
  }
  return false;
}
