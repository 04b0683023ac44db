/*
 * Turns a field, negative inside the solid, into triangles, and cuts such triangles along the zero
 * line of a second field. FindSurface samples the field on a grid, gives each cell with both signs
 * one point, and joins the points of four cells wherever a grid edge changes sign. CutSurface
 * keeps one value of the second field for each point: it first moves near points onto the line,
 * then splits the triangles that still reach over it. Both use Settle to bring points back to the
 * surface.
 */
#include "assetkit/toys/surface.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>
#include <unordered_map>

namespace toys {
namespace {

using glm::ivec3;
using glm::vec3;

// Values of the field at the corners of a grid. Far from the surface a block shares one value: only its sign counts.
struct Grid {
  vec3 origin;
  float cell;
  ivec3 count;
  std::vector<float> values;

  size_t At(int x, int y, int z) const { return (size_t(z) * count.y + y) * count.x + x; }
  vec3 Point(vec3 place) const { return origin + place * cell; }
};

constexpr int kBlock = 5;

Grid Sample(const Field& field, vec3 low, vec3 high, float cell) {
  // Leaves at least one cell of margin on each side: a box 1 wide with cells of 0.25 gets 4 + 3 =
  // 7 samples, from low - 0.25 to high + 0.25.
  Grid grid{low - cell, cell, ivec3(glm::ceil((high - low) / cell)) + 3, {}};
  grid.values.resize(size_t(grid.count.x) * grid.count.y * grid.count.z);
  const float half_diagonal = 0.866f * kBlock * cell;
  for (int bz = 0; bz < grid.count.z; bz += kBlock)
    for (int by = 0; by < grid.count.y; by += kBlock)
      for (int bx = 0; bx < grid.count.x; bx += kBlock) {
        ivec3 end = glm::min(ivec3(bx, by, bz) + kBlock, grid.count);
        float middle = field.At(grid.Point(vec3(bx, by, bz) + (kBlock - 1) * 0.5f));
        // A block's samples lie at most 3.46 cells from its middle, and the bound is 4.33 * 1.25 =
        // 5.41 cells. So the shared value has the right sign for all of them while the field
        // changes by less than about 1.56 per unit of length.
        bool far_off = std::abs(middle) > half_diagonal * 1.25f;
        for (int z = bz; z < end.z; z++)
          for (int y = by; y < end.y; y++)
            for (int x = bx; x < end.x; x++)
              grid.values[grid.At(x, y, z)] = far_off ? middle : field.At(grid.Point(vec3(x, y, z)));
      }
  return grid;
}

// Walks along the slope until the point lies on the surface; never further than a cell.
vec3 Settle(const Field& field, vec3 p, float cell, int steps) {
  for (int i = 0; i < steps; i++) {
    float d = field.At(p);
    if (std::abs(d) < cell * 0.002f) break;
    vec3 slope = field.Slope(p, cell * 0.2f);
    float steep2 = glm::dot(slope, slope);
    // On a nearly flat field the division below would throw the point far off.
    if (steep2 < 0.05f) break;
    // A Newton step: with d = 0.1 and a slope of length 2 the point moves 0.1 / 2 = 0.05.
    vec3 step = slope * (d / steep2);
    float length = glm::length(step);
    p -= length > cell * 0.6f ? step * (cell * 0.6f / length) : step;
  }
  return p;
}

// The point of a cell that the surface passes through: the middle of its crossings with the cell's edges.
bool FindCellPoint(const Grid& grid, int x, int y, int z, vec3* point) {
  float value[8];
  int inside = 0;
  for (int k = 0; k < 8; k++) {
    // The bits of k are the corner's x, y and z; 0 itself counts as outside.
    value[k] = grid.values[grid.At(x + (k & 1), y + (k >> 1 & 1), z + (k >> 2))];
    inside += value[k] < 0;
  }
  if (inside == 0 || inside == 8) return false;
  vec3 sum(0);
  int crossings = 0;
  for (int k = 0; k < 8; k++)
    for (int axis = 0; axis < 3; axis++) {
      int other = k | 1 << axis;
      // When k already has this axis's bit, other equals k; skipping that visits each of the 12
      // edges once.
      if (other == k || (value[k] < 0) == (value[other] < 0)) continue;
      vec3 crossing(k & 1, k >> 1 & 1, k >> 2);
      // Values -1 and 3 give -1 / -4 = 0.25 of the way. The signs differ here, so the divisor is
      // not 0.
      crossing[axis] = value[k] / (value[k] - value[other]);
      sum += crossing;
      crossings++;
    }
  *point = grid.Point(vec3(x, y, z) + sum / float(crossings));
  return true;
}

void AddQuad(Surface* surface, uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
  auto& p = surface->points;
  // The shorter diagonal gives less stretched triangles; either split keeps the turning direction
  // of a, b, c, d.
  if (glm::distance(p[a], p[c]) <= glm::distance(p[b], p[d])) {
    surface->triangles.push_back({{a, b, c}});
    surface->triangles.push_back({{a, c, d}});
  } else {
    surface->triangles.push_back({{a, b, d}});
    surface->triangles.push_back({{b, c, d}});
  }
}

}  // namespace

Surface FindSurface(const Field& field, vec3 low, vec3 high, float cell) {
  Surface surface;
  Grid grid = Sample(field, low, high, cell);
  constexpr uint32_t kNone = ~0u;
  std::vector<uint32_t> point_of_cell(grid.values.size(), kNone);
  for (int z = 0; z + 1 < grid.count.z; z++)
    for (int y = 0; y + 1 < grid.count.y; y++)
      for (int x = 0; x + 1 < grid.count.x; x++) {
        vec3 p;
        if (!FindCellPoint(grid, x, y, z, &p)) continue;
        point_of_cell[grid.At(x, y, z)] = uint32_t(surface.points.size());
        surface.points.push_back(Settle(field, p, cell, 3));
      }
  // Each edge of the grid that the surface crosses joins the points of the four cells around it.
  for (int z = 1; z + 1 < grid.count.z; z++)
    for (int y = 1; y + 1 < grid.count.y; y++)
      for (int x = 1; x + 1 < grid.count.x; x++) {
        // The loops start at 1 because cell_point looks one cell back. Grid edges on the lowest
        // border are left out, so the box has to enclose the solid.
        bool inside = grid.values[grid.At(x, y, z)] < 0;
        for (int axis = 0; axis < 3; axis++) {
          ivec3 along(0), u(0), v(0);
          along[axis] = 1, u[(axis + 1) % 3] = 1, v[(axis + 2) % 3] = 1;
          if (inside == (grid.values[grid.At(x + along.x, y + along.y, z + along.z)] < 0)) continue;
          auto cell_point = [&](int i, int j) {
            return point_of_cell[grid.At(x - u.x * i - v.x * j, y - u.y * i - v.y * j, z - u.z * i - v.z * j)];
          };
          // Looking back from the far end of the edge, a, b, c, d run counter-clockwise. That
          // faces outwards when the edge starts inside; otherwise the order is reversed.
          uint32_t a = cell_point(1, 1), b = cell_point(0, 1), c = cell_point(0, 0), d = cell_point(1, 0);
          if (std::max({a, b, c, d}) == kNone) continue;
          inside ? AddQuad(&surface, a, b, c, d) : AddQuad(&surface, a, d, c, b);
        }
      }
  return surface;
}

void CutSurface(Surface* surface, const Field& field, float cell, const std::function<float(vec3)>& side,
                const std::function<void(Triangle&)>& inside) {
  std::vector<float> value(surface->points.size());
  std::vector<char> used(surface->points.size());
  for (const Triangle& t : surface->triangles)
    for (uint32_t c : t.corner) used[c] = 1;
  // Points close to the line move onto it: that saves slivers.
  for (size_t i = 0; i < value.size(); i++) {
    if (!used[i]) continue;
    vec3& p = surface->points[i];
    value[i] = side(p);
    if (std::abs(value[i]) > cell * 0.3f) continue;
    const float h = cell * 0.1f;
    vec3 normal = field.Slope(p, h);
    vec3 slope(side(p + vec3(h, 0, 0)) - value[i], side(p + vec3(0, h, 0)) - value[i],
               side(p + vec3(0, 0, h)) - value[i]);
    slope /= h;
    // Takes away the part along the normal, so that the point slides over the surface instead of
    // leaving it.
    slope -= normal * (glm::dot(slope, normal) / std::max(1e-6f, glm::dot(normal, normal)));
    float steep2 = glm::dot(slope, slope);
    if (steep2 < 0.1f) continue;
    vec3 moved = Settle(field, p - slope * (value[i] / steep2), cell, 1);
    // A weak slope asks for a long way: a value of 0.2 cells at slope length 0.4 means 0.5 cells.
    // Such a point stays, and its triangles are cut instead.
    if (glm::distance(moved, p) > cell * 0.4f) continue;
    p = moved;
    // Exactly 0, since the code below finds points on the line by comparing with 0.
    value[i] = 0;
  }

  std::unordered_map<uint64_t, uint32_t> cuts;
  auto cut = [&](uint32_t a, uint32_t b) {
    // The smaller number goes first, so 3-7 and 7-3 are one key and neighbouring triangles share
    // the cut point without a gap. The new point's number is fixed here, so points and value must
    // grow together.
    auto [known, fresh] = cuts.try_emplace(uint64_t(std::min(a, b)) << 32 | std::max(a, b), uint32_t(value.size()));
    if (!fresh) return known->second;
    vec3 pa = surface->points[a], pb = surface->points[b];
    float va = value[a], vb = value[b];
    for (int i = 0; i < 3; i++) {  // the line bends between the two points
      vec3 p = glm::mix(pa, pb, va / (va - vb));
      float v = side(p);
      // The new point replaces the end on its own side. One end stays negative and the other does
      // not, so va - vb never becomes 0.
      if ((v < 0) == (va < 0))
        pa = p, va = v;
      else
        pb = p, vb = v;
    }
    surface->points.push_back(Settle(field, glm::mix(pa, pb, va / (va - vb)), cell, 1));
    value.push_back(0);
    return known->second;
  };

  std::vector<Triangle> result;
  auto add = [&](uint32_t a, uint32_t b, uint32_t c, uint32_t coat, bool is_inside) {
    result.push_back({{a, b, c}, coat});
    // The callback may change the triangle, as it is already in the result. The reference holds
    // only during the call, because the next push can move the list.
    if (is_inside) inside(result.back());
  };
  for (const Triangle& t : surface->triangles) {
    const uint32_t* c = t.corner;
    float low = std::min({value[c[0]], value[c[1]], value[c[2]]});
    float high = std::max({value[c[0]], value[c[1]], value[c[2]]});
    if (low >= 0 || high <= 0) {
      bool all_on_line = low == 0 && high == 0;
      // With three zeros the corners tell nothing, so the middle of the triangle decides.
      bool is_inside = all_on_line
                           ? side((surface->points[c[0]] + surface->points[c[1]] + surface->points[c[2]]) / 3.0f) < 0
                           : low < 0;
      add(c[0], c[1], c[2], t.coat, is_inside);
      continue;
    }
    // Turn it so that the first corner stands alone on its side, or on the line between the other two.
    int k = 0;
    // Values reach here with both signs, so at most one is 0. For (-1, 0, 2) the 0 leads and the
    // cut ends in that corner; for (2, -1, -3) the 2 leads and both its edges are cut.
    auto leads = [&](float first, float second, float third) {
      return first == 0 ? second * third < 0 : first * second < 0 && first * third < 0;
    };
    while (!leads(value[c[k]], value[c[(k + 1) % 3]], value[c[(k + 2) % 3]])) k++;
    uint32_t a = c[k], b = c[(k + 1) % 3], d = c[(k + 2) % 3];
    bool first_inside = value[a] < 0;
    if (value[a] == 0) {
      uint32_t m = cut(b, d);
      add(a, b, m, t.coat, value[b] < 0);
      add(a, m, d, t.coat, value[d] < 0);
    } else {
      uint32_t ab = cut(a, b), ad = cut(a, d);
      add(a, ab, ad, t.coat, first_inside);
      add(ab, b, d, t.coat, !first_inside);
      add(ab, d, ad, t.coat, !first_inside);
    }
  }
  surface->triangles = std::move(result);
}

}  // namespace toys
