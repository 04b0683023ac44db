// Through here every view and manager asks for ads, analytics, remote settings, messages to the player's phone and what
// the device can do.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "game/core/args.h"

namespace engine {
class Task;
}

namespace PlatformMgr {

using Props = std::map<std::string, Value>;
using Fill = std::function<void(Props&)>;

inline bool SdkInited = false;
inline int SupportChatUnread = 0;
inline bool VibrationSupported = false;
inline bool UiAbTest = false;  // the new look of the level
inline bool BannerAvailable = false;
inline float BottomBannerHeight = 0, MiddleBannerHeight = 0;

void InitSdk();
void InitPlatform();
void HearNews();  // from now on the publisher's answers reach the game; everybody who sells has said so before

// Analytics: an event, a property of the player, and one that keeps its first value.
void TrackTA(const std::string& name, const Fill& fill = {});
void SetTa(const Fill& fill);
void SetTAOnce(const Fill& fill);

void RefreshBannerState();
void ShowBanner();       // not while the player is free of ads
void BringBackBanner();  // where the screen has room for one; for views that hid it
void HideBanner();
engine::Task RefreshBannerTask();  // a while after a purchase, which may have ended the ads
void ApplyAdsPrivilege();          // it began or ended: the banner comes or goes

void Vibrate();  // unless the player switched it off
bool IsMultiWindow();

}  // namespace PlatformMgr
