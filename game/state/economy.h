// The one door through which coins, lives, boosters and time of free use come and go.
//
// A spend of more than there is is refused whole: nothing is stored, sent or told. What is granted is stored before
// anybody hears of it. A changed number reaches the views as bw_OnAddProp, the backend's save and the analytics;
// seconds of free use only the publisher's.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/core/prop_config.h"
#include "game/ids/keys.h"
#include "game/ids/levels.h"
#include "game/ids/resources.h"

// Counters of the first seven days, one number a day since the game was installed.
enum class DailyStatKind { Victory, PlayTime, UseItem, UseCoin };

namespace ResourceMgr {

// The amount is seconds for the kinds of free use, and below 0 for a spend. `node` is the name of a ResGetNode or a
// ResUseNode. `noRecord` keeps a change out of records and backend, `noEvent` off the bus.
bool AddResource(ResKind kind, int amount, std::string_view node, ResChangeReason reason, bool noRecord = false,
                 bool noEvent = false, bool inLevel = false);
bool AddPropConfig(const Orvane_PropConfig& reward, std::string_view node, ResChangeReason reason,
                   bool noRecord = false, bool noEvent = false);
void AddPrizes(const std::vector<Orvane_PropConfig>& prizes, ResGetNode source, ResChangeReason reason);
void Award(const std::vector<Orvane_PropConfig>& prizes, ResGetNode source, ResChangeReason reason);  // and shows them
int GetCount(ResKind kind);

inline constexpr int kMostCrowns = 3;
int GetCrowns();  // for levels won in a row

// The last level that was begun: what it costs is told with it.
struct PlayedLevel {
  GameMode Mode{};  // none before the first
  int Level = 0;
};
inline PlayedLevel Playing;

PrefKey ResKey(ResKind kind);                       // cv_None for fr_None
std::string ResTypeName(ResKind kind, int amount);  // as analytics call it: "magnet", "life_1800"

// What the screens showed last, so that they can show how it grew. Lives as long as the game runs.
inline int LastLevel = 0, LastStar = 0, LastRoundCompCnt = 0, LastCupCnt = 0, LastTotalBattleCnt = 0,
           LastTotalTeamTreasureCnt = 0, LastLavaStage = 0, LastCupMultipleIndex = 0, LastSlotWinStreak = 0,
           LastWinStreakStage = 0, LastCrownLv = 0;
inline int LastLevelResult = 0;  // of this run: 1 won, 2 lost
inline int weekendGiftPops = 0, interstitialsSinceOffer = 0;
inline bool endlessTreasureChecked = false, removeAdsOfferShown = false;

void Init();
void LoadSnapshot();

// Where the player came from. False when nobody told yet.
bool GetCampaign(std::string* text);
void SetCampaign(const std::string& text);
bool GetChannel(std::string* text);
void SetChannel(const std::string& text);

int NextChestLevel();
void GetChestProgress(int* progress, int* total);

bool IsPrePropSelected(ResKind kind);
void SetPrePropSelected(ResKind kind, bool selected);

int GetDayCount(DailyStatKind kind, int day);
int GetThreeDayLeast(DailyStatKind kind, int day);  // of the day and the two before it; 0 until the third day
void AddDayCount(DailyStatKind kind, int day, int n);
PrefKey DayCountKey(DailyStatKind kind);

}  // namespace ResourceMgr
