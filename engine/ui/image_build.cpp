// How pictures turn into triangles.
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/draw_list.h"
#include "engine/draw/texture.h"
#include "engine/ui/flat_place.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

// A box of the rectangle and the part of the texture on it, both as left bottom right top.
struct Brush {
  DrawList& list;
  uint32_t color;

  void Box(const glm::vec4& box, const glm::vec4& uv) {
    if (Empty(box)) return;
    list.Quad({{{box.x, box.y}, {uv.x, uv.y}, color},
               {{box.x, box.w}, {uv.x, uv.w}, color},
               {{box.z, box.w}, {uv.z, uv.w}, color},
               {{box.z, box.y}, {uv.z, uv.y}, color}});
  }

  // Nine boxes; too small a rectangle squeezes the borders. A middle that is smaller than drawn shows its own middle
  // only: squeezed, the edges that run through it would blur. Without borders on an axis it is squeezed all the same.
  void Sliced(const glm::vec4& box, const Sprite& sprite) {
    glm::vec2 size(box.z - box.x, box.w - box.y);
    glm::vec4 border = sprite.border, uv = sprite.uv;
    std::array<std::array<float, 4>, 2> place, share;
    glm::vec2 hidden;
    for (int axis = 0; axis < 2; ++axis) {
      float low = border[axis], high = border[axis + 2];
      float squeeze = low + high > size[axis] ? size[axis] / (low + high) : 1;
      float span = uv[axis + 2] - uv[axis], whole = sprite.size[axis];
      place[axis] = {box[axis], box[axis] + low * squeeze, box[axis + 2] - high * squeeze, box[axis + 2]};
      share[axis] = {uv[axis], uv[axis] + span * low / whole, uv[axis + 2] - span * high / whole, uv[axis + 2]};
      float drawn = low + high > 0 ? whole - low - high : 0, shown = place[axis][2] - place[axis][1];
      hidden[axis] = std::max(0.0f, drawn - shown) / 2 * span / whole;
    }
    for (int y = 0; y < 3; ++y) {
      for (int x = 0; x < 3; ++x) {
        glm::vec2 skip(x == 1 ? hidden.x : 0, y == 1 ? hidden.y : 0);
        Box({place[0][x], place[1][y], place[0][x + 1], place[1][y + 1]},
            {share[0][x] + skip.x, share[1][y] + skip.y, share[0][x + 1] - skip.x, share[1][y + 1] - skip.y});
      }
    }
  }

  void Tiled(const glm::vec4& box, const Sprite& sprite) {
    glm::vec2 room(box.z - box.x, box.w - box.y);
    glm::vec2 step = glm::max(sprite.size, glm::max(room / 64.0f, glm::vec2(1)));  // never a flood of tiles
    glm::vec2 span(sprite.uv.z - sprite.uv.x, sprite.uv.w - sprite.uv.y), low(sprite.uv);
    glm::vec2 rim = span / sprite.size / 2.0f;  // half a pixel: what lies around the sprite would show as a seam
    low += rim, span -= rim * 2.0f;
    for (float y = 0; y < room.y; y += step.y) {
      for (float x = 0; x < room.x; x += step.x) {
        glm::vec2 part = glm::min(step, room - glm::vec2(x, y));
        glm::vec2 end = low + span * part / step;
        Box({box.x + x, box.y + y, box.x + x + part.x, box.y + y + part.y}, {low.x, low.y, end.x, end.y});
      }
    }
  }

  // A fan from the middle, clockwise from the top, over the border of the rectangle.
  void Radial(const glm::vec4& box, const glm::vec4& uv, float amount) {
    auto vertex = [&](glm::vec2 share) {
      return FlatVertex{{box.x + (box.z - box.x) * share.x, box.y + (box.w - box.y) * share.y},
                        {uv.x + (uv.z - uv.x) * share.x, uv.y + (uv.w - uv.y) * share.y},
                        color};
    };
    auto edge = [](float turn) {  // of the unit square, at a share of the whole turn
      glm::vec2 way(std::sin(turn * 6.2831853f), std::cos(turn * 6.2831853f));
      return way / std::max(std::abs(way.x), std::abs(way.y)) * 0.5f + 0.5f;
    };
    float from = 0;
    for (float corner : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
      float to = std::min(corner, amount);
      if (to <= from) break;
      list.Triangle(vertex({0.5f, 0.5f}), vertex(edge(from)), vertex(edge(to)));
      from = to;
    }
  }
};

const glm::vec4 kWhole{0, 0, 1, 1};

// Cuts a box and its part of the texture to the share that is filled.
void Cut(Image::Fill fill, float amount, glm::vec4& box, glm::vec4& uv) {
  bool across = fill == Image::Fill::kLeftToRight || fill == Image::Fill::kRightToLeft;
  bool from_low = fill == Image::Fill::kLeftToRight || fill == Image::Fill::kBottomToTop;
  int low = across ? 0 : 1, high = low + 2;
  for (glm::vec4* range : {&box, &uv}) {
    float length = ((*range)[high] - (*range)[low]) * amount;
    if (from_low) {
      (*range)[high] = (*range)[low] + length;
    } else {
      (*range)[low] = (*range)[high] - length;
    }
  }
}

}  // namespace

void Image::Build(DrawList& list) {
  const Rect& rect = *GetRect();
  glm::vec4 box(rect.LocalMin(), rect.LocalMax());
  glm::vec4 uv = sprite_ ? sprite_->uv : kWhole;
  if (keep_aspect_ && sprite_ && sprite_->size.x > 0 && sprite_->size.y > 0) {
    glm::vec2 size(box.z - box.x, box.w - box.y);
    glm::vec2 fitted = sprite_->size * std::min(size.x / sprite_->size.x, size.y / sprite_->size.y);
    box = {-fitted * rect.Pivot(), fitted * (1.0f - rect.Pivot())};
  }
  list.Begin(sprite_ ? sprite_->texture : nullptr, FlatShader::kSprite, kNoClip);
  Brush brush{list, PackColor(Color())};
  bool bordered = sprite_ && sprite_->border != glm::vec4(0);
  switch (kind_) {
    case Kind::kSimple:
      return brush.Box(box, uv);
    case Kind::kSliced:
      return bordered ? brush.Sliced(box, *sprite_) : brush.Box(box, uv);
    case Kind::kTiled:
      return sprite_ ? brush.Tiled(box, *sprite_) : brush.Box(box, uv);
    case Kind::kFilled:
      if (fill_ == Fill::kRadial) return brush.Radial(box, uv, amount_);
      Cut(fill_, amount_, box, uv);
      return bordered ? brush.Sliced(box, *sprite_) : brush.Box(box, uv);
  }
}

void RawImage::Build(DrawList& list) {
  const Rect& rect = *GetRect();
  list.Begin(texture_, FlatShader::kSprite, kNoClip);
  Brush{list, PackColor(Color())}.Box({rect.LocalMin(), rect.LocalMax()},
                                      {window_.x, window_.y, window_.x + window_.z, window_.y + window_.w});
}

}  // namespace engine
