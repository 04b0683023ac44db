// Inside of the interface folder: the tree below the root canvases as flat lists, in drawing order, and what they draw.
//
// The lists are made anew only when the tree changed. A sheet is drawn again only when its elements look otherwise than
// when it was drawn.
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
    bool live;  // under a raycaster
  };
  // All that an element's share of the drawing depends on. No two graphics ever have one version.
  struct Look {
    uint32_t version, place, alpha;  // alpha: 0 to 256
    glm::vec4 clip;
    bool operator==(const Look&) const = default;
  };
  Canvas* canvas = nullptr;
  Canvas::Stage stage = Canvas::Stage::kRoot;
  std::vector<Item> items;
  DrawList list;
  std::vector<Look> drawn;  // what the list shows,
  glm::ivec2 screen{0};     // and for which screen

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
    glm::vec4 pixels{0};
  };
  struct Group {
    CanvasGroup* group = nullptr;
    int outer = 0;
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
  static void FollowClipsAndGroups();
  static Sheet::Look LookOf(const Sheet::Item& item);
  static bool Changed(const Sheet& sheet);
  static void Draw(Sheet& sheet);
  static const BuiltGraphic& Built(Graphic& graphic);
  static bool Catches(const Sheet::Item& item, glm::vec2 pixel);
  static void Offer(std::vector<device::Turn>& turns);

  static uint32_t seen_tree_;
  static std::vector<Sheet*> sheets_;  // in drawing order
  static std::vector<Clip> clips_;     // 0 is none
  static std::vector<Group> groups_;   // 0 is none
  static std::vector<Layout*> layouts_;
};

}  // namespace engine
