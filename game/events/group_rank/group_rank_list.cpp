/*
 * Shows a group's standings through whichever row widget Init was given, from a copy taken at each
 * refresh.
 */
#include "game/events/group_rank/group_rank_list.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"

void Orvane_UICommonGroupRankWidget::Init(int group, Orvane_PrefabName row, Fill fill) {
  group_ = group;
  row_ = row;
  fill_ = std::move(fill);
  rows_.Init(rank_sr().scroll(), {.mask_ends_higher = true});
}

void Orvane_UICommonGroupRankWidget::SetBelow(float room) {
  rows_.SetBelow(room);
  // An empty list stays empty: new room at the edge must not bring up rows that were held back.
  RefreshRows(!ranks_.empty());
}

void Orvane_UICommonGroupRankWidget::RefreshRows(bool show) {
  auto& backend = Orvane_BackendMgr::Instance();
  ranks_.clear();
  if (show && !backend.GroupId(group_).empty()) ranks_ = backend.GetGroupRankData(group_);
  auto me = std::ranges::find_if(ranks_, &HaldorDefine::RankField::IsMe);
  // Rows count from 0 and places from 1; the last argument is the player's own row, or -1 if he is
  // not listed.
  rows_.Show(
      static_cast<int>(ranks_.size()), row_,
      [this](int i, engine::Object& row) { fill_(i + 1, ranks_[static_cast<size_t>(i)], row); },
      me == ranks_.end() ? -1 : static_cast<int>(me - ranks_.begin()));
}
