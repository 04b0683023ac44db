#include "game/events/group_rank/ranking_view.h"

#include "game/platform/platform_mgr.h"

void PlaceRanking(const engine::Rect& view, const UIElement& top, const UIElement& list, const UIElement& foot,
                  const UIElement& waiting) {
  const float above = top.rect().Height(), below = foot ? foot.rect().Height() : 0;
  const float height = view.Height() - PlatformMgr::BottomBannerHeight - above - below;
  top.rect().SetAnchoredPosition({0, 0});
  for (const UIElement& middle : {list, waiting}) {
    if (!middle) continue;
    middle.rect().SetAnchoredPosition({0, -above});
    middle.rect().SetSize({view.Width(), height});
  }
  if (foot) foot.rect().SetAnchoredPosition({0, -above - height});
}
