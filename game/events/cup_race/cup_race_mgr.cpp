#include "game/events/cup_race/cup_race_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/save_fields.h"

EventGain Orvane_CupRaceMgr::Gain(const WonLevel& level) const {
  if (!IsCupRaceOpen() || IsCupRaceEnded()) return {};
  return {GetCupMultiple(-1) * level.worth, CollectEntityKind::Cup, q_UI_COMMON_ICON_CUP};
}

void Orvane_CupRaceMgr::LevelWon(const WonLevel& level) {
  int gain = Gain(level).count;
  if (gain <= 0) return;
  int cups = PrefsStore::Raise(cv_Z4K9CupCnt, gain);
  if (HasCupRaceGroup()) {
    Orvane_BackendMgr::Instance().SaveGroupData(Orvane_BackendMgr::kCupRace,
                                                {HaldorDefine::IntDataField("CupCnt", cups)});
  }
  IncreaseCupMultipleIndex();
}

void Orvane_CupRaceMgr::LevelLost() {
  if (IsCupRaceOpen()) ResetCupMultipleIndex();
}

void Orvane_CupRaceMgr::Upload() const {
  if (IsCupRaceOpen() && HasCupRaceGroup())
    Orvane_BackendMgr::Instance().SaveGroupData(Orvane_BackendMgr::kCupRace, ResourceMgr::BuildCupGroupData());
}

bool Orvane_CupRaceMgr::HasCupRaceGroup() const {
  return !Orvane_BackendMgr::Instance().GroupId(Orvane_BackendMgr::kCupRace).empty();
}
