/*
 * Checks how parameters from three sources come together: the tables added in SetUp, the
 * publisher's answers and local test values. PlatformMgr::InitOnlineParams merges them, and
 * GetConfig reads the result by a path of keys. The table is a singleton that TearDown drops, so
 * each test starts with the two tables of SetUp.
 */
#include "game/state/online_params.h"

#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/state/feature_records.h"
#include "world.h"

namespace {

class ParametersTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    table.AddConfig(gl_misc_config, R"({"team_open_lv":20,"ui_abtest":false,"victory_quit_lv":10})", false);
    table.AddConfig(gl_gift, R"({"cup_race":{"lv":15,"days":[1,2]},"half":2.6,"text":"5"})", false);
  }
  void TearDown() override {
    GlobalConfigTable::DropInstance();
    World::TearDown();
  }
  int Int(GlobalConfigId kind, std::initializer_list<std::string_view> keys) {
    return table.GetConfig(kind, keys).GetInt();
  }
  // Bound when the fixture is built, before SetUp. It stays valid until TearDown drops the
  // instance, so a test must not drop it earlier.
  GlobalConfigTable& table = GlobalConfigTable::GetInstance();
};

TEST_F(ParametersTest, AreReadByPathAndNeverFail) {
  // A second text for a kind that is already there changes nothing, so 20 stays.
  table.AddConfig(gl_misc_config, R"({"team_open_lv":99})", false);
  EXPECT_EQ(Int(gl_misc_config, {"team_open_lv"}), 20);
  EXPECT_EQ(Int(gl_gift, {"cup_race", "days", "1"}), 2);
  // 2.6 is rounded, not cut. The text "5" below is not turned into a number and gives 0.
  EXPECT_EQ(Int(gl_gift, {"half"}), 3);
  EXPECT_EQ(Int(gl_gift, {"text"}), 0);
  EXPECT_EQ(table.GetConfig(gl_gift, {"text"}).GetString(), "5");
  EXPECT_EQ(table.GetConfig(gl_gift, {"half"}).GetString(), "2.6");
  EXPECT_EQ(table.GetConfig(gl_gift, {"cup_race"})["days"].GetArray().size(), 2u);
  // An index past the end, a step into a number, an empty path and an absent table each give 0.
  EXPECT_EQ(Int(gl_gift, {"cup_race", "days", "2"}) + Int(gl_gift, {"cup_race", "lv", "x"}) + Int(gl_gift, {}) +
                Int(gl_orders, {"a"}),
            0);
}

TEST_F(ParametersTest, RemoteTextsChangeWhatTheyNameAndNothingElse) {
  // Held across the merge below: it must still show two days when the table has the new list of
  // one.
  auto old = table.GetConfig(gl_gift, {"cup_race", "days"});
  publisher::Answer("UTGetOnlineConfig", "misc_config", R"({"ui_abtest":true,"more":1,"team_open_lv":null})");
  // Objects are merged, so lv stays 15, but a list is replaced as a whole.
  publisher::Answer("UTGetOnlineConfig", "gift", R"({"cup_race":{"days":[3]}})");
  publisher::Answer("UTGetOnlineConfig", "orders", R"({"a":1})");  // was not shipped
  PlatformMgr::InitOnlineParams(true);
  EXPECT_EQ(Int(gl_misc_config, {"team_open_lv"}), 20);
  EXPECT_EQ(Int(gl_misc_config, {"more"}), 1);
  EXPECT_EQ(Int(gl_gift, {"cup_race", "lv"}), 15);
  EXPECT_EQ(table.GetConfig(gl_gift, {"cup_race", "days"}).GetArray().size(), 1u);
  EXPECT_EQ(Int(gl_orders, {"a"}), 0);
  EXPECT_EQ(old.GetArray().size(), 2u);
  EXPECT_TRUE(PlatformMgr::UiAbTest);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9LocalVictoryQuitLevel), 10);

  for (const char* broken : {R"({"team_open_lv":1)", "[1]", "soon"}) {
    publisher::Answer("UTGetOnlineConfig", "misc_config", broken);
    log.clear();
    PlatformMgr::InitOnlineParams(true);
    EXPECT_EQ(Int(gl_misc_config, {"team_open_lv"}), 20);
    // Equal first and last positions mean that the message was logged at most once. Both are npos
    // when it is absent, which the next line rules out.
    EXPECT_EQ(log.find("Json 解析失败"), log.rfind("Json 解析失败"));
    EXPECT_NE(log.find("Json 解析失败"), log.npos);
  }
  // The test value goes before the publisher, who still answers with the last broken text.
  ResourceMgr::SetParamTestValue("misc_config", R"({"team_open_lv":2})");
  PlatformMgr::InitOnlineParams(true);
  EXPECT_EQ(Int(gl_misc_config, {"team_open_lv"}), 2);
  ResourceMgr::SetParamTestValue("misc_config", "");  // taken back
  publisher::Answer("UTGetOnlineConfig", "misc_config", "");
  PlatformMgr::InitOnlineParams(true);
  // Both sources are empty now, and 20 is back while "more" is gone: a merge starts from the
  // shipped table, not from the last result.
  EXPECT_EQ(Int(gl_misc_config, {"team_open_lv"}), 20);
  EXPECT_EQ(Int(gl_misc_config, {"more"}), 0);
  // TearDown resets neither the publisher's answers nor this flag, so they are put back here for
  // the tests that follow.
  for (const char* kind : {"misc_config", "gift", "orders"}) publisher::Answer("UTGetOnlineConfig", kind, "");
  PlatformMgr::UiAbTest = false;
}

TEST_F(ParametersTest, AMatchingTextBringsNothingNew) {
  // A value is taken if its key exists and its type fits: -7 and "6" are, but 1 does not replace
  // the fraction 2.6.
  table.MergeMatching(gl_gift, R"({"cup_race":{"lv":-7,"days":3,"more":1},"half":1,"text":"6","new":1})");
  EXPECT_EQ(Int(gl_gift, {"cup_race", "lv"}), -7);
  EXPECT_EQ(Int(gl_gift, {"cup_race", "days", "1"}), 2) << "a list, not a number";
  EXPECT_EQ(table.GetConfig(gl_gift, {"half"}).GetString(), "2.6");
  EXPECT_EQ(table.GetConfig(gl_gift, {"text"}).GetString(), "6");
  EXPECT_EQ(Int(gl_gift, {"cup_race", "more"}) + Int(gl_gift, {"new"}), 0);
  log.clear();
  table.LogRoot(gl_gift);
  table.LogRoot(gl_orders);  // there is none
  EXPECT_EQ(log, "{\"cup_race\":{\"days\":[1,2],\"lv\":-7},\"half\":2.6,\"text\":\"6\"}\n");
}

TEST_F(ParametersTest, TheUserLevelFollowsThePlayTime) {
  // Level 30 is still too low, 31 is enough. A play time of 150 lies between 100 and 200 and gives
  // 1.
  table.AddConfig(gl_user_level_policy, R"({"end_lv":30,"polocy":[{"time":100},{"time":200},{"time":-1}]})", false);
  PrefsStore::SetFloat(cv_Z4K9GroupTime, 150);
  PrefsStore::SetInt(cv_Z4K9CurLevel, 30);
  PlatformMgr::UpdateUserLevel();
  EXPECT_FALSE(PrefsStore::HasKey(cv_Z4K9UserLevel));
  PrefsStore::SetInt(cv_Z4K9CurLevel, 31);
  PlatformMgr::UpdateUserLevel();
  PlatformMgr::UpdateUserLevel();
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9UserLevel), 1);
  EXPECT_EQ(Told("SetTa", {"user_level"}).size(), 1u);
}

}  // namespace
