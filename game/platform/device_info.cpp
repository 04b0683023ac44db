/*
 * Keeps the screen's measures in pixels and turns them into what the interface needs: insets as
 * shares of the height, and the banner's height in canvas units. InitDevice fills the measures;
 * RefreshScreen takes them anew and only then dispatches its event, so listeners find the new
 * values. LoadBannerHeight caches what the ads wrapper reports, and BannerHeight scales it.
 */
#include "game/platform/device_info.h"

#include <cmath>

#include "engine/draw/device.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/ui_view_root.h"
#include "game/platform/ads_wrapper.h"

namespace DeviceInfo {

void InitDevice() {
  DesignAspect = 1.7777778f;
  UpdateScreenSize();
  UpdateSafeArea();
}

void UpdateScreenSize() {
  glm::ivec2 size = engine::device::ScreenSize();
  ScreenWidth = size.x;
  ScreenHeight = size.y;
  Aspect = static_cast<float>(size.y) / static_cast<float>(size.x);
}

void UpdateSafeArea() {
  GameLog::LogFormat("IsMultiWIndow {0}", AdsWrapper::GetMultiWindowStyle() != 0);
  glm::ivec2 size = engine::device::ScreenSize();
  // The bar comes off the height while y stays 0, so the strip is missing at the top: 2400 pixels
  // with a bar of 120 give a top inset of 1 - 2280 / 2400 = 0.05 and a bottom inset of 0.
  SafeArea = {0, 0, size.x, static_cast<float>(size.y) - AdsWrapper::GetStatusBarHeight()};
}

void RefreshScreen() {
  UpdateScreenSize();
  UpdateSafeArea();
  ZEventSystem::Dispatch(bw_OnResetMainRt);
  std::string safe = FormatText("({0}, {1}, {2}, {3})", {SafeArea.x, SafeArea.y, SafeArea.z, SafeArea.w});
  GameLog::LogFormat("ScreenSize {0}x{1} SafeArea {2}", ScreenWidth, ScreenHeight, safe);
}

void LoadBannerHeight(bool force) {
  if (BannerHeightPx >= 1 && !force) return;
  BannerHeightPx = AdsWrapper::GetBannerHeight();
  GameLog::LogFormat("LoadBannerHeight {0}", BannerHeightPx);
}

int BannerHeight(bool middleUI) {
  auto& root = *Orvane_UIViewRoot::Instance();
  float screen = static_cast<float>(engine::device::ScreenSize().y);
  float pixels = static_cast<float>(BannerHeightPx);
  // With no height known yet, the banner is taken as 80 units of the root canvas, in pixels.
  if (pixels <= 0) pixels = std::ceil(80 / root.GetRootSize().y * static_cast<float>(ScreenHeight));
  int reported = AdsWrapper::GetScreenHeight();
  // The wrapper may measure the screen in other pixels than the engine. With 2400 here, 1200
  // reported and a banner of 75, the ratio 2 makes it 150; on a canvas 1920 high that is 1920 *
  // 150 / 2400 = 120 units.
  float ratio = reported > 0 ? screen / static_cast<float>(reported) : 1;
  float canvas = middleUI ? root.GetMiddleCanvasSize().y : root.GetRootSize().y;
  int height = static_cast<int>(std::lround(canvas * std::ceil(ratio * pixels) / screen));
  GameLog::LogFormat("BannerHeight {0} middleUI {1}", height, middleUI);
  return height;
}

// Linux is a desktop.
bool IsDesktopOrEditor() { return !IsMobile(); }

bool IsMobile() {
#if defined(__ANDROID__)
  return true;
#else
  return false;
#endif
}

float SafeAreaTopInset() {
  float screen = static_cast<float>(engine::device::ScreenSize().y);
  return 1 - (SafeArea.y + SafeArea.w) / screen;
}

float SafeAreaBottomInset() { return SafeArea.y / static_cast<float>(engine::device::ScreenSize().y); }

}  // namespace DeviceInfo
