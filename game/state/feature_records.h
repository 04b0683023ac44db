// What the features remember of a player besides single numbers: claims, entered cycles, rivals, keys that were sent.
//
// Each record is one stored text, written whole after every change. Outside a list there is 0, "" or none. A text that
// cannot be read is set aside; its sound entries stay.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/ids/keys.h"

namespace ResourceMgr {

// Levels: how often each was lost or left, and the gifts that some bring.
int GetLevelFailTimes(int level);
void SetLevelFailTimes(int level, int n);
void AddLevelFailTime(int level);
bool IsLevelGiftClaimed(int level);
void SetLevelGiftClaimed(int level);
bool IsLevelGiftPopped(int level);
void SetLevelGiftPopped(int level);
bool HasUnclaimedLevelGift();

// Analytics keys that go out once ever, or once a day.
bool HasTrackedOnce(const std::string& key);
void MarkTrackedOnce(const std::string& key);
bool HasTrackedToday(const std::string& key);
void MarkTrackedToday(const std::string& key);
void ClearTrackedToday();

// Texts that a tester puts in the place of remote parameters.
std::string GetParamTestValue(const std::string& key);
void SetParamTestValue(const std::string& key, const std::string& value);

// Seasons: each stage has a free reward and one of the pass.
bool IsSeasonRewardClaimed(int stage, bool free);
void SetSeasonRewardClaimed(int stage, bool free);
void ResetSeasonClaims();

// Cycles of events that were entered, by the day of their start.
bool HasCupRaceCycle(int year, int month, int day);
void AddCupRaceCycle(int year, int month, int day);
bool HasWinStreakCycle(int year, int month, int day);
void AddWinStreakCycle(int year, int month, int day);
bool HasTeamTreasureCycle(int year, int month, int day);
void AddTeamTreasureCycle(int year, int month, int day);

bool IsWinStreakClaimed(int stage);
void SetWinStreakClaimed(int stage);
void ClearWinStreakClaims();

int GetSlotSpinTimes(int index);
void AddSlotSpinTime(int index);
void ClearSlotSpinTimes();

int GetTeamTreasureClaim(int stage);
void SetTeamTreasureClaim(int stage, int state);
bool AnyTeamTreasureClaimed(int stages = 3);
void ClearTeamTreasureClaims();

// The earliest moment at which a team may be joined again, in the milliseconds of ToLocalEpochMillis.
int64_t GetTeamNextJoinTime(const std::string& team);
void SetTeamNextJoinTime(const std::string& team, int64_t time);
void PruneTeamNextJoinTimes(int64_t now);

// The lava event: players on each stone, and the portraits that are shown.
struct Orvane_LavaActivityShowData {
  int PortraitId = -1;  // −1: the player
  int Border = -1;      // above 0: golden
  bool operator==(const Orvane_LavaActivityShowData&) const = default;
};
std::vector<int> GetLavaMembers();
int GetLavaMember(int stage);
void SaveLavaMembers(const std::vector<int>& members);
std::vector<Orvane_LavaActivityShowData> GetLavaShowList();
std::optional<Orvane_LavaActivityShowData> GetLavaShowData(int index);
Orvane_LavaActivityShowData NewLavaShowData();  // somebody else
void ResetLavaShowList();                       // the player and eleven others
void FillLavaShowList(int count);               // the player comes first, then others
void RemoveLavaShowData(const Orvane_LavaActivityShowData& entry);

// The racers of a race as the player saw them last.
struct RaceLocalData {
  std::string UserIDMd5;
  int Rank = 0, Count = 0;
};
std::vector<RaceLocalData> LoadRaceData(PrefKey key);
void SaveRaceData(PrefKey key, const std::vector<RaceLocalData>& racers);

// Which row of the user level policy fits the player's play time; −1 when none does.
int GetUserLevelPolicyIndex();
int ClampUserLevel(int level);

}  // namespace ResourceMgr
