#include "game/events/space_mission/space_mission_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/save_fields.h"

using namespace HaldorDefine;

EventGain Orvane_SpaceMissionMgr::Gain(const WonLevel&) const {
  return {IsSpaceMissionOpen() && !IsSpaceMissionEnded() && HasSpaceMissionGroup()};
}

void Orvane_SpaceMissionMgr::LevelWon(const WonLevel& level) {
  int target = GetSpaceMissionTarget(), wins = PrefsStore::GetInt(cv_Z4K9SpaceMissionCntNew);
  int gain = Gain(level).count;
  if (gain <= 0 || wins >= target) return;
  SetSpaceMissionCount(std::min(wins + gain, target));
}

void Orvane_SpaceMissionMgr::LevelLost() {
  if (IsSpaceMissionOpen()) ResetSpaceMissionCount();
}

void Orvane_SpaceMissionMgr::Upload() const {
  if (IsSpaceMissionOpen() && HasSpaceMissionGroup())
    Orvane_BackendMgr::Instance().SaveGroupData(GetSpaceMissionGroupKind(), ResourceMgr::BuildSpaceMissionGroupData());
}

int Orvane_SpaceMissionMgr::GetSpaceMissionGroupKind() const { return Orvane_BackendMgr::kSpaceMission; }

bool Orvane_SpaceMissionMgr::HasSpaceMissionGroup() const {
  return !Orvane_BackendMgr::Instance().GroupId(GetSpaceMissionGroupKind()).empty();
}

void Orvane_SpaceMissionMgr::SetSpaceMissionCount(int wins) {
  DateTime now = TimeUtil::GetUtcNow();
  PrefsStore::SetInt(cv_Z4K9SpaceMissionCntNew, wins);
  PrefsStore::SetTime(cv_Z4K9SpaceMissionTimeNew, now);
  if (!HasSpaceMissionGroup()) return;
  Orvane_BackendMgr::Instance().SaveGroupData(
      GetSpaceMissionGroupKind(), {IntDataField("SpaceMissionCnt", wins), DataTimeDataField("SpaceMissionTime", now)});
  RefreshSpaceMissionRank(wins == 0);
}
