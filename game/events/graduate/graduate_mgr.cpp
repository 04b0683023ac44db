#include "game/events/graduate/graduate_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/platform/day_properties.h"
#include "game/platform/platform_mgr.h"
#include "game/state/save_fields.h"

EventGain Orvane_GraduateMgr::Gain(const WonLevel& level) const {
  if (level.mode != fm_Round) return {};
  return {1, CollectEntityKind::Graduate, q_UI_ICON_COMMON_CROWN};
}

void Orvane_GraduateMgr::LevelWon(const WonLevel& level) {
  if (level.mode != fm_Round) return;
  auto& backend = Orvane_BackendMgr::Instance();
  int rounds = PrefsStore::Raise(cv_Z4K9RoundCompCnt, 1), all = PrefsStore::Raise(cv_Z4K9TotalRoundCompCnt, 1);
  backend.SaveGroupData(Orvane_BackendMgr::kGraduates, {HaldorDefine::IntDataField("RoundCompCnt", rounds)});
  PlatformMgr::SetTa([all](PlatformMgr::Props& values) { values["round_comp_cnt"] = all; });
  backend.SaveData({HaldorDefine::IntDataField("RoundCompCnt", rounds)});
}

void Orvane_GraduateMgr::Upload() const {
  if (IsGraduateOpen())
    Orvane_BackendMgr::Instance().SaveGroupData(Orvane_BackendMgr::kGraduates, ResourceMgr::BuildGraduateGroupData());
}
