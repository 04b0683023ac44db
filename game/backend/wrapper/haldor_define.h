// What game and backend wrapper say to each other: values by name, and how a date is written.
#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "game/core/date_time.h"

namespace HaldorDefine {

enum class LoginType { Device, Facebook, Apple };
enum class CycleType { Month, Week, Day, Hour, Minute };  // the period of a ranking

// One value of a save.
struct DataField {
  std::string Key;
  std::variant<int, float, std::string, DateTime> Value;
  bool operator==(const DataField&) const = default;
};
using DataFields = std::vector<DataField>;

inline DataField IntDataField(std::string key, int value) { return {std::move(key), value}; }
inline DataField FloatDataField(std::string key, float value) { return {std::move(key), value}; }
inline DataField StringDataField(std::string key, std::string value) { return {std::move(key), std::move(value)}; }
inline DataField DataTimeDataField(std::string key, DateTime value) { return {std::move(key), value}; }

}  // namespace HaldorDefine

namespace HaldorData {

std::string Dt2Str(DateTime moment);       // "1/5/2024 3:07:09 PM"
DateTime Str2Dt(const std::string& text);  // the first moment there is, for what is no date

}  // namespace HaldorData
