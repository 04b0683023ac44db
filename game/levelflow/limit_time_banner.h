// A race's banner under the level-start view. The view shows the first one on offer and makes room for it.
#pragma once

#include <vector>

#include "game/ids/templates.h"

class ILimitTimeBanner {  // the widget of the banner's template
 public:
  virtual void OnBannerShown() = 0;              // fills it; then it rises
  virtual void OnBannerHidden() = 0;             // a join that runs goes on
  virtual void SetBannerWidth(float width) = 0;  // before it is shown, and at each change of the screen

 protected:
  ~ILimitTimeBanner() = default;
};

struct BannerRow {
  Orvane_PrefabName banner;
  bool (*offered)();
};
const std::vector<BannerRow>& AllBanners();  // sky race, space mission
