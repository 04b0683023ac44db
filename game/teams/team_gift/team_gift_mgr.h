// The weekly offer for players in a team.
#pragma once

#include "game/core/event_system.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_TeamGiftMgr final : public Singleton<Orvane_TeamGiftMgr>, public GameEvent {
 public:
  bool IsTeamGiftOpen() const { return IsActivityOpen(cv_Z4K9TeamGiftActivityState); }
  bool IsTeamGiftEnded() const { return IsActivityEnded(cv_Z4K9TeamGiftActivityState, cv_Z4K9TeamGiftActivityEndTime); }
  void CheckExpire() override {
    if (!IsTeamGiftEnded()) return;
    PrefsStore::SetInt(cv_Z4K9TeamGiftActivityState, 0);
    ZEventSystem::Dispatch(bw_OnRefreshTeamGift);
  }
};
