// Pictures as the game loads them, and the index that says where on the atlas pages each sprite lies.
//
// Pixels are RGBA, premultiplied, top row first: blend with ONE, ONE_MINUS_SRC_ALPHA. Sprites on a page stand apart far
// enough for bilinear filtering and three levels of mipmaps. What is read is sound: every sprite lies inside its page's
// picture as written, sizes are above 0, borders fit in.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // 4 * width * height
};

// A file is replaced whole or not at all; `error` says what is wrong.
bool WritePicture(const std::string& path, const Picture& picture, std::string* error);
std::optional<Picture> ReadPicture(const std::string& path, std::string* error);
std::optional<glm::ivec2> PictureSize(const std::string& path);  // without reading the pixels

struct AtlasSprite {
  std::string name;
  std::string page;                         // the picture's file name, beside the index
  int x = 0, y = 0, width = 0, height = 0;  // pixels from the page's upper left corner
  glm::vec2 size{0};                        // in interface units
  glm::vec4 border{0};                      // left bottom right top, in interface units; all 0: not a nine-slice
};

class AtlasIndex {
 public:
  // Every *.index file of a folder. A sprite named twice, or a broken line, is an error with file and line.
  bool Read(const std::string& folder, std::string* error);
  // Null for an unknown name. Upper and lower case are the same: "UI_ICON_COIN" finds ui_icon_coin.
  const AtlasSprite* Find(std::string_view name) const;
  const std::vector<AtlasSprite>& Sprites() const { return sprites_; }

 private:
  std::vector<AtlasSprite> sprites_;
  std::unordered_map<std::string, size_t> places_;
};

// One index file; several may lie in a folder.
bool WriteAtlasIndex(const std::string& path, const std::vector<AtlasSprite>& sprites, std::string* error);

}  // namespace engine
