// A level by its rules alone, with fingers that press where the script says.
#include <gmock/gmock.h>

#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/match/pause_hold.h"
#include "game/match/toys.h"
#include "game/start/scenes.h"
#include "game/start/views.h"
#include "game/state/entity_config.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "tests/unit/frames.h"

namespace {

constexpr char kApple[] = "Food_apple", kDonut[] = "Food_donut", kCar[] = "Vehicles_car", kDuck[] = "Toys_duck",
               kBall[] = "Toys_ball", kDice[] = "Toys_dice", kCarrot[] = "Food_carrot", kRocket[] = "Vehicles_rocket";

// Plays through the one Orvane_GameMgr of the program, whose lists the helpers read directly. Each
// test loads the scene anew and leaves the game at its end, because the manager outlives them all.
// Things are taken with AddToSlot, without touches, so a test decides which thing goes and when.
class Level : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    engine::settings::Read(engine::paths::Assets() + "/settings.json");
    if (!Orvane_UIViewRoot::Instance()) Orvane_UIViewRoot::Create();
    EntityConfigMgr::InitEntityConfig();
    OfferToys();
    DefineScenes();
  }
  void SetUp() override {
    engine::device::Resize({720, 1280});
    engine::TheRandom().Seed(1);
    engine::scene::Load("Game");
    PlayFrames(2);
  }
  void TearDown() override {
    game.LeaveGame();
    PlayFrames(2);
  }

  // Fills the level from two lists of a toy and its number, goals first, and enters it. A test may
  // call it again for another round.
  void Start(std::vector<Orvane_LevelEntityInfo> goals, std::vector<Orvane_LevelEntityInfo> items) {
    Orvane_LevelData data;
    data.LevelID = 50;
    data.Duration = 100;
    data.Targets = std::move(goals);
    data.Items = std::move(items);
    game.LevelData = data;
    game.Mode = fm_Normal;
    game.Level = 50;
    PrefsStore::SetInt(cv_Z4K9CrownLv, 0);  // a crown adds things
    game.EnterGame(false);
    PlayFrames(1);
  }
  // The first thing of that kind on the floor, or null. A thing that is taken leaves
  // FloorEntities, so asking again for the same id gives the next one.
  Orvane_MatchEntity* Find(const std::string& id) {
    for (Orvane_MatchEntity* entity : game.FloorEntities) {
      if (entity->Id == id) return entity;
    }
    return nullptr;
  }
  void Pick(std::initializer_list<const char*> ids) {
    for (const char* id : ids) EXPECT_TRUE(game.AddToSlot(Find(id))) << id;
  }
  std::vector<std::string> Bar() {
    std::vector<std::string> ids;
    for (const Orvane_MatchEntity* entity : game.SlotEntities) ids.push_back(entity->Id);
    return ids;
  }
  // Counts what hangs in the scene and not what the lists hold, so a thing that is still being
  // removed is found too.
  size_t ThingsAlive() {
    return game.board->EntityRoot->GetAllBelow<Orvane_MatchEntity>().size() +
           game.board->SlotAnchor->GetAllBelow<Orvane_MatchEntity>().size();
  }
  // The floor is measured from its middle, with 0.1 to spare at the edges. An empty floor passes
  // as well, so this says nothing about how many things there are.
  bool AllOnTheFloor() {
    glm::vec2 half = game.board->FloorSize / 2.0f + 0.1f;
    return std::all_of(game.FloorEntities.begin(), game.FloorEntities.end(), [&](Orvane_MatchEntity* entity) {
      glm::vec3 p = entity->GetObject().LocalPosition();
      return entity->PhysicsActive() && std::abs(p.x) < half.x && std::abs(p.z) < half.y && p.y > 0 && p.y < 3;
    });
  }

  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
};

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(Level, AThingJoinsItsEqualsAndThreeInARowGo) {
  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}});
  // The second donut goes next to the first and pushes the cars on, so the order of the bar is not
  // the order of picking.
  Pick({kDonut, kCar, kCar, kDonut});
  EXPECT_THAT(Bar(), ElementsAre(kDonut, kDonut, kCar, kCar));
  Pick({kCar, kDonut});  // both rows are complete in one scan
  PlaySeconds(1.5);
  EXPECT_THAT(Bar(), IsEmpty());
  EXPECT_EQ(ThingsAlive(), 3u);
}

TEST_F(Level, AnEighthThingStaysOnTheFloor) {
  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}, {kDuck, 3}, {kBall, 3}, {kDice, 3}, {kCarrot, 3}, {kRocket, 3}});
  Pick({kDonut, kCar, kDuck, kBall, kDice, kCarrot, kRocket});
  Orvane_MatchEntity* eighth = Find(kApple);
  EXPECT_FALSE(game.AddToSlot(eighth));
  EXPECT_EQ(game.GetSlotCount(), 7);
  EXPECT_EQ(Find(kApple), eighth);
  EXPECT_EQ(game.GetGoalTotal(kApple), 3);
}

TEST_F(Level, ASeventhThingThatCompletesARowLosesNothing) {
  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}, {kDuck, 3}, {kBall, 3}, {kDice, 3}});
  // The third donut fills the seventh place and completes its row in one go. The row counts first:
  // 7 - 3 = 4 remain and play goes on.
  Pick({kCar, kDuck, kBall, kDice, kDonut, kDonut, kDonut});
  PlaySeconds(1.5);
  EXPECT_EQ(game.State, GameState::Play);
  EXPECT_EQ(game.GetSlotCount(), 4);
}

TEST_F(Level, WhoFailedOftenIsHelped) {
  Start({{kApple, 3}}, {});
  game.LevelData->Ease = 2;
  game.LevelData->Assist = 1;
  // Ease is the number of failures at which help begins, Assist how much there is: one failure
  // gives 0, two give 1.
  for (auto [failures, help] : {std::pair(1, 0), {2, 1}}) {
    ResourceMgr::SetLevelFailTimes(game.Level, failures);
    game.LoadLevel(false);
    EXPECT_EQ(game.Assist, help) << failures;
  }
}

TEST_F(Level, WhatIsCollectedCountsTwiceWhileThatRuns) {
  Start({{kApple, 3}}, {});
  game.DoubleCollect = true;
  EXPECT_TRUE(game.AddToSlot(game.SpawnSpecialEntity(kDuck, fn_CollectEntity)));
  ASSERT_EQ(game.Collected.size(), 1u);
  EXPECT_EQ(game.Collected[0].Count, 2);
}

TEST_F(Level, WhatFliesToTheBarCountsWhenItArrives) {
  if (!UIMgr::GetInstance().GetCtrl(dz_Game)) OfferViews();
  Start({{kApple, 3}}, {});
  ZEventSystem::Dispatch(bw_OnShowCollectEntity, {glm::vec3(0), kDuck, fn_CollectEntity});
  PlaySeconds(0.4);
  EXPECT_THAT(game.Collected, IsEmpty());
  PlaySeconds(0.2);
  ASSERT_EQ(game.Collected.size(), 1u);
  EXPECT_EQ(game.Collected[0].Count, 1);
}

// A life, and each booster that was chosen; what the player has for free for a while costs nothing.
TEST_F(Level, EnteringALevelCostsALifeAndWhatWasChosen) {
  // The field free names the timer that runs, and cv_None leaves both at zero. In the third case
  // the first booster is free, so of the two chosen only the second drops from 3 to 2.
  const struct {
    std::vector<ResKind> chosen;
    PrefKey free;
    int lives, lightnings, clocks;  // of 5, 3 and 3
  } cases[] = {
      {{}, cv_None, 4, 3, 3},
      {{fr_PreProp1, fr_PreProp2}, cv_None, 4, 2, 2},
      {{fr_PreProp1, fr_PreProp2}, cv_Z4K9InfinityPreProp1, 4, 3, 2},
      {{fr_PreProp2}, cv_Z4K9InfinityLife, 5, 3, 2},
  };
  Start({{kApple, 3}}, {});
  for (const auto& c : cases) {
    // StartLevel spends from the store, so each case fills it up again and sets both timers, lest
    // one from the case before run on.
    PrefsStore::SetInt(cv_Z4K9Life, 5);
    for (PrefKey owned : {cv_Z4K9PreProp1, cv_Z4K9PreProp2}) PrefsStore::SetInt(owned, 3);
    for (PrefKey timer : {cv_Z4K9InfinityLife, cv_Z4K9InfinityPreProp1}) {
      PrefsStore::SetFloat(timer, timer == c.free ? 100.0f : 0.0f);
    }
    ASSERT_TRUE(game.StartLevel(true, 20, c.chosen));
    EXPECT_THAT((std::vector{PrefsStore::GetInt(cv_Z4K9Life), PrefsStore::GetInt(cv_Z4K9PreProp1),
                             PrefsStore::GetInt(cv_Z4K9PreProp2)}),
                ElementsAre(c.lives, c.lightnings, c.clocks));
  }
  // The store outlasts the test, and the last case leaves lives free of charge.
  PrefsStore::SetFloat(cv_Z4K9InfinityLife, 0);
}

// Toys that are not there are told, and nobody has to find them.
TEST_F(Level, ALevelWithAMissingToyCanBeWon) {
  Start({{"Food_nowhere", 3}, {kApple, 3}}, {{"Toys_nothing", 3}, {kDonut, 3}});
  EXPECT_EQ(game.FloorEntities.size(), 6u);
  Pick({kApple, kApple, kApple});
  EXPECT_EQ(game.State, GameState::End);
  // Building again replaces what lies there: three donuts are left after the picks, and then there
  // are six things, not nine.
  game.BuildEntities(&*game.LevelData, 0, 0, nullptr);
  EXPECT_EQ(game.FloorEntities.size(), 6u);
}

// Seven without a match: the bar comes back, the goals with it, and play goes on where it stood.
TEST_F(Level, ARevivedLevelHasItsBarAndItsGoalsBack) {
  // The level of these tests is 50, the same as this setting, and the first revival below costs 0;
  // the price then rises by 1000 up to 3000.
  GlobalConfigTable::GetInstance().AddConfig(gl_misc_config, R"({"free_revive_lv": 50})", true);
  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}, {kDuck, 3}, {kBall, 3}, {kDice, 3}, {kCarrot, 3}});
  game.TimeLeft = 1 / 60.0f;  // the clock ends in the very frame in which the bar is full
  Pick({kApple, kDonut, kCar, kDuck, kBall, kDice, kCarrot});
  EXPECT_EQ(game.GetGoalTotal(kApple), 2);
  PlayFrames(1);
  EXPECT_EQ(game.State, GameState::Lose);
  EXPECT_FALSE(game.LostBySlotFull) << "one loss at a time";
  { PauseHold a_popup_over_the_offer; }
  // A hold has come and gone just above. It must not release the picker, because the lost level
  // still keeps it paused.
  EXPECT_TRUE(Orvane_EntityPicker::GetInstance().Paused);
  PlaySeconds(1);

  std::vector<int> prices;
  for (game.ReviveCount = 0; game.ReviveCount < 5; ++game.ReviveCount) prices.push_back(game.GetRevivePrice());
  EXPECT_THAT(prices, ElementsAre(0, 1000, 2000, 3000, 3000));

  // The clock ran out above, so time is added before play resumes.
  game.AddLevelTime(60);
  game.ReturnEntitiesToFloor(true, {});
  game.ResumeAfterRevive(bl_lvRevive_coin);
  EXPECT_FALSE(Orvane_EntityPicker::GetInstance().Paused);
  EXPECT_THAT(Bar(), IsEmpty());
  EXPECT_EQ(game.GetGoalTotal(kApple), 3);
  PlaySeconds(3);
  EXPECT_EQ(game.State, GameState::Play);
  EXPECT_EQ(game.FloorEntities.size(), 21u);
  EXPECT_TRUE(AllOnTheFloor());
}

// Whoever takes a thing on its way back to the floor has it.
TEST_F(Level, ThingsOnTheirWayBackCanBeTakenStruckAndScattered) {
  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}});
  Pick({kApple, kApple, kDonut, kCar});
  PlaySeconds(1);
  game.ReturnEntitiesToFloor(false, {});
  PlaySeconds(0.3);
  // The magnet takes the apples that are still flying back and the third with them, which meets
  // the goal; nine things less three leave six.
  EXPECT_TRUE(game.UseMagnet());
  EXPECT_EQ(game.State, GameState::End) << "three apples in the air win";
  PlaySeconds(1.5);
  EXPECT_EQ(game.FloorEntities.size(), 6u);
  EXPECT_EQ(ThingsAlive(), 6u);
  EXPECT_TRUE(AllOnTheFloor());

  Start({{kApple, 3}}, {{kDonut, 3}, {kCar, 3}});
  PlaySeconds(2);
  Pick({kDonut, kDonut, kCar, kCar});
  PlaySeconds(1);
  game.ReturnEntitiesToFloor(false, {});
  PlaySeconds(0.2);
  Orvane_MatchEntity* lightning = game.SpawnSpecialEntity("OtherPack_lightning", fn_Lighting);
  EXPECT_TRUE(game.AddToSlot(lightning));
  // The floor changes its shape while things are flying and the lightning is at work, and they
  // have to land on the new one. Three of the nine are gone afterwards.
  engine::device::Resize({960, 1280});
  PlayFrames(1);
  game.RefitBoard();
  PlaySeconds(3);
  EXPECT_EQ(ThingsAlive(), 6u);
  EXPECT_TRUE(AllOnTheFloor());
}

TEST_F(Level, WhatARemovalHoldsIsNotGivenBack) {
  Start({{kApple, 6}}, {{kDonut, 3}});
  Pick({kApple, kApple, kApple, kDonut});
  // All have landed, and the apples pull together.
  auto pulling = [this] { return game.GetSlotCount() == 4 && game.SlotEntities.back()->FlyCount == 0; };
  for (int frame = 0; frame < 60 && !pulling(); ++frame) PlayFrames(1);
  ASSERT_TRUE(pulling());
  // The three apples already belong to their removal, so just the donut flies back: the goal stays
  // at 6 - 3 = 3, and 9 - 3 = 6 things live on.
  game.ReturnEntitiesToFloor(false, {});
  PlaySeconds(2);
  EXPECT_EQ(game.GetGoalTotal(kApple), 3);
  EXPECT_EQ(ThingsAlive(), 6u);
  EXPECT_THAT(Bar(), IsEmpty());
}

// Won while the lightning strikes, and played again at once: nothing of the old level is left.
TEST_F(Level, PlayedAgainInPlaceItHoldsNothingOld) {
  Start({{kApple, 1}}, {{kDonut, 6}, {kCar, 3}});
  PlaySeconds(2);
  EXPECT_TRUE(game.AddToSlot(game.SpawnSpecialEntity("OtherPack_lightning", fn_Lighting)));
  PlayFrames(2);
  Pick({kDonut, kApple});
  EXPECT_EQ(game.State, GameState::End);
  PlayFrames(5);
  PrefsStore::SetInt(cv_Z4K9CrownLv, 0);
  game.LoadLevel(false);
  PlayFrames(2);
  // The level holds 1 + 6 + 3 = 10 things. They are counted again two seconds later, since a
  // strike left over from the old level could take some of them after a while.
  EXPECT_EQ(ThingsAlive(), 10u);
  PlaySeconds(2);
  EXPECT_EQ(ThingsAlive(), 10u);
  EXPECT_FALSE(game.Paused());
}

TEST_F(Level, ThreeCrownsBringSixThingsAndADamagedNumberNoMore) {
  Start({{kApple, 3}}, {});
  // Start has put the number to 0, so it is set afterwards. Five counts as three: the three apples
  // and six things more make nine.
  PrefsStore::SetInt(cv_Z4K9CrownLv, 5);
  PlaySeconds(4);
  EXPECT_EQ(ThingsAlive(), 9u);
}

TEST_F(Level, WhatLeavesTheBoardComesBack) {
  Start({{kApple, 3}}, {{kDonut, 3}});
  Find(kApple)->GetObject().SetLocalPosition({1, -4, 0});
  Find(kDonut)->GetObject().SetLocalPosition({9, 60, 0});
  PlaySeconds(2);
  EXPECT_TRUE(AllOnTheFloor());
}

TEST_F(Level, TheMagnetCompletesWhatNeedsLeastAndPullsNothingInVain) {
  // Seven donuts are two rows and one over, five apples one row and two over, so a single donut is
  // pulled. Two cars in the bar lack one more, and it comes. With six unlike things one place is
  // free, which completes nothing, and the bar stays as it was.
  const struct {
    std::vector<Orvane_LevelEntityInfo> goals;
    std::initializer_list<const char*> picked;
    std::vector<std::string> bar;  // after it
    bool pulls;
  } cases[] = {
      {{{kApple, 5}, {kDonut, 7}}, {kCar, kDuck, kBall}, {kCar, kDuck, kBall, kDonut}, true},
      {{{kApple, 9}}, {kCar, kCar, kDuck, kBall, kDice}, {kCar, kCar, kCar, kDuck, kBall, kDice}, true},
      {{{kApple, 9}},
       {kCar, kDuck, kBall, kDice, kCarrot, kRocket},
       {kCar, kDuck, kBall, kDice, kCarrot, kRocket},
       false},
  };
  for (const auto& c : cases) {
    Start(c.goals, {{kCar, 3}, {kDuck, 3}, {kBall, 3}, {kDice, 3}, {kCarrot, 3}, {kRocket, 3}});
    Pick(c.picked);
    EXPECT_EQ(game.UseMagnet(), c.pulls);
    // Read before a frame passes, so a row just completed still stands in the bar.
    EXPECT_EQ(Bar(), c.bar);
  }
  // Two cars, and no third: the lightning took it.
  Start({{kApple, 9}}, {{kCar, 3}, {kDuck, 3}, {kBall, 3}, {kDice, 3}, {kCarrot, 3}});
  Pick({kCar, kCar, kDuck, kBall, kDice, kCarrot});
  Orvane_MatchEntity* last = Find(kCar);
  // The car is struck from the list alone, and the magnet goes by the list. Nine apples are three
  // full rows and would need three places, where one is free.
  std::erase(game.FloorEntities, last);
  EXPECT_FALSE(game.UseMagnet());
}

}  // namespace
