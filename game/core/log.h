// The game's log: everything that managers and views report goes through this gate. It is shut unless the player's
// stored switch or the test driver opens it; a shut gate costs one test and formats nothing.
//
// What a player must hear in any case (a missing asset, a damaged store) is said by engine::Complain.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "game/core/format.h"

namespace GameLog {

enum class Level { kInfo, kWarning, kError };

inline bool Enabled = false;

// Takes every line in place of standard error; none brings that back.
void SetSink(std::function<void(Level, const std::string&)> sink);
bool HasSink();
void Write(Level level, const std::string& message);  // past the gate: for the operations below

inline void Log(std::string_view message) {
  if (Enabled) Write(Level::kInfo, std::string(message));
}
inline void LogWarning(std::string_view message) {
  if (Enabled) Write(Level::kWarning, std::string(message));
}
inline void LogError(std::string_view message) {
  if (Enabled) Write(Level::kError, std::string(message));
}

template <class... T>
void LogFormat(std::string_view format, const T&... values) {
  if (Enabled) Write(Level::kInfo, FormatText(format, {Value(values)...}));
}
template <class... T>
void LogWarningFormat(std::string_view format, const T&... values) {
  if (Enabled) Write(Level::kWarning, FormatText(format, {Value(values)...}));
}
template <class... T>
void LogErrorFormat(std::string_view format, const T&... values) {
  if (Enabled) Write(Level::kError, FormatText(format, {Value(values)...}));
}

}  // namespace GameLog
