#include "game/levelflow/limit_time_banner.h"

#include "game/core/res_mgr.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"

using engine::Ease;

std::vector<BannerRow>& AllBanners() {
  static std::vector<BannerRow> rows = {
      {m_UI_SKY_RACE_BANNER, [] { return Orvane_SkyRaceMgr::GetInstance().CanJoin(); }},
      {m_UI_SPACE_MISSION_BANNER, [] { return Orvane_SpaceMissionMgr::GetInstance().CanJoin(); }},
  };
  return rows;
}

void LimitTimeBanners::SetWidth(float width) {
  width_ = width;
  for (const Made& made : made_) made.banner->SetBannerWidth(width);
}

float LimitTimeBanners::Show() {
  for (const BannerRow& row : AllBanners()) {
    const ObjectTemplate* banners = Orvane_ResMgr::GetInstance().GetPrefab(row.banner);
    if (!banners || !row.offered()) continue;
    Made* found = nullptr;
    for (Made& made : made_) found = made.name == row.banner ? &made : found;
    if (!found) {
      engine::Object* object = banners->Make(place_.Get());
      found = &made_.emplace_back(Made{row.banner, object->Get<ILimitTimeBanner>(), object->GetRect()});
      found->banner->SetBannerWidth(width_);
      object->SetActive(false);
    }
    Rise(*found);
    return found->rect->Height();
  }
  return 0;
}

void LimitTimeBanners::Rise(const Made& made) {
  made.banner->OnBannerShown();
  made.rect->GetObject().SetActive(true);
  float height = made.rect->Height();
  made.rect->SetAnchoredPosition({0, -height});
  rise_ = engine::Sequence()
              .Append(engine::MoveY(made.rect, 0.05f * height, 0.15).SetEase(Ease::kOutSine))
              .Append(engine::MoveY(made.rect, -0.05f * height, 0.1).SetEase(Ease::kInOutSine))
              .Append(engine::MoveY(made.rect, 0, 0.05).SetEase(Ease::kOutSine));
}

void LimitTimeBanners::Hide() {
  rise_.Complete();
  for (const Made& made : made_) {
    if (!made.rect->GetObject().Active()) continue;
    made.rect->GetObject().SetActive(false);
    made.banner->OnBannerHidden();
  }
}
