/*
 * Raises chosen elements of other views above this one by changing their canvas sorting, and lays
 * a frame, a text and a hand or an arrow over them. SetParam comes first: it stores the request
 * and lifts the elements. Refresh fills in the text, OnShow starts it growing, and Follow lines
 * everything up with the target every frame. Each change to a lifted element is noted in lifted_,
 * and PutBack undoes them on closing.
 */
#include "game/match/guide_view.h"

#include <algorithm>

#include "engine/draw/device.h"
#include "game/core/res_mgr.h"
#include "game/core/ui_mgr.h"

namespace {

// With the view at order 100, lifted elements lie at 101 and the front canvas at 110; the hand
// adds 1 and 2 to that, for 111 and 112.
constexpr int kLiftedOrder = 1, kFrontOrder = 10;  // above the view's own

// The frame: closing takes it away from under the finger, which then presses the target.
class FrameTouch final : public engine::PointerTarget {
 public:
  void PointerDown(const engine::PointerEvent& event) override {
    // The press is sent on only if the view did close; otherwise the frame would still be there to
    // catch it again.
    if (UIMgr::GetInstance().CloseView(dz_Guide)) engine::pointer::PressAgain(event);
  }
};

}  // namespace

void Orvane_UIGuideViewCtrl::OnOpen(const Args& args) {
  const auto* param = args.Record<Orvane_GuideParam>(0);
  // Without a record the defaults apply: no target and no text.
  View->SetParam(param ? *param : Orvane_GuideParam());
}

void Orvane_UIGuideView::OnInit() {
  Orvane_UIGuideViewBinding::OnInit();
  front_ = &guide_front_rect().part<engine::Canvas>();
  // The front's layer and order must be set before the hand is made below, as Make reads them just
  // once.
  front_->SetOverrideSorting(true);
  front_->SetSortingLayer(GetCanvas().SortingLayer());
  front_->SetSortingOrder(GetCanvas().SortingOrder() + kFrontOrder);
  guide_front_rect().part<engine::Raycaster>();
  guide_front_rect_guide_rect()->Add<FrameTouch>();

  text_ = MakeWidget<Orvane_UIGuideTextWidget>(m_UI_GUIDE_TEXT_WIDGET, guide_front_rect());
  arrow_ = MakeWidget<Orvane_UIGuideArrow>(m_UI_GUIDE_ARROW, guide_front_rect());
  arrow_->Init();
  arrow_->GetObject().SetActive(false);
  hand_ = &Orvane_UIGuideHand::Make(&GetObject(), *front_);
}

// --- One opening -----------------------------------------------------------------------------------------------------

void Orvane_UIGuideView::SetParam(const Orvane_GuideParam& param) {
  param_ = param;
  // Kept as a share: (540, 480) on a screen of 1080 x 1920 becomes (0.5, 0.25), and Follow makes
  // that (720, 640) if the screen grows to 1440 x 2560.
  text_place_ = glm::vec2(param.TextScreenPos) / glm::vec2(engine::device::ScreenSize());
  block_go()->SetActive(true);
  guide_front_rect_guide_rect()->SetActive(static_cast<bool>(param.Target));
  // Without a target the extra elements are not lifted either, and neither hand nor arrow is
  // turned on.
  if (!param.Target) return;
  for (const auto& element : param.ExtraRects) Lift(element.Get());
  engine::Object& target = param.Target->GetObject();
  // A target inside an element already lifted rises with it and needs no canvas of its own.
  bool inside = std::any_of(lifted_.begin(), lifted_.end(),
                            [&](const Lifted& lifted) { return target.IsBelow(lifted.element->GetObject()); });
  if (!inside) Lift(param.Target.Get());
  hand_->SetVisible(param.IndicatorKind == 2);
  arrow_->GetObject().SetActive(param.IndicatorKind == 1);
}

void Orvane_UIGuideView::Refresh() {
  Orvane_UIGuideViewBinding::Refresh();
  text_->GetObject().SetActive(!param_.TextKey.empty());
  if (!param_.TextKey.empty()) text_->SetText(param_.TextKey);
}

void Orvane_UIGuideView::OnShow() {
  front_->SetEnabled(true);
  text_->GetObject().SetLocalScale(0);
  growing_ = engine::ScaleTo(&text_->GetObject(), 1, 0.3);
  Follow();
}

engine::Task Orvane_UIGuideView::PlayOpenAnim() {
  // Waits for the tween that OnShow started, so OnShow has to run first; without a text there is
  // nothing to wait for.
  if (!param_.TextKey.empty()) co_await growing_;
}

void Orvane_UIGuideView::OnClose() {
  PutBack();
  hand_->SetVisible(false);
  arrow_->GetObject().SetActive(false);
  front_->SetEnabled(false);
}

void Orvane_UIGuideView::Follow() {
  const engine::Rect& front = guide_front_rect().rect();
  text_->GetRect()->SetAnchoredPosition(
      engine::canvases::ToLocal(front, text_place_ * glm::vec2(engine::device::ScreenSize())));
  if (!param_.Target) return;
  glm::vec4 box = engine::canvases::PixelBox(*param_.Target);
  glm::vec2 low = engine::canvases::ToLocal(front, {box.x, box.y}),
            high = engine::canvases::ToLocal(front, {box.z, box.w});
  // Corners at (-50, -20) and (150, 80) give a middle of (50, 30) and a size of 200 x 100.
  glm::vec2 middle = (low + high) * 0.5f, size = high - low;
  guide_front_rect_guide_rect().rect().SetAnchoredPosition(middle);
  guide_front_rect_guide_rect().rect().SetSizeDelta(size);
  hand_->GetRect()->SetAnchoredPosition(middle);
  arrow_->GetRect()->SetAnchoredPosition(middle);
  arrow_->SetTarget(size.x, size.y, param_.ArrowDir);
}

// --- Lifted elements -------------------------------------------------------------------------------------------------

void Orvane_UIGuideView::Lift(engine::Rect* element) {
  if (!element) return;
  engine::Object& object = element->GetObject();
  for (const Lifted& other : lifted_) {
    // A second lift would note the raised sorting as the element's own, and PutBack would then
    // leave it raised.
    if (other.element == element) return;
  }
  auto* canvas = object.Get<engine::Canvas>();
  // This has to be noted before a canvas or raycaster is added below; the flags tell PutBack which
  // of them to remove.
  lifted_.push_back({element, canvas != nullptr, canvas && canvas->OverridesSorting(),
                     object.Get<engine::Raycaster>() != nullptr, canvas ? canvas->SortingLayer() : 0,
                     canvas ? canvas->SortingOrder() : 0});
  if (!canvas) canvas = &object.Add<engine::Canvas>();
  canvas->SetOverrideSorting(true);
  canvas->SetSortingLayer(GetCanvas().SortingLayer());
  canvas->SetSortingOrder(GetCanvas().SortingOrder() + kLiftedOrder);
  object.GetOrAdd<engine::Raycaster>();
}

void Orvane_UIGuideView::PutBack() {
  // The list is emptied up front, so a second call finds nothing to undo.
  for (const Lifted& lifted : std::exchange(lifted_, {})) {
    // The element may be gone by the time the guide closes.
    if (!lifted.element) continue;
    engine::Object& object = lifted.element->GetObject();
    auto* raycaster = object.Get<engine::Raycaster>();
    auto* canvas = object.Get<engine::Canvas>();
    if (raycaster && !lifted.has_raycaster) object.Remove(*raycaster);
    if (!canvas) continue;
    // A canvas added by Lift goes away whole; one that was there before gets its old layer, order
    // and override back.
    if (!lifted.has_canvas) {
      object.Remove(*canvas);
      continue;
    }
    canvas->SetSortingLayer(lifted.layer);
    canvas->SetSortingOrder(lifted.order);
    canvas->SetOverrideSorting(lifted.overrides);
  }
}
