// What particles and trails share: they are flat, face the viewer and take their turn among the canvases.
//
// Below a canvas an effect belongs to the interface: it is drawn with the canvases, hidden and faded with the one it
// hangs in; masks clip it unless it has a sorting layer of its own. Anywhere else it belongs to the board and is drawn
// over all solid things. One unit is one of the object's own, scale included. Effects move by game time and draw from
// LooksRandom, so they never change a game.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/draw/device.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/renderer.h"
#include "engine/ui/canvas.h"

namespace engine {

struct Sprite;

// A value that changes over a life: equal steps from one to the next.
template <class T>
struct Course {
  std::vector<T> values;
  T At(float share) const {  // 0 to 1
    if (values.empty()) return T(1);
    float place = share * static_cast<float>(values.size() - 1);
    auto index = static_cast<size_t>(place);
    if (index + 1 >= values.size()) return values.back();
    float part = place - static_cast<float>(index);
    return values[index] * (1 - part) + values[index + 1] * part;
  }
};

class Effect : public Renderer, public FlatThing {
 protected:
  void BecameActive() override;
  void BecameInactive() override;

  // Where the effect is on the screen, in pixels from the lower left corner.
  struct Spot {
    glm::vec2 pixel{0};
    float unit = 1;  // pixels
  };
  Spot FindSpot() const;
  canvases::Sight Seen() const;

 private:
  static void Offer(std::vector<device::Turn>& turns);
};

namespace effects {

// For pictures that glow: 0 is paint, 1 is light, which is added to what lies below.
void Begin(DrawList& list, const Sprite& sprite, float glow, const glm::vec4& clip);

}  // namespace effects
}  // namespace engine
