// An event that nobody knows by name: a folder of its own and a line in each list.
#include <gtest/gtest.h>

#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "engine/scene/object.h"
#include "game/core/ui_view_root.h"
#include "game/events/event.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/mainscreen/home/pops.h"
#include "game/match/game_mgr.h"
#include "game/state/activity_ticker.h"
#include "tests/unit/frames.h"

namespace {

// Each hook leaves its count in a public field, so the test can read what reached the event.
struct Moon : GameEvent {
  int won = 0, lost = 0, shown = 0, seconds = 0;
  void CheckExpire() override { ++seconds; }
  // The gain grows with what was won, so it must be asked before LevelWon: at a worth of 3 it is 3
  // with nothing won, and 12 once won is 3.
  EventGain Gain(const WonLevel& level) const override { return {level.worth * (won + 1), q_UI_COMMON_ICON_CUP}; }
  void LevelWon(const WonLevel& level) override { won += Gain(level).count; }
  void LevelLost() override { ++lost; }
} moon;

// Throws from the hooks that the test sets off, and stands before moon in the list: moon is
// reached only if the throw is caught for each event alone.
struct Broken : GameEvent {
  void CheckExpire() override { throw std::runtime_error("broken"); }
  void LevelWon(const WonLevel&) override { throw std::runtime_error("broken"); }
} broken;

class MoonEntry : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override { return moon.won > 0 ? dz_Pause : dz_None; }
  void Refresh() override {}
  // Gives only what was not shown yet and marks it as shown in the same step: 3 - 0 the first
  // time, 3 - 3 the second.
  ReturnFlight Earned() override { return {moon.won - std::exchange(moon.shown, moon.won), q_UI_COMMON_ICON_CUP}; }
};

TEST(Plug, AnEventIsAFolderAndALineInEachList) {
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  if (!Orvane_UIViewRoot::Instance()) Orvane_UIViewRoot::Create();
  AllEvents().push_back(&broken);
  AllEvents().push_back(&moon);
  AllPops().push_back({dz_Pause, [](Pops& pops) { pops.push_back(Pop(dz_Pause)); }});
  engine::Object& home = engine::Object::Create("home");
  engine::Object& entry = engine::Object::Create("moon_rect");
  entry.SetParent(&home, false);
  entry.Add<MoonEntry>();
  entry.SetData("Flight", "12");

  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  game.LevelData.emplace().Duration = 100;
  game.Mode = fm_Normal;
  game.Difficulty = fl_Hard;
  game.State = GameState::Play;
  game.FinishLevel(true, false);
  auto list = game.GetCollectShowData(true);
  EXPECT_EQ(moon.won, 3);
  EXPECT_EQ(list.back().Count, 3);  // not what the next win would bring
  auto entries = home.GetAllBelow<HomeEntry>();
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0]->Earned().count, 3);
  EXPECT_EQ(entries[0]->Earned().count, 0);
  EXPECT_EQ(entries[0]->View(), dz_Pause);
  Pops pops;
  for (const PopRow& row : AllPops()) row.add(pops);
  ASSERT_FALSE(pops.empty());
  EXPECT_EQ(pops.back().view, dz_Pause);
  // Of the two lost modes only one may reach the event, so lost ends at 1.
  TellLevelLost(fm_Round);
  TellLevelLost(fm_Try);
  EXPECT_EQ(moon.lost, 1);
  Orvane_ActivityTicker::GetInstance().Init();
  PlaySeconds(2.2);
  EXPECT_GE(moon.seconds, 2);
  Orvane_ActivityTicker::DropInstance();
  // The lists outlive this test, so its rows are taken off again, the last one first.
  AllEvents().pop_back();
  AllEvents().pop_back();
  AllPops().pop_back();
  game.LeaveGame();
}

}  // namespace
