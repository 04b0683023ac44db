/*
 * Plays one effect from a layout written to a temporary folder and checks that ParticleMgr uses
 * its objects again. Two plays at once need two objects under the board; once their time has
 * passed, two further plays must get by with the same two. An object used again must also have its
 * first sorting layer and order back.
 */
#include "game/core/particle_mgr.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/scene/scene.h"
#include "tests/unit/folder.h"

namespace {

// Whoever plays an effect forgets it: after its time it waits for the next one.
TEST(ParticleMgr, AnEffectIsUsedAgainAfterItsTime) {
  const Folder folder;
  // The assets path is shared by the whole process, so the old one is kept and put back at the
  // end.
  const std::string assets = folder.Path(), before = engine::paths::Assets();
  std::filesystem::create_directories(assets + "/layouts");
  engine::paths::WriteFile(assets + "/layouts/EFFECT_LIGHTING.xml",
                           R"(<particles name="EFFECT_LIGHTING" picture="fx_bolt" burst="1" life="1"/>)");
  engine::paths::SetAssets(assets);
  engine::Object& board = engine::Object::Create("board");
  ParticleMgr& effects = ParticleMgr::GetInstance();
  effects.Root = &board;

  auto bolt = effects.PlayAtPos({1, 2, 3}, m_EFFECT_LIGHTING, 1);
  ASSERT_TRUE(bolt);
  auto* renderer = bolt->GetRoot()->Get<engine::Renderer>();
  const int layer = renderer->SortingLayer(), order = renderer->SortingOrder();
  // Changed twice, so that going back one step would not be enough to restore the first values.
  for (int id : {layer + 1, layer + 2}) bolt->SetSortingLayer(id), bolt->SetOrder(id);
  EXPECT_TRUE(effects.PlayAtPos({1, 2, 3}, m_EFFECT_LIGHTING, 1));
  ASSERT_EQ(board.Children().size(), 2u);
  // 15 steps of 0.1 s make 1.5 s, past the effect's life of 1 s.
  for (int frame = 0; frame < 15; ++frame) {
    engine::TheClock().Advance(0.1);
    TickDispatcher::GetInstance().Dispatch();
  }
  EXPECT_FALSE(board.Children()[0]->ActiveSelf());
  EXPECT_TRUE(effects.PlayAtPos({4, 5, 6}, m_EFFECT_LIGHTING, 1));
  EXPECT_TRUE(effects.PlayAtPos({4, 5, 6}, m_EFFECT_LIGHTING, 1));
  EXPECT_EQ(board.Children().size(), 2u);
  EXPECT_EQ(renderer->SortingLayer(), layer) << "where its last user put it";
  EXPECT_EQ(renderer->SortingOrder(), order);

  // Root points to the board, so the manager goes first.
  ParticleMgr::DropInstance();
  board.Destroy();
  engine::scene::FreeDestroyed();
  engine::paths::SetAssets(before);
}

}  // namespace
