/*
 * Makes the first pictures cover the screen, holds them for a set time and then asks for the next
 * scene. Both start screens do this in a task begun on attaching, and the first reads textures
 * while it waits. The cover picture has no task and fits itself again at each update.
 */
#include "game/core/init_screen.h"

#include <algorithm>
#include <sstream>

#include "engine/data/clock.h"
#include "engine/draw/texture.h"
#include "engine/scene/scene.h"
#include "game/core/ui_view_base.h"

void Orvane_InitScreen::Attached() { tasks_.Start(Run()); }

// While nothing moves on the screen, pictures of the next ones are read: one of each sheet that the layout names.
engine::Task Orvane_InitScreen::Run() {
  FitBackground();
  // Fixed before the textures are read, so the reading counts towards the 0.6 seconds and a slow
  // one adds no further wait.
  double end = engine::TheClock().Now() + kHold;
  co_await engine::NextFrame{};  // draws this one
  std::istringstream next(GetObject().Data("Next"));
  for (std::string sprite; next >> sprite;) {
    co_await engine::NextFrame{};
    engine::Sprite::Named(sprite)->texture->Prepare();
  }
  while (engine::TheClock().Now() < end) co_await engine::NextFrame{};
  engine::scene::LoadNextBeside();
}

void Orvane_InitScreen::FitBackground() {
  engine::Object* picture = GetObject().Find("mBg_Normal");
  if (!picture) return;
  engine::Rect& rect = *picture->GetRect();
  glm::vec2 room = GetRect()->Size(), size = rect.SizeDelta();
  // The larger factor covers both sides: 1080 by 1920 in a room of 1080 by 2340 takes 1.21875 and
  // becomes 1316.25 by 2340.
  rect.SetSizeDelta(size * std::max(room.x / size.x, room.y / size.y));
  rect.SetAnchoredPosition({0, 0});
}

void LoadingScreen::Attached() { tasks_.Start(Run()); }

engine::Task LoadingScreen::Run() {
  FitLoading();
  co_await engine::Seconds{kHold};
  engine::scene::LoadNextBeside();
}

void LoadingScreen::FitLoading() {
  engine::Object* picture = GetObject().Find("Loading");
  if (!picture) return;
  glm::vec2 room = GetRect()->Size(), size = picture->GetRect()->Size();
  picture->SetLocalScale(std::max(room.x / size.x, room.y / size.y));
}

void Orvane_CoverScreen::Update() {
  glm::vec2 room = GetObject().Parent()->GetRect()->Size(), size = GetRect()->Size();
  float above = 0, below = 0;
  if (auto* view = GetObject().GetInParents<UIViewBase>()) {
    // How far the view's edges were drawn in from where they began; the picture must cover these
    // strips as well.
    above = view->OriginOffsetMax.y - view->GetRect()->OffsetMax().y;
    below = view->GetRect()->OffsetMin().y - view->OriginOffsetMin.y;
  }
  float scale = std::max(room.x / size.x, (room.y + above + below) / size.y);
  if (scale != GetObject().LocalScale().x) GetObject().SetLocalScale(scale);
  // Unequal strips move the middle: 100 above and 40 below shift it by 30.
  glm::vec2 middle(GetRect()->AnchoredPosition().x, (above - below) / 2);
  if (middle != GetRect()->AnchoredPosition()) GetRect()->SetAnchoredPosition(middle);
}
