/*
 * Gathers the player's state into named fields for the backend, read afresh from PrefsStore, the
 * resource counts and the platform on each call. One list is the full save, the other puts the
 * player's identity in front of fields that the caller brings.
 */
#include "game/state/save_fields.h"

#include "game/core/prefs_store.h"
#include "game/platform/device_services.h"
#include "game/state/economy.h"

using namespace HaldorDefine;

namespace ResourceMgr {
namespace {

DataField Int(const char* name, PrefKey key) { return IntDataField(name, PrefsStore::GetInt(key)); }
DataField Time(const char* name, PrefKey key) { return DataTimeDataField(name, PrefsStore::GetTime(key)); }
// Goods go through GetCount instead of a stored key, so the save agrees with what the economy
// reports.
DataField Count(const char* name, ResKind kind) { return IntDataField(name, GetCount(kind)); }
DataField Name() { return StringDataField("Name", PrefsStore::GetString(cv_Z4K9Name)); }
DataField FbId() { return StringDataField("FbId", PlatformMgr::GetFacebookId()); }

}  // namespace

// The names are what the receiver sees, so they stay even where the key is called otherwise, as
// with "Star" and cv_Z4K9TotalStar. CollectEndTime goes out as text made by Dt2Str, while
// GoldPortrait is a time field.
DataFields BuildSaveData() {
  return {
      Int("PortraitId", cv_Z4K9PortraitId),
      Name(),
      FbId(),
      Int("CurLevel", cv_Z4K9CurLevel),
      Int("PortraitId", cv_Z4K9PortraitId),  // the backend is used to it twice
      Int("Star", cv_Z4K9TotalStar),
      Int("BoxStar", cv_Z4K9CurStar),
      Count("Coin", fr_Coin),
      Count("PreProp1", fr_PreProp1),
      Count("PreProp2", fr_PreProp2),
      Count("Prop1", fr_Prop1),
      Count("Prop2", fr_Prop2),
      Count("Prop3", fr_Prop3),
      Count("Prop4", fr_Prop4),
      FloatDataField("InfinityLife", PrefsStore::GetFloat(cv_Z4K9InfinityLife)),
      Int("LvChestClaim", cv_Z4K9LvChestClaimLv),
      Int("CollectActivityState", cv_Z4K9CollectActivityState),
      Int("CollectActivityIdx", cv_Z4K9CollectActivityIdx),
      Int("CollectStage", cv_Z4K9CollectStage),
      Int("CollectPro", cv_Z4K9CollectPro),
      StringDataField("CollectEndTime", HaldorData::Dt2Str(PrefsStore::GetTime(cv_Z4K9CollectEndTime))),
      Int("CollectEntityTmp", cv_Z4K9CollectEntityTmp),
      Int("CrownLv", cv_Z4K9CrownLv),
      Time("GoldPortrait", cv_Z4K9GoldProtraitPrivilegeEndTime),
      Int("RoundCompCnt", cv_Z4K9RoundCompCnt),
  };
}

// The caller's fields follow the four common ones in their own order. Names are not compared, so a
// repeated one is sent twice.
DataFields BuildGroupData(DataFields own) {
  DataFields fields = {Int("PortraitId", cv_Z4K9PortraitId), Name(), FbId(),
                       Time("GoldPortrait", cv_Z4K9GoldProtraitPrivilegeEndTime)};
  fields.insert(fields.end(), own.begin(), own.end());
  return fields;
}

}  // namespace ResourceMgr
