// The one thin way from the game to the publisher's services: a call each, its answer given the shape that the game
// wants.
#pragma once

#include <string>

namespace AdsWrapper {

inline int PrivacyState = 0;  // −1 undecided, above 0 the consent view is needed
inline bool BannerShown = false;

void InitSdk();
void SetSupportChatLanguage();
std::string GetLanguageCode();  // lower case
std::string GetOnlineConfig(const std::string& name);
int GetLevelMode(int level);

bool HasOpsItem(const std::string& node);
bool HasBanner();
int GetBannerHeight();  // pixels
void ShowBanner();
void HideBanner();
void ShowInterstitial(const std::string& page);

float GetStatusBarHeight();
int GetMultiWindowStyle();
int GetScreenHeight();
bool IsPad();
bool IsVibrationSupported();
void Vibrate();

int GetPrivacyState();
int GetVersionCode();
int GetSystemMemory();
void QuitApp();

}  // namespace AdsWrapper
