/*
 * Shows the banner of an event and tells the view its height. Show makes each banner once, finds
 * it again in made_ by its template name and lets it rise; Hide ends the motion and puts away what
 * is visible.
 */
#include "game/levelflow/limit_time_banner.h"

#include <algorithm>

#include "game/core/res_mgr.h"
#include "game/events/event.h"

using engine::Ease;

void LimitTimeBanners::SetWidth(float width) {
  width_ = width;
  for (const Made& made : made_) made.banner->SetBannerWidth(width);
}

float LimitTimeBanners::Show() {
  Orvane_PrefabName name = m_None;
  TellEvents([&](const GameEvent& event) {
    // The first event with a banner wins; later offers are passed over.
    if (name == m_None) name = event.Banner();
  });
  if (name == m_None) return 0;
  auto found = std::ranges::find(made_, name, &Made::name);
  if (found == made_.end()) {
    engine::Object& banner = Orvane_ResMgr::GetInstance().GetPrefab(name)->MakeOrEnd(place_.Get());
    // Inserting may move the vector's contents, so the iterator is taken anew from the result.
    found = made_.insert(found, {name, banner.Get<ILimitTimeBanner>(), banner.GetRect()});
    // A new banner has missed earlier calls of SetWidth and needs the width before it is shown.
    found->banner->SetBannerWidth(width_);
  }
  Rise(*found);
  return found->rect->Height();
}

void LimitTimeBanners::Rise(const Made& made) {
  made.banner->OnBannerShown();
  made.rect->GetObject().SetActive(true);
  float height = made.rect->Height();
  // With a height of 200 it starts at -200, overshoots to 10, dips to -10 and settles at 0.
  made.rect->SetAnchoredPosition({0, -height});
  rise_ = engine::Sequence()
              .Append(engine::MoveY(made.rect, 0.05f * height, 0.15).SetEase(Ease::kOutSine))
              .Append(engine::MoveY(made.rect, -0.05f * height, 0.1).SetEase(Ease::kInOutSine))
              .Append(engine::MoveY(made.rect, 0, 0.05).SetEase(Ease::kOutSine));
}

void LimitTimeBanners::Hide() {
  rise_.Complete();
  for (const Made& made : made_) {
    // A banner that is hidden already is not told so a second time.
    if (!made.rect->GetObject().Active()) continue;
    made.rect->GetObject().SetActive(false);
    made.banner->OnBannerHidden();
  }
}
