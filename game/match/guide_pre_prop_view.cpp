/*
 * Borrows a booster's node from the view before the level, shows it inside the guide and sets the
 * words above it. OnShow finds the node by PrePropKind, so the controller has to set that first.
 * Follow then keeps node, arrow and words in line with the node's home every frame, and OnClose
 * hands the node back. A tap on the borrowed node closes the guide and then runs the node's own
 * click.
 */
#include "game/match/guide_pre_prop_view.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"

void Orvane_UIGuidePrePropView::OnInit() {
  Orvane_UIGuidePrePropViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_GuidePreProp); };
  CloseOnTap(desc_rect_continue_btn(), dz_GuidePreProp);
  speech_.Init({desc_rect_bubble_img(), desc_rect_desc_txt(), desc_rect_continue_btn()}, desc_rect_mascot_img());
  arrow_pos_rect().button().OnClick = [this] { OnNodeClick(); };
  Bob();
}

// A state switch ends all motions, so each opening may have to start it again.
void Orvane_UIGuidePrePropView::Bob() {
  if (bobbing_.Running()) return;
  engine::Rect& arrow = arrow_pos_rect_arrow_rect().rect();
  arrow.SetAnchoredPosition({0, -4});
  bobbing_ = engine::MoveY(&arrow, 20, 1).SetEase(engine::Ease::kOutSine).SetLoops(-1, engine::Loop::kThereAndBack);
}

void Orvane_UIGuidePrePropView::Refresh() {
  Orvane_UIGuidePrePropViewBinding::Refresh();
  LocalizationMgr& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&desc_rect_continue_btn_continue_txt().text(), "ContinueButton", LocalizationMgr::kTitle);
  // text keys: GuidePreProp1Desc, GuidePreProp2Desc
  const char* key = PrePropKind == fr_PreProp1   ? "GuidePreProp1Desc"
                    : PrePropKind == fr_PreProp2 ? "GuidePreProp2Desc"
                                                 : nullptr;
  // Other kinds have no text key, and the words stay as they were.
  if (key) texts.SetRawText(&desc_rect_desc_txt().text(), texts.GetText(key), LocalizationMgr::kDescription, false);
}

void Orvane_UIGuidePrePropView::OnShow() {
  Bob();
  CommonUtil::PlayPopIn(&desc_rect().rect());
  auto* before_level = UIMgr::GetInstance().GetOpenView<IPrePropNodes>(dz_Level);
  engine::Rect* node = before_level ? before_level->FindPrePropNode(PrePropKind) : nullptr;
  // With no node to borrow, the guide stays open with its words alone, and Follow does nothing.
  if (!node) return;
  node_.Take(*node, *arrow_pos_rect(), arrow_pos_rect_frame_img()->SiblingIndex() + 1);
  // The picture lets taps through while it is borrowed, so that they reach the button of
  // arrow_pos_rect and OnNodeClick; OnClose turns this back on.
  if (auto* picture = node->GetObject().Get<engine::Graphic>()) picture->SetTakesTaps(false);
  Follow();
}

void Orvane_UIGuidePrePropView::Follow() {
  if (!node_.Home()) return;
  constexpr float kArrow = 132, kEdge = 24;  // room for the arrow between the node and the words
  // Measured at the home and not at the node, which now hangs in this view and is itself moved by
  // Follow.
  const engine::Rect& home = *node_.Home();
  glm::vec2 place = engine::canvases::ToLocal(*GetRect(), CommonUtil::GetScreenPoint(home));
  arrow_pos_rect().rect().SetAnchoredPosition(place);
  arrow_pos_rect().rect().SetSize(home.Size());
  node_.Follow();
  speech_.Turn(place.x > 60);
  engine::Rect& words = desc_rect().rect();
  // Half the node, the arrow and half the words are stacked up from the node's middle. With a node
  // of 160 and words of 300 at place.y = 0 this is 80 + 132 + 150 = 362; in a view 1920 high the
  // words stop at 786.
  float above = place.y + home.Height() / 2 + kArrow + words.Height() / 2;
  float highest = (GetRect()->Height() - words.Height()) / 2 - kEdge;
  words.SetAnchoredPosition({words.AnchoredPosition().x, std::min(above, highest)});
}

void Orvane_UIGuidePrePropView::OnClose() {
  engine::Rect* node = node_.Get();
  if (!node) return;
  // Must come before GiveBack, while the node is still at hand.
  if (auto* picture = node->GetObject().Get<engine::Graphic>()) picture->SetTakesTaps(true);
  node_.GiveBack();
}

void Orvane_UIGuidePrePropView::OnNodeClick() {
  auto* listener = node_.Get() ? node_.Get()->GetObject().Get<Orvane_ZEventListener>() : nullptr;
  // The click is copied before closing, because OnClose gives the node back. Running it last lets
  // it act with the guide already told to close.
  std::function<void()> choose = listener ? listener->OnClick : nullptr;
  UIMgr::GetInstance().CloseView(dz_GuidePreProp);
  if (choose) choose();
}
