// Seven won levels in a row over the lava. No run has begun yet.
#pragma once

#include "game/core/event_system.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_LavaMgr final : public Singleton<Orvane_LavaMgr>, public GameEvent {
 public:
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;

  bool IsLavaOpen() const { return PrefsStore::GetBool(cv_Z4K9LavaActivityOpenState); }
  void AdvanceLavaStage() {}
  void FailLava() {}
  void ResetLavaDaily() { PrefsStore::SetBool(cv_Z4K9LavaActivityHasOpened, false); }  // every day at 08:00 UTC
  void CheckExpire() override {
    if (!IsLavaOpen() || TimeUtil::GetUtcNow() < PrefsStore::GetTime(cv_Z4K9LavaActivityEndTime)) return;
    PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, false);
    ZEventSystem::Dispatch(bw_OnRefreshLava);
  }
};
