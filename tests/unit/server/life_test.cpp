// The made-up players over simulated days.
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "engine/data/digest.h"
#include "outside/server/texts.h"
#include "tests/unit/server/caller.h"

class LifeTest : public ServerTest {
 protected:
  std::string Player(const std::string& name) {
    std::string user = Game().Login(name);
    Game().Save(user, "\"Name\":\"" + name + "\",\"CurLevel\":10");
    return user;
  }
  std::string Found(const std::string& user) {
    return Game().Call("v1/createTeam", Body().Text(user).Text("fox").Text("Foxes").Text("").Int(1).Int(0).Text(""))[1];
  }
  // The empty digest matters: with the current one the server leaves out the messages, and there
  // would be no cell 4.
  json Board(const std::string& user) { return Game().Call("v3/queryTeamMsg", Body().Text(user).Text(""))[4]; }
  // Counts messages of one kind, found in cell 1, whose time in cell 5 is strictly later than
  // `since`.
  int Count(const std::string& user, int category, int64_t since) {
    const json board = Board(user);
    return static_cast<int>(std::ranges::count_if(
        board, [&](const json& message) { return message[1] == category && message[5] > since; }));
  }
  // The start stays an hour before kTuesday even when the clock has moved on; only the end follows
  // the caller.
  json JoinRace(const std::string& user, int category, int level, int64_t end) {
    return Game().Call(
        "v3/joinGroup",
        Body().Int(2).Text(user).Long(kTuesday - kHours).Long(end).Text("{\"Name\":\"me\"}").Int(category).Int(level));
  }
};

TEST_F(LifeTest, AFoundersTeamFillsChatsAndHelps) {
  std::string ann = Player("Ann");
  Found(ann);
  // Each life given arrives as a mail of its own, so the 8 asked for become the 8 mails expected
  // after an hour.
  Game().Call("v3/applyHelpInTeam", Body().Text(ann).Int(8).Text("{}"));
  Pass(kHours);
  EXPECT_EQ(Game().Call("v2/queryUserEmail", Body().Text(ann).Text("en"))[1].size(), 8u) << "filled within an hour";
  EXPECT_EQ(Game().Call("v1/queryUserTeamData", Body().Text(ann))[1][1], false) << "enough for the battle";

  // Eight days take in a whole week, with both the battle and the treasure. Every single day needs
  // at least five chat lines and one request for help.
  for (int day = 0; day < 8; ++day) {
    Pass(kDays);
    EXPECT_GE(Count(ann, 5, now_ - kDays), 5) << "day " << day;
    EXPECT_GE(Count(ann, 4, now_ - kDays), 1) << "day " << day;
  }
  // The board is capped at 100 messages, however long the team talks.
  EXPECT_LE(Board(ann).size(), 100u);
}

TEST_F(LifeTest, ATeamFoundedByAClockThatWasAheadLivesAllTheSame) {
  for (int64_t stays : {0 * kHours, 1 * kHours}) {  // too short for anybody to come; long enough
    SCOPED_TRACE(stays);
    SetTime(kTuesday + 30 * kDays);
    // The name differs in each round, so that each gets a player of its own who has no team yet.
    std::string ann = Player("Ann" + std::to_string(stays));
    Found(ann);
    Pass(stays);
    Game().Call("v3/applyHelpInTeam", Body().Text(ann).Int(8).Text("{}"));
    // The team and its request now date from 30 days in the future. Neither may keep the mates
    // from coming and helping.
    SetTime(kTuesday);
    EXPECT_EQ(Count(ann, 1, now_), 0) << "nothing is said in the future";
    Pass(kHours);
    EXPECT_EQ(Game().Call("v2/queryUserEmail", Body().Text(ann).Text("en"))[1].size(), 8u);

    // Saturday, in the middle of the battle. Ann saves no points, so the sum comes from her mates
    // alone.
    SetTime(kTuesday + 4 * kDays);
    int points = 0;
    const json battle = Game().Call("v1/queryTeamBattleInfo", Body().Text(ann));
    for (const json& mate : battle[5]) points += json::parse(mate[2].get<std::string>()).value("BattleCnt", 0);
    EXPECT_GT(points, 300);
  }
}

TEST_F(LifeTest, AWorldMadeByAClockThatWasAheadGrowsAllTheSame) {
  // The clock goes back before the start, so the world made earlier lies 100 days ahead of it. Its
  // teams must still gain score as time passes.
  SetTime(kTuesday - 100 * kDays);
  Start();
  const std::string team = Game().Call("v2/queryTeam", Body().Text(Player("Ann")))[1][0][0];
  auto score = [&] { return Game().Call("v3/queryTeamInfo", Body().Int(2).Text(team))[7].get<int>(); };
  const int before = score();
  Pass(kDays);
  EXPECT_GT(score(), before);
}

TEST_F(LifeTest, ATeamThatWasAsleepHasAPastAndWelcomesTheNewcomer) {
  std::string ann = Player("Ann");
  std::string team = Game().Call("v2/queryTeam", Body().Text(ann))[1][0][0];
  ASSERT_EQ(Game().Call("v2/joinTeam", Body().Text(ann).Text(team))[0], 200);
  // No time has passed since Ann joined, so these chat lines must have been filled in for the day
  // before her arrival.
  EXPECT_GE(Count(ann, 5, now_ - kDays), 5);
  Pass(5 * kMinutes);
  const json board = Board(ann);
  EXPECT_TRUE(std::ranges::any_of(
      board, [](const json& message) { return message[4].get<std::string>().find("Ann") != std::string::npos; }));
}

// `racers` counts the player too. Each kind of race is followed hour by hour for a day, and
// `before` keeps the last score seen for each hash.
TEST_F(LifeTest, ARaceIsFullWithinADayAndNobodyBeatsTheBestPace) {
  std::string ann = Player("Ann");
  struct {
    int category, level;
    size_t racers;
    const char* score;
    int most_each;  // points that one level can bring
  } kinds[] = {{0, 0, 30, "RoundCompCnt", 1},   {1, 0, 30, "CupCnt", 50},        {2, 0, 5, "SkyRaceCnt", 1},
               {3, 0, 5, "SpaceMissionCnt", 1}, {3, 1, 4, "SpaceMissionCnt", 1}, {3, 2, 3, "SpaceMissionCnt", 1}};
  for (const auto& kind : kinds) {
    // A week further on, the previous race, which lasted three days, is over.
    SetTime(now_ + 7 * kDays);
    int64_t start = now_;
    json race = JoinRace(ann, kind.category, kind.level, now_ + 3 * kDays);
    ASSERT_EQ(race[0], 200);
    EXPECT_GE(race[2].size(), 2u) << "somebody is there at once";
    std::string id = race[1];
    std::map<std::string, int> before;
    for (int hour = 1; hour <= 24; ++hour) {
      SetTime(start + hour * kHours);
      const json racers = Game().Call("v3/queryGroup", Body().Int(2).Text(id).Int(kind.category))[2];
      for (const auto& [hash, text] : racers.items()) {
        int score = json::parse(text.get<std::string>()).value(kind.score, 0);
        // One win a minute is the best pace: 60 points an hour in most kinds, but 60 * 50 = 3000
        // for CupCnt. A racer seen for the first time starts from 0 here, so his whole score is
        // held to the same limit.
        if (hash != engine::Md5Hex(ann)) EXPECT_LE(score - before[hash], 60 * kind.most_each) << kind.score;
        before[hash] = score;
      }
    }
    // Hashes are never removed from `before`, so the exact size also shows that no racer was
    // exchanged for another during the day.
    EXPECT_EQ(before.size(), kind.racers) << kind.category << " level " << kind.level;
    auto idle = std::ranges::count_if(before, [](const auto& racer) { return racer.second == 0; });
    EXPECT_EQ(idle, 1) << "all but the player have scored: " << kind.score;
  }
}

TEST_F(LifeTest, WinsComeOneByOneHoweverTheTimeIsCut) {
  server::People people(1, kTuesday, 300);
  for (int person = 1; person <= 60; ++person) {
    int64_t last = 0;
    int wins = 0;
    people.EachWin(person, kTuesday, kTuesday + 40 * kDays, [&](const server::Win& win) {
      // Wins must come in order of time, at least a minute apart. `last` starts at 0, so the first
      // one always passes.
      EXPECT_GE(win.time - last, kMinutes);
      last = win.time;
      ++wins;
    });
    // The cut falls elsewhere for each person, from 7 hours in to 17 and a half days in, and a few
    // milliseconds off the full hour. The two parts must add up to the whole, so a win at the
    // border is counted once.
    int64_t middle = kTuesday + person * 7 * kHours + person;
    EXPECT_EQ(wins, people.Wins(person, kTuesday, kTuesday + 40 * kDays));
    EXPECT_EQ(wins, people.Wins(person, kTuesday, middle) + people.Wins(person, middle, kTuesday + 40 * kDays));
  }
}

TEST_F(LifeTest, NamesAndLinesAreWhatAPlayerCouldHaveTyped) {
  const std::string letters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ ";
  const std::string marks = letters + "~!@#$%^&*()-_=+;:'\"\\|,<.>/?";
  // The length is counted in bytes, which equals characters here because both sets are plain
  // ASCII. An empty text fails as well.
  auto only = [](const std::string& text, const std::string& set, size_t most) {
    return !text.empty() && text.size() <= most && text.find_first_not_of(set) == std::string::npos;
  };
  server::People people(1, kTuesday, 300);
  std::set<std::string> names;
  for (int person = 1; person <= 1000; ++person) {
    names.insert(people.Name(person));
    EXPECT_TRUE(only(people.Name(person), letters, 11)) << people.Name(person);
  }
  // Names may repeat, but a thousand people need more than 400 different ones.
  EXPECT_GT(names.size(), 400u);
  for (const auto& team : server::TeamNames()) {
    EXPECT_TRUE(only(team.name, letters, 11)) << team.name;
    EXPECT_TRUE(only(team.description, marks, 30)) << team.description;
  }
  using server::Talk;
  for (Talk talk : {Talk::kAny, Talk::kBattle, Talk::kTreasure, Talk::kWelcome, Talk::kHello, Talk::kQuestion,
                    Talk::kThanks, Talk::kArrival}) {
    for (std::string line : server::Lines(talk)) {
      // The name put in has 11 characters, the most a name may have, so the limit of 150 is tested
      // at its longest. Only the first {0} is replaced; another would fail, since braces are not
      // among the marks.
      if (size_t place = line.find("{0}"); place != std::string::npos) line.replace(place, 3, "Grandpa Joe");
      EXPECT_TRUE(only(line, marks, 150)) << line;
    }
  }
}
