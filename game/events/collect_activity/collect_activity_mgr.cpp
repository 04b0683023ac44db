#include "game/events/collect_activity/collect_activity_mgr.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"

void Orvane_CollectActivityMgr::LevelWon(const WonLevel& level) {
  for (const auto& entry : level.collected) {
    if (entry.EntityId != GetCurrentCollectActivity().ItemKey) continue;
    PrefsStore::SetInt(cv_Z4K9CollectEntityTmp, entry.Count);
    Orvane_BackendMgr::Instance().SaveData({HaldorDefine::IntDataField("CollectEntityTmp", entry.Count)});
  }
}
