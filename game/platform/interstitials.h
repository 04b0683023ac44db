// The full-screen ads between two levels.
#pragma once

#include "game/ids/ads.h"

namespace PlatformMgr {

inline InterstitialReason CurInterstitialReason = go_success;  // of the last one
void PlayInterstitial(InterstitialReason reason);  // whoever is free of ads sees none; the game goes on at once

// The publisher's news.
void OnInterstitialStart();
void OnInterstitialEnd();

}  // namespace PlatformMgr
