/*
 * Adds up played seconds in memory and stores them once at least a second has gathered; the
 * getters add the rest.
 */
#include "game/state/play_time.h"

#include "engine/data/clock.h"
#include "game/core/prefs_store.h"

void PlayTimeCounter::Init() {
  UpdatableSingleton::Init();
  total_ = PrefsStore::GetFloat(cv_Z4K9GameTime);
  today_ = PrefsStore::GetFloat(cv_Z4K9GameTimeDaily);
}

float PlayTimeCounter::Unstored() const { return static_cast<float>(engine::TheClock().Now() - stored_at_); }

void PlayTimeCounter::OnTick() {
  float passed = Unstored();
  if (passed < 1) return;
  stored_at_ = engine::TheClock().Now();
  PrefsStore::SetFloat(cv_Z4K9GameTime, total_ += passed);
  PrefsStore::SetFloat(cv_Z4K9GameTimeDaily, today_ += passed);
  // Init does not load launch_, so each start counts from 0 and replaces the stored figure.
  PrefsStore::SetFloat(cv_Z4K9GameTimeLogin, launch_ += passed);
}

void PlayTimeCounter::ResetDailyPlayTime() { PrefsStore::SetFloat(cv_Z4K9GameTimeDaily, today_ = 0); }
