// The one place where the player's state survives a restart: every value by its key, typed, each stored under its own
// name ("Z4K9Coin"). A missing value reads as 0, false, "", an empty list or the first moment there is. Writes are
// stored at the end of the frame.
#pragma once

#include <string>
#include <vector>

#include "game/core/date_time.h"
#include "game/ids/keys.h"

namespace PrefsStore {

const std::string& KeyName(PrefKey key);

int GetInt(PrefKey key);
void SetInt(PrefKey key, int value);
int Raise(PrefKey key, int by);  // adds, and gives the new value
bool GetBool(PrefKey key);
void SetBool(PrefKey key, bool value);
float GetFloat(PrefKey key);
void SetFloat(PrefKey key, float value);
std::string GetString(PrefKey key);
void SetString(PrefKey key, const std::string& value);
DateTime GetTime(PrefKey key);        // a moment far ahead was written under a wrong date, and counts as missing
DateTime GetStoredTime(PrefKey key);  // as it was written
void SetTime(PrefKey key, DateTime value);
std::vector<std::string> LoadStringList(PrefKey key);
void SaveStringList(PrefKey key, const std::vector<std::string>& list);
std::vector<int> LoadIntList(PrefKey key);
void SaveIntList(PrefKey key, const std::vector<int>& list);

// Single items of a list, by their place or as a set. Outside the list there is 0; writing there fills up with zeros.
int GetItem(PrefKey key, int index);
void SetItem(PrefKey key, int index, int value);
bool Holds(PrefKey key, const std::string& item);
void Include(PrefKey key, const std::string& item);  // at the end, once

// For a text that cannot be read: it moves to a name of its own ("Z4K9UserAdData.damaged-1"), and the game says so.
void SetAside(PrefKey key, const std::string& reason);

bool HasKey(PrefKey key);
void DeleteKey(PrefKey key);
void Flush();      // onto the disk, before it returns
void DeleteAll();  // with what the backend's answers left on the disk

}  // namespace PrefsStore
