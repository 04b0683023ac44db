/*
 * Carries the game's requests to the publisher: analytics, the banner and vibration. For analytics
 * the caller's Fill writes into a Props map, whose values become text and go to publisher::Tell.
 * The banner's state lives in shared variables that RefreshBannerState works out from the ads
 * privilege and the wrapper; it tells nobody, so RefreshBannerTask and ApplyAdsPrivilege dispatch
 * bw_OnRefreshBanner afterwards. InitPlatform has to run before Vibrate has any effect.
 */
#include "game/platform/platform_mgr.h"

#include "engine/app/task.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/device_info.h"
#include "game/state/timed_privilege.h"
#include "outside/publisher/publisher.h"

namespace PlatformMgr {
namespace {

std::string DumpProps(const Props& props) {
  std::string text;
  for (const auto& [name, value] : props) text += name + "," + value.ToText() + "\n";
  return text;
}

publisher::Details Written(const Props& props) {
  publisher::Details details;
  for (const auto& [name, value] : props) details[name] = value.ToText();
  return details;
}

void SetProperties(const char* log, const char* operation, const Fill& fill) {
  Props props;
  if (fill) fill(props);
  GameLog::LogFormat(log, DumpProps(props));
  publisher::Tell(operation, Written(props));
}

}  // namespace

void InitSdk() {
  SdkInited = true;
  AdsWrapper::InitSdk();
}

void InitPlatform() {
  AdsWrapper::TellTime();
  AdsWrapper::SetSupportChatLanguage();
  VibrationSupported = AdsWrapper::IsVibrationSupported();
}

void TrackTA(const std::string& name, const Fill& fill) {
  Props props;
  // Calling an empty std::function throws, and the default argument is an empty one.
  if (fill) fill(props);
  if (DeviceInfo::IsDesktopOrEditor()) {
    GameLog::LogFormat("SDKInterface.TrackTA, name:{0}\n{1}", name, DumpProps(props));
  } else {
    // Written after the caller's fill, so these three replace properties of the same name. On a
    // desktop the event goes out without them.
    props["ab_test_main_bg"] = PrefsStore::GetInt(cv_Z4K9MainBgAbTest);
    props["show_interstitial_level"] = PrefsStore::GetInt(cv_Z4K9LocalShowInterstitialLevel);
    props["victory_quit_level"] = PrefsStore::GetInt(cv_Z4K9LocalVictoryQuitLevel);
  }
  publisher::Details details = Written(props);
  // Set last, so the event's name wins over a property called "event".
  details["event"] = name;
  publisher::Tell("onEventOn", std::move(details));
}

void SetTa(const Fill& fill) { SetProperties("SDKInterface.SetTa\n{0}", "SetTa", fill); }
void SetTAOnce(const Fill& fill) { SetProperties("SDKInterface.SetTAOnce\n{0}", "SetTAOnce", fill); }

void RefreshBannerState() {
  BannerAvailable = !Orvane_AdsPrivilege::GetInstance().IsActive() && AdsWrapper::HasBanner();
  // Without a banner both heights are 0, and BringBackBanner takes a 0 at the bottom as a sign to
  // show none.
  BottomBannerHeight = BannerAvailable ? static_cast<float>(DeviceInfo::BannerHeight(false)) : 0;
  MiddleBannerHeight = BannerAvailable ? static_cast<float>(DeviceInfo::BannerHeight(true)) : 0;
}

void ShowBanner() {
  if (!AdsWrapper::BannerShown && !Orvane_AdsPrivilege::GetInstance().IsActive()) AdsWrapper::ShowBanner();
}
void BringBackBanner() {
  if (BottomBannerHeight > 0) ShowBanner();
}
void HideBanner() { AdsWrapper::HideBanner(); }

engine::Task RefreshBannerTask() {
  co_await engine::Seconds{0.2};
  // If there still is a banner, the state is left alone, but the event below goes out all the
  // same.
  if (!AdsWrapper::HasBanner()) {
    HideBanner();
    RefreshBannerState();
  }
  ZEventSystem::Dispatch(bw_OnRefreshBanner);
}

void ApplyAdsPrivilege() {
  // The order matters: hide, work out the heights, then tell the views, which would otherwise lay
  // themselves out by old heights. When the privilege has ended, no banner is shown from here;
  // that takes a call of ShowBanner.
  if (Orvane_AdsPrivilege::GetInstance().IsActive()) HideBanner();
  RefreshBannerState();
  ZEventSystem::Dispatch(bw_OnRefreshBanner);
}

void Vibrate() {
  if (VibrationSupported && PrefsStore::GetInt(cv_Z4K9DisableShake) == 0) AdsWrapper::Vibrate();
}

bool IsMultiWindow() { return AdsWrapper::GetMultiWindowStyle() != 0; }

}  // namespace PlatformMgr
