/*
 * Lays parts in a row centred on x = 0, after each text has taken its preferred width.
 */
#include "game/levelflow/side_by_side.h"

void PlaceSideBySide(std::initializer_list<UIElement> parts, float gap) {
  // Takes back the gap that the loop adds after the last part: widths 100 and 50 with gap 10 make
  // 160, so the row starts at -80.
  float all = -gap;
  for (const UIElement& part : parts) {
    if (const auto* text = part->Get<engine::Text>()) part.rect().SetWidth(text->PreferredWidth());
    all += part.rect().Width() + gap;
  }
  float left = -all / 2;
  for (const UIElement& part : parts) {
    float width = part.rect().Width();
    part.rect().SetAnchoredPosition({left + width / 2, part.rect().AnchoredPosition().y});
    left += width + gap;
  }
}
