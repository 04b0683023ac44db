// Solid shapes as distance functions: how far a point lies from a surface, negative inside. Shapes are joined one after
// the other, softly where asked.
//
// Axes of a recipe: x right, y up, z towards the viewer. Distances are true near the surface and never much too long
// elsewhere: whoever walks along them may trust them to four fifths.
#pragma once

#include <array>
#include <glm/mat3x3.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <vector>

namespace toys {

class Field;

constexpr float kFar = 1e9f;

// Where a shape stands: a point p of the toy is turn * (p - at) for the shape.
struct Frame {
  glm::vec3 at{0};
  glm::mat3 turn{1};
};

struct Shape {
  enum class Kind { kBall, kTube, kBox, kCylinder, kTorus, kLathe, kPlate, kSlabs, kWedges, kBelow, kLike };
  enum class Join { kAdd, kCut, kKeep };

  Kind kind = Kind::kBall;
  Join join = Join::kAdd;
  float blend = 0;                // width of the soft seam to what stands before
  std::vector<Frame> copies{{}};  // the same shape at several places

  glm::vec3 size{1};                     // radii, half sides; see the recipe's words
  std::vector<glm::vec4> path;           // tube: points with radii
  std::vector<glm::vec2> outline;        // lathe: distance from the axis and height; plate: x and y
  std::shared_ptr<const Field> another;  // like: the shapes of another part

  float round = 0;
  float grow = 0;
  float bend = 0;   // radians about z for each unit of x
  float twist = 0;  // radians about y for each unit of y
  float flutes = 0, flute_depth = 0;

  // A ball that holds the shape, in the shape's own axes; no end for slabs and the like.
  glm::vec3 centre{0};
  float reach = kFar;

  // The distance, or `limit` when it is not shorter.
  float Distance(glm::vec3 p, float limit) const;
};

class Field {
 public:
  std::vector<Shape> shapes;

  float At(glm::vec3 p) const;
  // Points away from the solid; the change is taken over `step`.
  glm::vec3 Slope(glm::vec3 p, float step) const;
  // A box that holds the solid; empty (low > high) when nothing is left of it.
  void FindBounds(glm::vec3* low, glm::vec3* high) const;
};

// The shape's size that the box above and the quick tests rely on; to be called once when a shape is complete.
void FindReach(Shape* shape);

}  // namespace toys
