/*
 * Puts typed access on top of the engine's store, which knows values by name. KeyName turns a key
 * into that name, and the typed functions go through it. Times are stored as their ticks in
 * decimal text, and lists as one text joined by commas, which the item functions read, change and
 * write back. Unreadable numbers fall back to 0, while SetAside lets a caller keep a damaged text
 * under another name.
 */
#include "game/core/prefs_store.h"

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/store.h"
#include "engine/data/words.h"
#include "game/core/time_util.h"

namespace store = engine::store;

namespace PrefsStore {
namespace {

// Nothing is planned further ahead than the end of a month. What lies beyond was written under a wrong date.
constexpr Ticks kFurthest = std::chrono::days(40);

// Nothing is escaped, so an item with a comma in it comes back as two. A list holding one empty
// string is stored as "" and comes back empty.
std::string Joined(const std::vector<std::string>& list) {
  std::string text;
  for (size_t i = 0; i < list.size(); ++i) text += (i ? "," : "") + list[i];
  return text;
}

}  // namespace

// Asks for each name once. The reference stays good while the map grows, as an unordered_map does
// not move its elements.
const std::string& KeyName(PrefKey key) {
  static std::unordered_map<int, std::string> names;
  auto it = names.find(key);
  if (it == names.end()) it = names.emplace(key, std::string(NameOf(key))).first;
  return it->second;
}

int GetInt(PrefKey key) { return static_cast<int>(store::Int(KeyName(key))); }
void SetInt(PrefKey key, int value) { store::SetInt(KeyName(key), value); }
int Raise(PrefKey key, int by) {
  int value = GetInt(key) + by;
  SetInt(key, value);
  return value;
}
bool GetBool(PrefKey key) { return GetInt(key) != 0; }
void SetBool(PrefKey key, bool value) { SetInt(key, value); }
float GetFloat(PrefKey key) { return static_cast<float>(store::Float(KeyName(key))); }
void SetFloat(PrefKey key, float value) { store::SetFloat(KeyName(key), value); }
std::string GetString(PrefKey key) { return store::Text(KeyName(key)); }
void SetString(PrefKey key, const std::string& value) { store::SetText(KeyName(key), value); }

DateTime GetStoredTime(PrefKey key) {
  // Text that is missing or no number counts as 0, and the clamp keeps the ticks within what
  // DateTime can hold.
  return {std::clamp<int64_t>(engine::ReadNumber<int64_t>(GetString(key)).value_or(0), 0, DateTime::kLast)};
}
DateTime GetTime(PrefKey key) {
  const DateTime time = GetStoredTime(key);
  // A time 50 days ahead reads as missing, one 30 days ahead as it is. The stored text is not
  // touched, so the same value counts again once it is within 40 days.
  return time > TimeUtil::GetUtcNow() + kFurthest ? DateTime{} : time;
}
void SetTime(PrefKey key, DateTime value) { SetString(key, std::to_string(value.ticks)); }

std::vector<std::string> LoadStringList(PrefKey key) {
  std::vector<std::string> list;
  std::string text = GetString(key);
  // Runs up to and including the text's length, so that a comma at the end yields a last empty
  // item: "a," gives two items, "a,,b" three. An empty text gives none.
  for (size_t start = 0; !text.empty() && start <= text.size();) {
    size_t comma = std::min(text.find(',', start), text.size());
    list.push_back(text.substr(start, comma - start));
    start = comma + 1;
  }
  return list;
}
void SaveStringList(PrefKey key, const std::vector<std::string>& list) { SetString(key, Joined(list)); }

std::vector<int> LoadIntList(PrefKey key) {
  std::vector<int> list;
  // An unreadable item becomes 0 instead of being left out, so that those after it keep their
  // places.
  for (const std::string& item : LoadStringList(key)) list.push_back(engine::ReadNumber<int>(item).value_or(0));
  return list;
}
void SaveIntList(PrefKey key, const std::vector<int>& list) {
  std::vector<std::string> items;
  for (int item : list) items.push_back(std::to_string(item));
  SaveStringList(key, items);
}

int GetItem(PrefKey key, int index) {
  std::vector<int> list = LoadIntList(key);
  return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : 0;
}
void SetItem(PrefKey key, int index, int value) {
  if (index < 0) return;
  std::vector<int> list = LoadIntList(key);
  // Setting place 3 to 7 in a list that holds only 5 stores "5,0,0,7".
  if (index >= static_cast<int>(list.size())) list.resize(index + 1);
  list[index] = value;
  SaveIntList(key, list);
}
// Compares whole items: "1" is not found in "12,3".
bool Holds(PrefKey key, const std::string& item) {
  std::vector<std::string> list = LoadStringList(key);
  return std::find(list.begin(), list.end(), item) != list.end();
}
void Include(PrefKey key, const std::string& item) {
  if (Holds(key, item)) return;
  std::string text = GetString(key);
  // Without the case for an empty text, the list would begin with a comma and so with an empty
  // item.
  SetString(key, text.empty() ? item : text + "," + item);
}

void SetAside(PrefKey key, const std::string& reason) {
  int number = 1;
  // Reads number anew at each call, so the loop below can count up to the first free name. Earlier
  // damaged texts are thus not overwritten.
  auto name = [&] { return KeyName(key) + ".damaged-" + std::to_string(number); };
  while (store::Has(name())) ++number;
  // The copy has to be written before the key is deleted, as the text is read from that key.
  store::SetText(name(), GetString(key));
  DeleteKey(key);
  engine::Complain("the stored " + KeyName(key) + " cannot be read and is kept as " + name() + ": " + reason);
}

bool HasKey(PrefKey key) { return store::Has(KeyName(key)); }
void DeleteKey(PrefKey key) { store::Delete(KeyName(key)); }
void Flush() { store::Flush(); }

void DeleteAll() {
  store::DeleteAll();
  // Written out at once, not left to the end of the frame.
  store::Flush();
  std::error_code error;
  // With the error code, a failed removal throws nothing; the result is ignored.
  std::filesystem::remove_all(engine::paths::Home() + "/HaldorCache", error);
}

}  // namespace PrefsStore
