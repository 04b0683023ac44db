// What the player's phone says while the game is closed.
#include "game/platform/push.h"

#include <gmock/gmock.h>

#include "game/state/economy.h"
#include "tests/unit/state/world.h"

using testing::ElementsAre;

namespace {

class Push : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    PrefsStore::SetInt(cv_Z4K9CurLevel, 10);
  }
};

TEST_F(Push, InvitesHimEachEveningOfHisOwn) {
  // The hour of the push is 19:55, so today's is missed and goes to next week: 7 * 86400 - 300 =
  // 604500 for week_2. Wednesday's is the nearest, 86400 - 300 = 86100.
  Jump(std::chrono::hours(9));  // Tuesday, 20:00: five minutes late
  PlatformMgr::ScheduleWeeklyPushes();
  EXPECT_THAT(Told("PushAddNotific", {"node", "delay"}),
              ElementsAre("push_active_week_1 518100", "push_active_week_2 604500", "push_active_week_3 86100",
                          "push_active_week_4 172500", "push_active_week_5 258900", "push_active_week_6 345300",
                          "push_active_week_7 431700"));
}

TEST_F(Push, TellsHimWhenAllLivesAreBack) {
  PrefsStore::SetInt(cv_Z4K9Life, 5);
  // Lives go 5, 4, 3, 5. Each missing life adds 1800 seconds to the delay, and full lives cancel
  // the push.
  for (int change : {-1, -1, 2}) ResourceMgr::AddResource(fr_Life, change, "levels", fq_EnterLv);
  EXPECT_THAT(Told("PushAddNotific", {"node", "delay"}), ElementsAre("push_liveFull 1800", "push_liveFull 3600"));
  EXPECT_THAT(Told("PushCancelNotific", {"node"}), ElementsAre("push_liveFull"));
}

}  // namespace
