// What developers have besides what players get: options of the command line, the tools' views, scripted hands.
#pragma once

#include <string>

namespace workshop {

inline constexpr char kOptions[] = " [--seed N] [--now \"2026-03-10 09:00:00\"] [--zone +02:00] [--set NAME=VALUE]";

// These and --driven. False for any other, and for a value that cannot be read.
bool ReadOption(const std::string& name, const std::string& value);
bool Prepare();      // when all are read: false for a moment that is none
void UseSettings();  // those that --set gave win over all others
bool Driven();       // a script plays: nothing is seen or heard
void Offer();
bool Play();  // by a script, or by itself when there is no screen; false when neither is wanted

}  // namespace workshop
