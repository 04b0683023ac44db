#include "assetkit/toys/simplify.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/mat4x4.hpp>
#include <glm/matrix.hpp>
#include <queue>

namespace toys {
namespace {

using glm::dvec3;
using glm::vec3;

// The sum of squared distances to planes, each with its weight.
struct Quadric {
  double xx = 0, yy = 0, zz = 0, xy = 0, yz = 0, zx = 0, x = 0, y = 0, z = 0, w = 0;

  void AddPlane(dvec3 n, dvec3 on, double weight) {
    double d = -glm::dot(n, on);
    xx += weight * n.x * n.x, yy += weight * n.y * n.y, zz += weight * n.z * n.z;
    xy += weight * n.x * n.y, yz += weight * n.y * n.z, zx += weight * n.z * n.x;
    x += weight * n.x * d, y += weight * n.y * d, z += weight * n.z * d, w += weight * d * d;
  }
  void Add(const Quadric& q) {
    xx += q.xx, yy += q.yy, zz += q.zz, xy += q.xy, yz += q.yz, zx += q.zx, x += q.x, y += q.y, z += q.z, w += q.w;
  }
  double At(dvec3 p) const {
    return p.x * p.x * xx + p.y * p.y * yy + p.z * p.z * zz + w +
           2 * (p.x * p.y * xy + p.y * p.z * yz + p.z * p.x * zx + p.x * x + p.y * y + p.z * z);
  }
};

// The same for how light a place is: that runs straight over each triangle, a plane in four dimensions.
struct ShadeQuadric {
  glm::dmat4 squares{0};
  glm::dvec4 line{0};
  double rest = 0;

  void AddTriangle(const dvec3 p[3], const float open[3], double area) {
    const dvec3 normal = glm::normalize(glm::cross(p[1] - p[0], p[2] - p[0]));
    dvec3 slope(0);
    for (int k = 0; k < 3; k++) slope += double(open[k]) * glm::cross(normal, p[(k + 2) % 3] - p[(k + 1) % 3]);
    slope /= 2 * area;
    const glm::dvec4 plane(slope, -1);
    const double off = open[0] - glm::dot(slope, p[0]);
    squares += glm::outerProduct(plane, plane) * area;
    line += plane * (off * area);
    rest += off * off * area;
  }
  void Add(const ShadeQuadric& q) { squares += q.squares, line += q.line, rest += q.rest; }
  double At(dvec3 p, double open) const {
    const glm::dvec4 place(p, open);
    return glm::dot(place, squares * place) + 2 * glm::dot(line, place) + rest;
  }
};

constexpr uint32_t kNone = ~0u;

// What wrong light costs, next to a wrong surface: of normals, and of shades.
constexpr double kFalseLight = 1e-5;
constexpr double kFalseShade = 2e-3;

class Simplifier {
 public:
  Simplifier(const Look& look, std::vector<Triangle> triangles)
      : look_(look),
        points_(look.points),
        triangles_(std::move(triangles)),
        around_(points_.size()),
        error_(points_.size()),
        shade_(look.open.empty() ? 0 : points_.size()),
        normals_(points_.size()),
        standing_(points_.size()),
        left_(triangles_.size()) {
    vec3 low(1e9f), high(-1e9f);
    for (vec3 p : points_) low = glm::min(low, p), high = glm::max(high, p);
    length2_ = glm::dot(high - low, high - low) / 3;
    for (uint32_t t = 0; t < triangles_.size(); t++)
      for (uint32_t corner : triangles_[t].corner) around_[corner].push_back(t);
    for (const Triangle& t : triangles_) AddTriangle(t, look_.weight(t.coat));
    for (dvec3& normal : normals_) normal = glm::dot(normal, normal) > 0 ? glm::normalize(normal) : normal;
    for (uint32_t u = 0; u < points_.size(); u++) FindLinks(u), AddLines(u);
    for (uint32_t u = 0; u < points_.size(); u++) Offer(u);
  }

  // Takes points away, the cheapest first, until the goal is reached.
  std::vector<Triangle> Reach(const Goal& goal) {
    while (!offers_.empty()) {
      Step step = offers_.top();
      if (step.cost > (left_ > goal.most_triangles ? look_.ruin : goal.error) * length2_ * length2_) break;
      offers_.pop();
      const bool holds = standing_[step.from] == Standing::kOffered;
      standing_[step.from] = Standing::kNone;
      if (around_[step.from].empty()) continue;
      holds ? Take(step.from, step.to) : Offer(step.from);
    }
    std::vector<Triangle> result;
    for (const Triangle& t : triangles_)
      if (t.corner[0] != kNone) result.push_back(t);
    return result;
  }

 private:
  // Whether a point has a step in the queue.
  enum class Standing : uint8_t { kNone, kOffered, kOutdated };

  // The point `from` moves onto its neighbour `to`.
  struct Step {
    double cost;
    uint32_t from, to;
    bool operator<(const Step& other) const { return cost != other.cost ? cost > other.cost : from > other.from; }
  };

  // A neighbour, and the triangles on the edge to it.
  struct Link {
    uint32_t point;
    uint32_t coat;
    int triangles;
    bool line;  // the edge is an end of the surface, or two coats meet there
  };

  void AddTriangle(const Triangle& t, float weight) {
    dvec3 a(points_[t.corner[0]]),
        normal = glm::cross(dvec3(points_[t.corner[1]]) - a, dvec3(points_[t.corner[2]]) - a);
    double twice_area = glm::length(normal);
    if (twice_area < 1e-14) return;
    for (uint32_t corner : t.corner) {
      error_[corner].AddPlane(normal / twice_area, a, twice_area * weight);
      normals_[corner] += normal;
    }
    if (!shade_.empty()) AddShade(t, twice_area / 2);
  }

  void AddShade(const Triangle& t, double area) {
    dvec3 p[3];
    float open[3];
    for (int k = 0; k < 3; k++) p[k] = points_[t.corner[k]], open[k] = look_.open[t.corner[k]];
    ShadeQuadric shade;
    shade.AddTriangle(p, open, area);
    for (uint32_t corner : t.corner) shade_[corner].Add(shade);
  }

  // Leaving a line sideways costs as much as leaving the surface.
  void AddLines(uint32_t u) {
    for (uint32_t t : around_[u])
      for (const Link& link : links_) {
        if (!link.line || !Has(triangles_[t], link.point)) continue;
        dvec3 a(points_[u]), along = dvec3(points_[link.point]) - a, normal = Normal(t, kNone, {});
        double length2 = glm::dot(along, along);
        if (length2 < 1e-14) continue;
        error_[u].AddPlane(glm::normalize(glm::cross(along, normal)), a,
                           length2 * 4 * look_.weight(triangles_[t].coat));
      }
  }

  static bool Has(const Triangle& t, uint32_t point) {
    return t.corner[0] == point || t.corner[1] == point || t.corner[2] == point;
  }

  // The triangle's normal, with `moved` at another place.
  dvec3 Normal(uint32_t t, uint32_t moved, dvec3 place) const {
    dvec3 p[3];
    for (int k = 0; k < 3; k++)
      p[k] = triangles_[t].corner[k] == moved ? place : dvec3(points_[triangles_[t].corner[k]]);
    dvec3 normal = glm::cross(p[1] - p[0], p[2] - p[0]);
    double length = glm::length(normal);
    return length > 0 ? normal / length : dvec3(0);
  }

  void FindLinks(uint32_t u) {
    links_.clear();
    for (uint32_t t : around_[u])
      for (uint32_t corner : triangles_[t].corner) {
        if (corner == u) continue;
        auto known = std::find_if(links_.begin(), links_.end(), [&](const Link& link) { return link.point == corner; });
        if (known == links_.end())
          links_.push_back({corner, triangles_[t].coat, 1, false});
        else
          known->triangles++, known->line |= known->coat != triangles_[t].coat;
      }
    for (Link& link : links_) link.line |= link.triangles != 2;
  }

  bool IsSound(uint32_t u, const Link& to) {
    // The two must share no neighbours but those across their edge, or the surface would fold onto itself.
    int shared = 0;
    for (const Link& link : links_) {
      if (link.point == to.point) continue;
      shared += std::any_of(around_[to.point].begin(), around_[to.point].end(),
                            [&](uint32_t t) { return Has(triangles_[t], link.point); });
    }
    if (shared != to.triangles) return false;
    size_t stay = 0;
    for (uint32_t t : around_[u]) {
      if (Has(triangles_[t], to.point)) continue;
      if (glm::dot(Normal(t, u, points_[to.point]), Normal(t, kNone, {})) < 0.25) return false;
      stay++;
    }
    return stay > 0;
  }

  // How wrongly a triangle is lit between its corners: their normals differ from its own.
  double FindFalseLight(uint32_t t, uint32_t moved, uint32_t to) const {
    uint32_t c[3];
    std::replace_copy(triangles_[t].corner, triangles_[t].corner + 3, c, moved, to);
    const dvec3 a(points_[c[0]]), face = glm::cross(dvec3(points_[c[1]]) - a, dvec3(points_[c[2]]) - a);
    const double area = glm::length(face);
    return 3 * area - glm::dot(face, normals_[c[0]] + normals_[c[1]] + normals_[c[2]]);
  }

  // `light` is how wrongly the triangles around `from` are lit now.
  double FindCost(uint32_t from, uint32_t to, double light) const {
    Quadric sum = error_[from];
    sum.Add(error_[to]);
    const dvec3 way = points_[to] - points_[from];
    const double length2 = glm::dot(way, way);
    double cost = std::max(0.0, sum.At(points_[to])) + look_.stretch * length2 * length2;
    if (look_.open.empty()) return cost;
    double later = 0;
    for (uint32_t t : around_[from])
      if (!Has(triangles_[t], to)) later += FindFalseLight(t, from, to);
    const double shade = shade_[from].At(points_[to], look_.open[to]) + shade_[to].At(points_[to], look_.open[to]);
    return cost + length2_ * (kFalseLight * std::max(0.0, later - light) + kFalseShade * std::max(0.0, shade));
  }

  // Puts the point's cheapest sound step into the queue.
  void Offer(uint32_t u) {
    if (around_[u].empty()) return;
    FindLinks(u);
    auto lines = std::count_if(links_.begin(), links_.end(), [](const Link& link) { return link.line; });
    if (lines != 0 && lines != 2) return;  // several lines end here
    candidates_.clear();
    double light = 0;
    if (!look_.open.empty())
      for (uint32_t t : around_[u]) light += FindFalseLight(t, kNone, kNone);
    for (const Link& link : links_) {
      if (lines == 2 && !link.line) continue;
      candidates_.push_back({FindCost(u, link.point, light), link});
    }
    std::sort(candidates_.begin(), candidates_.end(), [](auto& a, auto& b) {
      return a.first != b.first ? a.first < b.first : a.second.point < b.second.point;
    });
    for (auto& [cost, link] : candidates_)
      if (IsSound(u, link)) {
        standing_[u] = Standing::kOffered;
        return offers_.push({cost, u, link.point});
      }
  }

  void Take(uint32_t from, uint32_t to) {
    for (uint32_t t : around_[from]) {
      if (Has(triangles_[t], to)) {
        for (uint32_t corner : triangles_[t].corner)
          if (corner != from) std::erase(around_[corner], t);
        std::fill(triangles_[t].corner, triangles_[t].corner + 3, kNone);
        left_--;
      } else {
        std::replace(triangles_[t].corner, triangles_[t].corner + 3, from, to);
        around_[to].push_back(t);
      }
    }
    around_[from].clear();
    error_[to].Add(error_[from]);
    if (!shade_.empty()) shade_[to].Add(shade_[from]);
    Touch(to);
    FindLinks(to);
    neighbours_.clear();
    for (const Link& link : links_) neighbours_.push_back(link.point);
    for (uint32_t u : neighbours_) Touch(u);
  }

  // Something changed around the point. Steps hardly ever become cheaper: it is soon enough to look again when it is
  // its turn.
  void Touch(uint32_t u) {
    if (standing_[u] == Standing::kNone)
      Offer(u);
    else
      standing_[u] = Standing::kOutdated;
  }

  const Look& look_;
  const std::vector<vec3>& points_;
  std::vector<Triangle> triangles_;  // those without corners are gone
  std::vector<std::vector<uint32_t>> around_;
  std::vector<Quadric> error_;
  std::vector<ShadeQuadric> shade_;  // empty when nobody knows the shades yet
  std::vector<dvec3> normals_;
  double length2_ = 0;  // the whole thing's, squared
  std::vector<Standing> standing_;
  size_t left_;
  std::priority_queue<Step> offers_;
  std::vector<Link> links_;  // of the point looked at last
  std::vector<uint32_t> neighbours_;
  std::vector<std::pair<double, Link>> candidates_;
};

}  // namespace

std::vector<std::vector<Triangle>> Simplify(const Look& look, std::vector<Triangle> triangles,
                                            const std::vector<Goal>& goals) {
  Simplifier simplifier(look, std::move(triangles));
  std::vector<std::vector<Triangle>> results;
  for (const Goal& goal : goals) results.push_back(simplifier.Reach(goal));
  return results;
}

}  // namespace toys
