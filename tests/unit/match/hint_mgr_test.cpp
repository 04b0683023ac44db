/*
 * Walks four panels through the hint manager and writes down the passages from one to the next. A
 * reset shows the first panel alone; a further step goes to the next panel whose condition holds,
 * and answers false when there is none.
 */
#include "game/match/hint_mgr.h"

#include <gtest/gtest.h>

#include "engine/scene/scene.h"

namespace {

std::string passages;
// Waits for nothing, so the expectations can follow a step without a frame being played.
engine::Task Pass(Orvane_HintMgr::Panel from, Orvane_HintMgr::Panel to) {
  passages += from->GetObject().Name() + ">" + to->GetObject().Name() + " ";
  from->GetObject().SetActive(false);
  to->GetObject().SetActive(true);
  co_return;
}

TEST(HintMgr, ShowsThePanelsThatHaveAReasonAndThenNoMore) {
  EXPECT_FALSE(Orvane_HintMgr(Pass).ShowNextHint());

  engine::Object& view = engine::Object::Create("view");
  Orvane_HintMgr hints(Pass);
  bool lives = false, streak = true;
  hints.AddHint(&engine::Object::Create("first", &view).Add<engine::Rect>());
  hints.AddHint(&engine::Object::Create("lives", &view).Add<engine::Rect>(), [&] { return lives; });
  hints.AddHint(&engine::Object::Create("streak", &view).Add<engine::Rect>(), [&] { return streak; });
  hints.AddHint(&engine::Object::Create("bare", &view).Add<engine::Rect>());
  auto shown = [&] {
    std::string names;
    for (engine::Object* panel : view.Children()) names += panel->Active() ? panel->Name() + " " : "";
    return names;
  };
  hints.ResetHints();
  EXPECT_EQ(shown(), "first ");
  EXPECT_TRUE(hints.ShowNextHint());
  EXPECT_EQ(passages, "first>streak ");
  // The last panel was added without a condition, and that does not count as a reason to show it.
  EXPECT_FALSE(hints.ShowNextHint());
  EXPECT_FALSE(hints.ShowNextHint());
  hints.ResetHints();
  EXPECT_EQ(shown(), "first ");
  lives = true, streak = false;
  EXPECT_TRUE(hints.ShowNextHint());
  EXPECT_EQ(shown(), "lives ");
  EXPECT_FALSE(hints.ShowNextHint());
  view.Destroy();
  engine::scene::FreeDestroyed();
}

}  // namespace
