/*
 * Exercises the player's records that live as texts and numbers in the store: lists, crowds,
 * launch values and the data of a save. The tests write through the record functions, or put
 * damaged text directly into PrefsStore, and then read back both the answers and the stored text.
 * The launch tests call InitOnLaunch repeatedly on one store, so each call meets what the previous
 * one left.
 */
#include <gmock/gmock.h>

#include <clocale>
#include <ctime>

#include "game/backend/wrapper/haldor_define.h"
#include "game/core/player_names.h"
#include "game/state/feature_records.h"
#include "game/state/launch.h"
#include "game/state/save_fields.h"
#include "world.h"

namespace {

using namespace ResourceMgr;

class RecordsTest : public World {};

TEST_F(RecordsTest, ListsGrowAndAnswerNothingOutside) {
  // Levels count from 1: the fifth place gets the 2, zeros fill the four before it, and the next
  // call makes it 3. Level 0 has no place and is ignored.
  SetLevelFailTimes(5, 2);
  SetLevelFailTimes(0, 9);
  AddLevelFailTime(5);
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9LevelFailTimes), "0,0,0,0,3");
  EXPECT_EQ(GetLevelFailTimes(0) + GetLevelFailTimes(6), 0);

  // Seasons count from 0, so 2 is the third place. Its two claims share one number, which is 3
  // when both are made.
  SetSeasonRewardClaimed(2, false);
  EXPECT_FALSE(IsSeasonRewardClaimed(2, true));
  SetSeasonRewardClaimed(2, true);
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9SeasonClaimState), "0,0,3");
  ResetSeasonClaims();
  EXPECT_FALSE(IsSeasonRewardClaimed(2, true));

  AddCupRaceCycle(2024, 3, 5);
  // The same day again is not stored twice.
  AddCupRaceCycle(2024, 3, 5);
  AddCupRaceCycle(2024, 3, 6);
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9CupRaceTimeRecord), "2024-3-5,2024-3-6");
  AddCupRaceCycle(2025, 1, 1);
  // A day earlier than a stored one shows that the stored one lay in the future, so 2025 is
  // dropped.
  AddCupRaceCycle(2024, 3, 10);
  EXPECT_FALSE(HasCupRaceCycle(2025, 1, 1)) << "the date was wrong, and the day is to come";

  using namespace PlayerNameGenerator;
  for (int i = 0; i < 60; ++i) AddRankFakeName("user" + std::to_string(i), "Name" + std::to_string(i));
  // The first name stays, so "Other" is ignored. user50, the fifty-first, was not stored; its name
  // is made up, yet comes out the same on both calls.
  AddRankFakeName("user3", "Other");
  EXPECT_EQ(NameOrMadeUp("", "user3"), "Name3");
  EXPECT_EQ(GetRankFakeName("user50"), "");
  EXPECT_EQ(NameOrMadeUp("", "user50"), NameOrMadeUp("", "user50"));

  PrefsStore::SetInt(cv_Z4K9CurLevel, 400);
  // At level 400 a claim at 200 still leaves a gift open, a claim at 400 does not.
  SetLevelGiftClaimed(200);
  EXPECT_TRUE(HasUnclaimedLevelGift());
  SetLevelGiftClaimed(400);
  EXPECT_FALSE(HasUnclaimedLevelGift());
}

TEST_F(RecordsTest, TheLavaCrowdStartsWithThePlayer) {
  ResetLavaShowList();
  auto crowd = GetLavaShowList();
  ASSERT_EQ(crowd.size(), 12u);
  EXPECT_EQ(crowd[0], Orvane_LavaActivityShowData());
  RemoveLavaShowData(crowd[11]);
  EXPECT_EQ(GetLavaShowList().size(), 11u);
  // 20 is the size to reach, not the number to add: 11 entries get 9 more.
  FillLavaShowList(20);
  EXPECT_EQ(GetLavaShowList().size(), 20u);
  // Cut off in the middle, so no entry can be used. Filling then starts a new list, again with the
  // player in front.
  PrefsStore::SetString(cv_Z4K9LavaActivityShowData, R"({"List":[{"PortraitId":3,"Border":0)");
  FillLavaShowList(3);
  EXPECT_EQ(GetLavaShowList()[0], Orvane_LavaActivityShowData()) << "also after a damaged store";
}

TEST_F(RecordsTest, WhatCannotBeReadIsKeptAsideWithoutTheRest) {
  // The entry whose Id is a number is dropped, while those before and after it survive. The whole
  // text is kept under a key of its own.
  const std::string torn = R"({"List":[{"Id":"a","Time":5},{"Id":7},{"Id":"b","Time":9}]})";
  PrefsStore::SetString(cv_Z4K9TeamNextJoinTimeRecord, torn);
  EXPECT_EQ(GetTeamNextJoinTime("b"), 9);
  EXPECT_EQ(engine::store::Text("Z4K9TeamNextJoinTimeRecord.damaged-1"), torn);
  SetTeamNextJoinTime("c", 20);
  // The limit itself is included: "a" with 5 goes, 9 and 20 stay and add up to 29.
  PruneTeamNextJoinTimes(5);
  EXPECT_EQ(GetTeamNextJoinTime("a"), 0);
  EXPECT_EQ(GetTeamNextJoinTime("b") + GetTeamNextJoinTime("c"), 29);

  PrefsStore::SetString(cv_Z4K9TeamNextJoinTimeRecord, "{");
  EXPECT_EQ(GetTeamNextJoinTime("b"), 0);
  // A second damaged text gets the next number and does not overwrite the first copy.
  EXPECT_EQ(engine::store::Text("Z4K9TeamNextJoinTimeRecord.damaged-2"), "{");

  // Keys and Contents belong together by position. The bad second content must not cost "a" its
  // value.
  PrefsStore::SetString(cv_Z4K9OnlineParamTestData, R"({"Keys":["a","b"],"Contents":["1",2]})");
  EXPECT_EQ(GetParamTestValue("a"), "1");
  EXPECT_EQ(GetParamTestValue("a"), "1");  // also after the damaged text was set aside
}

TEST_F(RecordsTest, TheFirstLaunchGreetsAndLaterOnesCount) {
  PrefsStore::InitEarly();
  PrefsStore::InitOnLaunch();
  const std::pair<PrefKey, int> fresh[] = {{cv_Z4K9CurLevel, 1},      {cv_Z4K9Coin, 1000},   {cv_Z4K9Life, 5},
                                           {cv_Z4K9Prop4, 3},         {cv_Z4K9PreProp2, 3},  {cv_Z4K9HasInit, 1},
                                           {cv_Z4K9RoundCompCnt, -1}, {cv_Z4K9OpenTimes, 1}, {cv_Z4K9ActiveDays, 1}};
  for (auto [key, value] : fresh) EXPECT_EQ(PrefsStore::GetInt(key), value) << NameOf(key);
  std::string name = PrefsStore::GetString(cv_Z4K9Name);
  EXPECT_TRUE(name.starts_with("Player_"));

  PrefsStore::SetInt(cv_Z4K9Coin, 7);
  PrefsStore::SetInt(cv_Z4K9CurLevel, 10);
  // Too few for a player at level 10; the next launch raises them to between 18 and 22.
  PrefsStore::SetInt(cv_Z4K9TotalStar, 4);
  PrefsStore::SetInt(cv_Z4K9WinCountLogin, 6);
  PrefsStore::SetFloat(cv_Z4K9GameTimeLogin, 90);
  Jump(std::chrono::hours(50));
  PrefsStore::InitOnLaunch();
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Coin), 7);
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9Name), name);
  // Counts days with a launch, not days that passed: 50 hours later is the third date but the
  // second active day.
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9ActiveDays), 2);
  EXPECT_GE(PrefsStore::GetInt(cv_Z4K9TotalStar), 18);
  EXPECT_LE(PrefsStore::GetInt(cv_Z4K9TotalStar), 22);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9WinCountLogin), 0);
  // The second launch reports the session before it: 50 hours ago, 90 seconds as 1 whole minute,
  // and 6 wins. Afterwards the win counter is back at 0.
  EXPECT_THAT(Told("onEventOn", {"distance_last_launch", "last_play_time", "last_win_count", "launch_mode"}),
              testing::ElementsAre("0 0 0 cold", "50 1 6 cold"));
}

TEST_F(RecordsTest, WhatADamagedStoreLostComesBackAndTheRestStays) {
  PrefsStore::InitOnLaunch();
  PrefsStore::SetInt(cv_Z4K9CurLevel, 80);
  PrefsStore::SetInt(cv_Z4K9Prop1, 0);
  // Without cv_Z4K9HasInit the store looks like that of a new player. The launch still fills in
  // just what is absent: the coins return to 1000, while level 80 and the 0 of cv_Z4K9Prop1 are
  // values and stay.
  for (PrefKey lost : {cv_Z4K9HasInit, cv_Z4K9Coin}) PrefsStore::DeleteKey(lost);
  PrefsStore::InitOnLaunch();
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CurLevel), 80);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Prop1), 0);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Coin), 1000);
  // The first number is too long for 64 bits, the second fits but is negative. The launch must
  // cope with both, and the install time then reads as 0.
  PrefsStore::SetString(cv_Z4K9LoginTime, "99999999999999999999999");
  PrefsStore::SetString(cv_Z4K9AppInstallTime, "-9000000000000000000");
  PrefsStore::InitOnLaunch();
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9AppInstallTime).ticks, 0);

  // An empty name, and one with the byte 0xFF, which cannot occur in UTF-8. The portraits -1 and
  // 18 lie just outside 0 to 17. Name and portrait are made anew, and the count of name changes
  // returns to 0.
  for (auto [name, portrait] : {std::pair("", -1), std::pair("A\xffnn", 18)}) {
    PrefsStore::SetString(cv_Z4K9Name, name);
    PrefsStore::SetInt(cv_Z4K9ChangeNameCount, 1);
    PrefsStore::SetInt(cv_Z4K9PortraitId, portrait);
    PrefsStore::InitOnLaunch();
    EXPECT_THAT(PrefsStore::GetString(cv_Z4K9Name), testing::StartsWith("Player_"));
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9ChangeNameCount), 0);
    EXPECT_THAT(PrefsStore::GetInt(cv_Z4K9PortraitId), testing::AllOf(testing::Ge(0), testing::Lt(18)));
  }
}

TEST_F(RecordsTest, SavesCarryTheWholePlayer) {
  // PortraitId stands here twice because the save carries it twice, and the comparison below
  // ignores order but not number.
  constexpr std::pair<const char*, PrefKey> kNumbers[] = {
      {"PortraitId", cv_Z4K9PortraitId},
      {"CurLevel", cv_Z4K9CurLevel},
      {"PortraitId", cv_Z4K9PortraitId},
      {"Star", cv_Z4K9TotalStar},
      {"BoxStar", cv_Z4K9CurStar},
      {"Coin", cv_Z4K9Coin},
      {"PreProp1", cv_Z4K9PreProp1},
      {"PreProp2", cv_Z4K9PreProp2},
      {"Prop1", cv_Z4K9Prop1},
      {"Prop2", cv_Z4K9Prop2},
      {"Prop3", cv_Z4K9Prop3},
      {"Prop4", cv_Z4K9Prop4},
      {"LvChestClaim", cv_Z4K9LvChestClaimLv},
      {"CollectActivityState", cv_Z4K9CollectActivityState},
      {"CollectActivityIdx", cv_Z4K9CollectActivityIdx},
      {"CollectStage", cv_Z4K9CollectStage},
      {"CollectPro", cv_Z4K9CollectPro},
      {"CollectEntityTmp", cv_Z4K9CollectEntityTmp},
      {"CrownLv", cv_Z4K9CrownLv},
      {"RoundCompCnt", cv_Z4K9RoundCompCnt},
  };
  int next = 100;
  for (auto [name, key] : kNumbers) PrefsStore::SetInt(key, ++next);
  DateTime moment = DateTime::Of(2024, 1, 5, 15, 7, 9);
  PrefsStore::SetString(cv_Z4K9Name, "Ann");
  PrefsStore::SetFloat(cv_Z4K9InfinityLife, 90);
  PrefsStore::SetTime(cv_Z4K9CollectEndTime, moment);
  PrefsStore::SetTime(cv_Z4K9GoldProtraitPrivilegeEndTime, moment);
  HaldorDefine::DataFields wanted;
  // Read from the store, not from the counter: cv_Z4K9PortraitId was set to 101 and then to 103,
  // and both its fields must show 103.
  for (auto [name, key] : kNumbers) wanted.push_back(HaldorDefine::IntDataField(name, PrefsStore::GetInt(key)));
  wanted.push_back(HaldorDefine::StringDataField("Name", "Ann"));
  wanted.push_back(HaldorDefine::StringDataField("FbId", ""));
  wanted.push_back(HaldorDefine::FloatDataField("InfinityLife", 90));
  // Month first, a twelve-hour clock and no leading zero for month, day or hour: 15:07:09 becomes
  // 3:07:09 PM.
  wanted.push_back(HaldorDefine::StringDataField("CollectEndTime", "1/5/2024 3:07:09 PM"));
  wanted.push_back(HaldorDefine::DataTimeDataField("GoldPortrait", moment));
  EXPECT_THAT(BuildSaveData(), testing::UnorderedElementsAreArray(wanted));
  // The hours at which a twelve-hour clock turns over. Spaces around the text must not matter.
  for (int hour : {0, 11, 12, 23}) {
    DateTime moment = DateTime::Of(2026, 12, 31, hour, 5, 59);
    EXPECT_EQ(HaldorData::Str2Dt(" " + HaldorData::Dt2Str(moment) + " "), moment);
  }
  // Takes the locale of the environment for dates and is skipped where that is not available. The
  // locale of the process stays as it is.
  if (locale_t device = newlocale(LC_TIME_MASK, "", nullptr)) {
    char written[64];
    // Months count from 0 and years from 1900, so this is 13 March 2026. A day of 13 cannot be
    // taken for a month, and 21 hours show whether the evening is understood.
    std::tm evening{.tm_sec = 9, .tm_min = 7, .tm_hour = 21, .tm_mday = 13, .tm_mon = 2, .tm_year = 126};
    strftime_l(written, sizeof written, "%x %X", &evening, device);
    EXPECT_EQ(HaldorData::Str2Dt(written), DateTime::Of(2026, 3, 13, 21, 7, 9)) << written;
    evening.tm_mon = 1, evening.tm_mday = 30;  // of February
    // strftime_l writes the date without checking it, so refusing 30 February is left to Str2Dt,
    // which answers 0 ticks.
    strftime_l(written, sizeof written, "%x %X", &evening, device);
    EXPECT_EQ(HaldorData::Str2Dt(written).ticks, 0) << written;
    freelocale(device);
  }
  // The numbers alone are not enough: a date must exist, and a text without seconds and PM is
  // refused as well.
  for (const char* text :
       {"", "soon", "13/40/2024 3:07:09 PM", "2/30/2024 3:07:09 PM", "1/5/2024 3:07", "1/5/2024 or so"}) {
    EXPECT_EQ(HaldorData::Str2Dt(text).ticks, 0) << text;
  }
}

}  // namespace
