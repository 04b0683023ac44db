// Inside of the interface folder: the tree below the root canvases as flat lists, in drawing order, and what they draw.
//
// The lists are made anew only when the tree changed. In all other frames each element is asked for two numbers, and a
// sheet is drawn again only when one of its elements gives another answer.
#pragma once

#include <span>
#include <vector>

#include "engine/draw/device.h"
#include "engine/draw/draw_list.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {

class Layout;

// What a graphic drew, in its rectangle's units.
struct BuiltGraphic {
  DrawList list;
  uint32_t version = 0;
  glm::vec2 size{0}, pivot{0};
  float pixels = 0;  // a unit
  glm::vec2 min{0}, max{0};
};

// The elements of one canvas that sorts itself.
struct Sheet final : FlatThing {
  struct Item {
    Graphic* graphic;
    int clip, group;
    bool live;                // under a raycaster
    uint32_t version, place;  // as drawn
  };
  Canvas* canvas = nullptr;
  Canvas::Stage stage = Canvas::Stage::kRoot;
  std::vector<Item> items, before;
  bool changed = true;
  uint32_t refresh = 0;
  DrawList list;

  void DrawFlat(DrawList& out) override;
};

class CanvasPass {
 public:
  static void Run();
  static std::vector<Canvas*> roots;  // in the order they were made
  static std::span<Sheet* const> Sheets() { return sheets_; }

  // All graphics that take taps under a pixel, front to back; only the first one when that is enough.
  static void Under(glm::vec2 pixel, bool first_only, std::vector<Graphic*>& found);

 private:
  struct Clip {
    Rect* rect = nullptr;
    int outer = 0;
    bool changed = false;  // since the last drawing
    glm::vec4 pixels{0};
  };
  struct Group {
    CanvasGroup* group = nullptr;
    int outer = 0;
    bool changed = false;
    float alpha = 1;
  };
  struct Spot {  // where a walk over the tree stands
    Sheet* sheet;
    int clip, group;
    bool live;
  };

  static void Refresh();
  static void Visit(Object& object, Spot spot);
  static Sheet* Open(Canvas& canvas, Canvas::Stage stage);
  static void Settle(Sheet& sheet);
  static void FollowClipsAndGroups();
  static bool Changed(Sheet& sheet);
  static void Draw(Sheet& sheet);
  static const BuiltGraphic& Built(Graphic& graphic);
  static bool Catches(const Sheet::Item& item, glm::vec2 pixel);
  static void Offer(std::vector<device::Turn>& turns);

  static uint32_t seen_tree_, refresh_;
  static glm::ivec2 seen_screen_;
  static std::vector<Sheet*> sheets_;                 // in drawing order
  static std::vector<Clip> clips_, clips_before_;     // 0 is none
  static std::vector<Group> groups_, groups_before_;  // 0 is none
  static std::vector<Layout*> layouts_;
};

}  // namespace engine
