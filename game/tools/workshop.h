// What developers have besides what players get: options of the command line, the tools' views, scripted hands.
#pragma once

#include <string>

namespace workshop {

inline constexpr char kOptions[] = R"(
For developers:

  --seed N                         the same dice every time
  --now "2026-03-10 09:00:00"      when the game begins
  --zone +02:00                    in which time zone
  --set NAME=VALUE                 a setting, above all those in files
)";

// These, and what the driver needs. False for any other, and for a value that cannot be read.
bool ReadOption(const std::string& name, const std::string& value);
void Prepare();      // when all are read: a moment is one of its time zone
void UseSettings();  // those that --set gave win over all others
bool Driven();       // a script plays: nothing is seen or heard
void Offer();
bool Play();  // by a script, or by itself when there is no screen; false when neither is wanted

}  // namespace workshop
