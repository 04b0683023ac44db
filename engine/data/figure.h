// A figure with bones as its text says it (docs/figures.md). Read by the build, which refuses a wrong one, and by the
// game.
#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/ease.h"

namespace engine {

struct Figure {
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier one
    glm::vec2 at{0}, scale{1};
    float angle = 0;
  };
  struct Part {  // drawn in this order
    int bone = 0;
    std::string sprite;
    glm::vec2 at{0}, size{0};  // no size: the sprite's own
    float angle = 0;
  };
  enum class Channel { kAt, kAngle, kScale, kAlpha };
  struct Key {
    float time;
    glm::vec2 value;
    Ease ease;  // of the way to this key
  };
  struct Track {
    int bone;
    Channel channel;
    std::vector<Key> keys;
  };
  struct Motion {
    std::string name;
    float length = 0;
    std::vector<Track> tracks;
  };
  std::vector<Bone> bones;
  std::vector<Part> parts;
  std::vector<Motion> motions;

  int FindBone(const std::string& name) const;    // -1 = none
  int FindMotion(const std::string& name) const;  // -1 = none

  // Null when the text is wrong; `error` names the line.
  static std::shared_ptr<const Figure> Parse(const std::string& text, std::string* error);
};

}  // namespace engine
