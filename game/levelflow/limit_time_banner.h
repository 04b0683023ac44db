// A race's banner under the level-start view, which makes room for it. GameEvent::Banner() says whose.
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/ids/templates.h"

class ILimitTimeBanner {  // the widget of the banner's template
 public:
  virtual void OnBannerShown() = 0;              // fills it; then it rises
  virtual void OnBannerHidden() = 0;             // a join that runs goes on
  virtual void SetBannerWidth(float width) = 0;  // before it is shown, and at each change of the screen

 protected:
  ~ILimitTimeBanner() = default;
};

// The view's side of it.
class LimitTimeBanners {
 public:
  void Init(engine::Object* place) { place_ = place; }
  void SetWidth(float width);
  float Show();  // its height; 0 when there is none on offer
  void Hide();

 private:
  struct Made {
    Orvane_PrefabName name;
    ILimitTimeBanner* banner;
    engine::Rect* rect;
  };
  void Rise(const Made& made);

  engine::Ref<engine::Object> place_;
  std::vector<Made> made_;  // they live as long as the place
  engine::Tween rise_;
  float width_ = 0;
};
