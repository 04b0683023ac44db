/*
 * Runs the player's life refill and the timers of free use from one stored moment. Once a second
 * OnTick takes the time since that moment, hands it to RecoverLives and ConsumeInfinity, and then
 * stores the new moment. Time spent closed arrives the same way, as one long step at the first
 * tick. The getters only read the stored values.
 */
#include "game/state/item_mgr.h"

#include <algorithm>

#include "game/core/prefs_store.h"
#include "game/core/prop_config.h"
#include "game/core/real_time.h"
#include "game/core/time_util.h"
#include "game/state/economy.h"
#include "game/state/timed_privilege.h"

namespace {

constexpr float kSecondsPerLife = 1800, kDay = 86400;

constexpr struct {
  ResKind kind;  // owned as a number; none of the double collection
  ResKind infinity;
} kTimers[] = {
    {fr_Life, fr_InfinityLife},         {fr_PreProp1, fr_InfinityPreProp1},
    {fr_PreProp2, fr_InfinityPreProp2}, {fr_Prop1, fr_InfinityProp1},
    {fr_Prop2, fr_InfinityProp2},       {fr_Prop3, fr_InfinityProp3},
    {fr_Prop4, fr_InfinityProp4},       {fr_InfinityDoubleCollect, fr_InfinityDoubleCollect},
};

// A resource and its free use lead to the same timer. Double collection has no number of its own
// and stands in both columns; what is not in the table gives cv_None.
PrefKey InfinityKey(ResKind kind) {
  for (const auto& row : kTimers) {
    if (kind == row.kind || kind == row.infinity) return ResourceMgr::ResKey(row.infinity);
  }
  return cv_None;
}

}  // namespace

int CommonUtil::GetMaxLives() { return Orvane_LifePrivilege::GetInstance().IsActive() ? 8 : 5; }

bool Orvane_ItemMgr::HasItem(ResKind kind) const { return ObjectUtil::HasItemKind(kind); }
bool Orvane_ItemMgr::IsInfinityActive(ResKind kind) const { return GetInfinitySeconds(kind) > 0; }

float Orvane_ItemMgr::GetInfinitySeconds(ResKind kind) const {
  PrefKey timer = InfinityKey(kind);
  return timer == cv_None ? 0 : std::max(0.0f, PrefsStore::GetFloat(timer));
}

float Orvane_ItemMgr::GetLifeRecoverTime() const { return PrefsStore::GetFloat(cv_Z4K9LifeRecoverTime); }

float Orvane_ItemMgr::GetSecondsToFullLives() const {
  int missing = CommonUtil::GetMaxLives() - ResourceMgr::GetCount(fr_Life);
  if (missing <= 0) return 0;
  float next = GetLifeRecoverTime() > 0 ? GetLifeRecoverTime() : kSecondsPerLife;
  // With 3 of 5 lives and 600 seconds to the next, this is 600 + 1800 = 2400.
  return next + static_cast<float>(missing - 1) * kSecondsPerLife;
}

// --- Once a second ---------------------------------------------------------------------------------------------------

void Orvane_ItemMgr::OnTick() {
  if (!look_.Due()) return;
  DateTime now = TimeUtil::GetUtcNow(), last = PrefsStore::GetTime(cv_Z4K9LifeMgrLastUpdate);
  // On the first run, or after the clock went back, no time has passed.
  if (last == DateTime{} || last > now) last = now;
  float elapsed = std::chrono::duration<float>(now - last).count();
  // A day is worth 48 lives, more than anybody can lack, so it fills the stock.
  RecoverLives(RealTime::TakeLostRest() ? kDay : elapsed);
  // When nobody but the date tells how long the machine was off, hours that were won or bought lose a day at most.
  float used = RealTime::IsKnown() ? elapsed : std::min(elapsed, kDay);
  for (const auto& row : kTimers) ConsumeInfinity(row.infinity, used);
  PrefsStore::SetTime(cv_Z4K9LifeMgrLastUpdate, now);
}

void Orvane_ItemMgr::RecoverLives(float elapsed) {
  int missing = CommonUtil::GetMaxLives() - ResourceMgr::GetCount(fr_Life), gained = 0;
  float stored = GetLifeRecoverTime(), left = stored;
  // More lives than the maximum, as when it falls from 8 to 5, count as full too. The −1 says that
  // no life is coming.
  if (missing <= 0) {
    if (stored > 0) PrefsStore::SetFloat(cv_Z4K9LifeRecoverTime, -1);
    return;
  }
  if (left <= 0 || left > kSecondsPerLife) left = kSecondsPerLife;
  // With 600 seconds left, 2500 elapsed and three lives missing, two are gained and 100 seconds go
  // into the third, which leaves 1700.
  while (elapsed >= left && gained < missing) {
    elapsed -= left;
    left = kSecondsPerLife;
    ++gained;
  }
  if (gained < missing) left -= std::max(0.0f, elapsed);
  if (left != stored) PrefsStore::SetFloat(cv_Z4K9LifeRecoverTime, left);
  if (gained > 0) ResourceMgr::AddResource(fr_Life, gained, NameOf(bi_lifeRecoverRewards), fq_LifeRecover);
}

void Orvane_ItemMgr::ConsumeInfinity(ResKind kind, float elapsed) {
  PrefKey timer = InfinityKey(kind);
  if (timer == cv_None || elapsed <= 0) return;
  float before = PrefsStore::GetFloat(timer), after = std::max(0.0f, before - elapsed);
  // A timer that has run out is not written again every second.
  if (after != before) PrefsStore::SetFloat(timer, after);
}
