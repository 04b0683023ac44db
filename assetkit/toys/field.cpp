/*
 * Computes signed distances to solids: negative inside, positive outside, zero on the surface.
 * Field::At goes through its shapes in order and joins each to what came before. For every copy of
 * a shape, Shape::Distance moves the point into the copy's frame, applies the warps and measures
 * the plain form there. It skips copies by the bounding ball that FindReach computes, so FindReach
 * must run again after a shape's measures change. Slope and FindBounds learn about the solid by
 * sampling At.
 */
#include "assetkit/toys/field.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace toys {
namespace {

using glm::vec2;
using glm::vec3;
using glm::vec4;

// Differs from the plain minimum only where a and b are less than `width` apart. Where they are
// equal it is lower by a quarter of the width: 1 and 1 with width 0.4 give 0.9, which fills the
// seam.
float SoftMin(float a, float b, float width) {
  if (width <= 0) return std::min(a, b);
  float h = std::max(width - std::abs(a - b), 0.0f) / width;
  return std::min(a, b) - h * h * width * 0.25f;
}

float SoftMax(float a, float b, float width) { return -SoftMin(-a, -b, width); }

// From the distances to a profile and to two parallel planes: the solid between them, its edges rounded.
float Extrude(float profile, float beyond, float round) {
  // Moves both surfaces inwards by `round`, and the subtraction at the end moves them out again.
  // Flat sides stay where they were; just the edges become round.
  vec2 w(profile + round, beyond + round);
  return std::min(std::max(w.x, w.y), 0.0f) + glm::length(glm::max(w, vec2(0))) - round;
}

float Ellipsoid(vec3 p, vec3 radii) {
  if (radii.x == radii.y && radii.y == radii.z) return glm::length(p) - radii.x;
  float k0 = glm::length(p / radii), k1 = glm::length(p / (radii * radii));
  // For unequal radii this is an estimate, though zero exactly on the surface. At the centre k1
  // vanishes, so the smallest radius answers instead of a division by zero.
  return k1 < 1e-6f ? -std::min({radii.x, radii.y, radii.z}) : k0 * (k0 - 1) / k1;
}

// Two balls and the cone that touches both.
float RoundCone(vec3 p, vec4 from, vec4 to) {
  vec3 a(from), axis = vec3(to) - a;
  float ra = from.w, rb = to.w, length2 = glm::dot(axis, axis), shrink = ra - rb, slant2 = length2 - shrink * shrink;
  // One ball swallows the other, or both centres coincide: no cone touches both. Centres 1 apart
  // with radii 3 and 1 give 1 - 4 = -3. This also keeps a zero length from the division below.
  if (slant2 <= 1e-10f) return std::min(glm::length(p - a) - ra, glm::length(p - vec3(to)) - rb);
  float inverse = 1 / length2;
  vec3 pa = p - a;
  float y = glm::dot(pa, axis), z = y - length2;
  vec3 off = pa * length2 - axis * y;
  // All three squares carry the factor length2 * length2, which saves roots and divisions;
  // `inverse` takes it out again after the root.
  float x2 = glm::dot(off, off), y2 = y * y * length2, z2 = z * z * length2;
  float k = std::copysign(shrink * shrink * x2, shrink);
  // Beyond the cone's end at `to` the ball there is nearest, before its start the ball at `from`;
  // in between it is the slanted side.
  if (std::copysign(slant2 * z2, z) > k) return std::sqrt(x2 + z2) * inverse - rb;
  if (std::copysign(slant2 * y2, y) < k) return std::sqrt(x2 + y2) * inverse - ra;
  return (std::sqrt(x2 * slant2 * inverse) + y * shrink) * inverse - ra;
}

// A closed outline; sides that run along the axis x = 0 of a lathe are no surface.
float Polygon(vec2 p, const std::vector<vec2>& corners, bool lathe) {
  float nearest = kFar;
  bool inside = false;
  for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
    vec2 a = corners[j], side = corners[i] - a, w = p - a;
    // Counts the sides that a ray to the right crosses; an odd number means inside. The first test
    // rules out level sides, so side.y is not zero in the division.
    if ((a.y > p.y) != (corners[i].y > p.y) && (w.x < side.x * w.y / side.y)) inside = !inside;
    // Must come after the crossing test: the side on the axis still closes the outline, but
    // measuring to it would put a surface inside the solid.
    if (lathe && a.x <= 0 && corners[i].x <= 0) continue;
    // The lower bound keeps two equal corners in a row from dividing by zero.
    float along = std::clamp(glm::dot(w, side) / std::max(1e-12f, glm::dot(side, side)), 0.0f, 1.0f);
    vec2 off = w - side * along;
    nearest = std::min(nearest, glm::dot(off, off));
  }
  return inside ? -std::sqrt(nearest) : std::sqrt(nearest);
}

vec2 Turn(vec2 v, float angle) {
  float c = std::cos(angle), s = std::sin(angle);
  return {c * v.x - s * v.y, s * v.x + c * v.y};
}

float OwnDistance(const Shape& shape, vec3 p) {
  // Its meaning depends on the kind: radii of a ball, half sides of a box, radius and half height
  // of a cylinder, ring and tube radius of a torus, half thickness of a plate in x.
  const vec3 size = shape.size;
  switch (shape.kind) {
    case Shape::Kind::kBall:
      return Ellipsoid(p, size);
    case Shape::Kind::kTube: {
      float d = kFar;
      for (size_t i = 0; i + 1 < shape.path.size(); i++)
        d = std::min(d, RoundCone(p, shape.path[i], shape.path[i + 1]));
      return d;
    }
    case Shape::Kind::kBox: {
      vec3 w = glm::abs(p) - size + shape.round;
      return glm::length(glm::max(w, vec3(0))) + std::min(std::max({w.x, w.y, w.z}), 0.0f) - shape.round;
    }
    case Shape::Kind::kCylinder:
      return Extrude(glm::length(vec2(p.x, p.z)) - size.x, std::abs(p.y) - size.y, shape.round);
    case Shape::Kind::kTorus:
      return glm::length(vec2(glm::length(vec2(p.x, p.z)) - size.x, p.y)) - size.y;
    case Shape::Kind::kLathe:
      // Here `round` thickens the solid, whereas box, cylinder and plate keep their size.
      // FindReach adds it for the lathe for this reason.
      return Polygon({glm::length(vec2(p.x, p.z)), p.y}, shape.outline, true) - shape.round;
    case Shape::Kind::kPlate:
      return Extrude(Polygon({p.x, p.y}, shape.outline, false), std::abs(p.z) - size.x, shape.round);
    case Shape::Kind::kSlabs:
      // Endless slabs, size.x apart and size.y thick. With 1 and 0.2, a point at height 2.3 is 0.3
      // from the slab at 2, so 0.2 from its surface.
      return std::abs(p.y - size.x * std::round(p.y / size.x)) - size.y * 0.5f;
    case Shape::Kind::kWedges: {
      float sector = 6.2831853f / size.x, angle = std::atan2(p.z, p.x);
      // size.x wedges around the axis, each filling the share size.y of its sector. With 6 and
      // 0.5, sectors span 60 degrees and wedges 30, so a point at 20 degrees is 5 outside.
      float off = std::abs(angle - sector * std::round(angle / sector)) - sector * size.y * 0.5f;
      return glm::length(vec2(p.x, p.z)) * std::sin(std::clamp(off, -1.5f, 1.5f));
    }
    case Shape::Kind::kBelow:
      return p.y;
    case Shape::Kind::kLike:
      return shape.another->At(p);
  }
  return kFar;
}

}  // namespace

float Shape::Distance(vec3 p, float limit) const {
  for (const Frame& frame : copies) {
    vec3 q = frame.turn * (p - frame.at);
    // A copy whose ball is no nearer than `limit` cannot lower the result. If that holds for all
    // copies, the caller gets `limit` back, not the true distance.
    if (glm::length(q - centre) - reach >= limit) continue;
    float ridge = 0;
    if (flutes > 0) {
      float r = glm::length(vec2(q.x, q.z));
      // The ridges fade towards the axis, where the angle jumps: 8 flutes of depth 0.05 reach full
      // height at radius 0.4. They are measured before the twist, so they stay upright while the
      // body winds.
      ridge = flute_depth * std::cos(flutes * std::atan2(q.z, q.x)) * std::min(1.0f, r / (flutes * flute_depth));
    }
    if (twist != 0) {
      vec2 turned = Turn({q.x, q.z}, twist * q.y);
      q.x = turned.x, q.z = turned.y;
    }
    if (bend != 0) {
      vec2 turned = Turn({q.x, q.y}, bend * q.x);
      q.x = turned.x, q.y = turned.y;
    }
    limit = std::min(limit, OwnDistance(*this, q) - grow - ridge);
  }
  return limit;
}

float Field::At(vec3 p) const {
  float d = kFar;
  for (const Shape& shape : shapes) {
    switch (shape.join) {
      case Shape::Join::kAdd:
        // Beyond d + blend SoftMin would return d unchanged, so the shape need not be measured
        // farther than that.
        d = SoftMin(d, shape.Distance(p, d + shape.blend), shape.blend);
        break;
      case Shape::Join::kCut:
        // Removes from what earlier shapes built, so order matters. With d = -1 and blend 0.2, a
        // cutter more than 1.2 away changes nothing.
        d = SoftMax(d, -shape.Distance(p, shape.blend - d), shape.blend);
        break;
      case Shape::Join::kKeep:
        // Needs the true distance with no limit: a shape far away must still remove everything
        // outside it.
        d = SoftMax(d, shape.Distance(p, kFar), shape.blend);
        break;
    }
  }
  return d;
}

vec3 Field::Slope(vec3 p, float step) const {
  // Four corners of a tetrahedron give the slope with four samples instead of six. They add up to
  // zero, so a constant part of the distance cancels out.
  const vec3 corners[4] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  vec3 sum(0);
  for (vec3 corner : corners) sum += corner * At(p + corner * step);
  return sum / (4 * step);
}

void Field::FindBounds(vec3* low, vec3* high) const {
  vec3 a(kFar), b(-kFar);
  for (const Shape& shape : shapes) {
    // Shapes that cut or keep can only take away, and endless ones have no ball, so neither adds
    // to the bounds.
    if (shape.join != Shape::Join::kAdd || shape.reach >= kFar) continue;
    for (const Frame& frame : shape.copies) {
      // `turn` leads from the field into the copy; for a rotation the transpose is the inverse and
      // leads back.
      vec3 centre = glm::transpose(frame.turn) * shape.centre + frame.at;
      // Blending can push the surface out by up to a quarter of the blend, as SoftMin shows.
      a = glm::min(a, centre - shape.reach - shape.blend * 0.25f);
      b = glm::max(b, centre + shape.reach + shape.blend * 0.25f);
    }
  }
  // Balls are a loose fit: look where the solid really is.
  constexpr int kSteps = 20;
  vec3 step = (b - a) / float(kSteps);
  // The surface in a cell is at most half a diagonal from its middle; 0.6 leaves some margin.
  float slack = glm::length(step) * 0.6f;
  *low = vec3(kFar), *high = vec3(-kFar);
  for (int z = 0; z < kSteps; z++)
    for (int y = 0; y < kSteps; y++)
      for (int x = 0; x < kSteps; x++) {
        vec3 p = a + step * (vec3(x, y, z) + 0.5f);
        if (At(p) > slack) continue;
        *low = glm::min(*low, p - step * 0.5f);
        *high = glm::max(*high, p + step * 0.5f);
      }
}

void FindReach(Shape* shape) {
  vec3 low(kFar), high(-kFar);
  auto hold = [&](vec3 a, vec3 b) { low = glm::min(low, a), high = glm::max(high, b); };
  const vec3 size = shape->size;
  switch (shape->kind) {
    case Shape::Kind::kBall:
    case Shape::Kind::kBox:
      hold(-size, size);
      break;
    case Shape::Kind::kTube:
      for (vec4 p : shape->path) hold(vec3(p) - p.w, vec3(p) + p.w);
      break;
    case Shape::Kind::kCylinder:
      hold({-size.x, -size.y, -size.x}, {size.x, size.y, size.x});
      break;
    case Shape::Kind::kTorus:
      hold(-vec3(size.x + size.y, size.y, size.x + size.y), vec3(size.x + size.y, size.y, size.x + size.y));
      break;
    case Shape::Kind::kLathe:
      for (vec2 p : shape->outline) hold({-p.x, p.y, -p.x}, {p.x, p.y, p.x});
      break;
    case Shape::Kind::kPlate:
      for (vec2 p : shape->outline) hold({p.x, p.y, -size.x}, {p.x, p.y, size.x});
      break;
    case Shape::Kind::kLike:
      shape->another->FindBounds(&low, &high);
      break;
    case Shape::Kind::kSlabs:
    case Shape::Kind::kWedges:
    case Shape::Kind::kBelow:
      // These kinds have no end, so centre and reach stay as they were.
      return;
  }
  // Twist and bend turn points about the origin and keep their distance from it. A ball around the
  // origin therefore still holds the warped shape, while one around its middle might not.
  bool warped = shape->bend != 0 || shape->twist != 0;
  vec3 middle = (low + high) * 0.5f;
  shape->centre = warped ? vec3(0) : middle;
  shape->reach = glm::length(high - middle) + (warped ? glm::length(middle) : 0) + shape->grow + shape->flute_depth +
                 (shape->kind == Shape::Kind::kLathe ? shape->round : 0);
}

}  // namespace toys
