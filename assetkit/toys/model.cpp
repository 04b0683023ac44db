#include "assetkit/toys/model.h"

#include <meshoptimizer.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>

#include "assetkit/toys/hull.h"
#include "assetkit/toys/simplify.h"
#include "assetkit/toys/surface.h"

namespace toys {
namespace {

using glm::vec3;

// A coat of a part: what tells one triangle from its neighbour.
struct Finish {
  uint16_t part, coat;
};

// All parts in one; each triangle's coat is a number in `finishes`.
struct Skin {
  std::vector<vec3> points;
  std::vector<Triangle> triangles;
  std::vector<Finish> finishes;
};

// A point as one coat covers it: where coats meet, there are several at one place.
struct Spot {
  uint32_t point, finish;
  auto operator<=>(const Spot&) const = default;
};

// A level as a mesh has it: three numbers of spots for each triangle.
using Corners = std::vector<uint32_t>;

// The recipe's parts with their bounds, asked together.
class Body {
 public:
  explicit Body(const Recipe& recipe) : recipe_(recipe) {
    for (const Part& part : recipe.parts) {
      vec3 low, high;
      part.body.FindBounds(&low, &high);
      if (low.x > high.x) throw Mistake(recipe.file, part.line, "nothing is left of the part \"" + part.name + "\"");
      bounds_.emplace_back(low, high);
      low_ = glm::min(low_, low), high_ = glm::max(high_, high);
    }
  }

  const std::pair<vec3, vec3>& Bounds(size_t part) const { return bounds_[part]; }
  vec3 Low() const { return low_; }
  vec3 High() const { return high_; }
  float Length() const { return std::max({high_.x - low_.x, high_.y - low_.y, high_.z - low_.z}); }

  // The distance to the nearest part that nobody can look through; `limit` when it is not shorter. Crumbs and the like
  // may be left out.
  float Distance(vec3 p, float limit, size_t except = ~size_t{0}, bool crumbs = true) const {
    for (size_t i = 0; i < bounds_.size(); i++) {
      if (i == except || recipe_.parts[i].opacity < 1 || (!crumbs && IsCrumbs(recipe_.parts[i]))) continue;
      vec3 outside = glm::max(glm::max(bounds_[i].first - p, p - bounds_[i].second), vec3(0));
      if (glm::length(outside) < limit) limit = std::min(limit, recipe_.parts[i].body.At(p));
    }
    return limit;
  }

  bool IsCrumbs(const Part& part) const {
    return std::all_of(part.body.shapes.begin(), part.body.shapes.end(),
                       [this](const Shape& shape) { return shape.reach < 0.12f * Length(); });
  }

  // All parts as one solid, a little thicker.
  Field Whole(float grow) const {
    Field whole;
    for (size_t i = 0; i < bounds_.size(); i++) {
      Shape shape;
      shape.kind = Shape::Kind::kLike;
      shape.another = std::make_shared<Field>(recipe_.parts[i].body);
      shape.grow = grow;
      shape.centre = (bounds_[i].first + bounds_[i].second) * 0.5f;
      shape.reach = glm::distance(shape.centre, bounds_[i].second) + grow;
      whole.shapes.push_back(shape);
    }
    return whole;
  }

 private:
  const Recipe& recipe_;
  std::vector<std::pair<vec3, vec3>> bounds_;
  vec3 low_{kFar}, high_{-kFar};
};

constexpr uint32_t kHidden = ~0u;

Surface CoatPart(const Recipe& recipe, const Body& body, size_t index) {
  const Part& part = recipe.parts[index];
  auto [low, high] = body.Bounds(index);
  vec3 sides = high - low;
  float longest = std::max({sides.x, sides.y, sides.z}), whole = body.Length();
  // Small parts get smaller cells, but not as many as large ones.
  float cell = longest / (std::clamp(76 * std::sqrt(longest / whole), 22.0f, 76.0f) * part.detail);
  Surface surface = FindSurface(part.body, low, high, cell);
  if (surface.triangles.empty())
    throw Mistake(recipe.file, part.line, "nothing is left of the part \"" + part.name + "\"");
  for (uint32_t coat = 1; coat < part.coats.size(); coat++) {
    const Field& region = part.coats[coat].region;
    bool covers = false;
    CutSurface(
        &surface, part.body, cell, [&](vec3 p) { return region.At(p); },
        [&](Triangle& t) { t.coat = coat, covers = true; });
    if (!covers)
      throw Mistake(recipe.file, part.coats[coat].line, "this paint does not touch the part \"" + part.name + "\"");
  }
  const float buried = 0.012f * whole;
  CutSurface(
      &surface, part.body, cell, [&](vec3 p) { return body.Distance(p, buried, index) + buried; },
      [](Triangle& t) { t.coat = kHidden; });
  std::erase_if(surface.triangles, [](const Triangle& t) { return t.coat == kHidden; });
  return surface;
}

Skin JoinParts(const Recipe& recipe, const Body& body) {
  Skin skin;
  for (size_t part = 0; part < recipe.parts.size(); part++) {
    Surface surface = CoatPart(recipe, body, part);
    const uint32_t first_point = uint32_t(skin.points.size()), first_finish = uint32_t(skin.finishes.size());
    skin.points.insert(skin.points.end(), surface.points.begin(), surface.points.end());
    for (size_t coat = 0; coat < recipe.parts[part].coats.size(); coat++)
      skin.finishes.push_back({uint16_t(part), uint16_t(coat)});
    for (Triangle t : surface.triangles) {
      for (uint32_t& corner : t.corner) corner += first_point;
      t.coat += first_finish;
      skin.triangles.push_back(t);
    }
  }
  return skin;
}

// Small parts and painted marks count more: with few triangles left, an eye must still be round.
float FindWeight(const Recipe& recipe, const Body& body, Finish finish) {
  const Part& part = recipe.parts[finish.part];
  float reach = part.body.shapes[0].reach;
  if (finish.coat > 0) reach = std::min(reach, part.coats[finish.coat].region.shapes[0].reach);
  return std::clamp(0.25f * body.Length() * body.Length() / (reach * reach), 1.0f, 50.0f);
}

// Numbers the spots in the order in which the coarsest level, then the one before it and so on, uses them.
std::vector<Spot> FindSpots(const std::vector<std::vector<Triangle>>& levels, std::vector<Corners>* corners) {
  std::vector<Spot> spots;
  std::map<Spot, uint32_t> numbers;
  corners->resize(levels.size());
  for (size_t i = levels.size(); i-- > 0;) {
    Corners& list = (*corners)[i];
    for (const Triangle& t : levels[i])
      for (uint32_t corner : t.corner) {
        auto [known, fresh] = numbers.try_emplace({corner, t.coat}, uint32_t(spots.size()));
        if (fresh) spots.push_back(known->first);
        list.push_back(known->second);
      }
    meshopt_optimizeVertexCache(list.data(), list.data(), list.size(), spots.size());
  }
  return spots;
}

// How much of the sky the place sees: 1 in the open, less the nearer other surfaces stand. Crumbs darken nothing: there
// are too few corners around them to show it.
float FindOpenness(const Body& body, vec3 p, vec3 normal) {
  float shade = 0, weight = 1;
  for (int i = 1; i <= 4; i++) {
    float reach = 0.0275f * float(i) * body.Length();
    shade += weight * (reach - body.Distance(p + normal * reach, reach, ~size_t{0}, false)) / reach;
    weight *= 0.75f;
  }
  return std::clamp(1 - shade * 0.42f, 0.0f, 1.0f);
}

// A flat face would mirror the light as a whole and turn pale at once, so it is duller than what is rounded. Its
// corners belong to it: three of eight neighbours that face the same way are enough, of a tube's there are two.
bool IsFlat(const Body& body, const Part& part, vec3 p, vec3 normal) {
  const float step = 0.1f * body.Length();
  const vec3 side = glm::normalize(glm::cross(normal, std::abs(normal.y) < 0.8f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
  const vec3 across = glm::cross(normal, side);
  int alike = 0;
  for (int i = 0; i < 8; i++) {
    const float angle = 0.785398f * float(i);
    const vec3 near = p + (side * std::cos(angle) + across * std::sin(angle)) * step;
    const vec3 slope = part.body.Slope(near, 0.01f * body.Length()) + vec3(1e-9f);
    alike += std::abs(part.body.At(near)) < 0.1f * step && glm::dot(glm::normalize(slope), normal) > 0.992f;
  }
  return alike >= 3;
}

vec3 FindColour(const Coat& coat, vec3 p) {
  vec3 colour = coat.colour;
  for (const Ramp& ramp : coat.ramps) {
    vec3 way = ramp.to - ramp.from;
    float share = glm::smoothstep(0.0f, 1.0f, glm::dot(p - ramp.from, way) / glm::dot(way, way));
    colour = glm::mix(colour, ramp.colour, share * ramp.amount);
  }
  return colour;
}

// The recipe's axes and units into those of the board.
struct Placement {
  vec3 centre;
  float scale;

  vec3 Place(vec3 p) const { return Turn(p - centre) * scale; }
  static vec3 Turn(vec3 v) { return {v.x, v.y, -v.z}; }
};

// How light falls on each point of the skin.
struct Shades {
  std::vector<vec3> normals;
  std::vector<float> open;
  std::vector<char> flat;
};

// Each point takes part of its neighbours' shade: where parts meet it would jump from point to point, and show as
// streaks.
void SoftenShades(const std::vector<Triangle>& triangles, std::vector<float>* open) {
  std::vector<float> sum(open->size()), count(open->size());
  for (const Triangle& t : triangles)
    for (uint32_t corner : t.corner)
      for (uint32_t other : t.corner) sum[corner] += (*open)[other], count[corner]++;
  for (size_t i = 0; i < sum.size(); i++)
    if (count[i] > 0) (*open)[i] = sum[i] / count[i];
}

Shades FindShades(const Recipe& recipe, const Body& body, const Skin& skin, const std::vector<Triangle>& triangles) {
  Shades shades{std::vector<vec3>(skin.points.size()), std::vector<float>(skin.points.size(), -1),
                std::vector<char>(skin.points.size())};
  for (const Triangle& t : triangles)
    for (uint32_t corner : t.corner) {
      if (shades.open[corner] >= 0) continue;
      const vec3 p = skin.points[corner];
      const Part& part = recipe.parts[skin.finishes[t.coat].part];
      shades.normals[corner] = glm::normalize(part.body.Slope(p, 0.01f * body.Length()) + vec3(1e-9f));
      shades.open[corner] = FindOpenness(body, p, shades.normals[corner]);
      shades.flat[corner] = IsFlat(body, part, p, shades.normals[corner]);
    }
  for (int i = 0; i < 3; i++) SoftenShades(triangles, &shades.open);
  return shades;
}

constexpr float kFlatGloss = 0.3f;

engine::MeshVertex MakeVertex(const Part& part, const Coat& coat, const Placement& placement, vec3 p, vec3 normal,
                              float open, bool flat) {
  const vec3 colour = FindColour(coat, p);
  engine::MeshVertex vertex{};
  vertex.SetPosition(placement.Place(p));
  vertex.SetNormal(Placement::Turn(normal));
  auto byte = [](float share) { return uint8_t(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
  for (int k = 0; k < 3; k++) vertex.colour[k] = byte(colour[k]);
  vertex.colour[3] = byte(part.opacity);
  vertex.gloss = byte(coat.gloss * (flat ? kFlatGloss : 1));
  vertex.open = byte(open);
  return vertex;
}

// Adds the triangles, turned to run clockwise, solid parts first.
engine::MeshLevel AddLevel(engine::MeshData* mesh, const std::vector<uint32_t>& corners) {
  engine::MeshLevel level;
  for (bool clear : {false, true}) {
    engine::IndexRange& range = clear ? level.clear : level.solid;
    range.first = uint32_t(mesh->indices.size());
    for (size_t i = 0; i < corners.size(); i += 3) {
      if ((mesh->vertices[corners[i]].colour[3] < 255) != clear) continue;
      for (size_t k : {i, i + 2, i + 1}) mesh->indices.push_back(uint16_t(corners[k]));
    }
    range.count = uint32_t(mesh->indices.size()) - range.first;
  }
  return level;
}

// Where the toy would balance.
vec3 FindCentreOfMass(const Surface& closed) {
  glm::dvec3 sum(0);
  double volume = 0;
  for (const Triangle& t : closed.triangles) {
    glm::dvec3 a(closed.points[t.corner[0]]), b(closed.points[t.corner[1]]), c(closed.points[t.corner[2]]);
    double part = glm::dot(a, glm::cross(b, c));
    sum += (a + b + c) * (part / 4);
    volume += part;
  }
  return vec3(sum / volume);
}

// The outline that the light sees, pulled inwards so that a toy does not speckle itself.
void AddShadow(engine::MeshData* mesh, const Surface& closed, const Field& whole, const Body& body,
               const Placement& placement) {
  auto levels = Simplify({.points = closed.points, .ruin = 1}, closed.triangles, {{220}});
  std::vector<Corners> corners;
  std::vector<Spot> spots = FindSpots(levels, &corners);
  uint32_t first = uint32_t(mesh->vertices.size());
  const float inwards = 0.025f * body.Length();
  for (const Spot& spot : spots) {
    const vec3 p = closed.points[spot.point];
    vec3 normal = glm::normalize(whole.Slope(p, 0.01f * body.Length()) + vec3(1e-9f));
    bool thin = whole.At(p - normal * inwards) > -0.6f * inwards;
    engine::MeshVertex vertex{};
    vertex.SetPosition(placement.Place(p - normal * (thin ? inwards * 0.4f : inwards)));
    vertex.SetNormal(Placement::Turn(normal));
    vertex.colour[3] = 255;
    mesh->vertices.push_back(vertex);
  }
  for (uint32_t& corner : corners[0]) corner += first;
  mesh->shadow = AddLevel(mesh, corners[0]).solid;
}

constexpr size_t kHullCorners = 24;

void AddHulls(engine::MeshData* mesh, const Recipe& recipe, const Placement& placement, size_t vertices) {
  std::vector<vec3> points;
  for (size_t i = 0; i < vertices; i++) points.push_back(mesh->vertices[i].Position());
  if (recipe.hulls.empty()) mesh->hulls.push_back(FindHull(points, kHullCorners));
  for (const HullBox& box : recipe.hulls) {
    vec3 a = placement.Place(box.low), b = placement.Place(box.high);
    std::vector<vec3> inside;
    for (vec3 p : points)
      if (glm::clamp(p, glm::min(a, b), glm::max(a, b)) == p) inside.push_back(p);
    if (inside.size() < 4) throw Mistake(recipe.file, box.line, "this box holds nothing of the toy");
    mesh->hulls.push_back(FindHull(inside, kHullCorners));
  }
}

void FindExtent(engine::MeshData* mesh) {
  mesh->low = vec3(kFar), mesh->high = vec3(-kFar);
  for (const engine::MeshVertex& vertex : mesh->vertices) {
    vec3 p = vertex.Position();
    mesh->low = glm::min(mesh->low, p), mesh->high = glm::max(mesh->high, p);
    mesh->radius = std::max(mesh->radius, glm::length(p));
  }
}

// Round toys are 1.15 units wide; long ones longer, so that they do not look small beside them.
float FindScale(const Recipe& recipe, vec3 sides) {
  float longest = std::max({sides.x, sides.y, sides.z}), shortest = std::min({sides.x, sides.y, sides.z});
  float middle = sides.x + sides.y + sides.z - longest - shortest;
  return recipe.size.value_or(std::clamp(1.15f * std::pow(longest / middle, 0.25f), 1.15f, 1.5f)) / longest;
}

}  // namespace

Model BuildModel(const Recipe& recipe) {
  Body body(recipe);
  const float coarse = body.Length() / 36;
  Field whole = body.Whole(coarse * 0.2f);
  Surface closed = FindSurface(whole, body.Low(), body.High(), coarse);

  Skin skin = JoinParts(recipe, body);
  Look look{skin.points, [&](uint32_t finish) { return FindWeight(recipe, body, skin.finishes[finish]); }, {}, 1e-3f};
  std::vector<std::vector<Triangle>> levels = Simplify(look, skin.triangles, {{9000}});
  const Shades shades = FindShades(recipe, body, skin, levels[0]);
  look.open = shades.open, look.stretch = 3e-6f;
  for (auto& level : Simplify(look, levels[0], {{2136, 3e-10f}, {956, 3e-9f}, {402, 3e-8f}})) levels.push_back(level);
  std::vector<Corners> corners;
  std::vector<Spot> spots = FindSpots(levels, &corners);
  vec3 low(kFar), high(-kFar);
  for (const Spot& spot : spots)
    low = glm::min(low, skin.points[spot.point]), high = glm::max(high, skin.points[spot.point]);
  const Placement placement{FindCentreOfMass(closed), FindScale(recipe, high - low)};

  Model model;
  for (const Spot& spot : spots) {
    const Finish finish = skin.finishes[spot.finish];
    const Part& part = recipe.parts[finish.part];
    model.fine.vertices.push_back(MakeVertex(part, part.coats[finish.coat], placement, skin.points[spot.point],
                                             shades.normals[spot.point], shades.open[spot.point],
                                             shades.flat[spot.point]));
  }
  model.fine.levels.push_back(AddLevel(&model.fine, corners[0]));
  const size_t used = *std::max_element(corners[1].begin(), corners[1].end()) + size_t{1};
  model.mesh.vertices.assign(model.fine.vertices.begin(), model.fine.vertices.begin() + ptrdiff_t(used));
  for (size_t i = 1; i < corners.size(); i++) model.mesh.levels.push_back(AddLevel(&model.mesh, corners[i]));
  AddHulls(&model.mesh, recipe, placement, used);
  FindExtent(&model.mesh);
  FindExtent(&model.fine);
  AddShadow(&model.mesh, closed, whole, body, placement);
  return model;
}

}  // namespace toys
