/*
 * Gathers the events and three privileges into one list at Init, then asks each of them to check
 * its expiry whenever a look is due.
 */
#include "game/state/activity_ticker.h"

#include "engine/data/complain.h"
#include "game/events/event.h"
#include "game/state/timed_privilege.h"

void Orvane_ActivityTicker::Init() {
  UpdatableSingleton::Init();
  // Assigning replaces the old list, so a second Init doesn't double it.
  activities_.assign(AllEvents().begin(), AllEvents().end());
  activities_.insert(activities_.end(),
                     {&Orvane_LifePrivilege::GetInstance(), &Orvane_GoldPortraitPrivilege::GetInstance(),
                      &Orvane_AdsPrivilege::GetInstance()});
}

void Orvane_ActivityTicker::OnTick() {
  if (!look_.Due()) return;
  // Guarded one by one, so that a failing activity doesn't keep the rest from being checked.
  for (ITimedActivity* activity : activities_) engine::Guard("an event", [&] { activity->CheckExpire(); });
}
