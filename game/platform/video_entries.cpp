#include "game/platform/video_entries.h"

#include <iterator>

#include "game/platform/ads_wrapper.h"

std::string PlatformMgr::GetVideoNodeName(AdPlacement placement) {
  static constexpr const char* kNodes[] = {"",
                                           "ps_v_reviveClear",
                                           "ps_v_reviveAddTime",
                                           "ps_v_getLife",
                                           "ps_v_boxExtra",
                                           "ps_v_lvTools",
                                           "pop_v_lvToolsStart",
                                           "ps_v_sucTurntable",
                                           "ps_v_ladderCoin",
                                           "ps_v_turntable"};
  static_assert(std::size(kNodes) == AdPlacementCount);
  return placement >= 0 && placement < AdPlacementCount ? kNodes[placement] : "";
}

bool PlatformMgr::HasVideoEntry(AdPlacement placement) { return AdsWrapper::HasOpsItem(GetVideoNodeName(placement)); }
