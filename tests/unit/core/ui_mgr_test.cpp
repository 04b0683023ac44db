#include "game/core/ui_mgr.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/paths.h"
#include "engine/draw/device.h"
#include "engine/ui/pointer.h"
#include "engine/ui/templates.h"
#include "game/core/event_system.h"
#include "game/core/hooks.h"
#include "game/core/init_screen.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/start/game_state.h"
#include "tests/unit/folder.h"
#include "tests/unit/frames.h"

namespace {

std::string said;

class Popup final : public UIViewBase {
 public:
  void OnInit() override { said += "init "; }
  void OnViewDestroyed() override {}
  void Refresh() override { said += "texts "; }
  void OnShow() override { said += "show "; }
  void OnClose() override { said += "close "; }
  engine::Task PlayOpenAnim() override { co_await engine::Seconds{0.2}; }
  engine::Task PlayCloseAnim() override { co_await engine::Seconds{0.2}; }
};

class PopupCtrl final : public UIViewCtrl<Popup> {
 public:
  PopupCtrl() {
    Hear(bw_OnAddProp, [](Popup&, const Args&) { said += "heard "; });
  }
};

// Two pop-ups that dim what lies behind them, and two views that cover the main screen.
class Views : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    engine::device::Resize({720, 1280});
    Orvane_UIViewRoot::Create();
    const Folder folder;
    const std::string assets = folder.Path(), before = engine::paths::Assets();
    std::filesystem::create_directories(assets + "/layouts");
    engine::paths::SetAssets(assets);
    engine::templates::OfferClass("Popup", [] { return std::make_unique<Popup>(); });
    engine::templates::OfferClass("Orvane_CoverScreen", [] { return std::make_unique<Orvane_CoverScreen>(); });
    for (UIViewId id : {dz_TeamBattle, dz_TeamTreasure, dz_TeamBattleRank, dz_TeamTreasureRank}) {
      std::string name(NameOf(UIRegistry::GetUIConfig(id)->resName));
      engine::paths::WriteFile(assets + "/layouts/" + name + ".xml",
                               R"(<rect name="view" stretch="0 0 0 0" class="Popup">
                                    <raw name="back" size="720 1280" class="Orvane_CoverScreen"/>
                                  </rect>)");
      UIMgr::GetInstance().AddCtrl(id, std::make_unique<PopupCtrl>());
      UIMgr::GetInstance().PreloadUI(id);
    }
    engine::paths::SetAssets(before);
  }
  void SetUp() override { said.clear(); }
  void TearDown() override {
    PlaySeconds(1);
    views.CloseAllImmediately();
    PlaySeconds(1);
    EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 0);
  }

  static engine::RawImage& Dim() {
    return *Orvane_UIViewRoot::Instance()->GetObject().Find("ui_bg")->Get<engine::RawImage>();
  }
  static void Back() {
    engine::input::PostKey("escape", false);
    PlaySeconds(0.3);
  }

  UIMgr& views = UIMgr::GetInstance();
};

TEST_F(Views, OpenAndCloseOnceInTheirOrder) {
  EXPECT_TRUE(views.OpenView(dz_TeamBattle));
  EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 1) << "while it opens";
  EXPECT_FALSE(views.OpenView(dz_TeamBattle));
  EXPECT_FALSE(views.CloseView(dz_TeamBattle));
  PlaySeconds(0.3);
  EXPECT_TRUE(views.OpenView(dz_TeamTreasure));
  PlaySeconds(0.3);
  ZEventSystem::Dispatch(bw_OnAddProp);
  EXPECT_EQ(said, "texts show texts show heard heard ");
  Back();
  EXPECT_FALSE(views.IsUIOpen(dz_TeamTreasure)) << "the back key closes what was opened last";
  EXPECT_TRUE(views.IsUIOpen(dz_TeamBattle));
  Back();
  EXPECT_TRUE(views.GetOpenViews().empty());
  ZEventSystem::Dispatch(bw_OnAddProp);
  EXPECT_EQ(said, "texts show texts show heard heard close close ");
}

TEST_F(Views, TheDimStaysBetweenTwoPopUpsAndGoesWithTheLast) {
  views.OpenView(dz_TeamBattle);
  PlaySeconds(1);
  ASSERT_FLOAT_EQ(Dim().Alpha(), Orvane_UIViewRoot::ShowBgAlpha);
  {
    KeptBackground kept;
    {
      KeptBackground twice;
      views.CloseViewImmediately(dz_TeamBattle);
    }
    PlaySeconds(0.2);
    EXPECT_FLOAT_EQ(Dim().Alpha(), Orvane_UIViewRoot::ShowBgAlpha);
    views.OpenView(dz_TeamTreasure);
  }
  PlaySeconds(0.5);
  EXPECT_FLOAT_EQ(Dim().Alpha(), Orvane_UIViewRoot::ShowBgAlpha);
  {
    KeptBackground kept;
    views.CloseView(dz_TeamTreasure);
    PlaySeconds(0.5);
  }
  PlaySeconds(0.5);
  EXPECT_EQ(Dim().Alpha(), 0) << "nothing came after it";
  EXPECT_FALSE(Dim().TakesTaps());
}

TEST_F(Views, TheMainScreenComesBackWhenNothingCoversItAnyMore) {
  std::string told;
  ZEventSystem::Register(bw_OnShowMain, this, [&](const Args& args) { told += args.Bool(0) ? "back " : "away "; });
  views.OpenView(dz_TeamBattleRank);
  views.OpenView(dz_TeamTreasureRank);
  PlaySeconds(0.5);
  views.CloseView(dz_TeamTreasureRank);
  EXPECT_EQ(told, "away away ");
  views.CloseView(dz_TeamBattleRank);  // while the other one is still on its way
  EXPECT_EQ(told, "away away back ");
  ZEventSystem::UnregisterAll(this);
}

TEST_F(Views, ABackgroundReachesOverTheNotch) {
  Hooks.insets = [] { return glm::vec2(0.1f, 0.05f); };
  views.ApplyScreenLayout();
  views.OpenView(dz_TeamBattleRank);
  PlaySeconds(0.1);
  const engine::Object& view = views.GetView(dz_TeamBattleRank)->GetObject();
  EXPECT_EQ(engine::canvases::PixelBox(*view.GetRect()), glm::vec4(0, 64, 720, 1152));
  EXPECT_EQ(engine::canvases::PixelBox(*view.Find("back")->GetRect()), glm::vec4(0, 0, 720, 1280));
  Hooks.insets = nullptr;
  views.ApplyScreenLayout();
}

TEST_F(Views, OnlyWhatRestsIsDestroyed) {
  views.OpenView(dz_TeamBattle);
  views.CloseAllAndDestroy();
  EXPECT_TRUE(views.GetView(dz_TeamBattle)) << "it is on its way";
  EXPECT_FALSE(views.GetView(dz_TeamTreasure));
  RunTask(views.CloseAllThenDestroyTask(), true);
  PlaySeconds(0.5);
  EXPECT_FALSE(views.GetView(dz_TeamBattle));
  said.clear();
  EXPECT_TRUE(views.OpenView(dz_TeamBattle));
  EXPECT_EQ(said, "init texts show ");
}

TEST_F(Views, AStateSwitchLeavesNoMotionsRunning) {
  int ended = 0;
  engine::Tween forever = engine::Wait(1).SetLoops(-1), far = engine::Wait(100).OnComplete([&] { ++ended; });
  PlaySeconds(0.1);
  GameStateMgr::SwitchState(gv_Main);
  EXPECT_FALSE(forever.Running());
  EXPECT_EQ(ended, 1);
  PlaySeconds(1);
  EXPECT_FALSE(GameStateMgr::IsSwitching());
  EXPECT_EQ(engine::tweens::Count(), 0);
}

}  // namespace
