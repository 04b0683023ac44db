/*
 * Merges remote texts into the config table, then takes the test groups and the user level from
 * it. The merge has to come first, since the later reads go to the merged table. Groups pass
 * through Keep, which reports a value only when it differs from the stored one.
 */
#include "game/platform/online_settings.h"

#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/platform_mgr.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"

namespace PlatformMgr {
namespace {

// Stores a group and reports it, once for each change.
void Keep(PrefKey key, const char* property, int group) {
  if (PrefsStore::GetInt(key) == group) return;
  SetTa([&](Props& values) { values[property] = group; });
  PrefsStore::SetInt(key, group);
}

}  // namespace

std::string GetOnlineParam(const std::string& name, bool useTestData) {
  std::string text = useTestData ? ResourceMgr::GetParamTestValue(name) : std::string();
  // An empty test text does not win: it falls through to the remote setting.
  return text.empty() ? AdsWrapper::GetOnlineConfig(name) : text;
}

void InitOnlineParams(bool useTestData) {
  auto& table = GlobalConfigTable::GetInstance();
  for (const auto& [name, kind] : GlobalConfigIdMembers()) {
    table.MergeConfig(kind, GetOnlineParam(std::string(name), useTestData));
  }
  UiAbTest = table.GetConfig(gl_misc_config, {"ui_abtest"}).GetBool();
  // The group is stored as 1 for the new look and 2 for the other, not as a bare 0 or 1.
  Keep(cv_Z4K9LocalBgTestState, "ab_test_game_bg", UiAbTest ? 1 : 2);
  VictoryQuitLevel = table.GetConfig(gl_misc_config, {"victory_quit_lv"}).GetInt();
  Keep(cv_Z4K9LocalVictoryQuitLevel, "victory_quit_level", VictoryQuitLevel);
  Keep(cv_Z4K9MainBgAbTest, "ab_test_main_bg", table.GetConfig(gl_misc_config, {"main_bg_abtest"}).GetInt());
  Keep(cv_Z4K9DropAbTest, "drop_abtest_rate", table.GetConfig(gl_misc_config, {"drop_ab_test_rate"}).GetInt());
  UpdateUserLevel();
}

void UpdateUserLevel() {
  int end = GlobalConfigTable::GetInstance().GetConfig(gl_user_level_policy, {"end_lv"}).GetInt();
  // The user level stays as it is until the player is past end_lv: with end_lv 20 nothing happens
  // at level 20, and from level 21 on it is worked out.
  if (end >= PrefsStore::GetInt(cv_Z4K9CurLevel)) return;
  int level = ResourceMgr::ClampUserLevel(ResourceMgr::GetUserLevelPolicyIndex());
  // HasKey tells a level that was never stored from one that equals the default of GetInt, so the
  // first one is always stored and reported.
  if (PrefsStore::HasKey(cv_Z4K9UserLevel) && PrefsStore::GetInt(cv_Z4K9UserLevel) == level) return;
  PrefsStore::SetInt(cv_Z4K9UserLevel, level);
  SetTa([&](Props& values) { values["user_level"] = level; });
}

int GetLevelMode(int level) { return AdsWrapper::GetLevelMode(level); }

}  // namespace PlatformMgr
