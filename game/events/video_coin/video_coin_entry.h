// Coins for videos, on home.
#pragma once

#include "game/events/video_coin/video_coin_mgr.h"
#include "game/mainscreen/home/home_entry.h"
#include "ui/video_coin_entry_binding.h"

// The manager is asked on each call, so the entry has no view once no further coin video is to be
// had. The event listed here is the one the manager dispatches after a video.
class VideoCoinEntry final : public VideoCoinEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return VideoCoinMgr::GetInstance().IsVideoCoinOn() ? dz_VideoCoin : dz_None; }
  void Refresh() override {}
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshVideoCoin}; }
};
