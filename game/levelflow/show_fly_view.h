// dz_ShowFly: a layer over everything that is open in both states; see show_fly.h.
#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/core/widget_list.h"
#include "game/levelflow/show_fly.h"
#include "ui/show_fly_binding.h"

// Pictures that fly over the open views: the view takes one Orvane_ShowFlyParam for each request,
// answers with a shared handle and keeps its element widgets in a list.
class Orvane_UIFlyElementWidget : public Orvane_UIFlyElementWidgetBinding {
 public:
  void SetSprite(const engine::Sprite* sprite, float scale);
  // The CanvasGroup is made on demand, so the element's layout need not carry one.
  void SetAlpha(float alpha) { GetObject().GetOrAdd<engine::CanvasGroup>().SetAlpha(alpha); }
};

class Orvane_UIShowFlyView : public Orvane_UIShowFlyViewBinding, public IShowFly {
 public:
  void OnInit() override;
  std::shared_ptr<FlyHandle> FlyElements(const Orvane_ShowFlyParam& param) override;

 private:
  struct Flight;
  void AddElement(engine::Sequence& flights, double at, const Orvane_ShowFlyParam& param, glm::vec2 from, glm::vec2 to);
  void Start(Flight& flight);
  void Arrive(Flight& flight);

  WidgetList<Orvane_UIFlyElementWidget> elements_;
};
