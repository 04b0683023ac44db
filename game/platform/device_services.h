// What the device and its accounts tell about themselves.
#pragma once

#include <string>

#include "game/platform/ads_wrapper.h"
#include "game/state/prefs_store.h"

namespace PlatformMgr {

inline int GetVersionCode() { return AdsWrapper::GetVersionCode(); }
inline int GetPrivacyState() { return AdsWrapper::GetPrivacyState(); }
inline bool IsPad() { return AdsWrapper::IsPad(); }
inline int GetSystemMemory() {
  return PrefsStore::HasKey(cv_Z4K9SystemMemory) ? PrefsStore::GetInt(cv_Z4K9SystemMemory)
                                                 : AdsWrapper::GetSystemMemory();
}

// Empty where nobody logs in with them, and without a campaign.
inline std::string GetFacebookId() { return {}; }
inline std::string GetCampaignInfo() { return {}; }
inline std::string GetChannelInfo() { return {}; }

}  // namespace PlatformMgr
