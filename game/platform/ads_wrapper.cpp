/*
 * Passes the game's wishes to the publisher as named operations with text details, and turns the
 * answers into flags, pixels and version strings. Plain questions and notes go straight out, while
 * requests whose outcome comes later go through AskFor, which also notes the frame for
 * AskedThisFrame(). A new request of that second kind has to take the same way, or that test
 * misses it.
 */
#include "game/platform/ads_wrapper.h"

#include <cstdlib>
#include <optional>

#include "engine/app/app.h"
#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/words.h"
#include "game/core/log.h"
#include "game/core/time_util.h"
#include "game/platform/video_entries.h"
#include "outside/publisher/publisher.h"

namespace AdsWrapper {

namespace {
// Starts at -1 so that nothing counts as asked for before the first request, even in a frame
// numbered 0.
int64_t asked_in = -1;  // the frame

// The frame is noted before the publisher is told, so whatever runs inside that call already finds
// AskedThisFrame() true.
void AskFor(const std::string& operation, publisher::Details details) {
  asked_in = engine::TheClock().Frame();
  publisher::Tell(operation, std::move(details));
}
}  // namespace

bool AskedThisFrame() { return asked_in == engine::TheClock().Frame(); }

void InitSdk() { publisher::Tell("Init"); }
void TellTime() { publisher::SetTime(TimeUtil::ToUnixSeconds(TimeUtil::GetUtcNow())); }

// Hands on the code as the publisher spells it, not in lower case as GetLanguageCode() does. With
// an empty answer nothing is told.
void SetSupportChatLanguage() {
  std::string language = publisher::Ask("UTGetLanguageCode");
  if (!language.empty()) publisher::Tell("AIHelpLanguage", {{"language", language}});
}

std::string GetLanguageCode() { return engine::LowerCase(publisher::Ask("UTGetLanguageCode")); }

std::string GetOnlineConfig(const std::string& name) { return publisher::Ask("UTGetOnlineConfig", name); }
int GetLevelMode(int level) { return publisher::AskNumber("GetLVMode", std::to_string(level)); }

bool HasOpsItem(const std::string& node) { return publisher::FindItem(node) != nullptr; }
void ShowOpsItem(const std::string& node) { publisher::Tell("ActionShow", {{"node", node}}); }
void ClickOpsItem(const std::string& node) { AskFor("ActionClick", {{"node", node}}); }

bool HasBanner() {
  // Both are asked even when the first says no, so that the log shows which of the two was
  // lacking.
  bool item = HasOpsItem("ad_banner"), banner = publisher::AskNumber("AdIsBanner") != 0;
  GameLog::LogFormat("HasBanner AdIsBanner:{0}  Item:{1}", banner, item);
  return item && banner;
}

int GetBannerHeight() {
  double density = std::atof(publisher::Ask("UTGetScreenDensity").c_str());
  // Adding 0.5 before the cast rounds to the nearest pixel: a height of 50 at density 2.75 is
  // 137.5 and becomes 138. A density that cannot be read counts as 0, and so does the height then.
  int height = static_cast<int>(publisher::AskNumber("AdGetBannerHeight") * density + 0.5);
  GameLog::LogFormat("GetBannerHeight:{0}", height);
  return height;
}

void ShowBanner() {
  publisher::Tell("AdBannerShow", {{"node", "ad_banner"}});
  // Records that the game asked for the banner, not that the publisher had one to show.
  BannerShown = true;
}

void HideBanner() {
  publisher::Tell("AdBannerHide");
  BannerShown = false;
}

void ShowInterstitial(const std::string& page) {
  GameLog::LogFormat("ShowInterstitial PageName:{0}", page);
  AskFor("AdNgsShow", {{"page", page}});
}

bool HasInterstitial(const std::string& page) { return publisher::AskNumber("HasNAd", page) != 0; }

bool HasVideo(const std::string& page) {
  bool video = publisher::AskNumber("AdIsVideo", page) != 0;
  GameLog::LogFormat("HasVideo PageName:{0} isVideo:{1}", page, video);
  return video;
}

void PlayVideo(const std::string& page) {
  GameLog::LogFormat("PlayVideo PageName:{0}", page);
  // Set before the request goes out: this video is known by its page, so no entry is named for it.
  PlatformMgr::ExpectVideo(bpj_None);
  AskFor("AdVideoShow", {{"page", page}});
}

std::string GetPrice(const std::string& price, const std::string& type) { return publisher::Ask("IapGetPrice", price); }

void Buy(const std::string& product, const std::string& node, const std::string& scene) {
  if (node.empty()) return AskFor("Purchase", {{"product", product}, {"scene", scene}});
  // The same operation as ClickOpsItem(), with the product and the scene added to the item's name.
  AskFor("ActionClick", {{"node", node}, {"product", product}, {"scene", scene}});
}

void FinishOrder(const std::string& receipt) { publisher::Tell("OrderFinished", {{"receipt", receipt}}); }

void OpenStoreRate() { AskFor("OPRate", {}); }
void OpenInGameRate() { AskFor("OPRateInGame", {}); }
void OpenPrivacy() { AskFor("OPOpenPrivacy", {}); }
void OpenTerms() { AskFor("OPOpenTerms", {}); }
void OpenSupportChat() { AskFor("AIHelpOpenRPA", {{"entry", "E001"}}); }
void OpenFeedbackChat() { AskFor("AIHelpOpenRPA", {{"entry", "E002"}}); }

float GetStatusBarHeight() { return static_cast<float>(publisher::AskNumber("UTGetStatusBarHeight")); }
int GetMultiWindowStyle() { return publisher::AskNumber("UTGetMultiWindowStyle"); }
int GetScreenHeight() { return publisher::AskNumber("UTGetScreenHeight"); }
bool IsPad() { return publisher::AskNumber("UTIsPad") != 0; }
bool IsVibrationSupported() { return publisher::AskNumber("UTIsShake") != 0; }
void Vibrate() { publisher::Tell("UTVibrate", {{"kind", "2"}}); }

bool IsAmazon() { return publisher::AskNumber("UTIsAmazon") != 0; }
void LoginFacebook() { AskFor("LoginFacebook", {}); }
void LogoutFacebook() { AskFor("LogoutFacebook", {}); }
void LoginApple() { AskFor("LoginApple", {}); }
void LogoutApple() { AskFor("LogoutApple", {}); }
bool IsFacebookLoggedIn() { return publisher::AskNumber("IsFacebookLoggedIn") != 0; }
bool IsAppleLoggedIn() { return publisher::AskNumber("IsAppleLoggedIn") != 0; }
bool IsAppleLoginSupported() { return publisher::AskNumber("IsAppleLoginSupported") != 0; }
std::string GetFacebookId() { return publisher::Ask("GetFacebookId"); }
std::string GetAppleId() { return publisher::Ask("GetAppleId"); }

int GetPrivacyState() { return publisher::AskNumber("GetPrivacyState"); }
void SetPrivacyState(int state) { publisher::Tell("SetPrivacyState", {{"state", std::to_string(state)}}); }

int GetVersionCode() {
  std::optional<int> told = engine::ReadNumber<int>(publisher::Ask("UTGetVersionCode"));
  // The test is whether a number could be read, not its value, so an answer of 0 stands. Only an
  // unreadable one falls back to the setting.
  return told ? *told : engine::settings::Int("version.code", 1);
}

std::string GetVersionName() {
  std::string name = publisher::Ask("UTGetVersionName"), strategy = publisher::Ask("OPStrategyVersion");
  return (name.empty() ? engine::settings::Text("version.name", "1.0.0") : name) + "." +
         (strategy.empty() ? "1" : strategy);
}

std::string GetDeviceId() {
  std::string id = publisher::Ask("GetAdjustId");
  // The made-up id is not kept here, so a caller that needs the same one twice has to store it.
  return id.empty() ? engine::NewGuid() : id;
}

int GetSystemMemory() { return 0; }
void QuitApp() { engine::app::Quit(); }

// Type 3 with "a" asks invoke for "3 a"; with "b" as well it asks invoke_T for "3 a b". An empty
// second message is the same as none.
std::string Invoke(int type, const std::string& message, const std::string& message2) {
  std::string about = std::to_string(type) + " " + message;
  return message2.empty() ? publisher::Ask("invoke", about) : publisher::Ask("invoke_T", about + " " + message2);
}

}  // namespace AdsWrapper
