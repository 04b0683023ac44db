/*
 * Pauses the level and lifts the icon of one booster into the guide, with a hand on it and a
 * speech bubble above. OnShow looks up the booster's button by PropKind, which the controller sets
 * on opening; Follow copies that button's place and size every frame. A tap on the hand's area
 * closes the guide and then runs the button's own click. OnClose ends the pause and returns the
 * icon.
 */
#include "game/match/guide_prop_view.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/match/game_view.h"

void Orvane_UIGuidePropView::OnInit() {
  Orvane_UIGuidePropViewBinding::OnInit();
  hand_ = &Orvane_UIGuideHand::Make(hand_pos_rect(), GetCanvas());
  hand_->GetRect()->SetAnchoredPosition({0, 3});
  speech_.Init({desc_rect_bubble_img(), desc_rect_desc_txt(), desc_rect_tap_txt()}, desc_rect_mascot_img());
  hand_pos_rect().button().OnClick = [this] { OnHandClick(); };
}

void Orvane_UIGuidePropView::Refresh() {
  Orvane_UIGuidePropViewBinding::Refresh();
  // text keys: GuideProp1Desc, GuideProp2Desc, GuideProp3Desc, GuideProp4Desc
  std::string key = ObjectUtil::IsProp(PropKind) ? "Guide" + std::string(NameOf(PropKind)) + "Desc" : "";
  LocalizationMgr::GetInstance().SetLocalizedText(&desc_rect_desc_txt().text(), key, LocalizationMgr::kDescription);
}

void Orvane_UIGuidePropView::OnShow() {
  pause_.emplace();
  auto* hud = UIMgr::GetInstance().GetOpenView<Orvane_UIGameView>(dz_Game);
  // Without the screen or the node, button_ stays empty: Follow does nothing and a tap only closes
  // the guide.
  if (Orvane_UIGamePropNode* node = hud ? hud->GetPropNode(PropKind) : nullptr) {
    button_ = node->GetRect();
    icon_.Take(node->prop_pos_rect_prop_img().rect(), *hand_pos_rect(), hand_->GetObject().SiblingIndex());
    Follow();
  }
  hand_->SetVisible(true);
  bg_img().image().SetAlpha(0);
  engine::Fade(&bg_img().image(), Orvane_UIViewRoot::ShowBgAlpha, 0.35);
  desc_rect()->SetLocalScale(0);
  engine::ScaleTo(desc_rect(), 1, 0.3).SetEase(engine::Ease::kOutBack);
}

void Orvane_UIGuidePropView::OnClose() {
  pause_.reset();
  icon_.GiveBack();
  button_ = nullptr;
  hand_->SetVisible(false);
}

void Orvane_UIGuidePropView::Follow() {
  if (!button_) return;
  constexpr float kEdge = 50, kGap = 100;
  glm::vec2 place = engine::canvases::ToLocal(*GetRect(), CommonUtil::GetScreenPoint(*button_));
  hand_pos_rect().rect().SetAnchoredPosition(place);
  // The tap area gets the button's size, so that the whole button answers and not just the hand.
  hand_pos_rect().rect().SetSize(button_->Size());
  icon_.Follow();

  engine::Rect& words = desc_rect().rect();
  float room = std::max(0.0f, (GetRect()->Width() - words.Width()) / 2 - kEdge);
  // In a view 1080 wide with words of 700, room is 140: a button at 300 leaves the words at 140,
  // and since 300 > 200 the speech turns right.
  float x = std::clamp(place.x, -room, room);
  words.SetAnchoredPosition({x, place.y + kGap + words.Height()});
  speech_.Turn(place.x > x + 60);
  constexpr float kCorner = 60;
  const engine::Rect& bubble = desc_rect_bubble_img().rect();
  // Read after Turn, which mirrors the bubble's x. The bubble must be at least 120 wide, or reach
  // turns negative and std::clamp gets its limits the wrong way round.
  float middle = bubble.AnchoredPosition().x, reach = bubble.Width() / 2 - kCorner;
  engine::Rect& tail = desc_rect_tail_img().rect();
  // The tail points at the button but keeps off the rounded ends: with a bubble of 700 around 0,
  // reach is 290, so an offset of 160 stays and one of 340 becomes 290.
  tail.SetAnchoredPosition({std::clamp(place.x - x, middle - reach, middle + reach), tail.AnchoredPosition().y});
}

void Orvane_UIGuidePropView::OnHandClick() {
  auto* listener = button_ ? button_->GetObject().Get<Orvane_ZEventListener>() : nullptr;
  // Copied first, since OnClose empties button_.
  std::function<void()> use = listener ? listener->OnClick : nullptr;
  UIMgr::GetInstance().CloseView(dz_GuideProp);
  if (use) use();
}
