// The player's place in his group, as the standings came last and with what he has won since: from 1, 0 without one.
#pragma once

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"

inline int OwnPlace(int group) {
  if (Orvane_BackendMgr::Instance().GroupId(group).empty()) return 0;
  const auto& ranks = Orvane_BackendMgr::Instance().GetGroupRankData(group);
  auto me = std::ranges::find_if(ranks, &HaldorDefine::RankField::IsMe);
  return me == ranks.end() ? 0 : static_cast<int>(me - ranks.begin()) + 1;
}
