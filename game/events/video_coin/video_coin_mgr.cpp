/*
 * Pays coins for a finished video and counts it. The stored stage is both the number of videos
 * seen and the index of the next amount.
 */
#include "game/events/video_coin/video_coin_mgr.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/video_entries.h"
#include "game/state/economy.h"

void VideoCoinMgr::Start() {
  ZEventSystem::Register(bw_OnVideoAdOver, this, [this](const Args& args) {
    if (args.Enum(0, bpj_None) != bpj_video_coin) return;
    int stage = Stage();
    // From stage 5 on the ladder has no amount left: the video is still counted, but pays nothing.
    int coins = stage < kVideos ? PlatformMgr::GetLadderCoins()[static_cast<size_t>(stage)] : 0;
    PrefsStore::SetInt(cv_Z4K9VideoCoinStage, stage + 1);
    bool flies = UIMgr::GetInstance().IsUIOpen(dz_VideoCoin);  // then the counter grows as they land
    if (coins > 0) ResourceMgr::AddResource(fr_Coin, coins, NameOf(bi_video), fq_VideoCoin, false, flies);
    // Sent last, so that listeners read the raised stage.
    ZEventSystem::Dispatch(bw_OnRefreshVideoCoin);
  });
}

int VideoCoinMgr::Stage() const { return std::max(0, PrefsStore::GetInt(cv_Z4K9VideoCoinStage)); }

bool VideoCoinMgr::IsVideoCoinOn() const {
  // Stays false unless the ladder call sets it, and then no video is on offer.
  bool amounts = false;
  PlatformMgr::GetLadderCoins(&amounts);
  return amounts && Stage() < kVideos && PlatformMgr::HasVideoEntry(bpj_video_coin) && CommonUtil::IsNetworkReachable();
}
