#include "game/state/activity_ticker.h"

#include "engine/data/clock.h"
#include "game/events/progress/endless_treasure_mgr.h"
#include "game/events/progress/season_pass_mgr.h"
#include "game/events/races/lava_mgr.h"
#include "game/shop/weekend_gift_mgr.h"
#include "game/state/timed_privilege.h"
#include "game/teams/team_gift_mgr.h"

void Orvane_ActivityTicker::Init() {
  UpdatableSingleton::Init();
  activities_ = {&Orvane_EndlessTreasureMgr::GetInstance(),    &Orvane_SeasonPassMgr::GetInstance(),
                 &Orvane_WeekendGiftMgr::GetInstance(),        &Orvane_LavaMgr::GetInstance(),
                 &Orvane_TeamGiftMgr::GetInstance(),           &Orvane_LifePrivilege::GetInstance(),
                 &Orvane_GoldPortraitPrivilege::GetInstance(), &Orvane_AdsPrivilege::GetInstance()};
}

void Orvane_ActivityTicker::OnTick() {
  double now = engine::TheClock().Now();
  if (now - last_check_ < 1) return;
  last_check_ = now;
  for (ITimedActivity* activity : activities_) activity->CheckExpire();
}
