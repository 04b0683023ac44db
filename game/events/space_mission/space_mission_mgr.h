// The race of three stages: 5, 10 and 15 levels won in a row.
#pragma once

#include <algorithm>

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_SpaceMissionMgr final : public Singleton<Orvane_SpaceMissionMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;
  void Upload() const override;

  bool IsSpaceMissionOpen() const { return IsActivityOpen(cv_Z4K9SpaceMissionActivityStateNew); }
  bool IsSpaceMissionEnded() const {
    return IsActivityEnded(cv_Z4K9SpaceMissionActivityStateNew, cv_Z4K9SpaceMissionActivityEndTimeNew);
  }
  int GetSpaceMissionGroupKind() const;
  bool HasSpaceMissionGroup() const;
  int GetSpaceMissionTarget() const {
    return 5 * (1 + std::clamp(PrefsStore::GetInt(cv_Z4K9SpaceMissionStageNew), 0, 2));
  }
  void RefreshSpaceMissionRank(bool forced) {}
  void ResetSpaceMissionCount() { SetSpaceMissionCount(0); }  // a level was lost

 private:
  void SetSpaceMissionCount(int wins);
};
