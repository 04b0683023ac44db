#include "game/events/group_rank/group_rank_list.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/res_mgr.h"

void Orvane_UICommonGroupRankWidget::Init(int group, Orvane_PrefabName row, Fill fill) {
  group_ = group;
  row_ = row;
  fill_ = std::move(fill);
  rows_.Init(rank_sr().scroll(), {.mask_ends_higher = true});
}

void Orvane_UICommonGroupRankWidget::SetBelow(float room) {
  rows_.SetBelow(room);
  RefreshRows(!ranks_.empty());
}

void Orvane_UICommonGroupRankWidget::RefreshRows(bool show) {
  auto& backend = Orvane_BackendMgr::Instance();
  ranks_.clear();
  if (show && !backend.GroupId(group_).empty()) ranks_ = backend.GetGroupRankData(group_);
  auto me = std::ranges::find_if(ranks_, &HaldorDefine::RankField::IsMe);
  const float height = Orvane_ResMgr::GetInstance().GetPrefab(row_)->Size().y;
  rows_.Show(
      static_cast<int>(ranks_.size()),
      [&](int) {
        return RowKind{row_, height};
      },
      [this](int i, engine::Object& row) { fill_(i + 1, ranks_[static_cast<size_t>(i)], row); },
      me == ranks_.end() ? -1 : static_cast<int>(me - ranks_.begin()));
}
