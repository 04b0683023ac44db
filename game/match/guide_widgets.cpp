/*
 * Holds the parts the guides share: a tapping hand, a bobbing arrow, a text bubble that fits its
 * words, and a speech that can change sides. The guides create or set these up once and then feed
 * them positions, often every frame. For that reason the calls that come with each frame do
 * nothing, or only set the same values again, when nothing has changed.
 */
#include "game/match/guide_widgets.h"

#include <algorithm>

#include "engine/motion/particles.h"
#include "engine/motion/skeleton.h"
#include "game/core/localization.h"
#include "game/core/res_mgr.h"

// --- Hand ------------------------------------------------------------------------------------------------------------

Orvane_UIGuideHand& Orvane_UIGuideHand::Make(engine::Object* parent, const engine::Canvas& below) {
  auto& hand = *MakeWidget<Orvane_UIGuideHand>(m_UI_GUIDE_HAND, parent);
  hand.Init();
  // Sorting reaches only the figures and particles already below the effect, so Init must come
  // first. The values are copied; a later change to the canvas does not move the hand.
  hand.SetSorting(below.SortingLayer(), below.SortingOrder());
  hand.SetVisible(false);
  return hand;
}

void Orvane_UIGuideHand::Init() {
  effect_ = Orvane_ResMgr::GetInstance().GetPrefab(m_EFFECT_DIANJI_HAND)->Make(&GetObject());
  effect_->SetLayerOfTree(engine::LayerByName("UI"));
  effect_->SetLocalScale(70);
}

void Orvane_UIGuideHand::SetSorting(int layer, int order) {
  for (auto* figure : effect_->GetAllBelow<engine::Skeleton>()) {
    auto& canvas = figure->GetObject().GetOrAdd<engine::Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingLayer(layer);
    // The figures lie one step above the given canvas and the particles one above the figures: for
    // order 10 these are 11 and 12.
    canvas.SetSortingOrder(order + 1);
  }
  for (auto* particles : effect_->GetAllBelow<engine::Particles>()) {
    particles->SetSortingLayer(layer);
    particles->SetSortingOrder(order + 2);
  }
}

void Orvane_UIGuideHand::SetVisible(bool visible) {
  // Callers repeat this every frame; without the check the idle motion would start over each time.
  if (visible == visible_) return;
  visible_ = visible;
  effect_->SetActive(visible);
  if (!visible) return;
  // Started again on each showing, after the effect has been made active.
  for (auto* figure : effect_->GetAllBelow<engine::Skeleton>()) figure->Play("idle", true);
}

// --- Arrow -----------------------------------------------------------------------------------------------------------

namespace {

// The direction is the index, so the rows must keep the order of the lp_ values from lp_B to
// lp_RB. The first puts the arrow at the middle of the lower edge, unturned; the third at the
// middle of the upper edge, turned by 180 degrees.
constexpr struct {
  glm::vec2 anchor;
  float angle;
} kSides[] = {{{0.5f, 0}, 0},   {{0, 1}, -135},  {{0.5f, 1}, 180}, {{1, 1}, 135},
              {{0, 0.5f}, -90}, {{1, 0.5f}, 90}, {{0, 0}, -45},    {{1, 0}, 45}};

}  // namespace

void Orvane_UIGuideArrow::Init() { Bob(); }

// A state switch ends all motions, so the next target may have to start it again.
void Orvane_UIGuideArrow::Bob() {
  if (bobbing_.Running()) return;
  engine::Rect& arrow = pos_rect_arrow_pos_rect_arrow_rect().rect();
  arrow.SetAnchoredPosition({0, 0});
  // The motion runs inside the part that SetTarget turns, so it follows the arrow's own direction
  // on each side.
  bobbing_ = engine::MoveY(&arrow, -25, 0.5).SetEase(engine::Ease::kOutSine).SetLoops(-1, engine::Loop::kThereAndBack);
}

void Orvane_UIGuideArrow::SetTarget(float width, float height, int direction) {
  Bob();
  pos_rect().rect().SetSizeDelta({width, height});
  engine::Rect& place = pos_rect_arrow_pos_rect().rect();
  // A direction outside the table leaves the side and angle as they were.
  if (direction >= lp_B && direction <= lp_RB) {
    place.SetAnchors(kSides[direction].anchor, kSides[direction].anchor);
    place.GetObject().SetLocalAngles({0, 0, kSides[direction].angle});
  }
  // Zero puts the arrow right on its anchor, wherever that now is on the frame.
  place.SetAnchoredPosition({0, 0});
}

// --- Text ------------------------------------------------------------------------------------------------------------

void Orvane_UIGuideTextWidget::SetText(const std::string& key) {
  constexpr float kLeft = 22, kBottom = 28, kRight = 22, kTop = 22;  // around the text
  constexpr float kWidest = 600;
  engine::Text& text = show_txt().text();
  engine::Rect& rect = *text.GetRect();
  // Wide and high to begin with, so that the old size does not limit the measuring.
  rect.SetSize({kWidest, 1000});
  LocalizationMgr::GetInstance().SetLocalizedText(&text, key, LocalizationMgr::kDescription);
  float width = std::clamp(text.PreferredWidth(), 300.0f, kWidest);
  // The height depends on where lines break, so it is measured at the final width. A text 200 wide
  // and 40 high is raised to 300 x 100, and the bubble becomes 344 x 150.
  float height = std::max(text.PreferredHeight(width), 100.0f);
  rect.SetSize({width, height});
  GetRect()->SetSize({width + kLeft + kRight, height + kBottom + kTop});
  // Half the bubble's extra size is not the same on all sides: the result is (0, 6), as the lower
  // margin is 6 larger.
  rect.SetAnchoredPosition({kLeft - kRight, kBottom - kTop});
}

void GuideSpeech::Turn(bool right) {
  // Mirroring is a flip, and guides call this every frame; without the check the words would jump
  // from side to side.
  if (right == right_) return;
  right_ = right;
  auto mirror = [](const UIElement& element) {
    // Only x changes its sign: (80, 10) becomes (-80, 10), and the next turn brings it back.
    element.rect().SetAnchoredPosition(element.rect().AnchoredPosition() * glm::vec2(-1, 1));
  };
  for (const UIElement& element : words_) mirror(element);
  mirror(mascot_);
  // The mascot is flipped as well as moved, so that it faces the other way.
  mascot_->SetLocalScale(mascot_->LocalScale() * glm::vec3(-1, 1, 1));
}
