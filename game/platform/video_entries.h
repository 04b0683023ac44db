// Rewarded videos. The publisher says where one may be offered, under a name for each place.
//
// A view hides its video button where HasVideoEntry says no. The answer to PlayRewardedVideo comes in a later frame:
// bw_OnVideoAdOver with the place when the video was watched to its end, and the view gives what it promised;
// bw_OnVideoAdCancel when it was not. Both may stay away.
#pragma once

#include <array>
#include <string>

#include "game/core/date_time.h"
#include "game/ids/ads.h"

namespace PlatformMgr {

inline AdPlacement CurVideoPlacement = bpj_None;  // of the last video
inline DateTime AdStartTime;                      // UTC

std::string GetVideoNodeName(AdPlacement placement);  // empty for None
bool HasVideoEntry(AdPlacement placement);
void ShowVideoEntry(AdPlacement placement);    // tells that the player sees the offer: when its view opens
void TrackVideoButton(AdPlacement placement);  // for analytics: its button is there
void PlayRewardedVideo(AdPlacement placement);
void ExpectVideo(AdPlacement placement);  // one was asked for; None, when no place in the game pays for it

// The publisher's news.
void OnVideoStart(const std::string& network);
bool OnVideoEnd(bool complete);  // false for one that nobody waits for
void OnVideoFinished();
void OnVideoFailed();
void TrackAdEnd(bool complete);

void TriggerAdLoad();  // now is a good time to load ads

// Coins of the five video-coin stages; as last read, and not found, when the publisher does not offer them.
inline std::array<int, 5> LadderCoins{};
const std::array<int, 5>& GetLadderCoins(bool* found = nullptr);

}  // namespace PlatformMgr
