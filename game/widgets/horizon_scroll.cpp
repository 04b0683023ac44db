/*
 * Shows cards side by side, one page each, and turns them by swipe or after a pause. page_ is the
 * card in view, and the places of all cards are reckoned from it, so a change of items_ or page_
 * is followed by PlaceItems or a turn, and by RefreshDots. Init must come before SetItems, which
 * needs the screen and the dots. TickAutoAdvance has to be called again and again, for it also
 * notices a new screen width. A turn and a drag exclude each other.
 */
#include "game/widgets/horizon_scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/ui/canvas.h"
#include "game/core/event_system.h"

void Orvane_UIHorizonScrollWidget::Init(const engine::Rect& screen) {
  screen_ = &screen;
  dots_.Init(m_UI_HORIZON_SCROLL_SELECT_NODE, select_rect());
  HearSwipes();
}

// --- Cards -----------------------------------------------------------------------------------------------------------

// Cards may leave while they are told something.
template <class Call>
void Orvane_UIHorizonScrollWidget::Each(Call call) {
  // Walks over a copy, and looks each card up in the live list before calling it, so one removed
  // by an earlier call is not touched.
  for (IHorizonScrollItem* item : std::vector(items_)) {
    if (std::find(items_.begin(), items_.end(), item) != items_.end()) call(*item);
  }
}

void Orvane_UIHorizonScrollWidget::SetItems(const std::vector<IHorizonScrollItem*>& items) {
  turn_.Complete();
  dragging_ = false;
  // The list is emptied before the old cards are destroyed, so it holds none of them meanwhile.
  for (IHorizonScrollItem* old : std::exchange(items_, {})) old->GetRect()->GetObject().Destroy();
  page_ = 0;
  next_auto_ = engine::TheClock().Now() + AutoInterval;
  for (IHorizonScrollItem* item : items) {
    // Null and repeated cards are left out, so each card has one page.
    if (!item || std::find(items_.begin(), items_.end(), item) != items_.end()) continue;
    items_.push_back(item);
    item->GetRect()->GetObject().SetParent(show_rect(), false);
    item->Bind(*this);
  }
  FitPages();
  RefreshDots();
}

void Orvane_UIHorizonScrollWidget::LocalizeItems() {
  Each([](IHorizonScrollItem& item) { item.Localize(); });
}

void Orvane_UIHorizonScrollWidget::CloseItems() {
  turn_.Complete();
  Each([](IHorizonScrollItem& item) { item.OnScrollClose(); });
}

void Orvane_UIHorizonScrollWidget::NotifyPaySuccess(ProductId product) {
  Each([=](IHorizonScrollItem& item) { item.OnScrollPaySuccess(product); });
}

void Orvane_UIHorizonScrollWidget::NotifyVideoOver(AdPlacement placement) {
  Each([=](IHorizonScrollItem& item) { item.OnScrollVideoOver(placement); });
}

void Orvane_UIHorizonScrollWidget::MoveItemToEnd(IHorizonScrollItem* item) {
  auto found = std::find(items_.begin(), items_.end(), item);
  if (found == items_.end()) return;
  turn_.Complete();
  // The cards after it move up by one while page_ stays: with A, B, C on page 0, sending A to the
  // end gives B, C, A and shows B.
  std::rotate(found, found + 1, items_.end());
  PlaceItems();
  RefreshDots();
}

void Orvane_UIHorizonScrollWidget::RemoveItem(IHorizonScrollItem* item) {
  if (!item) return;
  turn_.Complete();
  dragging_ = false;  // the finger may lie on this one
  if (std::erase(items_, item) > 0) {
    item->GetRect()->GetObject().Destroy();
    // Taking away the last of three cards while on page 2 leads to page 1. With no cards left it
    // is 0.
    page_ = std::clamp(page_, 0, std::max(0, static_cast<int>(items_.size()) - 1));
    PlaceItems();
    RefreshDots();
  }
  // Sent whenever the list is empty after the call, even if the card was not in it.
  if (items_.empty()) ZEventSystem::Dispatch(bw_OnHorizonScrollEmpty, {Value::Of(this)});
}

// --- Places ----------------------------------------------------------------------------------------------------------

void Orvane_UIHorizonScrollWidget::FitPages() {
  page_width_ = screen_->Width();
  float height = 0, dots = select_rect().rect().Height();
  // The tallest card sets the height for all, and the dots lie right below it.
  for (IHorizonScrollItem* item : items_) height = std::max(height, item->GetRect()->Height());
  show_rect().rect().SetAnchoredPosition({0, 0});
  show_rect().rect().SetSize({page_width_, height});
  select_rect().rect().SetAnchoredPosition({0, -height});
  GetRect()->SetSize({page_width_, height + dots});
  PlaceItems();
}

glm::vec2 Orvane_UIHorizonScrollWidget::GetPagePosition(int index) const {
  // With pages 1000 wide and page_ 1, cards 0, 1 and 2 lie at -1000, 0 and 1000.
  return {page_width_ * static_cast<float>(index - page_), 0};
}

void Orvane_UIHorizonScrollWidget::PlaceItems(float shift) {
  // The shift is how far a finger has dragged the whole row; at rest it is 0.
  for (size_t i = 0; i < items_.size(); ++i) {
    items_[i]->GetRect()->SetAnchoredPosition(GetPagePosition(static_cast<int>(i)) + glm::vec2(shift, 0));
  }
}

void Orvane_UIHorizonScrollWidget::RefreshDots() {
  auto count = static_cast<float>(items_.size());
  dots_.Show(items_.size(), [&](Orvane_UIHorizonScrollSelectNode& dot, size_t i) {
    float width = dot.GetRect()->Width();
    // Centred around 0: three dots 30 wide lie at -30, 0 and 30.
    dot.GetRect()->SetAnchoredPosition({width * (static_cast<float>(i) + 0.5f - count / 2), 0});
    dot.SetSelected(static_cast<int>(i) == page_);
  });
  select_rect()->SetActive(items_.size() > 1);
}

// --- Turning ---------------------------------------------------------------------------------------------------------

void Orvane_UIHorizonScrollWidget::GoToPage(int index) {
  // The index is not checked here, so callers pass one within the list.
  if (IsPageTurning() || dragging_) return;
  page_ = index;
  RefreshDots();
  // No card is touched while they move.
  auto* taps = GetObject().Get<engine::Raycaster>();
  if (taps) taps->SetEnabled(false);
  engine::Sequence turn;
  for (size_t i = 0; i < items_.size(); ++i) {
    engine::Rect* card = items_[i]->GetRect();
    glm::vec2 place = GetPagePosition(static_cast<int>(i));
    // Measured from where the card is now, so a row already dragged part of the way takes less
    // time to arrive. Going from the last page to the first runs back over all those between.
    double seconds = std::abs(place.x - card->AnchoredPosition().x) / TurnSpeed;
    turn.Insert(0, engine::Move(card, place, seconds).SetEase(engine::Ease::kInOutSine));
  }
  // Taps come back when the turn completes. The raycaster is held by a Ref and tested, as it may
  // be gone by then.
  turn_ = turn.SetTarget(this).OnComplete([taps = engine::Ref<engine::Raycaster>(taps)] {
    if (taps) taps->SetEnabled(true);
  });
}

void Orvane_UIHorizonScrollWidget::Step() {
  // After the last card comes the first. The test also keeps the remainder from dividing by zero.
  if (!items_.empty()) GoToPage((page_ + 1) % static_cast<int>(items_.size()));
}

void Orvane_UIHorizonScrollWidget::TickAutoAdvance() {
  if (screen_->Width() != page_width_) {  // it has another shape now
    // A turn still running aims at places of the old width, so it is ended before the cards are
    // placed anew.
    turn_.Complete();
    FitPages();
  }
  double now = engine::TheClock().Now();
  if (now < next_auto_) return;
  Step();
  // Set even when GoToPage refused because of a drag, so the next try comes a full interval later.
  next_auto_ = now + AutoInterval;
}

// --- Swipes ----------------------------------------------------------------------------------------------------------

void Orvane_UIHorizonScrollWidget::HearSwipes() {
  Orvane_ZEventListener& fingers = show_rect().button();
  auto moved = [this](const engine::PointerEvent& event) {
    // Pointer positions are pixels, cards are placed in canvas units.
    return (event.position.x - drag_from_) / engine::canvases::PixelsPerUnit();
  };
  fingers.OnStartDrag = [this](const engine::PointerEvent& event) {
    // A drag that begins during a turn is ignored to its end, as dragging_ stays false for its
    // later events.
    if (IsPageTurning()) return;
    dragging_ = true;
    drag_from_ = event.position.x;
    drag_began_ = engine::TheClock().Now();
  };
  fingers.OnDraging = [this, moved](const engine::PointerEvent& event) {
    if (dragging_) PlaceItems(moved(event));
  };
  fingers.OnStopDrag = [this, moved](const engine::PointerEvent& event) {
    if (dragging_) EndDrag(moved(event));
  };
}

void Orvane_UIHorizonScrollWidget::EndDrag(float moved) {
  // Cleared first, or GoToPage would return at once and leave the cards where the finger let go.
  dragging_ = false;
  double now = engine::TheClock().Now();
  // Mean speed over the whole drag, in units per second: 60 in 0.05 s is 1200, a flick. The floor
  // of 0.01 s avoids dividing by zero.
  bool flick = std::abs(moved) / std::max(now - drag_began_, 0.01) > 1000;
  // Moving left brings the next card. A slow, short drag gives 0, and the turn to the same page
  // slides the cards back.
  int direction = flick || std::abs(moved) > SwipeFraction * page_width_ ? (moved < 0 ? 1 : -1) : 0;
  // Unlike Step, a swipe does not wrap round at either end.
  GoToPage(std::clamp(page_ + direction, 0, std::max(0, static_cast<int>(items_.size()) - 1)));
  next_auto_ = now + AutoInterval;
}
