// Messages that the player's phone shows while the game is closed.
#pragma once

namespace PlatformMgr {

void ScheduleWeeklyPushes();  // an invitation every evening, from level 10 on
void ScheduleLifeFullPush();  // "your lives are full", at the moment when they will be

}  // namespace PlatformMgr
