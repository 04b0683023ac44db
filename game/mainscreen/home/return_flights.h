// Inside of the home page: what the last level brought flies to the entries that count it.
#pragma once

#include <memory>

#include "engine/app/task.h"
#include "game/core/widget_list.h"
#include "game/mainscreen/home/entry_widgets.h"
#include "game/mainscreen/home/home_entries.h"

class ReturnFlights {
 public:
  void Init(engine::Rect& sky);  // where they fly, above all entries

  // All at once, those with icons 0.3 s after one another. Input is locked until half a second after the last.
  engine::Task Play(HomeEntries& entries);

 private:
  struct Way {
    glm::vec2 from, to;
  };
  engine::Task PlayOne(HomeEntries::Place* place, ReturnFlight flight, int order, float fit,
                       std::shared_ptr<int> in_the_air);
  Way WayOf(const HomeEntries::Place& place, const ReturnFlight& flight) const;
  engine::Sequence FlyItems(HomeEntries::Place& place, const ReturnFlight& flight, double start, float scale);
  engine::Sequence FlyBundle(HomeEntries::Place& place, const ReturnFlight& flight, double start, float scale);
  void AddItem(engine::Sequence& all, HomeEntries::Place& place, const ReturnFlight& flight, glm::vec2 from, Way way,
               double start, float scale);
  void AddLabel(engine::Sequence& all, int count, glm::vec2 at, double start);

  engine::Ref<engine::Rect> sky_;
  WidgetList<Orvane_UIMainShowEntryCollectWidget> icons_;
  WidgetList<Orvane_UIMainShowEntryCollectCnt> labels_;
};
