// The small pieces that many screens share: counters that roll, coins that fly, offers that turn.
#include <gmock/gmock.h>

#include "engine/draw/device.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/events/collect_activity/collect_widgets.h"
#include "game/widgets/horizon_scroll.h"
#include "game/widgets/show_coin.h"
#include "tests/unit/mainscreen/all_views.h"

using testing::ElementsAre;

namespace {

// Gives each test an empty page of 720 by 1280 below the view root; Make puts a widget on it from
// its prefab. The views are offered once for the whole suite.
class Widgets : public testing::Test {
 protected:
  static void SetUpTestSuite() { OfferAllViews(); }
  void SetUp() override {
    engine::device::Resize({720, 1280});
    page = &engine::Object::Create("page");
    page->SetParent(&ViewRoot(), false);
    page->Add<engine::Rect>().SetSize({720, 1280});
    PlaySeconds(0.1);
  }
  void TearDown() override {
    page->Destroy();
    PlaySeconds(0.1);
    // The lock count belongs to the shared view root, so a lock that a test leaves behind would
    // reach the next one. It has to be back at zero here, with the page already gone.
    EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 0);
  }
  template <class T>
  T* Make(Orvane_PrefabName name) {
    return Orvane_ResMgr::GetInstance().GetPrefab(name)->Make<T>(page);
  }
  engine::Object* page = nullptr;
};

TEST_F(Widgets, CoinsFlyIntoTheCounterThatRollsToWhatThereIs) {
  PrefsStore::SetInt(cv_Z4K9Coin, 300);
  auto* bar = Make<Orvane_UITopWidget>(m_UI_TOP_WIDGET);
  bar->Bind();
  engine::Text& shown = bar->coin_rect_coin_coin_txt().text();
  auto* flight = Make<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN);
  flight->Init(bar);
  int done = 0;

  // The store holds the new sum before a coin flies, while the counter goes on showing 300 until
  // the first ones land.
  PrefsStore::SetInt(cv_Z4K9Coin, 400);
  flight->Play(1, 500, {360, 400}, 100, true, [&] { ++done; });
  // Adding up what flies would give 300 + 100 + 5 = 405, more than the 400 in the store.
  flight->Play(1, 500, {360, 400}, 5, true, [&] { ++done; });
  EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 2);
  PlaySeconds(0.5);
  EXPECT_EQ(shown.GetText(), "300");
  PlaySeconds(0.6);  // the first ones have landed
  EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 0);
  EXPECT_NE(shown.GetText(), "300");
  PlaySeconds(0.8);
  EXPECT_EQ(done, 0);
  PlaySeconds(1);
  EXPECT_EQ(done, 2);
  EXPECT_EQ(shown.GetText(), "400");  // the true number, whatever the coins added up to
  EXPECT_FALSE(flight->IsPlaying());

  flight->Play(1, 500, {360, 400}, 100, true, [&] { ++done; });
  flight->CompleteAll();
  flight->Play(1, 500, {360, 400}, 0, true, [&] { ++done; });
  // No time is played after the two calls, so both callbacks have run inside them: CompleteAll
  // ends a flight at once, and one that brings nothing has none to wait for.
  EXPECT_EQ(done, 4);

  bar->Unbind();
  ZEventSystem::Dispatch(bw_OnAddProp, {fr_Coin, 7});
  PlaySeconds(1);
  EXPECT_EQ(shown.GetText(), "400");
}

// The least that the scroll takes as an item. Bind has to come before a payment is told, since the
// card asks the scroll it was bound to for its removal, and does so from inside the notification.
struct Card : engine::Component, IHorizonScrollItem {
  explicit Card(ProductId sold) : product(sold) {}
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override {}
  void Bind(Orvane_UIHorizonScrollWidget& to) override { scroll = &to; }
  void OnScrollPaySuccess(ProductId paid) override {
    if (paid == product) scroll->RemoveItem(this);
  }
  Orvane_UIHorizonScrollWidget* scroll = nullptr;
  ProductId product;
};

TEST_F(Widgets, OffersTurnBySwipesAndTimeAndLeaveWhenBought) {
  auto* scroll = Make<Orvane_UIHorizonScrollWidget>(m_UI_HORIZON_SCROLL_WIDGET);
  scroll->Init(*page->GetRect());
  std::vector<IHorizonScrollItem*> cards;
  for (ProductId product : {fp_BuyCoin1, fp_BuyCoin2, fp_BuyCoin3}) {
    engine::Object& object = engine::Object::Create("card", page);
    object.Add<engine::Rect>().SetSize({600, 100 + 10.0f * static_cast<float>(product)});
    cards.push_back(&object.Add<Card>(product));
  }
  scroll->SetItems(cards);
  auto places = [&] {
    std::vector<int> xs;
    for (auto* card : cards) xs.push_back(static_cast<int>(std::lround(card->GetRect()->AnchoredPosition().x)));
    return xs;
  };
  EXPECT_THAT(places(), ElementsAre(0, 720, 1440));

  // The pause between the start and the move sets the speed: 170 in 0.5 s is 340 a second, 60 in
  // 0.05 s is 1200. The listener sits on the parent of the cards, so the first card must still be
  // in the scroll when this is called.
  auto swipe = [&](float by, double seconds) {
    auto& finger = *cards[0]->GetRect()->GetObject().Parent()->Get<Orvane_ZEventListener>();
    finger.BeginDrag({.position = {300, 300}});
    PlaySeconds(seconds);
    finger.Drag({.position = {300 + by, 300}});
    finger.EndDrag({.position = {300 + by, 300}});
    PlaySeconds(1);
    return scroll->Page();
  };
  EXPECT_EQ(swipe(-170, 0.5), 0);  // less than a quarter, slowly
  // A quarter of the 720 wide page is 180, so 170 springs back and 190 turns.
  EXPECT_EQ(swipe(-190, 0.5), 1);
  EXPECT_EQ(swipe(60, 0.05), 0);  // a flick
  EXPECT_EQ(swipe(300, 0.5), 0);  // no further
  EXPECT_THAT(places(), ElementsAre(0, 720, 1440));

  for (int i = 0; i < 3; ++i) {  // round and round
    PlaySeconds(5);
    scroll->TickAutoAdvance();
    PlaySeconds(1.3);  // back to the first is a long way
  }
  EXPECT_EQ(scroll->Page(), 0);
  page->GetRect()->SetWidth(960);  // a phone that unfolds
  // Only 1.3 s have gone by since the last turn, so this tick turns no page; it sets the cards out
  // at the new width.
  scroll->TickAutoAdvance();
  EXPECT_THAT(places(), ElementsAre(0, 960, 1920));

  int empty = 0;
  ZEventSystem::Register(bw_OnHorizonScrollEmpty, this,
                         [&](const Args& args) { empty += *args.Record<Orvane_UIHorizonScrollWidget*>(0) == scroll; });
  // The page is 960 wide now and its quarter 240, which 300 still passes.
  swipe(-300, 0.5);
  swipe(-300, 0.5);
  EXPECT_EQ(scroll->Page(), 2);
  scroll->NotifyPaySuccess(fp_BuyCoin3);  // the one in view: the one before it takes its place
  EXPECT_EQ(scroll->Page(), 1);
  EXPECT_EQ(cards[1]->GetRect()->AnchoredPosition().x, 0);
  scroll->NotifyPaySuccess(fp_BuyCoin1);
  scroll->NotifyPaySuccess(fp_BuyCoin2);
  EXPECT_EQ(empty, 1);
  // The handler refers to locals of this test and must not outlive them.
  ZEventSystem::UnregisterAll(this);
}

TEST_F(Widgets, APrizeOfTheKeyHuntHasItsLargePictureIfThereIsOne) {
  // One widget takes all three prizes in turn, and the one without a picture stands between two
  // that have one, so it has to clear what the first left behind. 172800 s are two days, hence 2d.
  auto* award = Make<Orvane_UICollectActivityAward>(m_UI_COLLECT_ACTIVITY_AWARD);
  for (auto [prize, text, picture] : {std::tuple{Orvane_PropConfig{fr_InfinityDoubleCollect, 172800}, "∞2d", true},
                                      {{fr_Life, 1}, "x1", false},
                                      {{fr_Coin, 1000}, "1000", true}}) {
    award->SetAward(prize);
    EXPECT_EQ(award->award_count_txt().text().GetText(), text);
    EXPECT_EQ(award->award_img()->Active(), picture) << text;
    EXPECT_EQ(award->award_img().image().GetSprite() != nullptr, picture) << text;
  }
}

TEST_F(Widgets, ABoosterShowsWhetherItIsLockedOwnedFreeOrChosen) {
  // Level 10, given to Init below, opens the booster: at 9 only the lock shows, even with five
  // owned. Free time goes before the count, so two owned with 600 left show the time and not the
  // number.
  struct {
    int level, owned;
    float free;
    bool chosen;
    std::vector<std::string> marks;
  } const cases[] = {
      {9, 5, 0, false, {"lock_go"}},
      {10, 2, 0, false, {"prop_img", "count_go"}},
      {10, 0, 0, false, {"prop_img", "add_go"}},
      {10, 0, 0, true, {"prop_img", "select_bg_go", "select_go"}},
      {10, 2, 600, false, {"prop_img", "select_bg_go", "time_go"}},
  };
  auto* node = Make<Orvane_UIPrePropNode>(m_UI_PRE_PROP_NODE);
  node->Init(fr_PreProp1, 10);
  for (const auto& one : cases) {
    PrefsStore::SetInt(cv_Z4K9CurLevel, one.level);
    PrefsStore::SetInt(cv_Z4K9PreProp1, one.owned);
    PrefsStore::SetFloat(cv_Z4K9InfinityPreProp1, one.free);
    node->SetSelected(one.chosen);
    node->Refresh();
    std::vector<std::string> marks;
    // The marks are gathered in this order, so the lists in the cases must keep to it.
    for (const char* mark : {"prop_img", "lock_go", "count_go", "add_go", "select_bg_go", "select_go", "time_go"}) {
      if (node->GetObject().Find(mark)->ActiveSelf()) marks.push_back(mark);
    }
    EXPECT_EQ(marks, one.marks) << one.level << " " << one.owned;
    EXPECT_EQ(node->IsUsable(), one.chosen || one.free > 0);
  }
}

}  // namespace
