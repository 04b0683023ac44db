/*
 * Turns names from the atlas index into sprites: a shared page texture plus the part of the page
 * that belongs to the name. The index is read once, when first needed, and a failed read is
 * complained about then. Named makes a sprite once and keeps it, while Pixels reads the page from
 * disk at every call.
 */
#include <map>

#include "engine/data/atlas_file.h"
#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/draw/gpu_texture.h"

namespace engine {
namespace {

std::string Folder() { return paths::Assets() + "/atlas"; }

const AtlasIndex& Index() {
  static const AtlasIndex index = [] {
    AtlasIndex read;
    std::string error;
    if (!read.Read(Folder(), &error)) Complain(error);
    return read;
  }();
  return index;
}

Sprite Make(const std::string& name) {
  Sprite sprite;
  sprite.name = name;
  const AtlasSprite* found = Index().Find(name);
  std::string page = found ? Folder() + "/" + found->page : name;
  auto pixels = found ? PictureSize(page) : std::nullopt;
  sprite.texture = GpuTexture::Shared(GpuTexture::Kind::kPage, page);
  sprite.size = found ? found->size : glm::vec2(100);
  if (!pixels) return sprite;  // the checkered square
  // The atlas counts y from the top, texture coordinates from the bottom: on a page 100 high, y 10
  // and height 20 give 100 - 10 - 20 = 70, so v runs from 0.7 to 0.9.
  glm::vec2 low(found->x, pixels->y - found->y - found->height), size(found->width, found->height), all(*pixels);
  sprite.uv = glm::vec4(low / all, (low + size) / all);
  sprite.border = found->border;
  return sprite;
}

}  // namespace

const Sprite* Sprite::Named(const std::string& name) {
  static std::map<std::string, Sprite> sprites;
  auto known = sprites.find(name);
  // Entries of a std::map stay where they are when others are added, so pointers given out earlier
  // remain valid.
  if (known == sprites.end()) known = sprites.emplace(name, Make(name)).first;
  return &known->second;
}

std::optional<Picture> Sprite::Pixels(const std::string& name) {
  const AtlasSprite* found = Index().Find(name);
  std::string error;
  auto page = found ? ReadPicture(Folder() + "/" + found->page, &error) : std::nullopt;
  if (!page) return std::nullopt;
  Picture cut{found->width, found->height, {}};
  for (int row = 0; row < cut.height; ++row) {
    auto from = page->rgba.begin() + 4 * ((found->y + row) * page->width + found->x);
    cut.rgba.insert(cut.rgba.end(), from, from + 4 * cut.width);
  }
  return cut;
}

bool Sprite::Exists(const std::string& name) { return Index().Find(name) != nullptr; }

}  // namespace engine
