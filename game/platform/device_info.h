// The screen: its size, what of it is safe from notches and bars, what kind of device it is, and how much room the
// banner takes in units of the interface.
#pragma once

#include <glm/vec4.hpp>

namespace DeviceInfo {

inline int ScreenWidth = 0, ScreenHeight = 0;  // pixels, as of the last refresh
inline float DesignAspect = 0, Aspect = 0;     // height ÷ width
inline glm::vec4 SafeArea{0};                  // x, y, width, height in pixels, from the lower left
inline int BannerHeightPx = 0;                 // 0 until the publisher told it

void InitDevice();
void UpdateScreenSize();
void UpdateSafeArea();
void RefreshScreen();
void LoadBannerHeight(bool force);
int BannerHeight(bool middleUI);

bool IsDesktopOrEditor();
bool IsMobile();
float SafeAreaTopInset();  // shares of the screen's height
float SafeAreaBottomInset();

}  // namespace DeviceInfo
