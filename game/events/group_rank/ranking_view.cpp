/*
 * Stacks a ranking page from the top down: the head, the list or its waiting mark in the same
 * place, then the foot if there is one.
 */
#include "game/events/group_rank/ranking_view.h"

#include "game/platform/ads_wrapper.h"
#include "game/platform/platform_mgr.h"

void PlaceRanking(const engine::Rect& view, const UIElement& top, const UIElement& list, const UIElement& foot,
                  const UIElement& waiting) {
  const float above = top.rect().Height(), below = foot ? foot.rect().Height() : 0;
  const float banner = AdsWrapper::BannerShown ? PlatformMgr::BottomBannerHeight : 0;  // some hide it first
  // A view 1920 high with a banner of 150, a head of 400 and a foot of 200 leaves 1170.
  const float height = view.Height() - banner - above - below;
  top.rect().SetAnchoredPosition({0, 0});
  top.rect().SetWidth(view.Width());
  for (const UIElement& middle : {list, waiting}) {
    if (!middle) continue;
    middle.rect().SetAnchoredPosition({0, -above});
    middle.rect().SetSize({view.Width(), height});
  }
  if (!foot) return;
  foot.rect().SetAnchoredPosition({0, -above - height});
  foot.rect().SetWidth(view.Width());
}
