// What other folders put into the views around a level: a race's banner under its start, offers under a revive.
#include <gtest/gtest.h>

#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "engine/ui/templates.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/events/event.h"
#include "game/levelflow/limit_time_banner.h"
#include "game/levelflow/revive_cards.h"
#include "game/match/game_mgr.h"
#include "game/start/views.h"
#include "game/state/online_params.h"
#include "game/widgets/horizon_scroll.h"
#include "tests/unit/frames.h"

namespace {

// The view makes the banner itself, so the counters are static for the test to read. Its height is
// 700 whatever width it is given, and the expected lift builds on that.
struct Banner : engine::Component, ILimitTimeBanner {
  static inline int shown = 0, hidden = 0;
  void OnBannerShown() override { ++shown; }
  void OnBannerHidden() override { ++hidden; }
  void SetBannerWidth(float width) override { GetRect()->SetSize({width, 700}); }
};

struct Card : engine::Component, IHorizonScrollItem {
  static inline PayScene scene = fo_UnKnown;
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override {}
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override { scroll_ = &scroll; }
  // The card takes itself out of the scroll from within this callback, so the scroll must bear a
  // list that shrinks meanwhile. Bind has to come first, as scroll_ is null until then. Other
  // products leave the card where it is.
  void OnScrollPaySuccess(ProductId product) override {
    if (product == fp_WeekendGift) scroll_->RemoveItem(this);
  }
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
};

// Has the shape that ReviveCards() asks for: make the card below the given place and append it to
// the list. The object keeps the component, the list only points to it. The scene is kept for the
// test to compare.
void AddCard(std::vector<IHorizonScrollItem*>& cards, engine::Object* place, PayScene scene) {
  engine::Object& card = engine::Object::Create("card", place);
  card.Add<engine::Rect>().SetSize({640, 200});
  cards.push_back(&card.Add<Card>());
  Card::scene = scene;
}

class Plugs : public testing::Test {
 protected:
  // Runs once for both tests, so what one of them leaves in the views, the events or the game is
  // there for the next.
  static void SetUpTestSuite() {
    engine::settings::Read(engine::paths::Assets() + "/settings.json");
    engine::device::Resize({720, 1280});
    GlobalConfigTable::GetInstance().LoadShipped();
    OfferViews();
    Orvane_UIViewRoot::Create();
    PrefsStore::SetInt(cv_Z4K9CurLevel, 20);
    PlaySeconds(0.1);
  }
  // The anchored height of the view's main part: 0 is its usual place, more is further up.
  static float HeightOf(UIViewId view) {
    return views.GetView(view)->GetObject().Find("main_rect")->GetRect()->AnchoredPosition().y;
  }
  static inline UIMgr& views = UIMgr::GetInstance();
};

TEST_F(Plugs, TheFirstBannerOnOfferLiftsTheLevelsStart) {
  // The prefab of the first event names this class, so making it from now on gives a Banner that
  // counts.
  engine::templates::OfferClass("Orvane_UIShowCoinTxtNode", [] { return std::make_unique<Banner>(); });
  struct Race : GameEvent {
    Orvane_PrefabName banner = m_None;
    Orvane_PrefabName Banner() const override { return banner; }
  } resting, first, second;
  first.banner = m_UI_SHOW_COIN_TXT_NODE, second.banner = m_UI_PORTRAIT_NODE;
  // The list holds addresses of locals and has to be emptied before the test returns. The order
  // matters: the resting event has no banner and is passed over, the first one with a banner wins,
  // and the second is not asked for its own.
  AllEvents() = {&resting, &first, &second};
  views.OpenView(dz_Level, {fm_Normal, 20});
  // 700 is the banner's height, and the last part is -260, so the view stands at 455.
  EXPECT_FLOAT_EQ(HeightOf(dz_Level), 700 + 15 + (760 - 1280) / 2);
  EXPECT_EQ(Banner::shown, 1);
  PlaySeconds(2);
  views.CloseView(dz_Level);
  PlaySeconds(0.5);
  EXPECT_EQ(Banner::hidden, 1);
  AllEvents().clear();
  // With no event left the same view opens at its usual place, so the lift is worked out at each
  // opening and does not stick.
  views.OpenView(dz_Level, {fm_Normal, 20});
  EXPECT_FLOAT_EQ(HeightOf(dz_Level), 0);
  PlaySeconds(2);
  views.CloseView(dz_Level);
  PlaySeconds(0.5);
}

TEST_F(Plugs, OffersStandUnderARevive) {
  // Three makers are offered, but the view shows no more than MostReviveCards. Each maker is told
  // the scene of the view that it stands in, here the one for time up.
  ReviveCards() = {AddCard, AddCard, AddCard};
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  // The game has to be lost before the view opens, since the purchases below are judged by that
  // state.
  game.EnterLose(false);
  views.OpenView(dz_TimeUp);
  PlaySeconds(1);
  auto* cards = views.GetView(dz_TimeUp)->GetObject().GetAllBelow<Orvane_UIHorizonScrollWidget>().front();
  EXPECT_EQ(cards->Count(), MostReviveCards);
  EXPECT_EQ(Card::scene, fo_BottomBannerTimeUp);
  EXPECT_GT(HeightOf(dz_TimeUp), 100);

  // Every card removes itself on this product. The empty list is then hidden and the view sinks
  // back to 0, while the game stays lost: buying this offer is not a revive.
  ZEventSystem::Dispatch(bw_OnPaySuccess, {fp_WeekendGift});
  EXPECT_FALSE(cards->GetObject().Active());
  EXPECT_FLOAT_EQ(HeightOf(dz_TimeUp), 0);
  EXPECT_EQ(game.State, GameState::Lose);

  // The pass revives, and the next revive costs no more for it.
  int price = game.GetRevivePrice();
  ZEventSystem::Dispatch(bw_OnPaySuccess, {fp_SeasonPass});
  // This purchase does bring the game back to play. The price was read before it, so a revive
  // counted for the pass would show as a difference.
  EXPECT_EQ(game.State, GameState::Play);
  EXPECT_EQ(game.GetRevivePrice(), price);
  // The view takes a moment to close after the revive.
  PlaySeconds(0.5);
  EXPECT_FALSE(views.IsUIOpen(dz_TimeUp));
}

}  // namespace
