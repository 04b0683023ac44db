/*
 * Keeps what features remember of a player as stored texts: lists of numbers or tokens, and JSON
 * objects around arrays. The lists go almost straight to PrefsStore. The JSON records are loaded
 * whole into a vector, searched or changed there and written back whole, so nothing is cached here
 * and each call sees what was stored last. ReadRecord is the common way in for arrays of objects
 * and repairs a damaged text while it reads. The last two functions compare stored play time and
 * level with the user level policy of the config.
 */
#include "game/state/feature_records.h"

#include <algorithm>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <tuple>

#include "engine/data/random.h"
#include "game/core/format.h"
#include "game/core/log.h"
#include "game/core/player_names.h"
#include "game/core/prefs_store.h"
#include "game/core/reward_tables.h"
#include "game/platform/online_settings.h"
#include "game/state/online_params.h"

using Json = nlohmann::ordered_json;

namespace ResourceMgr {
namespace {

using PrefsStore::GetItem;
using PrefsStore::Holds;
using PrefsStore::Include;
using PrefsStore::SetItem;

// The same text is stored and looked up, so another form would make cycles that were entered look
// new. AddDay reads it back, which ties both to the order year, month, day.
std::string Token(int year, int month, int day) { return FormatText("{0}-{1}-{2}", {year, month, day}); }

// Later ones were added under a wrong date, and are still to come.
void AddDay(PrefKey key, int year, int month, int day) {
  std::vector<std::string> days = PrefsStore::LoadStringList(key);
  // The same day goes too, so it can't stand twice after the push below. With days 1, 8 and 9 of
  // one month stored, adding 8 drops 8 and 9 and appends 8.
  std::erase_if(days, [=](const std::string& each) {
    int y = 0, m = 0, d = 0;
    std::sscanf(each.c_str(), "%d-%d-%d", &y, &m, &d);
    // Compared as numbers, year first: as texts, day 10 would come before day 9. An entry without
    // a readable number stays at 0, 0, 0, counts as earlier and is kept.
    return std::tuple(y, m, d) >= std::tuple(year, month, day);
  });
  days.push_back(Token(year, month, day));
  PrefsStore::SaveStringList(key, days);
}

// The key stays, with no text under it. ClearSlotSpinTimes removes its key instead.
void Empty(PrefKey list) { PrefsStore::SetString(list, ""); }

}  // namespace

// --- Numbers and names in lists --------------------------------------------------------------------------------------

int GetLevelFailTimes(int level) { return GetItem(cv_Z4K9LevelFailTimes, level - 1); }
// Levels count from 1 and the list from 0: level 12 is kept at index 11.
void SetLevelFailTimes(int level, int n) { SetItem(cv_Z4K9LevelFailTimes, level - 1, n); }
void AddLevelFailTime(int level) { SetLevelFailTimes(level, GetLevelFailTimes(level) + 1); }

bool IsLevelGiftClaimed(int level) { return Holds(cv_Z4K9LevelGiftClaimState, std::to_string(level)); }
void SetLevelGiftClaimed(int level) { Include(cv_Z4K9LevelGiftClaimState, std::to_string(level)); }
bool IsLevelGiftPopped(int level) { return Holds(cv_Z4K9LevelGiftPopRecord, std::to_string(level)); }
void SetLevelGiftPopped(int level) { Include(cv_Z4K9LevelGiftPopRecord, std::to_string(level)); }
// The current level counts as reached: at level 20 a gift of level 20 is already waiting, one of
// level 21 is not.
bool HasUnclaimedLevelGift() {
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  return std::ranges::any_of(RewardTables::LevelGifts(),
                             [&](const auto& gift) { return gift.lv <= level && !IsLevelGiftClaimed(gift.lv); });
}

bool HasTrackedOnce(const std::string& key) { return Holds(cv_Z4K9AdjustEventSingle, key); }
void MarkTrackedOnce(const std::string& key) { Include(cv_Z4K9AdjustEventSingle, key); }
bool HasTrackedToday(const std::string& key) { return Holds(cv_Z4K9AdjustEventDaily, key); }
void MarkTrackedToday(const std::string& key) { Include(cv_Z4K9AdjustEventDaily, key); }
// Nothing here looks at the date. The daily keys hold until the caller empties them at the turn of
// the day.
void ClearTrackedToday() { Empty(cv_Z4K9AdjustEventDaily); }

// Two bits for each stage: 0 is nothing claimed, 1 the free reward, 2 the one of the pass, 3 both.
bool IsSeasonRewardClaimed(int stage, bool free) { return GetItem(cv_Z4K9SeasonClaimState, stage) & (free ? 1 : 2); }
void SetSeasonRewardClaimed(int stage, bool free) {
  // The old bits are joined in, or else claiming one reward would open the other again: 1 with the
  // pass claimed becomes 3.
  SetItem(cv_Z4K9SeasonClaimState, stage, GetItem(cv_Z4K9SeasonClaimState, stage) | (free ? 1 : 2));
}
void ResetSeasonClaims() { Empty(cv_Z4K9SeasonClaimState); }

bool HasCupRaceCycle(int year, int month, int day) { return Holds(cv_Z4K9CupRaceTimeRecord, Token(year, month, day)); }
// Because AddDay drops later days, entering an earlier cycle makes the later ones count as not
// entered.
void AddCupRaceCycle(int year, int month, int day) { AddDay(cv_Z4K9CupRaceTimeRecord, year, month, day); }
bool HasWinStreakCycle(int year, int month, int day) {
  return Holds(cv_Z4K9WinStreakTimeRecord, Token(year, month, day));
}
void AddWinStreakCycle(int year, int month, int day) { AddDay(cv_Z4K9WinStreakTimeRecord, year, month, day); }
bool HasTeamTreasureCycle(int year, int month, int day) {
  return Holds(cv_Z4K9TeamTreasureRecord, Token(year, month, day));
}
void AddTeamTreasureCycle(int year, int month, int day) { AddDay(cv_Z4K9TeamTreasureRecord, year, month, day); }

bool IsWinStreakClaimed(int stage) { return Holds(cv_Z4K9WinStreakClaimRecord, std::to_string(stage)); }
void SetWinStreakClaimed(int stage) { Include(cv_Z4K9WinStreakClaimRecord, std::to_string(stage)); }
void ClearWinStreakClaims() { Empty(cv_Z4K9WinStreakClaimRecord); }

int GetSlotSpinTimes(int index) { return GetItem(cv_Z4K9SlotActSpinTimes, index); }
void AddSlotSpinTime(int index) { SetItem(cv_Z4K9SlotActSpinTimes, index, GetSlotSpinTimes(index) + 1); }
void ClearSlotSpinTimes() { PrefsStore::DeleteKey(cv_Z4K9SlotActSpinTimes); }

int GetTeamTreasureClaim(int stage) { return GetItem(cv_Z4K9TeamTreasureClaimState, stage); }
void SetTeamTreasureClaim(int stage, int state) { SetItem(cv_Z4K9TeamTreasureClaimState, stage, state); }
bool AnyTeamTreasureClaimed(int stages) {
  std::vector<int> claims = PrefsStore::LoadIntList(cv_Z4K9TeamTreasureClaimState);
  // Entries past `stages` don't count: claims 0, 0, 0, 1 give false for three stages. A negative
  // number is taken as 0, since resize would turn it into a huge size.
  if (static_cast<int>(claims.size()) > stages) claims.resize(std::max(stages, 0));
  return std::ranges::any_of(claims, [](int claim) { return claim > 0; });
}
void ClearTeamTreasureClaims() { Empty(cv_Z4K9TeamTreasureClaimState); }

// --- Records of several fields ---------------------------------------------------------------------------------------

namespace {

// Reads every entry of one array of the stored object. A broken text is set aside; the entries that can be read stay.
template <class Read>
void ReadRecord(PrefKey key, const char* list, const char* complaint, const Read& read) {
  // `read` must throw before it keeps anything of a bad entry, because what it has kept is not
  // taken back here.
  std::string text = PrefsStore::GetString(key), error;
  if (text.empty()) return;
  Json sound = Json::array();
  try {
    const Json record = Json::parse(text);
    for (const Json& entry : record.at(list)) {
      // The inner try confines the damage to one entry: if the second of three is broken, the
      // first and third are still read. A text that can't be parsed, or has no such list, ends in
      // the outer catch.
      try {
        read(entry);
        sound.push_back(entry);
      } catch (const Json::exception& wrong) {
        error = wrong.what();
      }
    }
  } catch (const Json::exception& wrong) {
    error = wrong.what();
  }
  if (error.empty()) return;
  GameLog::LogErrorFormat(complaint, text);
  // SetAside gets the key and not the text, so it has to come before the sound entries are written
  // under the same key.
  PrefsStore::SetAside(key, error);
  // The double braces make an object with one field, the list under its name, which is the form
  // that the next read expects.
  if (!sound.empty()) PrefsStore::SetString(key, Json{{list, sound}}.dump());
}

using ParamTests = std::vector<std::pair<std::string, std::string>>;

void SaveParamTests(const ParamTests& tests) {
  // Name and text of a test share an index in two arrays. Both arrays exist even without tests,
  // because LoadParamTests throws when a field is missing.
  Json record = {{"Keys", Json::array()}, {"Contents", Json::array()}};
  for (const auto& [name, text] : tests) record["Keys"].push_back(name), record["Contents"].push_back(text);
  PrefsStore::SetString(cv_Z4K9OnlineParamTestData, record.dump());
}

ParamTests LoadParamTests() {
  ParamTests tests;
  std::string text = PrefsStore::GetString(cv_Z4K9OnlineParamTestData);
  if (text.empty()) return tests;
  try {
    Json record = Json::parse(text);
    const Json &keys = record.at("Keys"), &contents = record.at("Contents");
    // The shorter array sets the end: three keys and two contents give two tests.
    for (size_t i = 0; i < keys.size() && i < contents.size(); ++i) tests.emplace_back(keys[i], contents[i]);
  } catch (const Json::exception& error) {
    PrefsStore::SetAside(cv_Z4K9OnlineParamTestData, error.what());
    // Unlike ReadRecord, this stops at the first entry that is no text. If the second of three is
    // broken, the first is written back and the third is lost.
    if (!tests.empty()) SaveParamTests(tests);
  }
  return tests;
}

// SaveJoinTimes and GetTeamNextJoinTime unpack this by position, so the order of the fields
// matters.
struct Orvane_TeamNextJoinTimeRecordSingle {
  std::string Id;
  int64_t Time;
};
std::vector<Orvane_TeamNextJoinTimeRecordSingle> LoadJoinTimes() {
  std::vector<Orvane_TeamNextJoinTimeRecordSingle> times;
  ReadRecord(cv_Z4K9TeamNextJoinTimeRecord, "List", "解析加入社团时间失败{0}", [&](const Json& entry) {
    // A missing field or a value of another kind throws while the entry is still being built, so
    // no half-read one gets into the list.
    times.push_back({entry.at("Id"), entry.at("Time")});
  });
  return times;
}
void SaveJoinTimes(const std::vector<Orvane_TeamNextJoinTimeRecordSingle>& times) {
  Json list = Json::array();
  for (const auto& [id, time] : times) list.push_back({{"Id", id}, {"Time", time}});
  PrefsStore::SetString(cv_Z4K9TeamNextJoinTimeRecord, Json{{"List", list}}.dump());
}

void SaveLavaShowList(const std::vector<Orvane_LavaActivityShowData>& shown) {
  Json list = Json::array();
  for (const auto& entry : shown) list.push_back({{"PortraitId", entry.PortraitId}, {"Border", entry.Border}});
  PrefsStore::SetString(cv_Z4K9LavaActivityShowData, Json{{"List", list}}.dump());
}

}  // namespace

std::string GetParamTestValue(const std::string& key) {
  for (const auto& [name, text] : LoadParamTests()) {
    if (name == key) return text;
  }
  return {};
}

void SetParamTestValue(const std::string& key, const std::string& value) {
  auto tests = LoadParamTests();
  auto test = std::ranges::find_if(tests, [&](const auto& each) { return each.first == key; });
  // Inserting may move the storage, so the iterator is taken anew from insert.
  if (test == tests.end()) test = tests.insert(test, {key, ""});
  // An unchanged value costs no write. A new key with an empty value ends here too and is not
  // stored; GetParamTestValue gives "" for it either way.
  if (test->second == value) return;
  test->second = value;
  SaveParamTests(tests);
}

int64_t GetTeamNextJoinTime(const std::string& team) {
  for (const auto& [id, time] : LoadJoinTimes()) {
    if (id == team) return time;
  }
  return 0;
}

void SetTeamNextJoinTime(const std::string& team, int64_t time) {
  auto times = LoadJoinTimes();
  auto entry = std::ranges::find_if(times, [&](const auto& each) { return each.Id == team; });
  if (entry == times.end()) entry = times.insert(entry, {team, 0});
  entry->Time = time;
  SaveJoinTimes(times);
}

void PruneTeamNextJoinTimes(int64_t now) {
  auto times = LoadJoinTimes();
  // A time equal to `now` is over as well: at 5000, an entry of 5000 goes and one of 5001 stays.
  // Dropping them changes no answer about joining, as 0 also lies in the past.
  if (std::erase_if(times, [&](const auto& entry) { return entry.Time <= now; }) > 0) SaveJoinTimes(times);
}

std::vector<int> GetLavaMembers() { return PrefsStore::LoadIntList(cv_Z4K9LavaActivityStageMember); }
int GetLavaMember(int stage) { return GetItem(cv_Z4K9LavaActivityStageMember, stage); }
void SaveLavaMembers(const std::vector<int>& members) {
  PrefsStore::SaveIntList(cv_Z4K9LavaActivityStageMember, members);
}

std::vector<Orvane_LavaActivityShowData> GetLavaShowList() {
  std::vector<Orvane_LavaActivityShowData> shown;
  ReadRecord(cv_Z4K9LavaActivityShowData, "List", "Convert lava show data failed, raw json:{0}",
             [&](const Json& entry) {
               shown.push_back({entry.at("PortraitId"), entry.at("Border")});
             });
  return shown;
}

std::optional<Orvane_LavaActivityShowData> GetLavaShowData(int index) {
  auto shown = GetLavaShowList();
  if (index < 0 || index >= static_cast<int>(shown.size())) return std::nullopt;
  return shown[index];
}

Orvane_LavaActivityShowData NewLavaShowData() {
  int portrait = PortraitTable::GetRandomPortraitId();
  // Border is 0 or 1 here and never −1, so such an entry can't be equal to the player's, whatever
  // the portrait.
  return {portrait, engine::TheRandom().Int(0, 100) < 10 ? 1 : 0};
}

void ResetLavaShowList() {
  // FillLavaShowList only tops up what is stored, so the old faces have to go first.
  SaveLavaShowList({});
  FillLavaShowList(12);
}

void FillLavaShowList(int count) {
  auto shown = GetLavaShowList();
  size_t before = shown.size();
  // A default entry stands for the player. If it isn't in front it is put there, even when the
  // list is full: twelve others become thirteen entries. A `count` of 0 still leaves the player.
  if (shown.empty() || shown[0] != Orvane_LavaActivityShowData()) shown.emplace(shown.begin());
  while (static_cast<int>(shown.size()) < count) shown.push_back(NewLavaShowData());
  // The list can only grow here, so an equal size means that nothing changed.
  if (shown.size() != before) SaveLavaShowList(shown);
}

void RemoveLavaShowData(const Orvane_LavaActivityShowData& entry) {
  auto shown = GetLavaShowList();
  // Several entries may be equal. The search runs from the end, so the one furthest back goes and
  // those before it keep their places.
  auto last = std::find(shown.rbegin(), shown.rend(), entry);
  if (last == shown.rend()) return;
  // The base of a reverse iterator lies one place behind its element. For an entry at index 2,
  // last.base() is at 3, and one step further gives 2, the entry itself.
  shown.erase(std::next(last).base());
  SaveLavaShowList(shown);
}

std::vector<RaceLocalData> LoadRaceData(PrefKey key) {
  std::vector<RaceLocalData> racers;
  ReadRecord(key, "List", "Convert race data failed, raw json:{0}", [&](const Json& entry) {
    // The values fill RaceLocalData by position, so this order has to follow its fields, as the
    // unpacking in SaveRaceData does.
    racers.push_back({entry.at("UserIDMd5"), entry.at("Rank"), entry.at("Count")});
  });
  return racers;
}

void SaveRaceData(PrefKey key, const std::vector<RaceLocalData>& racers) {
  Json list = Json::array();
  for (const auto& [id, rank, count] : racers) list.push_back({{"UserIDMd5", id}, {"Rank", rank}, {"Count", count}});
  PrefsStore::SetString(key, Json{{"List", list}}.dump());
}

// --- The user level --------------------------------------------------------------------------------------------------

int GetUserLevelPolicyIndex() {
  auto rows = GlobalConfigTable::GetInstance().GetConfig(gl_user_level_policy, {"polocy"}).GetArray();
  float played = PrefsStore::GetFloat(cv_Z4K9GroupTime);
  for (size_t i = 0; i < rows.size(); ++i) {
    // The first row whose time lies above the play time wins, so the order of rows counts; a
    // negative time has no limit. With times 100, 500 and −1, a play time of 100 gives row 1 and
    // 700 gives row 2.
    float time = rows[i]["time"].GetFloat();
    if (time < 0 || time > played) return static_cast<int>(i);
  }
  return -1;
}

int ClampUserLevel(int level) {
  int end = GlobalConfigTable::GetInstance().GetConfig(gl_user_level_policy, {"end_lv"}).GetInt();
  // The floor holds only for players past end_lv, and a negative floor means none. With end_lv 50
  // and floor 3, a player at level 60 gets 3 for 2 and 5 for 5; at level 50 the value stays as it
  // is.
  if (end >= PrefsStore::GetInt(cv_Z4K9CurLevel) || PlatformMgr::UserLevelFloor < 0) return level;
  return std::max(level, PlatformMgr::UserLevelFloor);
}

}  // namespace ResourceMgr
