/*
 * Keeps all values in a map in memory and notes in `changed` and `wiped` what the file does not
 * have yet. Commit hands both to File::Write and clears them when that succeeds, so a failed write
 * is repeated by the next Commit. From there SettleSoon brings the file onto the disk in the
 * background, with growing pauses, and renews the copy. When the file is damaged or gone,
 * StartAnew writes everything from memory into a new one; when it cannot be opened, Commit tries
 * again through OpenAgain.
 */
#include "engine/data/store.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <future>
#include <utility>

#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/store_file.h"

namespace engine::store {
namespace {

constexpr double kSettleSeconds = 60;  // soon after the start, when a new player gets all he owns, more often

std::string place;
File file;
Values values;
std::set<std::string> changed;  // also what was deleted
bool wiped = false;
bool refused = false;  // by the disk, at the last commit

// The disk may be slow: the game plays on meanwhile.
std::future<void> settling;
// Machine seconds of the last settling, the least time until the next one, and the last try to
// open the file.
double settled = 0, pause = 0, tried = 0;
// Something was committed that has not been settled yet.
bool unsettled = false;

std::string Copy() { return place + ".copy"; }

void SettleNow(const Values& copied) {
  File::Settle(place);
  File::Save(Copy(), copied);
}

// Runs at the end of a Commit that went well, also of one without changes, so a settling that was
// put off is made up for later.
void SettleSoon() {
  double now = Clock::MachineSeconds();
  if (!unsettled || now - settled < pause) return;
  // Assigning to a future of std::async waits for its thread; while that one is busy, the game
  // would stand still here.
  if (settling.valid() && settling.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
  settled = now;
  // The pauses grow from 0 to 1, 2, 4 and so on up to 32, then stay at 60 seconds.
  pause = std::clamp(2 * pause, 1.0, kSettleSeconds);
  unsettled = false;
  // The thread gets a copy of the values, as the game goes on changing its own.
  settling = std::async(std::launch::async, SettleNow, values);
}

void TellOfNoPlace() { Complain("nothing can be stored in " + place + ": values stay in memory until there is room"); }

// All values go into a new file. The copy comes first: there is always a whole one, whenever the game is killed.
void StartAnew(const std::string& reason) {
  // The thread works on the same file and the same copy, so it has to end before either is
  // replaced.
  if (settling.valid()) settling.get();
  file.Close();
  Values none;
  bool saved = File::Save(Copy(), values);
  const bool there = std::filesystem::exists(place);
  // Without a saved copy the old file stays where it is, for it may hold the last readable values.
  const std::string aside = saved ? paths::SetAside(place) : "";  // also a journal that was left alone
  if (saved) Complain(reason + (there ? "; the file is now " + aside : ""));
  // Write stores what is named in `changed`, so a full file needs all names there. If it fails
  // they stay, and are written once the file opens again.
  for (const auto& [name, value] : values) changed.insert(name);
  std::string error;
  if (!saved || file.Open(place, &none) != File::State::kGood ||
      file.Write(values, changed, false, &error) != File::State::kGood) {
    file.Close();
    return TellOfNoPlace();
  }
  changed.clear();
  wiped = false;
  unsettled = true;
}

// Nothing could be stored, and perhaps there is room by now. What was not changed meanwhile is as the file has it.
bool OpenAgain() {
  // One try a second. Close sets `tried` to 0, so that its last Flush need not wait for that
  // second.
  double now = Clock::MachineSeconds();
  if (place.empty() || now - tried < 1) return false;
  tried = now;
  Values found;
  File::State state = file.Open(place, &found);
  if (state == File::State::kUnusable) return false;
  for (auto& [name, value] : found) {
    // What the player did meanwhile is newer than the file: a changed or deleted name keeps its
    // state, and after DeleteAll nothing comes back.
    if (!wiped && !changed.contains(name)) values[name] = std::move(value);
  }
  if (state == File::State::kDamaged) StartAnew("the stored values are damaged and written anew");
  return file.IsOpen();
}

template <class T>
void Set(const std::string& name, T value) {
  auto it = values.find(name);
  // Setting the same value again costs no write. The type counts too: 1 as a whole number and 1.0
  // differ.
  if (it != values.end() && it->second == Value(value)) return;
  values[name] = std::move(value);
  changed.insert(name);
}

}  // namespace

void Open(const std::string& path) {
  Close();
  place = path;
  // A missing file beside a copy is a loss, not a new player: the values then come from the copy.
  bool lost = File::IsEmpty(place) && std::filesystem::exists(Copy());
  File::State found = lost ? File::State::kDamaged : file.Open(place, &values);
  if (found == File::State::kGood) return;
  Values copied;
  bool whole = File::Salvage(Copy(), &copied);
  if (found == File::State::kDamaged) File::SalvageRows(place, copied, &values);
  size_t read = values.size();
  // What was read from the file is newer and stays. With 40 values read and 50 in the copy, 38 of
  // them in both, 12 are added.
  values.merge(copied);  // only what is missing
  if (found == File::State::kUnusable) return TellOfNoPlace();
  if (!whole) Complain("the copy of the stored values is damaged and kept as " + paths::SetAside(Copy(), true));
  StartAnew("the stored values are damaged: " + std::to_string(read) + " could be read, " +
            std::to_string(values.size() - read) + " come from the copy of the last minute");
}

void Close() {
  tried = 0;
  Flush();
  file.Close();
  values.clear();
  changed.clear();
  wiped = false;
  pause = 0;
  place.clear();
}

void Commit() {
  if (!file.IsOpen() && !OpenAgain()) return;
  if (!changed.empty() || wiped) {
    std::string error;
    File::State stored = file.Write(values, changed, wiped, &error);
    // The changes are kept in this case, and Stores answers false until a commit succeeds.
    refused = stored == File::State::kUnusable;
    if (refused) {
      return Complain("values could not be stored and will be tried again: " + error);
    }
    if (stored == File::State::kDamaged) {
      return StartAnew("the file of the stored values broke and is written anew: " + error);
    }
    changed.clear();
    wiped = false;
    unsettled = true;
  }
  SettleSoon();
}

bool Flush() {
  // An open handle may outlive its deleted file, and commits would go nowhere.
  if (file.IsOpen() && !std::filesystem::exists(place)) StartAnew("the file of the stored values has gone");
  Commit();
  // A running settling may have begun before this commit, so it is awaited and then one is done
  // here with the present values.
  if (settling.valid()) settling.get();
  if (file.IsOpen() && unsettled) {
    SettleNow(values);
    settled = Clock::MachineSeconds();
    unsettled = false;
  }
  return file.IsOpen() && changed.empty() && !wiped;
}

bool Stores() { return file.IsOpen() && !refused; }

bool Has(const std::string& name) { return values.contains(name); }

int64_t Int(const std::string& name, int64_t otherwise) {
  auto it = values.find(name);
  if (it == values.end()) return otherwise;
  if (auto* i = std::get_if<int64_t>(&it->second)) return *i;
  auto* d = std::get_if<double>(&it->second);
  // Beyond 2^63 the cast would be undefined, and NaN fails the comparison too. 2.9 becomes 2, -2.9
  // becomes -2.
  return d && std::abs(*d) < 0x1p63 ? static_cast<int64_t>(*d) : otherwise;
}

double Float(const std::string& name, double otherwise) {
  auto it = values.find(name);
  if (it == values.end()) return otherwise;
  if (auto* d = std::get_if<double>(&it->second)) return *d;
  if (auto* i = std::get_if<int64_t>(&it->second)) return static_cast<double>(*i);
  return otherwise;
}

std::string Text(const std::string& name, const std::string& otherwise) {
  auto it = values.find(name);
  auto* text = it == values.end() ? nullptr : std::get_if<std::string>(&it->second);
  return text ? *text : otherwise;
}

void SetInt(const std::string& name, int64_t value) { Set(name, value); }
// SQLite keeps neither NaN nor -0.0, and a row's sum covers the number's bytes: adding 0.0 turns
// -0.0 into 0.0.
void SetFloat(const std::string& name, double value) { Set(name, std::isnan(value) ? 0 : value + 0.0); }
void SetText(const std::string& name, std::string value) { Set(name, std::move(value)); }

void Delete(const std::string& name) {
  if (values.erase(name)) changed.insert(name);
}

void DeleteAll() {
  values.clear();
  changed.clear();
  // Earlier changes need no rows any more. Values set from now on are noted again, and Write puts
  // them in after emptying the table.
  wiped = true;
}

std::vector<std::string> Names() {
  std::vector<std::string> names;
  for (const auto& [name, value] : values) names.push_back(name);
  return names;
}

}  // namespace engine::store
