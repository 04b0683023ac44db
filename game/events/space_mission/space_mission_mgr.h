// The race of three stages: 5, 10 and 15 levels won in a row.
#pragma once

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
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
  int GetSpaceMissionGroupKind() const { return Orvane_BackendMgr::kSpaceMission; }
  bool HasSpaceMissionGroup() const {
    return !Orvane_BackendMgr::Instance().GroupId(GetSpaceMissionGroupKind()).empty();
  }
  int GetSpaceMissionTarget() const {
    return 5 * (1 + std::clamp(PrefsStore::GetInt(cv_Z4K9SpaceMissionStageNew), 0, 2));
  }
  void RefreshSpaceMissionRank(bool forced) {}
  void ResetSpaceMissionCount() {  // a level was lost
    auto& backend = Orvane_BackendMgr::Instance();
    DateTime now = TimeUtil::GetUtcNow();
    PrefsStore::SetInt(cv_Z4K9SpaceMissionCntNew, 0);
    PrefsStore::SetTime(cv_Z4K9SpaceMissionTimeNew, now);
    if (!HasSpaceMissionGroup()) return;
    backend.SaveGroupData(GetSpaceMissionGroupKind(), {HaldorDefine::IntDataField("SpaceMissionCnt", 0),
                                                       HaldorDefine::DataTimeDataField("SpaceMissionTime", now)});
    RefreshSpaceMissionRank(true);
  }
};
