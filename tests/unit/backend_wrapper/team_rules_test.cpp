// Who may come into a team.
#include "game/teams/team_rules.h"

#include "game/core/real_time.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using TeamRules::WhyNot;

class TeamDoor : public Wrapper {};

TEST_F(TeamDoor, KeepsOutWhoLeftWhoIsNewAndEverybodyWhenClosed) {
  PrefsStore::SetInt(cv_Z4K9CurLevel, 49);
  Team team;
  team.id = "7";
  EXPECT_EQ(WhyNot(team), nullptr);
  team.status = 2;
  EXPECT_STREQ(WhyNot(team), "JoinTeamPrivate");
  // Two bars hold now, and the level is named first: at 49 he is told of the level, at 50 of the
  // closed door.
  team.minJoinLevel = 50;
  EXPECT_STREQ(WhyNot(team), "JoinTeamLevelNotEnough");
  PrefsStore::SetInt(cv_Z4K9CurLevel, 50);
  EXPECT_STREQ(WhyNot(team), "JoinTeamPrivate");

  Backend().CreateTeam("q", "Foxes", "", 1, 0, "");
  Settle();
  team = *Backend().GetMyTeamData();
  // A leave that failed must not start the waiting time.
  for (const char* fault : {"fail 503 at leaveTeam", "drop at leaveTeam"}) {
    Control(fault);
    RunTask(TeamRules::Leave(), true);
    Settle();
    EXPECT_EQ(WhyNot(team), nullptr) << fault;
  }
  RunTask(TeamRules::Leave(), true);
  Settle();
  EXPECT_STREQ(WhyNot(team), "JoinTeamCd");
  const DateTime now = TimeUtil::GetUtcNow();
  // With the true time a day back, the moment of leaving lies in the future, and such a record
  // keeps nobody out.
  RealTime::Learn(now - std::chrono::days(1));
  EXPECT_EQ(WhyNot(team), nullptr) << "he left under a wrong date";
  RealTime::Learn(now);
  Reboot();
  engine::TheClock().SetZoneSeconds(-3600);
  // The wait is 30 minutes of real time, here 29 and 1, and outlasts both a reboot and a change of
  // time zone.
  Jump(std::chrono::minutes(29));
  EXPECT_STREQ(WhyNot(team), "JoinTeamCd") << "wherever he flies";
  Jump(std::chrono::minutes(1));
  EXPECT_EQ(WhyNot(team), nullptr);
}
