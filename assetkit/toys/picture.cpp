/*
 * Paints toys into an RGBA picture without a graphics card, and stores and loads such pictures as
 * PNG. Paint first builds a ShadowMap from the solid triangles of all things, then has a Canvas
 * draw the solid ranges and after them the clear ones, which are tested against the solid depths.
 * Both fill triangles through FillTriangle and a Camera without perspective. The Canvas shades
 * each sample on its own, and Finish averages the samples into pixels.
 */
#include "assetkit/toys/picture.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec4.hpp>

#include "engine/draw/toy_light.h"

namespace toys {
namespace {

using glm::vec2;
using glm::vec3;
using glm::vec4;
namespace light = engine::toy_light;

constexpr int kSamples = 4;  // each way

// Two axes and a depth, in pixels.
struct Camera {
  vec3 right, up, to_viewer;
  float scale;
  vec2 middle, half;

  // x and y come out in pixels, with y running down. The depth stays in the units of the scene and
  // grows towards the viewer, so a larger value is nearer.
  vec3 Project(vec3 p) const {
    return {half.x + (glm::dot(p, right) - middle.x) * scale, half.y - (glm::dot(p, up) - middle.y) * scale,
            glm::dot(p, to_viewer)};
  }
};

struct Corner {
  vec3 place, normal;
  vec4 colour;
  float gloss, open;
};

// Calls visit(x, y, weights, nearness) for every pixel whose middle lies in the triangle, when it faces the viewer.
template <class Visit>
void FillTriangle(const vec3 p[3], int width, int height, const Visit& visit) {
  // Twice the signed area. As y runs down, it is positive for corners that run clockwise in the
  // picture; the others face away and are dropped, as are triangles seen edge on.
  float area = (p[1].x - p[0].x) * (p[2].y - p[0].y) - (p[1].y - p[0].y) * (p[2].x - p[0].x);
  if (area <= 1e-9f) return;
  // First and last pixel whose middle can lie inside, kept within the picture: an extent from 2.3
  // to 5.2 gives pixels 2 to 4, with middles at 2.5 and 4.5.
  auto low = [](float a, float b, float c) { return std::max(0, int(std::ceil(std::min({a, b, c}) - 0.5f))); };
  auto high = [](float a, float b, float c, int end) {
    return std::min(end - 1, int(std::floor(std::max({a, b, c}) - 0.5f)));
  };
  int right = high(p[0].x, p[1].x, p[2].x, width), bottom = high(p[0].y, p[1].y, p[2].y, height);
  for (int y = low(p[0].y, p[1].y, p[2].y); y <= bottom; y++)
    for (int x = low(p[0].x, p[1].x, p[2].x); x <= right; x++) {
      vec2 q(float(x) + 0.5f, float(y) + 0.5f);
      auto side = [&](const vec3& a, const vec3& b) {
        return ((b.x - a.x) * (q.y - a.y) - (b.y - a.y) * (q.x - a.x)) / area;
      };
      // Each corner's weight is the share of the area opposite to it. The three add up to 1, and a
      // negative one means that the pixel's middle lies beyond that edge.
      vec3 weight(side(p[1], p[2]), side(p[2], p[0]), side(p[0], p[1]));
      if (weight.x < 0 || weight.y < 0 || weight.z < 0) continue;
      visit(x, y, weight, weight.x * p[0].z + weight.y * p[1].z + weight.z * p[2].z);
    }
}

// What the light sees: how near to it the nearest surface lies.
class ShadowMap {
 public:
  explicit ShadowMap(const std::vector<Thing>& things) {
    vec3 to_light = light::ToKeyLight(), right = glm::normalize(glm::cross(to_light, vec3(0, 0, 1)));
    vec3 up = glm::cross(right, to_light);
    vec2 low(1e9f), high(-1e9f);
    for (const Thing& thing : things) {
      // The length of one column stands for the scale of the whole turn, so a thing must be scaled
      // alike along all axes. The resulting ball holds the mesh however it is turned.
      float reach = thing.mesh->radius * glm::length(thing.turn[0]);
      vec2 at(glm::dot(thing.at, right), glm::dot(thing.at, up));
      low = glm::min(low, at - reach), high = glm::max(high, at + reach);
    }
    float longest = std::max(high.x - low.x, high.y - low.y);
    side_ = things.size() == 1 ? 512 : 2048;
    camera_ = {right, up, to_light, float(side_) / longest, (low + high) * 0.5f, vec2(float(side_) * 0.5f)};
    // Where nothing is drawn, the depth stays far below that of any surface, so such places count
    // as lit.
    nearest_.assign(size_t(side_) * side_, -1e9f);
    for (const Thing& thing : things) Add(thing);
  }

  float Lit(vec3 place, vec3 normal) const {
    float texel = 1 / camera_.scale;
    // The step along the normal and the two texels of tolerance below keep a surface from shading
    // itself through the coarse grid. Depth and texel are both in scene units and can be added.
    vec3 p = camera_.Project(place + normal * (texel * 2.5f));
    float lit = 0;
    for (vec2 off : {vec2(-1.2f, -0.5f), vec2(0.5f, -1.2f), vec2(1.2f, 0.5f), vec2(-0.5f, 1.2f)}) {
      int x = std::clamp(int(p.x + off.x), 0, side_ - 1), y = std::clamp(int(p.y + off.y), 0, side_ - 1);
      // Four looks around the place give a share of 0, 0.25, 0.5, 0.75 or 1, which softens the
      // shadow's edge.
      lit += nearest_[size_t(y) * side_ + x] <= p.z + texel * 2 ? 0.25f : 0.0f;
    }
    return lit;
  }

 private:
  void Add(const Thing& thing) {
    const engine::IndexRange solid = thing.mesh->levels[thing.level].solid;
    for (uint32_t i = solid.first; i < solid.first + solid.count; i += 3) {
      vec3 p[3];
      for (int k = 0; k < 3; k++)
        p[k] = camera_.Project(thing.turn * thing.mesh->vertices[thing.mesh->indices[i + k]].Position() + thing.at);
      auto keep = [&](int x, int y, vec3, float nearness) {
        float& nearest = nearest_[size_t(y) * side_ + x];
        nearest = std::max(nearest, nearness);
      };
      // FillTriangle drops one direction of turning, so the triangle is offered both ways round:
      // faces turned away from the light cast shadows too.
      FillTriangle(p, side_, side_, keep);
      std::swap(p[1], p[2]);
      FillTriangle(p, side_, side_, keep);
    }
  }

  Camera camera_;
  int side_;
  std::vector<float> nearest_;
};

class Canvas {
 public:
  // Width and height are in pixels of the finished picture, `middle` in scene units along the
  // screen's axes. The scale grows with the samples, so the view stays the same.
  Canvas(int width, int height, float pixels_per_unit, vec2 middle)
      : width_(width * kSamples),
        height_(height * kSamples),
        samples_(size_t(width_) * height_),
        nearest_(size_t(width_) * height_, -1e9f),
        camera_{kScreenRight, kScreenUp, kToViewer, pixels_per_unit * kSamples, middle, vec2(width_, height_) * 0.5f} {}

  void Draw(const Thing& thing, engine::IndexRange range, const ShadowMap& shadows, bool solid) {
    // Divides the normals below back to unit length, since `turn` holds the scale as well.
    float scale = glm::length(thing.turn[0]);
    for (uint32_t i = range.first; i < range.first + range.count; i += 3) {
      std::array<Corner, 3> corners;
      vec3 p[3];
      for (int k = 0; k < 3; k++) {
        const engine::MeshVertex& vertex = thing.mesh->vertices[thing.mesh->indices[i + k]];
        vec4 colour = vec4(vertex.colour[0], vertex.colour[1], vertex.colour[2], vertex.colour[3]) / 255.0f;
        corners[k] = {thing.turn * vertex.Position() + thing.at, thing.turn * vertex.Normal() / scale, colour,
                      float(vertex.gloss) / 255, float(vertex.open) / 255};
        p[k] = camera_.Project(corners[k].place);
      }
      FillTriangle(p, width_, height_, [&](int x, int y, vec3 weight, float nearness) {
        size_t at = size_t(y) * width_ + x;
        if (nearness <= nearest_[at]) return;
        // Clear surfaces leave no depth, so one behind another still shows, blended in the order
        // of drawing. Solid ones must therefore all be drawn before them.
        if (solid) nearest_[at] = nearness;
        vec4 colour = Shade(corners, weight, shadows);
        // Red with opacity 0.25 over solid white gives (0.25, 0, 0, 0.25) + 0.75 * (1, 1, 1, 1) =
        // (1, 0.75, 0.75, 1).
        samples_[at] = vec4(vec3(colour) * colour.w, colour.w) + samples_[at] * (1 - colour.w);
      });
    }
  }

  Picture Finish() const {
    Picture picture{width_ / kSamples, height_ / kSamples, {}};
    for (int y = 0; y < picture.height; y++)
      for (int x = 0; x < picture.width; x++) {
        vec4 sum(0);
        for (int s = 0; s < kSamples * kSamples; s++)
          sum += samples_[size_t(y * kSamples + s / kSamples) * width_ + x * kSamples + s % kSamples];
        // Dividing by the summed alpha keeps empty samples from darkening an edge: with 8 of 16
        // samples solid red the sum is (8, 0, 0, 8), which gives full red with alpha 0.5, stored
        // as 128.
        vec3 colour = sum.w > 0 ? vec3(sum) / sum.w : vec3(0);
        for (float part : {colour.x, colour.y, colour.z, sum.w / (kSamples * kSamples)})
          picture.pixels.push_back(uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
      }
    return picture;
  }

 private:
  static vec4 Shade(const std::array<Corner, 3>& corners, vec3 weight, const ShadowMap& shadows) {
    auto mix = [&](auto member) {
      return corners[0].*member * weight.x + corners[1].*member * weight.y + corners[2].*member * weight.z;
    };
    // Mixing unit normals shortens them, hence the new normalizing.
    vec3 normal = glm::normalize(mix(&Corner::normal)), place = mix(&Corner::place);
    vec4 colour = mix(&Corner::colour);
    // Light is reckoned in linear colour and turned back for the screen afterwards; opacity passes
    // by unchanged.
    vec3 seen = light::LightToy(light::ToLinear(vec3(colour)), mix(&Corner::open), mix(&Corner::gloss), normal,
                                kToViewer, shadows.Lit(place, normal));
    return vec4(light::ToScreen(seen), colour.w);
  }

  // These stay ahead of the other members, whose initializers read them.
  int width_, height_;
  std::vector<vec4> samples_;  // colours multiplied by alpha
  std::vector<float> nearest_;
  Camera camera_;
};

}  // namespace

Picture Paint(const std::vector<Thing>& things, int width, int height, float pixels_per_unit, vec2 middle) {
  ShadowMap shadows(things);
  Canvas canvas(width, height, pixels_per_unit, middle);
  for (bool solid : {true, false})
    for (const Thing& thing : things) {
      const engine::MeshLevel& level = thing.mesh->levels[thing.level];
      canvas.Draw(thing, solid ? level.solid : level.clear, shadows, solid);
    }
  return canvas.Finish();
}

bool WritePng(const std::string& path, const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(picture.width);
  image.height = png_uint_32(picture.height);
  image.format = PNG_FORMAT_RGBA;
  // A row stride of 0 tells libpng that the rows follow each other without gaps.
  return png_image_write_to_file(&image, path.c_str(), 0, picture.pixels.data(), 0, nullptr) != 0;
}

bool ReadPng(const std::string& path, Picture* picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, path.c_str())) return false;
  // Set after the header is read, which fills in the file's own format, and before PNG_IMAGE_SIZE,
  // which depends on it. libpng then converts to four bytes a pixel. If reading the pixels fails,
  // the picture has already been replaced.
  image.format = PNG_FORMAT_RGBA;
  *picture = {int(image.width), int(image.height), std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
  return png_image_finish_read(&image, nullptr, picture->pixels.data(), 0, nullptr) != 0;
}

}  // namespace toys
