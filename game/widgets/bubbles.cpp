/*
 * Fills, places and moves three bubbles: a text beside an entry, a text or rewards, and a column
 * of buttons. In each, pos_rect stands at the arrow's tip and the bubble's body is laid out
 * relative to it, so following a target means moving pos_rect alone. SetParam stores the record
 * and lays out the body, OnShow starts the pop, and OnUpdate follows the target as it moves. The
 * first two close themselves on a touch, while the buttons' view closes by its background or by
 * the event that a pressed button sends.
 */
#include "game/widgets/bubbles.h"

#include <algorithm>

#include "engine/ui/pointer.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/log.h"
#include "game/core/looks.h"
#include "game/core/res_mgr.h"
#include "game/core/view_flow.h"

namespace {

// It starts at 0.6 of the size and overshoots a little before it settles at 1. The caller keeps
// the tween so that OnClose can complete it.
engine::Tween PopIn(const UIElement& tip) {
  tip->SetLocalScale(0.6f);
  return engine::ScaleTo(tip, 1, 0.3).SetEase(engine::Ease::kOutBack);
}

// Where the arrow's tip goes; the middle without a target.
glm::vec2 TipAt(const engine::Rect& view, const engine::Ref<engine::Rect>& target, glm::vec2 offset) {
  // The offset is dropped as well when there is no target.
  if (!target) return glm::vec2(0);
  return engine::canvases::ToLocal(view, engine::canvases::ToPixel(*target)) + offset;
}

// A text without arguments is returned as it stands and never goes through FormatText.
std::string TextOf(const std::string& key, const Args& args) {
  const std::string& text = LocalizationMgr::GetInstance().GetText(key);
  return args.empty() ? text : FormatText(text, args);
}

void SetText(engine::Text& text, const std::string& key, const Args& args) {
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetRawText(&text, TextOf(key, args), LocalizationMgr::kDescription, false);
  text.SetLineSpacing(texts.IsEnglish() ? 0.8f : 1);
}

// How far a bubble around `middle` moves so as not to leave the screen; its arrow keeps `margin` to the content's edge.
float EdgeShift(float screen, float middle, float size, float content, float margin) {
  // The signed distances from the bubble's edges to the screen's, with 0 in the middle of the
  // screen: low is above 0 when the bubble sticks out on the low side, high is below 0 when it
  // does on the other.
  float low = -screen / 2 - (middle - size / 2), high = screen / 2 - (middle + size / 2);
  // Screen 1000, middle 450, size 200, content 160, margin 38: high is -50 and most is 61, so the
  // bubble moves by -50. With its middle at 480 it would need -80 but gets -61, for the arrow's
  // limit wins over the screen's edge. Content narrower than the margin allows no shift at all.
  float shift = low > 0 ? low : std::min(high, 0.0f), most = std::max((content - margin) / 2, 0.0f);
  return std::clamp(shift, -most, most);
}

}  // namespace

// --- Beside an entry -------------------------------------------------------------------------------------------------

void Orvane_UIMainEntryBubbleView::SetParam(const Orvane_ShowEntryBubbleParam& param) {
  param_ = param;
  float side = param.flip ? -1 : 1;
  // A negative x scale mirrors the arrow.
  pos_rect_bubble_arrow_rect()->SetLocalScale({side, 1, 1});
  // The pivot lies on the edge next to the arrow, so the body grows away from the target however
  // wide its text gets.
  pos_rect_bubble_rect().rect().SetPivot({param.flip ? 1 : 0, 0.5f});
  pos_rect_bubble_rect().rect().SetAnchoredPosition({11 * side, 0});
  SetText(pos_rect_bubble_rect_bubble_content_txt().text(), param.textKey, param.textArgs);
}

void Orvane_UIMainEntryBubbleView::OnShow() {
  // Placed before the pop starts, so that it does not begin at an old position.
  Follow();
  pop_ = PopIn(pos_rect());
}

void Orvane_UIMainEntryBubbleView::OnUpdate() {
  if (engine::input::PrimaryWentDown()) UIMgr::GetInstance().CloseView(dz_ShowEntryBubble);
  Follow();
}

void Orvane_UIMainEntryBubbleView::Follow() {
  // Without a target it stays where it is.
  if (!param_.target) return;
  // The caller gives the offset for the unflipped side, and flipping mirrors its x.
  glm::vec2 offset = param_.offset * glm::vec2(param_.flip ? -1 : 1, 1);
  pos_rect().rect().SetAnchoredPosition(TipAt(*GetRect(), param_.target, offset));
}

// --- A text or rewards -----------------------------------------------------------------------------------------------

namespace {

constexpr float kQuadScale = 0.8f, kBetweenQuads = 10;
constexpr int kColumns = 4;

}  // namespace

void Orvane_UIShowBubbleView::OnInit() {
  Orvane_UIShowBubbleViewBinding::OnInit();
  quads_.Init(m_UI_PROP_QUAD_WIDGET, pos_rect_bubble_content_rect());
}

void Orvane_UIShowBubbleView::SetParam(const ShowBubbleParam& param) {
  // ShowProps, ShowText and Place all read param_, so it is stored first. The first two fill the
  // content and return its size, which Place needs.
  param_ = param;
  pos_rect_bubble_content_rect()->SetActive(param.isProps);
  pos_rect_bubble_txt()->SetActive(!param.isProps);
  Place(param.isProps ? ShowProps() : ShowText());
}

glm::vec2 Orvane_UIShowBubbleView::ShowText() {
  SetText(pos_rect_bubble_txt().text(), param_.textKey, param_.textArgs);
  float width = param_.width > 0 ? param_.width : 300;
  // The height follows from the width, as the text wraps within it.
  return {width, pos_rect_bubble_txt().text().PreferredHeight(width)};
}

// Up to four in a row, a plus sign between each two.
glm::vec2 Orvane_UIShowBubbleView::ShowProps() {
  int count = static_cast<int>(param_.props.size()), columns = std::min(kColumns, count);
  // Keeps the divisions by columns below from dividing by zero. No rewards then give zero rows and
  // a content without height.
  if (count == 0) columns = 1;
  // Rounded up: six rewards make four columns and (6 + 3) / 4 = 2 rows.
  int rows = (count + columns - 1) / columns;
  const ObjectTemplate* plus = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_PROP_QUAD_ADD_FLAG);
  // The widgets are scaled down when shown, so the layout has to reckon with the scaled size. The
  // plus signs keep their own.
  glm::vec2 quad = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_PROP_QUAD_WIDGET)->Size() * kQuadScale;
  float gap = plus->Size().x + 2 * kBetweenQuads;
  glm::vec2 size(quad.x * static_cast<float>(columns) + gap * static_cast<float>(columns - 1),
                 quad.y * static_cast<float>(rows) + kBetweenQuads * static_cast<float>(std::max(rows - 1, 0)));
  auto place = [&](int i) {
    glm::vec2 step(static_cast<float>(i % columns), static_cast<float>(-(i / columns)));
    // Counted from the middle of the content: the first quad lies in the top left corner, and each
    // step adds a quad and the gap after it. Reward 5 of six, counted from 0, has step (1, -1),
    // the second place of the second row.
    return glm::vec2(-size.x, size.y) / 2.0f + glm::vec2(quad.x, -quad.y) / 2.0f +
           step * (quad + glm::vec2(gap, kBetweenQuads));
  };
  // Signs in use this time. The objects are kept between calls and taken again in order, and new
  // ones are made when they run out.
  size_t signs = 0;
  quads_.Show(param_.props.size(), [&](Orvane_UIPropQuadWidget& widget, size_t index) {
    int i = static_cast<int>(index);
    widget.SetProp(param_.props[index]);
    widget.GetObject().SetLocalScale(kQuadScale);
    widget.GetRect()->SetAnchoredPosition(place(i));
    // The first of a row has no sign before it, so six rewards in two rows need four signs.
    if (i % columns == 0) return;
    if (signs == plus_signs_.size()) plus_signs_.push_back(plus->Make(pos_rect_bubble_content_rect()));
    engine::Object& sign = *plus_signs_[signs++];
    sign.SetActive(true);
    // Neighbours' middles are quad.x + gap apart, so half of that to the left is the middle of the
    // gap.
    sign.GetRect()->SetAnchoredPosition(place(i) - glm::vec2((quad.x + gap) / 2, 0));
  });
  // Signs left over from a longer list are hidden, not destroyed.
  for (size_t i = signs; i < plus_signs_.size(); ++i) plus_signs_[i]->SetActive(false);
  return size;
}

void Orvane_UIShowBubbleView::Place(glm::vec2 content) {
  UIElement arrows[] = {pos_rect_arrow_up_go(), pos_rect_arrow_down_go(), pos_rect_arrow_left_go(),
                        pos_rect_arrow_right_go()};
  // The direction serves as index here and into `away`, so both arrays must keep the order of
  // BubbleDirection: up, down, left, right.
  for (int i = 0; i < 4; ++i) arrows[i]->SetActive(i == param_.direction);
  constexpr glm::vec2 away[] = {{0, 12}, {0, -14}, {-11, 0}, {11, 0}};
  glm::vec2 size = content + glm::vec2(40, 50), middle = away[param_.direction];
  // The tip must be in place before its position is read to find out how far the body sticks out
  // of the screen.
  Follow();
  glm::vec2 at = pos_rect().rect().AnchoredPosition() + middle, screen = GetRect()->Size();
  if (param_.direction == ly_Up || param_.direction == ly_Down) {
    // Only the axis across the arrow is shifted. Along the arrow, half the size is added so that
    // the body's near edge keeps its distance to the tip: content 100 high makes a body of 150,
    // and upwards its middle lies at 12 + 75 = 87.
    middle.x += EdgeShift(screen.x, at.x, size.x, content.x, 38);
    middle.y += param_.direction == ly_Up ? size.y / 2 : -size.y / 2;
  } else {
    middle.x += param_.direction == ly_Right ? size.x / 2 : -size.x / 2;
    middle.y += EdgeShift(screen.y, at.y, size.y, content.y, 42);
  }
  pos_rect_bubble_rect().rect().SetSize(size);
  pos_rect_bubble_rect().rect().SetAnchoredPosition(middle);
  engine::Rect& inside = (param_.isProps ? pos_rect_bubble_content_rect() : pos_rect_bubble_txt()).rect();
  inside.SetSize(content);
  inside.SetAnchoredPosition(middle + glm::vec2(0, 5));
}

void Orvane_UIShowBubbleView::Follow() {
  // The offset is given as if the bubble lay above or to the right, and is turned round for the
  // opposite sides.
  glm::vec2 offset = param_.offset;
  if (param_.direction == ly_Down) offset.y = -offset.y;
  if (param_.direction == ly_Left) offset.x = -offset.x;
  pos_rect().rect().SetAnchoredPosition(TipAt(*GetRect(), param_.target, offset));
}

void Orvane_UIShowBubbleView::OnShow() { pop_ = PopIn(pos_rect()); }

void Orvane_UIShowBubbleView::OnUpdate() {
  if (engine::input::PrimaryWentDown()) UIMgr::GetInstance().CloseView(dz_ShowBubble);
  // Without a target the tip stays where Place put it.
  if (param_.target) Follow();
}

// --- A button --------------------------------------------------------------------------------------------------------

void Orvane_UIShowFuncBubbleNode::Attached() {
  Orvane_UIShowFuncBubbleNodeBinding::Attached();
  Orvane_ZEventListener::Get(&GetObject())->OnClick = [this] { Execute(); };
}

void Orvane_UIShowFuncBubbleNode::SetFuncParam(const BubbleFuncParam& param) {
  param_ = param;
  struct Look {
    const char* sprite;
    int outline;
  };
  constexpr Look looks[] = {{"RedSprite", 0xAB1014}, {"GreenSprite", 0x298107}, {"BlueSprite", 0x034B86}};
  // Style 2 takes looks[1], the green one. Any other number than 1 to 3 leaves sprite and outline
  // as they are.
  if (param.style >= 1 && param.style <= 3) {
    const Look& look = looks[param.style - 1];
    GetObject().Get<engine::Image>()->SetSprite(GetObject().Data(look.sprite));
    show_func_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(look.outline));
  }
  Localize();
}

void Orvane_UIShowFuncBubbleNode::Localize() {
  // Without a key the label is not touched. Refresh of the view comes through here too.
  if (param_.textKey.empty()) return;
  LocalizationMgr::GetInstance().SetLocalizedText(&show_func_txt().text(), param_.textKey, LocalizationMgr::kTitle);
}

void Orvane_UIShowFuncBubbleNode::Execute() {
  // The view's controller hears this event and calls Close.
  ZEventSystem::Dispatch(bw_OnExcuteBubbleFuncOver);  // it closes first
  CommonUtil::PlayClickSound();
  // Called through a copy, because the action may lead to a new SetFuncParam on this node, which
  // would replace the function while it runs.
  auto action = param_.action;
  if (!action) return;
  try {
    action();
  } catch (const std::exception& error) {
    GameLog::LogErrorFormat("Excute act failed, msg:{0}", error.what());
    throw;  // the touch tells it aloud
  }
}

void Orvane_UIShowFuncBubbleView::OnInit() {
  Orvane_UIShowFuncBubbleViewBinding::OnInit();
  nodes_.Init(m_UI_SHOW_FUNC_BUBBLE_NODE, pos_rect_bubble_content_rect());
  Orvane_ZEventListener::Get(bg_close_go(), true)->OnClick = [this] { Close(); };
}

glm::vec2 Orvane_UIShowFuncBubbleView::Tip() const {
  // Below the target the offset's y is mirrored, so a positive one points away from it on both
  // sides.
  return TipAt(*GetRect(), param_.target, param_.offset * glm::vec2(1, param_.below ? -1 : 1));
}

// Several buttons stand below each other.
void Orvane_UIShowFuncBubbleView::SetParam(const ShowFuncBubbleParam& param) {
  param_ = param;
  pos_rect_arrow_up_go()->SetActive(!param.below);
  pos_rect_arrow_down_go()->SetActive(param.below);
  glm::vec2 node = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_SHOW_FUNC_BUBBLE_NODE)->Size();
  // At least one row, so an empty list still leaves a body as high as one button.
  float step = node.y + 10, rows = static_cast<float>(std::max<size_t>(param.actions.size(), 1));
  // The last button needs no gap below it. Three buttons 80 high have a step of 90 and a content
  // of 260, and their middles lie at 90, 0 and -90, the first action on top.
  glm::vec2 content(node.x, step * rows - 10), size = content + glm::vec2(20, 30);
  nodes_.Show(param.actions.size(), [&](Orvane_UIShowFuncBubbleNode& button, size_t i) {
    button.SetFuncParam(param.actions[i]);
    button.GetRect()->SetAnchoredPosition({0, (content.y - node.y) / 2 - step * static_cast<float>(i)});
  });
  // Tip() is worked out afresh because pos_rect has not been moved to the target yet; that waits
  // for OnShow.
  glm::vec2 middle(EdgeShift(GetRect()->Width(), Tip().x, size.x, content.x, 38),
                   param.below ? -19 - size.y / 2 : 11 + size.y / 2);
  pos_rect_bubble_rect().rect().SetSize(size);
  pos_rect_bubble_rect().rect().SetAnchoredPosition(middle);
  pos_rect_bubble_content_rect().rect().SetSize(content);
  pos_rect_bubble_content_rect().rect().SetAnchoredPosition(middle + glm::vec2(0, 5));
}

void Orvane_UIShowFuncBubbleView::Refresh() {
  Orvane_UIShowFuncBubbleViewBinding::Refresh();
  // The buttons set their own texts, so each one shown has to look its key up again.
  for (Orvane_UIShowFuncBubbleNode* node : nodes_.Shown()) node->Localize();
}

void Orvane_UIShowFuncBubbleView::OnShow() {
  // Moves the tip to the target before the pop starts.
  OnUpdate();
  pop_ = PopIn(pos_rect());
}

void Orvane_UIShowFuncBubbleView::OnUpdate() {
  if (param_.target) pos_rect().rect().SetAnchoredPosition(Tip());
}
