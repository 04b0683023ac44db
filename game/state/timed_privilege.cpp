/*
 * Keeps each benefit as two stored values: an end on the local clock, and a state above 0 that
 * remembers the benefit as running. Extend, SetEndTime and CheckExpire all begin a run through
 * Start, which stores both values before it calls OnStart, so a hook can already read the new end.
 * EndNow and CheckExpire clear the state before OnEnd. The subclasses below only supply these
 * hooks.
 */
#include "game/state/timed_privilege.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/events/event.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/push.h"

bool TimedPrivilege::IsActive() const { return PrefsStore::GetInt(state_) > 0; }
DateTime TimedPrivilege::GetEndTime() const { return PrefsStore::GetTime(end_); }
float TimedPrivilege::GetSecondsLeft() const {
  return std::chrono::duration<float>(GetEndTime() - TimeUtil::GetLocalNow()).count();
}

void TimedPrivilege::ShowTimeLeft(engine::Text* text) const { CommonUtil::ShowCountdown(text, GetSecondsLeft()); }

// With two hours left, one more hour makes three; after the end, the hour counts from now.
void TimedPrivilege::Extend(Ticks span) {
  DateTime now = TimeUtil::GetLocalNow(), end = GetEndTime();
  bool running = now <= end;
  Start((running ? end : now) + span, running);
}

void TimedPrivilege::SetEndTime(DateTime end) {
  DateTime now = TimeUtil::GetLocalNow();
  if (end > now) Start(end, now <= GetEndTime());
}

void TimedPrivilege::Start(DateTime end, bool was_running) {
  PrefsStore::SetTime(end_, end);
  PrefsStore::SetInt(state_, 1);
  OnStart(was_running);
}

void TimedPrivilege::EndNow() {
  if (!IsActive()) return;
  // The end moves along with the state: were it left ahead, the next CheckExpire would find the
  // moment before it and start the benefit again.
  PrefsStore::SetTime(end_, TimeUtil::GetLocalNow());
  PrefsStore::SetInt(state_, 0);
  OnEnd();
}

void TimedPrivilege::CheckExpire() {
  const bool active = IsActiveAt(TimeUtil::GetLocalNow());
  // The hooks run only where clock and state disagree, so a tick without a change does nothing.
  if (active == IsActive()) return;
  if (active) return Start(GetEndTime(), false);  // it ended by a wrong date
  PrefsStore::SetInt(state_, 0);
  OnEnd();
}

// --- What each one changes -------------------------------------------------------------------------------------------

void Orvane_LifePrivilege::OnStart(bool wasRunning) {
  // Mere lengthening leaves the planned push alone.
  if (!wasRunning) PlatformMgr::ScheduleLifeFullPush();
}
void Orvane_LifePrivilege::OnEnd() { PlatformMgr::ScheduleLifeFullPush(); }

void Orvane_GoldPortraitPrivilege::OnStart(bool) {
  ZEventSystem::Dispatch(bw_OnGoldPortraitChange);
  Orvane_BackendMgr::Instance().SaveData({HaldorDefine::DataTimeDataField("GoldPortrait", GetEndTime())});
  TellEvents([](GameEvent& event) { event.Upload(); });
}
void Orvane_GoldPortraitPrivilege::OnEnd() { ZEventSystem::Dispatch(bw_OnGoldPortraitChange); }

void Orvane_AdsPrivilege::OnStart(bool) { PlatformMgr::ApplyAdsPrivilege(); }
void Orvane_AdsPrivilege::OnEnd() { PlatformMgr::ApplyAdsPrivilege(); }
