// Pictures. A texture is a handle: its pixels are read when it is first drawn. A name without a file shows a checkered
// square and complains once.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Texture {
 public:
  virtual ~Texture() = default;
  virtual glm::ivec2 Size() = 0;  // in pixels

  static std::shared_ptr<Texture> Named(const std::string& name);      // of assets/, shared, repeating at its edges
  static std::shared_ptr<Texture> FromFile(const std::string& path);   // a .png at run time; none when it is no picture
  static std::shared_ptr<Texture> FromPixels(glm::ivec2 size, std::vector<uint8_t> rgba);  // top row first
  static std::shared_ptr<Texture> Target(glm::ivec2 size);  // for a camera to draw into
  static int Count();  // alive, for leak tests
};

// A picture on an atlas page: size and borders in interface units (the borders stay unstretched: left bottom right top).
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  glm::vec4 uv{0, 0, 1, 1};  // left bottom right top
  glm::vec2 size{0};
  glm::vec4 border{0};

  static const Sprite* Named(const std::string& name);  // never null; lives as long as the game
  static bool Exists(const std::string& name);
};

}  // namespace engine
