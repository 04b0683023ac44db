/*
 * Runs each reset when its time of day has passed since the last look. Init fills the list, and
 * OnTick compares the present with the time of the last look. That time is kept in the
 * preferences, so a reset that fell due while the game was closed runs at the first look
 * afterwards.
 */
#include "game/state/daily_mgr.h"

#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/events/event.h"
#include "game/state/feature_records.h"
#include "game/state/launch.h"
#include "game/state/play_time.h"

namespace {

// Seven days in a row, then from the first again; a missed day starts over.
void RollSignIn() {
  PrefsStore::SetBool(cv_Z4K9HasSigned, false);
  // Whole dates are compared, not hours: signed on the 5th, the 6th is one day later and continues
  // the row, while the 7th is two days later and starts at 1.
  auto since = TimeUtil::GetDate(TimeUtil::GetLocalNow()) - TimeUtil::GetDate(PrefsStore::GetTime(cv_Z4K9SignTime));
  int next = PrefsStore::GetInt(cv_Z4K9CurSign) + 1;
  PrefsStore::SetInt(cv_Z4K9CurSign, since > std::chrono::days(1) || next >= 8 ? 1 : next);
  ZEventSystem::Dispatch(bw_OnRefreshSign);
}

void ResetVideoCoins() {
  PrefsStore::SetInt(cv_Z4K9VideoCoinStage, 0);
  ZEventSystem::Dispatch(bw_OnRefreshVideoCoin);
}

void ResetCounters() {
  for (PrefKey counter :
       {cv_Z4K9DailyVideoTimes, cv_Z4K9DailyAccVictoryBeyond24, cv_Z4K9DailyUseCoin, cv_Z4K9DailyUseItem}) {
    PrefsStore::SetInt(counter, 0);
  }
}

}  // namespace

void Orvane_DailyMgr::Init() {
  UpdatableSingleton::Init();
  // A second Init would otherwise add every reset twice.
  if (!resets_.empty()) return;
  for (void (*reset)() :
       {RollSignIn, ResetCounters, ResourceMgr::ClearTrackedToday, ResetVideoCoins, PrefsStore::CountActiveDay}) {
    AddResetTask(reset, false, 0, 0, 0);
  }
  AddResetTask([] { PlayTimeCounter::GetInstance().ResetDailyPlayTime(); }, false, 0, 0, 0);
  // This one follows UTC, so it comes at the same moment everywhere; those above follow local
  // midnight.
  AddResetTask([] { TellEvents([](GameEvent& event) { event.DayBegan(); }); }, true, 8, 0, 0);
}

void Orvane_DailyMgr::AddResetTask(std::function<void()> action, bool utc, int hour, int minute, int second) {
  if (action) resets_.push_back({std::move(action), utc, hour, minute, second});
}

void Orvane_DailyMgr::OnTick() {
  if (!look_.Due()) return;
  DateTime local = TimeUtil::GetLocalNow(), utc = TimeUtil::GetUtcNow();
  DateTime last_local = PrefsStore::GetTime(cv_Z4K9TimeResetCheckTime);
  DateTime last_utc = PrefsStore::GetTime(cv_Z4K9TimeResetCheckTimeUtc);
  // Both old times are read before being overwritten, and the new ones are stored before the
  // resets run, so an action that fails isn't repeated at the next look. After three days away,
  // each reset still runs only once.
  PrefsStore::SetTime(cv_Z4K9TimeResetCheckTime, local);
  PrefsStore::SetTime(cv_Z4K9TimeResetCheckTimeUtc, utc);
  for (const Reset& reset : resets_) {
    DateTime from = reset.utc ? last_utc : last_local, to = reset.utc ? utc : local;
    if (TimeUtil::HasPassedDailyTime(from, to, reset.hour, reset.minute, reset.second)) reset.action();
  }
}
