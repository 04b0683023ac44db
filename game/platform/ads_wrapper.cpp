#include "game/platform/ads_wrapper.h"

#include <cstdlib>

#include "engine/app/app.h"
#include "engine/data/settings.h"
#include "engine/data/words.h"
#include "game/core/log.h"
#include "game/platform/device_info.h"
#include "outside/publisher/publisher.h"

namespace AdsWrapper {

void InitSdk() { publisher::Tell("Init"); }

void SetSupportChatLanguage() {
  std::string language = publisher::Ask("UTGetLanguageCode");
  if (!language.empty()) publisher::Tell("AIHelpLanguage", {{"language", language}});
}

std::string GetLanguageCode() { return engine::LowerCase(publisher::Ask("UTGetLanguageCode")); }

std::string GetOnlineConfig(const std::string& name) { return publisher::Ask("UTGetOnlineConfig", name); }
int GetLevelMode(int level) { return publisher::AskNumber("GetLVMode", std::to_string(level)); }

bool HasOpsItem(const std::string& node) { return !node.empty() && !publisher::Ask("GetOPSItem", node).empty(); }

bool HasBanner() {
  bool item = HasOpsItem("ad_banner"), banner = publisher::AskNumber("AdIsBanner") != 0;
  GameLog::LogFormat("HasBanner AdIsBanner:{0}  Item:{1}", banner, item);
  return item && banner;
}

int GetBannerHeight() {
  double density = std::atof(publisher::Ask("UTGetScreenDensity").c_str());
  int height = static_cast<int>(publisher::AskNumber("AdGetBannerHeight") * density + 0.5);
  GameLog::LogFormat("GetBannerHeight:{0}", height);
  return height;
}

void ShowBanner() {
  publisher::Tell("AdBannerShow", {{"node", "ad_banner"}});
  BannerShown = true;
}

void HideBanner() {
  publisher::Tell("AdBannerHide");
  BannerShown = false;
}

void ShowInterstitial(const std::string& page) {
  GameLog::LogFormat("ShowInterstitial PageName:{0}", page);
  publisher::Tell("AdNgsShow", {{"page", page}});
}

float GetStatusBarHeight() { return static_cast<float>(publisher::AskNumber("UTGetStatusBarHeight")); }
int GetMultiWindowStyle() { return publisher::AskNumber("UTGetMultiWindowStyle"); }
int GetScreenHeight() { return publisher::AskNumber("UTGetScreenHeight"); }
bool IsPad() { return publisher::AskNumber("UTIsPad") != 0; }
bool IsVibrationSupported() { return publisher::AskNumber("UTIsShake") != 0; }
void Vibrate() { publisher::Tell("UTVibrate", {{"kind", "2"}}); }

int GetPrivacyState() { return DeviceInfo::IsDesktopOrEditor() ? 0 : PrivacyState; }
int GetVersionCode() { return engine::settings::Int("version.code", 1); }
int GetSystemMemory() { return 0; }
void QuitApp() { engine::app::Quit(); }

}  // namespace AdsWrapper
