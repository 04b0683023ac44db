/*
 * Places children in lines, and sizes rectangles around their content or their text. Follow is the
 * cheap question: it compares a fingerprint of sizes, or a text's version and insets, with what
 * was seen last, and does the work when they differ. The setters of a group just raise a flag, so
 * several in a row cost one placement.
 */
#include "engine/ui/layout_group.h"

#include <algorithm>
#include <bit>

#include "engine/ui/marks.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

bool Counts(const Object& child) { return child.ActiveSelf() && !child.IsDestroyed() && child.GetRect(); }

}  // namespace

Layout::Layout() : Component(marks::kLayout) {}

void LayoutGroup::Set(Flow flow, glm::vec2 spacing, glm::vec2 alignment, glm::vec4 padding) {
  flow_ = flow, spacing_ = spacing, alignment_ = alignment, padding_ = padding;
  again_ = true;
}

void LayoutGroup::SetSpacing(glm::vec2 spacing) { spacing_ = spacing, again_ = true; }
void LayoutGroup::SetColumns(int columns) { columns_ = columns, again_ = true; }
void LayoutGroup::SetCountsScale(bool on) { counts_scale_ = on, again_ = true; }
void LayoutGroup::SetFitsContent(bool on) { fits_ = on, again_ = true; }

glm::vec2 LayoutGroup::RoomOf(const Object& child) const {
  glm::vec2 size = child.GetRect()->Size();
  return counts_scale_ ? size * glm::abs(glm::vec2(child.LocalScale())) : size;
}

size_t LayoutGroup::Fingerprint() const {
  size_t print = 17;
  auto add = [&](glm::vec2 v) {
    print = print * 1000003 + std::bit_cast<uint32_t>(v.x);
    print = print * 1000003 + std::bit_cast<uint32_t>(v.y);
  };
  add(GetRect()->Size());
  for (const Object* child : GetObject().Children()) {
    if (!Counts(*child)) continue;
    // The address goes in by child order, so two children of equal size that swap places count as
    // a change.
    print = print * 1000003 + reinterpret_cast<size_t>(child);
    add(RoomOf(*child));
  }
  return print;
}

void LayoutGroup::Follow() {
  if (again_ || Fingerprint() != placed_) Place();
}

void LayoutGroup::Place() {
  Rect* own = GetRect();
  // Leaves again_ set, so that Follow tries anew and does not come to Fingerprint, which needs the
  // rectangle.
  if (!own) return;
  std::vector<Object*> children;
  for (Object* child : GetObject().Children()) {
    if (Counts(*child)) children.push_back(child);
  }
  glm::vec2 frame(padding_.x + padding_.z, padding_.y + padding_.w), room = own->Size() - frame;

  // Lines: how many stand in each, how long and how high each is.
  struct Line {
    size_t first, end;
    glm::vec2 size;
  };
  std::vector<Line> lines;
  auto most = static_cast<size_t>(flow_ == Flow::kColumn ? 1 : flow_ == Flow::kRow || !columns_ ? 1 << 30 : columns_);
  for (size_t i = 0; i < children.size(); ++i) {
    glm::vec2 size = RoomOf(*children[i]);
    // In a grid without fixed columns, a room of 100 with a spacing of 10 takes two children of
    // width 30: they make 70, and a third would make 110. The 0.01 keeps a rounding error from
    // breaking a line that just fits.
    bool full = lines.empty() || i - lines.back().first >= most ||
                (flow_ == Flow::kGrid && !columns_ && lines.back().size.x + spacing_.x + size.x > room.x + 0.01f);
    if (full) {
      lines.push_back({i, i + 1, size});
    } else {
      Line& line = lines.back();
      line.end = i + 1;
      line.size = {line.size.x + spacing_.x + size.x, std::max(line.size.y, size.y)};
    }
  }
  // Without lines, size() - 1 would wrap around to a huge number.
  glm::vec2 all{0, lines.empty() ? 0 : spacing_.y * static_cast<float>(lines.size() - 1)};
  for (const Line& line : lines) all = {std::max(all.x, line.size.x), all.y + line.size.y};

  if (fits_) {
    own->SetSize(all + frame);
    room = all;
  }
  glm::vec2 low = own->LocalMin() + glm::vec2(padding_.x, padding_.y);
  // The upper edge of the first line. With 200 of room and lines of 120 in sum, a share of 0 puts
  // it 120 above low, 0.5 puts it at 160 and 1 at 200.
  float top = low.y + (room.y - all.y) * alignment_.y + all.y;
  for (const Line& line : lines) {
    // The lines of a grid stand in columns; a single row or column is aligned as a whole.
    float x = low.x + (room.x - (flow_ == Flow::kGrid ? all.x : line.size.x)) * alignment_.x;
    for (size_t i = line.first; i < line.end; ++i) {
      Object& child = *children[i];
      const Rect& rect = *child.GetRect();
      glm::vec2 size = RoomOf(child);
      glm::vec2 corner(x, top - line.size.y + (line.size.y - size.y) * alignment_.y);
      child.SetLocalPosition({corner + size * rect.Pivot(), child.LocalPosition().z});
      x += size.x + spacing_.x;
    }
    top -= line.size.y + spacing_.y;
  }
  again_ = false;
  // Taken after the placement, because SetSize may have changed the own size, which is part of the
  // print.
  placed_ = Fingerprint();
}

void TextFrame::Set(Text* text, float widest) {
  text_ = text;
  widest_ = widest;
  // The version seen belonged to the former text and says nothing about the new one.
  seen_ = 0;
}

void TextFrame::Follow() {
  if (!text_ || !GetRect()) return;
  glm::vec2 insets = -text_->GetRect()->SizeDelta();
  if (seen_ == text_->Version() && insets_ == insets) return;
  seen_ = text_->Version();
  insets_ = insets;
  float width = text_->PreferredWidth();
  // The limit is for the text without its insets. A text that wants 500, with a limit of 300 and
  // insets of 40, gets a frame 340 wide and the height it needs when broken at 300.
  if (widest_ > 0) width = std::min(width, widest_);
  GetRect()->SetSize(glm::vec2(width, text_->PreferredHeight(width)) + insets);
}

}  // namespace engine
