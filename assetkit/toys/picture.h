// Paints toys without a graphics card, as the board's camera sees them and in the board's light.
#pragma once

#include <cstdint>
#include <glm/mat3x3.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <string>
#include <vector>

#include "engine/data/mesh_file.h"

namespace toys {

// The board's camera looks 60 degrees down; its axes in the world. It is a parallel view: no thing shrinks with
// distance.
constexpr glm::vec3 kScreenRight{1, 0, 0};
constexpr glm::vec3 kScreenUp{0, 0.5f, 0.8660254f};
constexpr glm::vec3 kToViewer{0, 0.8660254f, -0.5f};

// A mesh somewhere in the world.
struct Thing {
  const engine::MeshData* mesh;
  size_t level = 0;
  glm::mat3 turn{1};  // with its scale
  glm::vec3 at{0};
};

struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;  // RGBA, not multiplied by alpha
};

// `middle` is the point of the screen plane (right, up) in the picture's middle; each pixel is the mean of 4 x 4
// samples.
Picture Paint(const std::vector<Thing>& things, int width, int height, float pixels_per_unit, glm::vec2 middle);

bool WritePng(const std::string& path, const Picture& picture);
bool ReadPng(const std::string& path, Picture* picture);

}  // namespace toys
