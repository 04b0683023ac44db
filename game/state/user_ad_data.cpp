/*
 * Counts the ads of the current local day in a list and mirrors it as JSON in one stored text.
 * Init loads the list, each counted ad changes it and saves at once, and the tick empties it when
 * the date has changed.
 */
#include "game/state/user_ad_data.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/platform_mgr.h"

using Json = nlohmann::ordered_json;

void UserAdData::Init() {
  UpdatableSingleton::Init();
  Load();
}

void UserAdData::Load() {
  counts_.clear();
  last_interstitial_ = TimeUtil::GetLocalSeconds();
  std::string text = PrefsStore::GetString(cv_Z4K9UserAdData);
  if (text.empty()) return;
  try {
    const Json record = Json::parse(text);
    for (const Json& entry : record.at("Datas")) {
      // A missing key or a wrong type throws just as broken syntax does. Entries read before it
      // stay: if the third is bad, the first two are kept and saved again below.
      counts_.emplace_back(entry.at("Type").get<std::string>(), entry.at("UseCount").get<int>());
    }
  } catch (const Json::exception& error) {
    GameLog::LogErrorFormat("解析用户广告数据失败，msg:{0} raw:\n{1}", error.what(), text);
    PrefsStore::SetAside(cv_Z4K9UserAdData, error.what());
    Save();  // what stood before the damage
  }
}

void UserAdData::Save() const {
  Json entries = Json::array();
  for (const auto& [type, count] : counts_) entries.push_back({{"Type", type}, {"UseCount", count}});
  PrefsStore::SetString(cv_Z4K9UserAdData,
                        Json{{"Datas", entries}, {"LastInterstitialTime", last_interstitial_}}.dump());
}

void UserAdData::CountInterstitial(InterstitialReason reason) {
  last_interstitial_ = TimeUtil::GetLocalSeconds();
  CountUse(NameOf(reason));
}

void UserAdData::CountUse(std::string_view type) {
  auto entry = std::find_if(counts_.begin(), counts_.end(), [&](const auto& each) { return each.first == type; });
  // Insertion may move the whole vector, so the iterator it returns replaces the old one.
  if (entry == counts_.end()) entry = counts_.insert(entry, {std::string(type), 0});
  ++entry->second;
  Save();
}

int UserAdData::GetUseCount(std::string_view type) const {
  auto entry = std::find_if(counts_.begin(), counts_.end(), [&](const auto& each) { return each.first == type; });
  return entry == counts_.end() ? 0 : entry->second;
}

int UserAdData::GetInterstitialBlockReason() { return PlatformMgr::SdkInited ? 0 : 4; }

void UserAdData::OnTick() {
  if (!look_.Due()) return;
  DateTime local = TimeUtil::GetLocalNow();
  // A last look at 23:59 yesterday lies before today's date and clears the counts; one at 00:01
  // today does not. The new time is stored only after this comparison, or the change of day would
  // go unnoticed.
  if (PrefsStore::GetTime(cv_Z4K9UserAdDataRefreshTime) < TimeUtil::GetDate(local)) {
    counts_.clear();
    Save();
  }
  PrefsStore::SetTime(cv_Z4K9UserAdDataRefreshTime, local);
}
