// Inside of the draw folder: which parts of a kept picture must be drawn again. A few rectangles, as shares of the
// picture from its lower left corner; many small changes join into them.
#pragma once

#include <glm/common.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <vector>

namespace engine {

struct Patch {
  glm::vec2 low{0}, high{1};

  float Share() const { return (high.x - low.x) * (high.y - low.y); }
  bool Touches(const Patch& other) const {
    return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
  }
  Patch With(const Patch& other) const { return {glm::min(low, other.low), glm::max(high, other.high)}; }
  Patch Grown(glm::vec2 by) const { return {glm::max(low - by, glm::vec2(0)), glm::min(high + by, glm::vec2(1))}; }
  // Whole pixels: left, bottom, width, height.
  static Patch Of(glm::ivec4 pixels, glm::ivec2 size) {
    return {glm::vec2(pixels.x, pixels.y) / glm::vec2(size),
            glm::vec2(pixels.x + pixels.z, pixels.y + pixels.w) / glm::vec2(size)};
  }
  glm::ivec4 Pixels(glm::ivec2 size) const {
    constexpr float kNothing = 0.01f;  // what rounding may have added
    glm::ivec2 from(glm::floor(low * glm::vec2(size) + kNothing)), to(glm::ceil(high * glm::vec2(size) - kNothing));
    return {from, to - from};
  }
  // What a box in the world covers, seen without perspective. It may lie outside of the picture.
  static Patch Of(const glm::mat4& view, glm::vec3 low, glm::vec3 high);
};

class Patches {
 public:
  void Add(Patch patch);
  void AddAll() { Add({}); }
  void Clear() { list_.clear(); }
  bool Empty() const { return list_.empty(); }
  float Share() const;  // what overlaps counts twice
  const std::vector<Patch>& List() const { return list_; }

  Patch TakeOff(float share);  // a strip of at most this size; there must be one

 private:
  std::vector<Patch> list_;
};

}  // namespace engine
