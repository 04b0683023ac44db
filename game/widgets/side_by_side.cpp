/*
 * Settles text widths and sums the row first, since the left edge depends on the total, then sets
 * the parts out around x = 0.
 */
#include "game/widgets/side_by_side.h"

#include <algorithm>

void PlaceSideBySide(std::initializer_list<UIElement> parts, float gap, float widest) {
  auto width = [](const UIElement& part) { return part.rect().Width() * part->LocalScale().x; };
  // Starts one gap short because each part adds one: widths 40 and 20 with gap 10 make 70 and
  // stand at -15 and 25.
  float all = -gap;
  for (const UIElement& part : parts) {
    if (const auto* text = part->Get<engine::Text>()) part.rect().SetWidth(std::min(text->PreferredWidth(), widest));
    all += width(part) + gap;
  }
  float left = -all / 2;
  for (const UIElement& part : parts) {
    part.rect().SetAnchoredPosition({left + width(part) / 2, part.rect().AnchoredPosition().y});
    left += width(part) + gap;
  }
}
