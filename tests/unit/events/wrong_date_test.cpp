// What began under a date that was weeks ahead lasts no longer than ever once the right one is known.
#include <gmock/gmock.h>

#include "game/core/real_time.h"
#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/events/lava/lava_mgr.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/events/wheel/wheel_mgr.h"
#include "game/events/win_streak/win_streak_mgr.h"
#include "game/shop/endless_treasure/endless_treasure_mgr.h"
#include "game/shop/shop_cards.h"
#include "game/shop/weekend_gift/weekend_gift_mgr.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

using std::chrono::days;

class WrongDate : public World {};

// Eight things are started under a date 16 days and 22 hours ahead, then the right date is
// learned. Their stored ends still lie in the future at that moment, so comparing an end with the
// present time is not enough to stop them.
TEST_F(WrongDate, MakesNothingLonger) {
  GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"slot_act": {"lv": 22}, "lava": {"lv": 22},
      "endless_treasure": {"lv": 22}, "win_streak": {"lv": 18}, "weekend_gift": {"time_after_last_buy": 3}})",
                                             true);
  PrefsStore::SetInt(cv_Z4K9CurLevel, 40);
  PrefsStore::SetFloat(cv_Z4K9TotalPay, 5);
  auto& hunt = Orvane_CollectActivityMgr::GetInstance();
  auto& slot = Orvane_SlotMachineMgr::GetInstance();
  auto& lava = Orvane_LavaMgr::GetInstance();
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  auto& weekend = Orvane_WeekendGiftMgr::GetInstance();
  auto& treasure = Orvane_EndlessTreasureMgr::GetInstance();
  const DateTime wrong = DateTime::Of(2026, 3, 27, 7), right = DateTime::Of(2026, 3, 10, 9);  // a Friday and a Tuesday

  SetDateWrongBy(wrong - right);
  RealTime::Learn(wrong);
  EXPECT_TRUE(hunt.CheckCollectOpen());
  slot.TryStartSlotMachine();
  EXPECT_TRUE(lava.TryStartLava());
  weekend.CheckExpire();
  treasure.CheckExpire();
  PrefsStore::SetInt(cv_Z4K9GraduateActivityState, 1);
  // Seen from the right date this end is 10 April, almost 31 days away instead of 14.
  PrefsStore::SetTime(cv_Z4K9GraduateActivityEndTime, wrong + days(14));
  // The waits of the wheel and of the free coins, and the last payment, are stored in local time,
  // so they are taken from the local clock while it is still wrong.
  const DateTime here = TimeUtil::GetLocalNow();
  PrefsStore::SetTime(cv_Z4K9WheelAdTime, here + std::chrono::minutes(15));
  PrefsStore::SetTime(cv_Z4K9ShopFreeCoinTime, here + std::chrono::hours(8));
  PrefsStore::SetTime(cv_Z4K9PayTime, here);
  // One flag stands for all eight. The graduate activity is asked whether it has ended, so its
  // answer is turned round.
  auto check = [&](bool runs) {
    EXPECT_EQ(hunt.GetCollectTimeLeft() > Ticks(0), runs);
    EXPECT_EQ(slot.GetSlotMachineTimeLeft() > Ticks(0), runs);
    EXPECT_EQ(lava.GetLavaTimeLeft() > Ticks(0), runs);
    EXPECT_EQ(weekend.IsWeekendGiftActive(), runs);
    EXPECT_EQ(treasure.IsEndlessTreasureOpen(), runs);
    EXPECT_EQ(Orvane_GraduateMgr::GetInstance().IsGraduateEnded(), !runs);
    EXPECT_EQ(WheelMgr::GetInstance().GetVideoPause() > Ticks(0), runs);
    EXPECT_EQ(Orvane_UIShopFreeCoinNodeWidget::SecondsToWait() > 0, runs);
  };
  // Without this, things that never started would pass the later check as well.
  check(true);

  SetDateWrongBy({});
  RealTime::Learn(right);
  weekend.CheckExpire();
  treasure.CheckExpire();
  check(false);
  // From Tuesday the 10th to Friday the 13th, 09:00. The payment is dated the 27th and so still
  // lies ahead, but it must not hold the weekend's gift back.
  Jump(days(3));
  weekend.CheckExpire();
  EXPECT_TRUE(weekend.IsWeekendGiftActive()) << "he paid last under the wrong date";

  // What came once that day or weekend comes once more when it is really there.
  RealTime::Learn(wrong + std::chrono::hours(1));
  // This is 08:00 on Friday the 27th, the first moment at which a streak can open. Once the 13th
  // is known, that streak counts as ended although its own end is still to come.
  streak.TryOpenWinStreak();
  RealTime::Learn(right + days(3));
  EXPECT_TRUE(streak.IsWinStreakEnded());
  // The refresh has to clear what is left from the other date before a new one can open. The
  // second turn comes to the very Friday that was opened too early, and the memory of that must
  // not refuse it.
  for (DateTime friday : {right + days(3), wrong + std::chrono::hours(1)}) {
    RealTime::Learn(friday);
    streak.RefreshWinStreak();
    EXPECT_FALSE(streak.IsWinStreakOpen());
    streak.TryOpenWinStreak();
    EXPECT_TRUE(streak.IsWinStreakOpen());
  }
}

}  // namespace
