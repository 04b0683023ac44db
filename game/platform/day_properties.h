// What a player did by the end of his 1st, 3rd, 5th, 7th, 15th and 30th day: properties of the player that are set on
// that very day, each time their value changes.
#pragma once

namespace PlatformMgr {

int GetPlayerDay();  // by the local calendar; 1 is the day on which the game was installed

void ReportDayPlayCount();
void ReportDayPlayTime();
void ReportDayPayCount();
void ReportDayPayAmount();
void ReportDayInterstitialCount();
void ReportDayInterstitialAmount();
void ReportDayVideoCount();
void ReportDayVideoAmount();
void ReportDayAllAdAmount();

}  // namespace PlatformMgr
