// What flat things are drawn from: triangles in screen pixels (origin lower left, y up), in drawing order. Canvases,
// particles and trails fill it, the device draws it; neighbours with the same look become one call.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <vector>

namespace engine {

class Texture;

enum class FlatShader : uint8_t {
  kSprite,  // texture × colour, premultiplied
  kGlyph,   // texture red = fill in colour, green = outline in second colour under it
  kGold,  // like kGlyph, filled with gold and a shine; extra runs from 0 to 1 over the element, parameters: how far the
          // shine runs, how wide it is
  kAdd,   // texture × colour, added: light, sparks; extra.x: how much it also covers what lies below
};

constexpr glm::vec4 kNoClip{-1e9f, -1e9f, 1e9f, 1e9f};  // left, bottom, right, top in pixels

struct FlatVertex {
  glm::vec2 position;
  glm::vec2 uv;
  uint32_t color = 0xffffffff;  // R in the lowest byte, not premultiplied
  uint32_t color2 = 0xffffffff;
  glm::vec2 extra{0};  // second texture coordinate
};

struct FlatCommand {
  std::shared_ptr<Texture> texture;  // none: plain white
  FlatShader shader = FlatShader::kSprite;
  glm::vec4 clip = kNoClip;
  glm::vec4 parameters{0};
  uint32_t first = 0, count = 0;  // indices
};

inline uint32_t PackColor(const glm::vec4& color) {  // from 0 to 1
  uint32_t packed = 0;
  for (int i = 3; i >= 0; --i) {
    float share = color[i] < 0 ? 0 : color[i] > 1 ? 1 : color[i];
    packed = packed << 8 | static_cast<uint32_t>(share * 255 + 0.5f);
  }
  return packed;
}

struct DrawList {
  std::vector<FlatVertex> vertices;
  std::vector<uint32_t> indices;
  std::vector<FlatCommand> commands;

  void Clear() { vertices.clear(), indices.clear(), commands.clear(); }
  // Starts a command, or goes on with the last one when the look is the same.
  void Begin(const std::shared_ptr<Texture>& texture, FlatShader shader, const glm::vec4& clip,
             const glm::vec4& parameters = glm::vec4(0));
  void Quad(const FlatVertex (&corners)[4]);  // lower left, upper left, upper right, lower right
  void Triangle(const FlatVertex& a, const FlatVertex& b, const FlatVertex& c);
};

}  // namespace engine
