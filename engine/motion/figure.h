// Inside of the motion folder: a figure as its text says it.
#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/ease.h"

namespace engine {

struct Sprite;

struct Figure {
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier one
    glm::vec2 at{0}, scale{1};
    float angle = 0;
  };
  struct Part {  // drawn in this order
    int bone = 0;
    const Sprite* sprite = nullptr;
    glm::vec2 at{0}, size{0};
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
    glm::vec2 At(float time) const;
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
