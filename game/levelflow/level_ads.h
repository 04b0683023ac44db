// The full-screen ad between a level and what follows it.
#pragma once

#include <functional>

#include "engine/app/task.h"
#include "game/ids/ads.h"

engine::Task PlayLevelAd(InterstitialReason reason);  // ends when nothing of it lies in the way any more
void AfterLevelAd(InterstitialReason reason, std::function<void()> go);
