// Rewarded videos around a level. What one earns is given once, when it has been watched to its end, whatever has
// become of the view that offered it; the view only goes on with it.
#pragma once

#include "game/ids/ads.h"

namespace LevelVideos {

void Hear();                                  // once, before any view hears of videos
void Play(AdPlacement place, int coins = 0);  // what the bonus plate promised
void TakeBooster();                           // the level that begins has it, and home need not show it

}  // namespace LevelVideos
