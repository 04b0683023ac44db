// Inside of the home page: all entries, as home.xml lists them. Shows those whose view can be opened, shrinks the
// columns until they fit, tells each what concerns it, and plays what a finger or an icon does to it.
#pragma once

#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/layout_group.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/mainscreen/main_page.h"

class HomeEntries {
 public:
  struct Place {
    HomeEntry* entry;
    engine::Object* object;
    engine::Object* picture;  // what shrinks and grows; the columns count the size of the object itself
    int flight;               // its turn when icons fly; 0: none ever do
    engine::Tween pulse;
  };

  void AddColumn(engine::Object& column);
  void Add(engine::Object& object);  // one that stands alone
  // `changed` is called when an entry came, went or heard of something.
  void Setup(std::function<void()> changed);

  void Open();  // once for each visit
  void Close();
  void Refresh();
  void Tick();  // once a second
  void Fit(float height);
  float Scale() const { return fit_; }

  std::vector<Place*> InFlightOrder();
  const Place* FirstWithHint() const;
  static void Pulse(Place& place);
  static engine::Tween Punch(engine::Object* picture);  // as if somebody had pressed it

 private:
  struct Column {
    engine::LayoutGroup* group;
    size_t first, end;  // of the places
  };
  bool Show(Place& place);
  void Listen(Place& place);

  std::vector<Place> places_;
  std::vector<Column> columns_;
  std::function<void()> changed_;
  float spacing_ = 0, fit_ = 0;
  bool open_ = false;
};
