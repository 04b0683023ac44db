/*
 * Builds a pause view from its template and checks that generated accessors reach its elements,
 * that texts follow the saved language and that clicks arrive. The handle of an element has to
 * turn false once its object is freed. A second test fits a text into one line and watches how the
 * box changes its size.
 */
#include "game/core/binding.h"

#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "engine/ui/templates.h"
#include "game/core/localization.h"
#include "game/core/prefs_store.h"
#include "game/ids/keys.h"
#include "game/ids/languages.h"
#include "ui/pause_binding.h"

namespace {

struct PauseView : Orvane_UIPauseViewBinding {};

TEST(Binding, FindsElementsAndSpeaksThePlayersLanguage) {
  // The class has to be offered before Make, which creates the view by that name.
  engine::templates::OfferClass("Orvane_UIPauseView", [] { return std::make_unique<PauseView>(); });
  engine::Object* object = engine::templates::Make("UI_PAUSE", nullptr);
  ASSERT_TRUE(object);
  auto& view = *object->Get<PauseView>();
  view.OnInit();

  UIElement title = view.main_rect_tittle_img_tittle_txt();
  EXPECT_EQ(title.text().GetText(), "Pause");
  PrefsStore::SetInt(cv_Z4K9CurrentLanguage, fk_Russian);
  view.Refresh();
  EXPECT_EQ(title.text().GetText(), "Пауза");
  // The language is saved in a store shared with other tests, so it is put back.
  PrefsStore::SetInt(cv_Z4K9CurrentLanguage, fk_English);

  int clicks = 0;
  view.main_rect_close_btn().button().OnClick = [&] { clicks++; };
  object->Find("main_rect/close_btn")->Get<Orvane_ZEventListener>()->PointerClick({});
  EXPECT_EQ(clicks, 1);

  object->Destroy();
  engine::scene::FreeDestroyed();
  EXPECT_FALSE(title);
}

// The price of a card, which grows narrower when the card is locked.
TEST(EnsureTextSingle, KeepsTheWidthThatItWasGivenLast) {
  engine::Object& object = engine::Object::Create("price");
  auto& rect = object.Add<engine::Rect>();
  auto& text = object.Add<engine::Text>();
  auto& single = object.Add<Orvane_EnsureTextSingle>();
  rect.SetSizeDelta({230, 100});
  text.SetText("A price of many words");
  single.Fit();
  // A second Fit must not shrink the box further.
  single.Fit();
  EXPECT_FLOAT_EQ(rect.Width(), 230);
  float height = rect.Height();
  EXPECT_LT(height, 100);
  rect.SetSizeDelta({180, 100});
  single.Fit();
  EXPECT_FLOAT_EQ(rect.Width(), 180);
  // The new height follows from the height before in proportion to the width: 46 at a width of 230
  // would become 36 at 180.
  EXPECT_NEAR(rect.Height(), height * 180 / 230, 0.01f);
  object.Destroy();
  engine::scene::FreeDestroyed();
}

}  // namespace
