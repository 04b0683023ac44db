// Pictures. A texture is a handle: its pixels are read when it is first drawn. A name without a file shows a checkered
// square and complains once. Texture coordinates start at the lower left corner.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct Picture;

class Texture {
 public:
  virtual ~Texture() = default;
  virtual glm::ivec2 Size() = 0;  // in pixels
  virtual void Prepare() = 0;     // reads it now, where the first drawing would come at a bad time

  static std::shared_ptr<Texture> Named(const std::string& name);     // of assets/, shared, repeating at its edges
  static std::shared_ptr<Texture> FromFile(const std::string& path);  // a .png at run time; none when it is no picture
  static std::shared_ptr<Texture> FromPixels(glm::ivec2 size, std::vector<uint8_t> rgba);  // top row first
  // For a camera to draw into: 16 bits a pixel, or 32 with a transparent ground.
  static std::shared_ptr<Texture> Target(glm::ivec2 size, bool transparent = false);
  // For glyphs, written piece by piece: red = fill, green = outline. Starts empty.
  static std::shared_ptr<Texture> Sheet(glm::ivec2 size);

  // Of a sheet: two bytes a pixel, top row first; the place counts from the upper left corner.
  virtual void Write(glm::ivec2 place, glm::ivec2 size, const uint8_t* red_green) = 0;
  // What a target or a picture from pixels holds now, as a .png; false when it cannot be written.
  virtual bool Save(const std::string& path) = 0;

  static void DropUnseen();  // frees the pixels of files that no recent frame showed; they are read again when needed
  static int Count();        // alive, for leak tests
};

// A picture on an atlas page: size and borders in interface units (the borders stay unstretched: left bottom right
// top).
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  glm::vec4 uv{0, 0, 1, 1};  // left bottom right top
  glm::vec2 size{0};
  glm::vec4 border{0};

  static const Sprite* Named(const std::string& name);  // never null; lives as long as the game
  static bool Exists(const std::string& name);
  static std::optional<Picture> Pixels(const std::string& name);  // for whoever draws it himself; none when missing
};

}  // namespace engine
