// What the device and its accounts tell about themselves.
#pragma once

#include <string>

#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"

namespace PlatformMgr {

inline int GetVersionCode() { return AdsWrapper::GetVersionCode(); }
inline std::string GetVersionName() { return AdsWrapper::GetVersionName(); }
inline int GetPrivacyState() { return AdsWrapper::GetPrivacyState(); }
inline void SetPrivacyState(int state) { AdsWrapper::SetPrivacyState(state); }
inline void OpenStoreRate() { AdsWrapper::OpenStoreRate(); }
inline void OpenInGameRate() { AdsWrapper::OpenInGameRate(); }
inline void OpenSupportChat() { AdsWrapper::OpenSupportChat(); }
inline void OpenFeedbackChat() { AdsWrapper::OpenFeedbackChat(); }
inline bool IsAmazon() { return AdsWrapper::IsAmazon(); }
inline bool IsPad() { return AdsWrapper::IsPad(); }
inline int GetSystemMemory() {
  return PrefsStore::HasKey(cv_Z4K9SystemMemory) ? PrefsStore::GetInt(cv_Z4K9SystemMemory)
                                                 : AdsWrapper::GetSystemMemory();
}

// Made once and kept: the player's account at the backend hangs on it. Whoever knows it is the player, so it is never
// logged, and shown to testers alone.
inline std::string GetDeviceId() {
  if (!PrefsStore::HasKey(cv_Z4K9DeviceId)) PrefsStore::SetString(cv_Z4K9DeviceId, AdsWrapper::GetDeviceId());
  return PrefsStore::GetString(cv_Z4K9DeviceId);
}

inline void LoginFacebook() { AdsWrapper::LoginFacebook(); }
inline void LogoutFacebook() { AdsWrapper::LogoutFacebook(); }
inline void LoginApple() { AdsWrapper::LoginApple(); }
inline void LogoutApple() { AdsWrapper::LogoutApple(); }
inline bool IsFacebookLoggedIn() { return AdsWrapper::IsFacebookLoggedIn(); }
inline bool IsAppleLoggedIn() { return AdsWrapper::IsAppleLoggedIn(); }
inline bool IsAppleLoginSupported() { return AdsWrapper::IsAppleLoginSupported(); }
inline std::string GetFacebookId() { return AdsWrapper::GetFacebookId(); }
inline std::string GetAppleId() { return AdsWrapper::GetAppleId(); }

// Empty without a campaign.
inline std::string GetCampaignInfo() { return {}; }
inline std::string GetChannelInfo() { return {}; }

}  // namespace PlatformMgr
