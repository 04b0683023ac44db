/*
 * Draws and grants the wheel's prizes. A finished video or 500 coins leads to Spin, which picks a
 * segment by weight, gives its reward at once and queues the segment; NextWin hands the queue out,
 * oldest first, to be shown.
 */
#include "game/events/wheel/wheel_mgr.h"

#include "game/core/event_system.h"
#include "game/core/random_picks.h"
#include "game/core/reward_tables.h"
#include "game/ids/ads.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"

constexpr Ticks kPause = std::chrono::minutes(15);

void WheelMgr::Start() {
  ZEventSystem::Register(bw_OnVideoAdOver, this, [this](const Args& args) {
    if (args.Enum(0, bpj_None) != bpj_lucky_wheel) return;
    // A video that ends at 10:00 puts off the next until 10:15.
    PrefsStore::SetTime(cv_Z4K9WheelAdTime, TimeUtil::GetLocalNow() + kPause);
    Spin();
  });
}

bool WheelMgr::IsWheelOpen() const {
  return PrefsStore::GetInt(cv_Z4K9CurLevel) >=
         GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"lucky_wheel"}).GetInt();
}

bool WheelMgr::BuySpin() {
  if (!ResourceMgr::AddResource(fr_Coin, -kPrice, NameOf(bk_turntable), fq_Wheel)) return false;
  Spin();
  return true;
}

Ticks WheelMgr::GetVideoPause() const { return LeftUntil(cv_Z4K9WheelAdTime, TimeUtil::GetLocalNow(), kPause); }

void WheelMgr::Spin() {
  static const std::vector<int> weights(RewardTables::WheelWeights.begin(), RewardTables::WheelWeights.end());
  // The index serves both tables, so weights and rewards must keep the same order.
  auto segment = static_cast<size_t>(CommonUtil::PickIndex(static_cast<int>(weights.size()), &weights));
  ResourceMgr::AddPropConfig(RewardTables::WheelRewards[segment], NameOf(bi_turntableRewards), fq_Wheel);
  unseen_.push_back(segment);
}

// Each queued segment is given out once; an empty result means that nothing is left to show.
std::optional<size_t> WheelMgr::NextWin() {
  if (unseen_.empty()) return {};
  size_t segment = unseen_.front();
  unseen_.pop_front();
  return segment;
}
