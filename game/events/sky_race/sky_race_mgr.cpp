#include "game/events/sky_race/sky_race_mgr.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/save_fields.h"

using namespace HaldorDefine;

EventGain Orvane_SkyRaceMgr::Gain(const WonLevel&) const {
  return {IsSkyRaceOpen() && !IsSkyRaceEnded() && HasSkyRaceGroup()};
}

void Orvane_SkyRaceMgr::LevelWon(const WonLevel& level) {
  int wins = PrefsStore::GetInt(cv_Z4K9SkyRaceCnt), gain = Gain(level).count;
  if (gain <= 0 || wins >= kWins) return;
  DateTime now = TimeUtil::GetUtcNow();
  wins = std::min(wins + gain, kWins);
  PrefsStore::SetInt(cv_Z4K9SkyRaceCnt, wins);
  PrefsStore::SetTime(cv_Z4K9SkyRaceTime, now);
  Orvane_BackendMgr::Instance().SaveGroupData(
      Orvane_BackendMgr::kSkyRace, {IntDataField("SkyRaceCnt", wins), DataTimeDataField("SkyRaceTime", now)});
  RefreshSkyRaceRank(false);
}

void Orvane_SkyRaceMgr::Upload() const {
  if (IsSkyRaceOpen() && HasSkyRaceGroup())
    Orvane_BackendMgr::Instance().SaveGroupData(Orvane_BackendMgr::kSkyRace, ResourceMgr::BuildSkyRaceGroupData());
}

bool Orvane_SkyRaceMgr::HasSkyRaceGroup() const {
  return !Orvane_BackendMgr::Instance().GroupId(Orvane_BackendMgr::kSkyRace).empty();
}
