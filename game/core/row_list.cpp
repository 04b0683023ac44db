/*
 * Shows a long list with few widgets. The public Show records kinds, tops and heights for the
 * whole list and sets the content's height; Place then compares those with the scrolled range,
 * hides what left it and shows what entered. Hidden widgets wait in spare_ by prefab, and Take
 * hands them out again before making new ones. Init must come first, since it supplies the view
 * and ties its scrolling to Place.
 */
#include "game/core/row_list.h"

#include <algorithm>

#include "game/core/res_mgr.h"
#include "game/core/ui_view_root.h"

using engine::Object;

RowKind RowAsLaidOut(Orvane_PrefabName widget) {
  return {widget, Orvane_ResMgr::GetInstance().GetPrefab(widget)->Size().y};
}

void RowList::Init(engine::ScrollView& view, Look look, std::function<void(Object&)> made) {
  view_ = &view;
  look_ = look;
  made_ = std::move(made);
  // The view keeps a pointer to this list, so the list must not move or end while the view can
  // still scroll.
  view.on_moved = [this] { Place(); };
}

void RowList::SetBelow(float room) { look_.below = room; }

// --- Widgets

Object* RowList::Take(Orvane_PrefabName widget) {
  std::vector<Object*>& spare = spare_[widget];
  if (!spare.empty()) {
    Object* row = spare.back();
    spare.pop_back();
    row->SetActive(true);
    return row;
  }
  Object& row = Orvane_ResMgr::GetInstance().GetPrefab(widget)->MakeOrEnd(&view_->Content()->GetObject());
  // Anchors and pivot sit at the top centre, so a vertical position of -top puts the row's upper
  // edge that far below the content's.
  row.GetRect()->SetAnchors({0.5f, 1}, {0.5f, 1});
  row.GetRect()->SetPivot({0.5f, 1});
  if (made_) made_(row);
  return &row;
}

void RowList::Hide(Row& row) {
  if (!row.shown) return;
  if (&row - rows_.data() == own_) PinOwn(false);  // the next user of the widget is clipped again
  row.shown->SetActive(false);
  row.shown->SetName("");
  spare_[row.kind.widget].push_back(row.shown);
  row.shown = nullptr;
}

void RowList::Show(int index) {
  Row& row = rows_[static_cast<size_t>(index)];
  if (row.shown) return;
  // The widget is recorded and named before it is filled, so the fill function can already use
  // IndexOf. A row in sight returns above and is not filled again; Refill does that.
  row.shown = Take(row.kind.widget);
  row.shown->SetName(std::to_string(index + 1));
  fill_(index, *row.shown);
}

int RowList::IndexOf(const Object& row) const {
  auto found = std::find_if(rows_.begin(), rows_.end(), [&](const Row& r) { return r.shown == &row; });
  return found == rows_.end() ? -1 : static_cast<int>(found - rows_.begin());
}

// --- Places

void RowList::Show(int count, const std::function<RowKind(int)>& kind, Fill fill, int own) {
  // Must run while own_ and rows_ still describe the old list, or the old own widget would stay
  // unmasked.
  PinOwn(false);
  std::vector<Row> rows(static_cast<size_t>(count));
  for (int i = 0; i < count; ++i) rows[static_cast<size_t>(i)].kind = kind(i);
  for (size_t i = 0; i < rows_.size(); ++i) {  // a finger may lie on one that stays
    const bool stays = i < rows.size() && rows[i].kind.widget == rows_[i].kind.widget;
    stays ? void(rows[i].shown = rows_[i].shown) : Hide(rows_[i]);
  }
  rows_ = std::move(rows);
  fill_ = std::move(fill);
  own_ = own < count ? own : -1;
  // Kept widgets get their new data before heights are measured, because a height of 0 is read
  // from the filled widget.
  Refill();
  float y = look_.margin;
  for (int i = 0; i < count; ++i) {
    Row& row = rows_[static_cast<size_t>(i)];
    // Three rows of 96 with gap 10 and margin 15 get tops 15, 121 and 227. Without the gap after
    // the last, the content is 338 high plus the room below.
    row.top = y;
    if (row.kind.height <= 0) {
      const bool seen = row.shown;
      Show(i);
      row.kind.height = row.shown->GetRect()->Height();
      if (!seen) Hide(row);
    }
    y += row.kind.height + look_.gap;
  }
  if (!look_.gap_after_last) y -= look_.gap;
  view_->Content()->SetHeight(y + look_.margin + look_.below);
  Place();
}

void RowList::Show(int count, Orvane_PrefabName widget, Fill fill, int own) {
  const RowKind kind = RowAsLaidOut(widget);
  Show(
      count, [kind](int) { return kind; }, std::move(fill), own);
}

void RowList::Refill() {
  for (size_t i = 0; i < rows_.size(); ++i) {
    if (rows_[i].shown) fill_(static_cast<int>(i), *rows_[i].shown);
  }
}

// Out of the mask, and above all others.
void RowList::PinOwn(bool pinned) {
  Object* own = own_ < 0 ? nullptr : rows_[static_cast<size_t>(own_)].shown;
  if (pinned != pinned_ && own) {
    for (auto* graphic : own->GetAllBelow<engine::Graphic>()) graphic->SetMaskable(!pinned);
  }
  pinned_ = pinned;
}

void RowList::Place() {
  // During the entrance the rows' positions belong to its tweens, and before the first Show there
  // is nothing to fill with.
  if (entering_ || !fill_) return;
  const float from = Scrolled(), to = from + view_->GetRect()->Height();
  float own_top = 0;
  bool pinned = false;
  if (own_ >= 0) {
    const Row& own = rows_[static_cast<size_t>(own_)];
    // The lowest top at which the own row still fits. In a view of 800 at scroll 0 with no room
    // below, a row of 96 gives 704: an own row at 1075 is pinned there, and at scroll 400 the
    // limit is 1104, so it lies in its own place.
    const float lowest = to - look_.below - own.kind.height;
    pinned = own.top > lowest;
    own_top = std::min(own.top, lowest);
  }
  // Hiding goes first so that the second loop can take these widgets instead of making new ones.
  for (Row& row : rows_) {  // first what frees widgets
    const float top = &row - rows_.data() == own_ ? own_top : row.top;
    if (top >= to || top + row.kind.height <= from) Hide(row);
  }
  for (int i = 0; i < static_cast<int>(rows_.size()); ++i) {
    Row& row = rows_[static_cast<size_t>(i)];
    const float top = i == own_ ? own_top : row.top;
    if (top >= to || top + row.kind.height <= from) continue;
    Show(i);
    row.shown->GetRect()->SetAnchoredPosition({0, -top});
  }
  if (Object* own = own_ < 0 ? nullptr : rows_[static_cast<size_t>(own_)].shown) {
    PinOwn(pinned);
    // Being last among its siblings draws it over the others; the test spares a reordering on each
    // scroll step.
    if (own->SiblingIndex() + 1 < static_cast<int>(own->Parent()->Children().size())) own->SetLast();
  }
  const bool higher = pinned || (look_.mask_ends_higher && own_ < 0);  // nothing is seen below a pinned row
  view_->Viewport()->SetOffsetMin({view_->Viewport()->OffsetMin().x, higher ? look_.below + 20 : 0});
}

// --- Moves

float RowList::End() const { return std::max(0.0f, view_->Content()->Height() - view_->GetRect()->Height()); }

void RowList::JumpTo(bool end) {
  view_->StopMovement();
  view_->SetPosition({0, end ? End() : 0});
  Place();
}

engine::Task RowList::GlideTo(bool end) {
  InputLock lock;
  view_->StopMovement();
  // The tween holds its own reference to the view and tests it at each step, as the view may be
  // gone before the glide ends. The target is fixed at the start.
  auto move = [view = view_](float y) {
    if (view) view->SetPosition({0, y});
  };
  co_await engine::FromTo(Scrolled(), end ? End() : 0, 0.4, move).SetEase(engine::Ease::kInOutSine);
}

engine::Task RowList::Enter() {
  struct Entrance {
    explicit Entrance(RowList& list) : list(list) {
      list.view_->StopMovement();
      list.view_->SetAxes(false, false);
      list.entering_ = true;
    }
    // Runs when the task finishes and also when it is dropped midway. The flag must be cleared
    // before Place, which would otherwise return at once and leave rows at their starting points.
    ~Entrance() {
      rows.Kill();
      list.entering_ = false;
      if (!list.view_) return;
      list.view_->SetAxes(false, true);
      list.Place();
    }
    RowList& list;
    engine::Sequence rows;
  } entrance(*this);
  double start = 0;
  bool gap = false;
  for (const Row& row : rows_) {
    if (!row.shown) {
      // The first unseen row adds one pause, and rows after it rise from below instead of coming
      // from the side. With eight rows in sight from the top, they start at 0 to 0.35, and a
      // pinned own row further down starts at 0.8.
      if (!gap) start += 0.4;
      gap = true;
      continue;
    }
    engine::Rect& rect = *row.shown->GetRect();
    const glm::vec2 place = rect.AnchoredPosition();
    const float beside = std::max(rect.Width(), view_->GetRect()->Width());  // nobody sees them wait
    rect.SetAnchoredPosition(place + (gap ? glm::vec2(0, -2 * rect.Height()) : glm::vec2(beside, 0)));
    entrance.rows.Insert(start, engine::Move(&rect, place, 0.4).SetEase(engine::Ease::kOutBack));
    start += 0.05;
  }
  co_await entrance.rows;
}
