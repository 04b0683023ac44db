/*
 * Sets lives and countdowns in the store, moves the time or falsifies the date, and checks what
 * the item manager makes of it. Own writes past the manager, so its values count from the next
 * Play or Start. Play lets the running manager tick, while Start replaces it as if the game had
 * been closed and opened again.
 */
#include "game/state/item_mgr.h"

#include "game/state/economy.h"
#include "game/state/timed_privilege.h"
#include "world.h"

namespace {

using std::chrono::hours;
using std::chrono::minutes;

class LivesTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    Start();
  }
  void TearDown() override {
    Orvane_ItemMgr::DropInstance();
    World::TearDown();
  }
  void Start() {
    Orvane_ItemMgr::DropInstance();
    Orvane_ItemMgr::GetInstance().Init();
    Play(1.5);
  }
  void Own(int lives, float next) {
    PrefsStore::SetInt(cv_Z4K9Life, lives);
    PrefsStore::SetFloat(cv_Z4K9LifeRecoverTime, next);
  }
  int Lives() { return ResourceMgr::GetCount(fr_Life); }
  float Next() { return Orvane_ItemMgr::GetInstance().GetLifeRecoverTime(); }
};

TEST_F(LivesTest, ComeBackEveryHalfHourAlsoWhileTheGameIsClosed) {
  for (bool closed : {false, true}) {
    Own(3, 1800);
    // 35 minutes pay for one life and leave 5 minutes towards the next, hence 25 minutes to go.
    // One life is then missing up to five, so the time to full lives is the same.
    Jump(minutes(35));
    closed ? Start() : Play(1.5);
    EXPECT_EQ(Lives(), 4);
    EXPECT_NEAR(Next(), 25 * 60, 5);
    EXPECT_NEAR(Orvane_ItemMgr::GetInstance().GetSecondsToFullLives(), 25 * 60, 5);
  }
  // The lives come after 100 and 1900 seconds; the rest of the hour is lost because five is the
  // limit.
  Own(3, 100);
  Jump(hours(1));
  Start();
  EXPECT_EQ(Lives(), 5);
  EXPECT_LE(Next(), 0);
  // Lives above the limit are kept, but their countdown ends.
  Own(7, 1800);
  Play(1.5);
  EXPECT_EQ(Lives(), 7);
  EXPECT_LE(Next(), 0);
}

TEST_F(LivesTest, OnlyTimeThatPassedCountsWhateverTheDateSays) {
  Own(0, 1800);
  PrefsStore::SetFloat(cv_Z4K9InfinityProp1, 7200);
  // 20 rounds of 3 dates at 1.5 s each make 90 s of true time, and no more may leave the two
  // countdowns.
  for (int times = 1; times <= 20; ++times) {
    for (auto wrong : {hours(48 * times), -hours(20), hours(0)}) {
      SetDateWrongBy(wrong);
      times % 5 ? Play(1.5) : Start();
    }
  }
  EXPECT_EQ(Lives(), 0);
  EXPECT_NEAR(Next(), 1800 - 90, 30);
  EXPECT_NEAR(PrefsStore::GetFloat(cv_Z4K9InfinityProp1), 7200 - 90, 30);

  // Whoever sets a wrong clock right loses nothing, not even when the machine was started anew in between.
  for (bool reboots : {false, true}) {
    Own(0, 1800);
    SetDateWrongBy(hours(20));
    Play(1.5);
    if (reboots) Reboot();
    SetDateWrongBy({});
    Start();
    Jump(minutes(31));
    Play(1.5);
    EXPECT_EQ(Lives(), 1);
  }
  // Each pass above left one life and about 29 minutes to the next, so these 31 minutes bring the
  // second.
  Reboot();
  Jump(minutes(31));
  Start();
  EXPECT_EQ(Lives(), 2);
}

TEST_F(LivesTest, ADateThatIsSetBackBeforeABootBringsNothing) {
  for (int times = 1; times <= 20; ++times) {
    Own(0, 1800);
    SetDateWrongBy(-hours(48));
    Play(1.5);
    SetDateWrongBy({});
    Reboot();
    Start();
    EXPECT_EQ(Lives(), 0);
  }
  // Counted from the last Own, 61 minutes hold two half hours.
  Reboot();
  Jump(minutes(61));
  Start();
  EXPECT_EQ(Lives(), 2);
}

// Nobody knows how long the machine was off. He is not the one to pay for it.
TEST_F(LivesTest, AreFullOnceWhenADateIsDoubted) {
  for (int lives : {5, 0}) {
    Own(0, 1800);
    PrefsStore::SetFloat(cv_Z4K9InfinityProp1, 7200);
    // The comma puts both calls under the if, so the second pass is a plain start without a boot
    // and gives no lives.
    if (lives > 0) Reboot(), Jump(hours(7 * 24));
    Start();
    EXPECT_EQ(Lives(), lives);
    EXPECT_NEAR(PrefsStore::GetFloat(cv_Z4K9InfinityProp1), 7200, 10);
  }
}

TEST_F(LivesTest, UnlimitedUseRunsOutWhileTheGameIsClosed) {
  ResourceMgr::AddResource(fr_InfinityLife, 900, "video", fq_Shop);
  EXPECT_TRUE(Orvane_ItemMgr::GetInstance().IsInfinityActive(fr_Life));
  Jump(hours(1));
  Start();
  EXPECT_EQ(Orvane_ItemMgr::GetInstance().GetInfinitySeconds(fr_InfinityLife), 0);
  EXPECT_FALSE(Orvane_ItemMgr::GetInstance().IsInfinityActive(fr_Life));
}

TEST_F(LivesTest, ThePrivilegeMakesRoomForEight) {
  Own(5, -1);
  Orvane_LifePrivilege::GetInstance().Extend(hours(2));
  EXPECT_EQ(CommonUtil::GetMaxLives(), 8);
  EXPECT_NEAR(Orvane_ItemMgr::GetInstance().GetSecondsToFullLives(), 3 * 1800, 1);
  Jump(minutes(31));
  Play(3);
  EXPECT_EQ(Lives(), 6);
  // Two hours would pay for the two lives missing up to eight, but the privilege has ended before
  // the next frame. With a limit of five nothing is added, and the sixth life is not taken away.
  Jump(hours(2));
  Orvane_LifePrivilege::GetInstance().CheckExpire();
  EXPECT_EQ(CommonUtil::GetMaxLives(), 5);
  Play(1.5);
  EXPECT_EQ(Lives(), 6);
}

}  // namespace
