#include "engine/draw/sorting.h"

#include <algorithm>
#include <array>

namespace engine {

int SortingLayerByName(std::string_view name) {
  static constexpr std::array<std::string_view, 14> names = {"ParticleBack", "Default", "Particle", "UI1",    "UI2",
                                                             "UI3",          "UI4",     "UI5",      "UI6",    "UI7",
                                                             "UI8",          "UI9",     "UI10",     "Overlay"};
  auto it = std::find(names.begin(), names.end(), name);
  // "Default" is 0, as renderers start with it; what lies below it is negative.
  return it == names.end() ? 0 : static_cast<int>(it - names.begin()) - 1;
}

}  // namespace engine
