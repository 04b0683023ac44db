/*
 * Collects vertices and indices in drawing order and cuts the indices into commands, one for each
 * run of the same look. Begin must come before the first shape, because shapes add their indices
 * to the last command.
 */
#include "engine/draw/draw_list.h"

#include "engine/draw/texture.h"

namespace engine {

void DrawList::Begin(const std::shared_ptr<Texture>& texture, FlatShader shader, const glm::vec4& clip,
                     const glm::vec4& parameters) {
  if (!commands.empty()) {
    FlatCommand& last = commands.back();
    if (last.texture == texture && last.shader == shader && last.clip == clip && last.parameters == parameters) return;
    // A command that got no shapes is replaced.
    if (last.count == 0) commands.pop_back();
  }
  commands.push_back({texture, shader, clip, parameters, static_cast<uint32_t>(indices.size()), 0});
}

void DrawList::Quad(const FlatVertex (&corners)[4]) {
  auto first = static_cast<uint32_t>(vertices.size());
  vertices.insert(vertices.end(), corners, corners + 4);
  // Two triangles share the diagonal from corner 0 to corner 2.
  for (uint32_t i : {0u, 1u, 2u, 2u, 3u, 0u}) indices.push_back(first + i);
  commands.back().count += 6;
}

void DrawList::Triangle(const FlatVertex& a, const FlatVertex& b, const FlatVertex& c) {
  auto first = static_cast<uint32_t>(vertices.size());
  for (const FlatVertex* v : {&a, &b, &c}) vertices.push_back(*v);
  for (uint32_t i : {0u, 1u, 2u}) indices.push_back(first + i);
  commands.back().count += 3;
}

}  // namespace engine
