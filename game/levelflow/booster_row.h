// The boosters that the player may take into a level, side by side. A tap chooses one, and the choice is remembered;
// one that he has none of is sold to him.
#pragma once

#include <vector>

#include "game/widgets/prop_widgets.h"

class BoosterRow {
 public:
  void Init(engine::Object* place);  // a layout group, which places them once
  void Localize();
  void LocalizeHeading(const UIElement& heading) const;
  void Refresh();

  std::vector<ResKind> Chosen(ResKind extra = fr_None) const;  // and those that are free just now
  engine::Rect* Find(ResKind kind) const;

 private:
  static void OnClick(Orvane_UIPrePropNode& node);

  std::vector<Orvane_UIPrePropNode*> nodes_;  // they live as long as the place
};
