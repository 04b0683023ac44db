// What game and backend wrapper say to each other: values by name, what the backend keeps of a player, and the records
// of groups and team events.
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "game/core/date_time.h"
#include "game/ids/cycles.h"

// A player as everybody sees him. Dates are texts, see Dt2Str.
struct HaldorData {
  int PortraitId = 0;
  std::string Name;
  std::string FbId;
  int CurLevel = 0;
  int Star = 0;
  int BoxStar = 0;
  int Coin = 0;
  int PreProp1 = 0, PreProp2 = 0;
  int Prop1 = 0, Prop2 = 0, Prop3 = 0, Prop4 = 0;
  float InfinityLife = 0;
  int LvChestClaim = 0;
  int CollectActivityState = 0;
  int CollectActivityIdx = 0;
  int CollectStage = 0;
  int CollectPro = 0;
  std::string CollectEndTime;
  int CollectEntityTmp = 0;
  int CrownLv = 0;
  std::string GoldPortrait;  // the golden portrait's end, in local time
  int RoundCompCnt = 0;
  int weeklyHelps = 0;
  int CupCnt = 0;
  int BattleCnt = 0;
  int TeamTreasureCnt = 0;
  int SkyRaceCnt = 0;
  std::string SkyRaceTime;
  std::string TeamId;
  std::string TeamName;
  int SpaceMissionCnt = 0;
  std::string SpaceMissionTime;
  int CRScore = 0;

  // Of a JSON text that anybody may have sent: what is no profile reads as an empty one, a portrait that does not exist
  // as the first.
  static std::optional<HaldorData> Read(const std::string& text);  // none for what is no JSON object
  static HaldorData ReadOrEmpty(const std::string& text) { return Read(text).value_or(HaldorData()); }
  void Mend();
  static std::string Dt2Str(DateTime moment);       // "1/5/2024 3:07:09 PM"
  static DateTime Str2Dt(const std::string& text);  // also as the device writes it; the first moment, for no date

  void Members(auto& member) {
    member("PortraitId", PortraitId), member("Name", Name), member("FbId", FbId);
    member("CurLevel", CurLevel), member("Star", Star), member("BoxStar", BoxStar), member("Coin", Coin);
    member("PreProp1", PreProp1), member("PreProp2", PreProp2);
    member("Prop1", Prop1), member("Prop2", Prop2), member("Prop3", Prop3), member("Prop4", Prop4);
    member("InfinityLife", InfinityLife), member("LvChestClaim", LvChestClaim);
    member("CollectActivityState", CollectActivityState), member("CollectActivityIdx", CollectActivityIdx);
    member("CollectStage", CollectStage), member("CollectPro", CollectPro), member("CollectEndTime", CollectEndTime);
    member("CollectEntityTmp", CollectEntityTmp), member("CrownLv", CrownLv), member("GoldPortrait", GoldPortrait);
    member("RoundCompCnt", RoundCompCnt), member("weeklyHelps", weeklyHelps), member("CupCnt", CupCnt);
    member("BattleCnt", BattleCnt), member("TeamTreasureCnt", TeamTreasureCnt);
    member("SkyRaceCnt", SkyRaceCnt), member("SkyRaceTime", SkyRaceTime);
    member("TeamId", TeamId), member("TeamName", TeamName);
    member("SpaceMissionCnt", SpaceMissionCnt), member("SpaceMissionTime", SpaceMissionTime),
        member("CRScore", CRScore);
  }
};

namespace HaldorDefine {

enum class LoginType { Device, Facebook, Apple };

// One value of a save.
struct DataField {
  std::string Key;
  std::variant<int, float, std::string, DateTime> Value;
  bool operator==(const DataField&) const = default;
  std::string Serialize() const;  // "Key":value
};
using DataFields = std::vector<DataField>;

inline DataField IntDataField(std::string key, int value) { return {std::move(key), value}; }
inline DataField FloatDataField(std::string key, float value) { return {std::move(key), value}; }
inline DataField StringDataField(std::string key, std::string value) { return {std::move(key), std::move(value)}; }
inline DataField DataTimeDataField(std::string key, DateTime value) { return {std::move(key), value}; }

std::string ToJson(const DataFields& fields);         // one object
void Merge(const DataFields& newer, DataFields* to);  // the last value of a name wins

// A row of a ranking or a group.
struct RankField {
  std::string EncryptUserId;
  std::string TeamId, TeamName;
  HaldorData Data;
  bool IsMe = false;
};

int64_t DateTimeToServerTime(DateTime utc);  // ms since 1970
DateTime ServerTimeToDateTime(int64_t ms);

}  // namespace HaldorDefine
