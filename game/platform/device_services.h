// What the device and its accounts tell about themselves.
#pragma once

#include <string>

#include "engine/data/random.h"
#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"

namespace PlatformMgr {

inline int GetVersionCode() { return AdsWrapper::GetVersionCode(); }
inline int GetPrivacyState() { return AdsWrapper::GetPrivacyState(); }
inline bool IsPad() { return AdsWrapper::IsPad(); }
inline int GetSystemMemory() {
  return PrefsStore::HasKey(cv_Z4K9SystemMemory) ? PrefsStore::GetInt(cv_Z4K9SystemMemory)
                                                 : AdsWrapper::GetSystemMemory();
}

// Made once and kept: the player's account at the backend hangs on it. Whoever knows it is the player, so it is never
// shown or logged.
inline std::string GetDeviceId() {
  if (!PrefsStore::HasKey(cv_Z4K9DeviceId)) PrefsStore::SetString(cv_Z4K9DeviceId, engine::NewGuid());
  return PrefsStore::GetString(cv_Z4K9DeviceId);
}

// Empty where nobody logs in with them, and without a campaign.
inline std::string GetFacebookId() { return {}; }
inline std::string GetAppleId() { return {}; }
inline std::string GetCampaignInfo() { return {}; }
inline std::string GetChannelInfo() { return {}; }

}  // namespace PlatformMgr
