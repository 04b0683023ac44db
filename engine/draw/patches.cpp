#include "engine/draw/patches.h"

namespace engine {
namespace {

constexpr size_t kMost = 6;

// What is drawn in vain when two become one. Below 0 it is worth it: each patch costs a look at everything, and a large
// one is nearly the whole.
float Waste(const Patch& a, const Patch& b) { return a.With(b).Share() - 1.6f * (a.Share() + b.Share()) - 0.03f; }

}  // namespace

Patch Patch::Of(const glm::mat4& view, glm::vec3 low, glm::vec3 high) {
  glm::vec3 half = (high - low) * 0.5f;
  glm::vec2 middle(view * glm::vec4((low + high) * 0.5f, 1)), reach(0);
  for (int i = 0; i < 3; i++) reach += glm::abs(glm::vec2(view[i])) * half[i];
  return {(middle - reach) * 0.5f + 0.5f, (middle + reach) * 0.5f + 0.5f};
}

void Patches::Add(Patch patch) {
  patch = patch.Grown(glm::vec2(0));
  if (patch.low.x >= patch.high.x || patch.low.y >= patch.high.y) return;
  for (;;) {
    size_t best = 0;
    for (size_t i = 1; i < list_.size(); i++) {
      if (Waste(list_[i], patch) < Waste(list_[best], patch)) best = i;
    }
    if (list_.empty() || (list_.size() < kMost && Waste(list_[best], patch) > 0)) break;
    patch = patch.With(list_[best]);
    list_.erase(list_.begin() + static_cast<std::ptrdiff_t>(best));
  }
  list_.push_back(patch);
}

float Patches::Share() const {
  float sum = 0;
  for (const Patch& patch : list_) sum += patch.Share();
  return sum;
}

Patch Patches::TakeOff(float share) {
  Patch& rest = list_.back();
  Patch strip = rest;
  strip.low.y = rest.high.y - share / (rest.high.x - rest.low.x);
  if (strip.low.y > rest.low.y + 0.01f) {
    rest.high.y = strip.low.y;
  } else {
    strip.low.y = rest.low.y;
    list_.pop_back();
  }
  return strip;
}

}  // namespace engine
