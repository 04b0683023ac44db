#include "game/mainscreen/home/pops.h"

#include "game/core/ui_mgr.h"

std::vector<PopRow>& AllPops() {
  static std::vector<PopRow> rows = {};
  return rows;
}

MainPopEntry Pop(UIViewId view, std::vector<UIViewId> also, Args args, std::function<void()> shown) {
  auto open = [view, args = std::move(args), shown = std::move(shown)] {
    if (UIMgr::GetInstance().OpenView(view, args) && shown) shown();
  };
  return {view, std::move(open), false, std::move(also)};
}
