// The one thin way from the game to the publisher's services: a call each, its answer given the shape that the game
// wants.
//
// Nothing that is asked for ends in the frame that asked: videos, purchases and the like are answered by the
// publisher's news, one frame later at the soonest.
#pragma once

#include <string>

namespace AdsWrapper {

inline bool BannerShown = false;

void InitSdk();
void TellTime();  // offers go by it: once a frame, and before anybody asks for one
void SetSupportChatLanguage();
std::string GetLanguageCode();  // lower case
std::string GetOnlineConfig(const std::string& name);
int GetLevelMode(int level);

// Places and offers that the publisher puts into the game; outside/publisher/publisher.h tells what one holds.
bool HasOpsItem(const std::string& node);
void ShowOpsItem(const std::string& node);   // tells that the player sees it
void ClickOpsItem(const std::string& node);  // does what it is for: a video, a page

bool HasBanner();
int GetBannerHeight();  // pixels
void ShowBanner();
void HideBanner();
void ShowInterstitial(const std::string& page);
bool HasInterstitial(const std::string& page);  // one is loaded
// A rewarded video by the name of its page. The game's own go through items: PlatformMgr::PlayRewardedVideo.
bool HasVideo(const std::string& page);
void PlayVideo(const std::string& page);

// What a store's button says for a price in US dollars, such as "4.99".
std::string GetPrice(const std::string& price, const std::string& type);
// Through an item when its name is given, else from the store itself. PlatformMgr::Purchase does all around it.
void Buy(const std::string& product, const std::string& node, const std::string& scene);
void FinishOrder(const std::string& receipt);  // its goods are stored

void OpenStoreRate();
void OpenInGameRate();
void OpenPrivacy();
void OpenTerms();
void OpenSupportChat();
void OpenFeedbackChat();

float GetStatusBarHeight();
int GetMultiWindowStyle();
int GetScreenHeight();
bool IsPad();
bool IsAmazon();
bool IsVibrationSupported();
void Vibrate();

void LoginFacebook();
void LogoutFacebook();
void LoginApple();
void LogoutApple();
bool IsFacebookLoggedIn();
bool IsAppleLoggedIn();
bool IsAppleLoginSupported();
std::string GetFacebookId();
std::string GetAppleId();

int GetPrivacyState();  // −1 undecided, above 0 the player is asked for his consent
void SetPrivacyState(int state);
int GetVersionCode();
std::string GetVersionName();  // "1.0.0.1": the build's, and the number of the remote settings
std::string GetDeviceId();     // who knows it is the player: never write it to a log
int GetSystemMemory();
void QuitApp();
// Asks the app around the game. Only a phone has one: elsewhere the answer is empty.
std::string Invoke(int type, const std::string& message, const std::string& message2 = {});

// Whether the publisher was asked for something in this very frame: its news wait then.
bool AskedThisFrame();

}  // namespace AdsWrapper
