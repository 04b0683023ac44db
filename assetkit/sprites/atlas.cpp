/*
 * Packs the pieces of a group onto pages, writes each page as a picture and then an index that
 * tells where every sprite lies. Share decides the places, Paint copies the pixels there, and
 * WriteAtlas runs both and builds the index from the same places. Packed rectangles include the
 * gap on their right and lower side, so whoever reads their size has to take kGap off again.
 */
#include "assetkit/sprites/atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

#include <cstring>
#include <stdexcept>

#include "assetkit/parallel.h"

namespace sprites {
namespace {

using engine::AtlasSprite;
using engine::Picture;

constexpr int kGap = 8;  // three halvings keep a pixel between neighbours
// Ordered from small to large, with the longer side never shrinking: Share takes the first size
// that fits and stops at the first beyond its limit.
constexpr glm::ivec2 kPageSizes[] = {{256, 256},   {512, 256},   {512, 512},  {1024, 512},
                                     {1024, 1024}, {2048, 1024}, {2048, 2048}};

struct Page {
  std::vector<stbrp_rect> places;  // id: the piece's number
};

// Places what fits; true when that was all.
bool Pack(glm::ivec2 size, std::vector<stbrp_rect>& rects) {
  stbrp_context context;
  std::vector<stbrp_node> nodes(static_cast<size_t>(size.x));
  // The area is larger by one gap, since the gap of the last piece may hang over the edge: a piece
  // 256 wide asks for 264 and still fits a page of 256.
  stbrp_init_target(&context, size.x + kGap, size.y + kGap, nodes.data(), size.x);
  return stbrp_pack_rects(&context, rects.data(), static_cast<int>(rects.size())) == 1;
}

// One page as small as can be, else as many full ones as it takes.
std::vector<Page> Share(const std::vector<Piece>& pieces, int largest) {
  // Counts on `largest` being 256, 512, 1024 or 2048. The last size tried is then a square of that
  // side, so a piece that passes the check below fits at least on a page of its own, and every
  // round leaves fewer pieces.
  std::vector<stbrp_rect> left;
  for (size_t i = 0; i < pieces.size(); i++) {
    const Picture& picture = pieces[i].pixels.picture;
    if (std::max(picture.width, picture.height) > largest)
      throw std::runtime_error(pieces[i].name + ": is larger than an atlas page; draw it in assets/textures");
    left.push_back({static_cast<int>(i), picture.width + kGap, picture.height + kGap, 0, 0, 0});
  }
  std::vector<Page> pages;
  while (!left.empty()) {
    std::vector<stbrp_rect> rects, rest;
    for (glm::ivec2 size : kPageSizes) {
      if (std::max(size.x, size.y) > largest) break;
      // Each size starts again from the unplaced pieces. If none holds them all, `rects` keeps the
      // result of the largest size, and what was not packed there waits for the next page.
      rects = left;
      if (Pack(size, rects)) break;
    }
    Page page;
    for (const stbrp_rect& rect : rects) (rect.was_packed ? page.places : rest).push_back(rect);
    pages.push_back(std::move(page));
    left = std::move(rest);
  }
  return pages;
}

// Crops the page to its content: a place at x 264 with w 108 needs a width of 364, not 372. The
// resize fills with zeros, so gaps and unused areas stay transparent.
Picture Paint(const Page& page, const std::vector<Piece>& pieces) {
  Picture whole;
  for (const stbrp_rect& place : page.places) {
    whole.width = std::max(whole.width, place.x + place.w - kGap);
    whole.height = std::max(whole.height, place.y + place.h - kGap);
  }
  size_t stride = 4 * static_cast<size_t>(whole.width);
  whole.rgba.resize(stride * static_cast<size_t>(whole.height));
  for (const stbrp_rect& place : page.places) {
    const Picture& part = pieces[static_cast<size_t>(place.id)].pixels.picture;
    size_t row = 4 * static_cast<size_t>(part.width);
    uint8_t* to = whole.rgba.data() + stride * static_cast<size_t>(place.y) + 4 * static_cast<size_t>(place.x);
    for (size_t y = 0; y < static_cast<size_t>(part.height); y++)
      std::memcpy(to + y * stride, part.rgba.data() + y * row, row);
  }
  return whole;
}

// Takes `error` by reference on purpose: the writer in the first argument fills it during the
// call's evaluation, and it is read only after that.
void Check(bool written, const std::string& error) {
  if (!written) throw std::runtime_error(error);
}

}  // namespace

void WriteAtlas(const std::string& folder, const std::string& group, const std::vector<Piece>& pieces,
                const std::map<std::string, std::string>& also, int largest) {
  std::vector<Page> pages = Share(pieces, largest);
  auto file_name = [&](size_t number) { return group + "-" + std::to_string(number + 1) + ".picture"; };
  OnAllCores(pages.size(), [&](size_t i) {
    std::string error;
    Check(engine::WritePicture(folder + "/" + file_name(i), Paint(pages[i], pieces), &error), error);
  });

  // The map puts sprites in order of name, whatever page they landed on; of two pieces with the
  // same name, the later place wins.
  std::map<std::string, AtlasSprite> sprites;
  for (size_t i = 0; i < pages.size(); i++) {
    for (const stbrp_rect& place : pages[i].places) {
      const auto& [name, pixels] = pieces[static_cast<size_t>(place.id)];
      sprites[name] = {name,           file_name(i),   place.x,     place.y,
                       place.w - kGap, place.h - kGap, pixels.size, pixels.border};
    }
  }
  std::vector<AtlasSprite> index;
  for (const auto& [name, sprite] : sprites) index.push_back(sprite);
  for (const auto& [name, old] : also) {
    // A further name copies the entry and shares its pixels. The old name must be that of a piece,
    // not another further name; at() throws std::out_of_range for an unknown one.
    index.push_back(sprites.at(old));
    index.back().name = name;
  }
  std::string error;
  Check(engine::WriteAtlasIndex(folder + "/" + group + ".index", index, &error), error);
}

}  // namespace sprites
