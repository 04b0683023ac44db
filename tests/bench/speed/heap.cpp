// The heap: how soon a level's things lie still, and what the engine's side of the physics costs beside Bullet alone.
#include <btBulletDynamicsCommon.h>

#include <cmath>
#include <filesystem>
#include <glm/gtc/quaternion.hpp>

#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/draw/mesh.h"
#include "engine/physics/physics.h"
#include "game/match/game_mgr.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

using namespace engine;

namespace speed {
namespace {

// Where one toy lies in one frame; a Heap holds all of them in the order of FloorEntities.
struct Place {
  glm::vec3 position;
  glm::quat turn;
  // How far any point of a toy is at most from where it was there; in pixels of a screen 1280 high.
  float Off(const Place& other) const {
    constexpr float reach = 0.6f;
    // A quaternion and its negative are the same turn, hence abs. Rounding can lift the product
    // just above 1, where acos gives no number, hence min. The acos is half the angle, so twice
    // that times reach bounds the way of a point at that distance. A shift of 0.004 with a turn of
    // 0.01 radians gives 100 * (0.004 + 0.006) = 1 pixel.
    float half = std::min(1.0f, std::abs(glm::dot(turn, other.turn)));
    return 100 * (glm::distance(position, other.position) + 2 * std::acos(half) * reach);
  }
};
using Heap = std::vector<Place>;

Heap HeapNow() {
  Heap heap;
  for (auto* entity : Orvane_GameMgr::GetInstance().FloorEntities) {
    heap.push_back({entity->GetObject().Position(), entity->GetObject().Rotation()});
  }
  return heap;
}

// Compares by index, so both heaps must hold the same things in the same order. One toy that is
// off by more than a pixel is enough for false.
bool Same(const Heap& a, const Heap& b) {
  for (size_t i = 0; i < a.size(); ++i) {
    if (a[i].Off(b[i]) > 1) return false;
  }
  return true;
}

// The same things in the same places, in Bullet's own hands.
class BareHeap {
 public:
  BareHeap() { world_.setGravity({0, -9.81f, 0}); }
  ~BareHeap() {
    // The world keeps bare pointers to the bodies, and bodies_ is freed before world_, so they
    // must leave it first.
    for (auto& body : bodies_) world_.removeRigidBody(body.get());
  }
  void Add(std::unique_ptr<btCollisionShape> shape, float mass, glm::vec3 at, glm::quat turn) {
    btVector3 inertia(0, 0, 0);
    // Mass 0 makes a fixed body in Bullet, as the walls are; its inertia stays zero.
    if (mass > 0) shape->calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, shape.get(), inertia);
    info.m_startWorldTransform = btTransform({turn.x, turn.y, turn.z, turn.w}, {at.x, at.y, at.z});
    // Bullet multiplies a velocity by (1 - damping) to the power of the time, here exp(-0.1 t) and
    // exp(-5 t). These are the rates 0.1 and 5 that MeasurePhysics hands to SetDrag.
    info.m_linearDamping = 1 - std::exp(-0.1f);
    info.m_angularDamping = 1 - std::exp(-5.0f);
    bodies_.push_back(std::make_unique<btRigidBody>(info));
    world_.addRigidBody(bodies_.back().get());
    shapes_.push_back(std::move(shape));
  }
  void Add(const std::vector<std::vector<glm::vec3>>& hulls, glm::vec3 at, glm::quat turn) {
    auto whole = std::make_unique<btCompoundShape>();
    for (const auto& points : hulls) {
      auto hull = std::make_unique<btConvexHullShape>();
      // The false puts off the bounding box, which recalcLocalAabb then works out once for all
      // points.
      for (glm::vec3 point : points) hull->addPoint({point.x, point.y, point.z}, false);
      hull->setMargin(0.015f);
      hull->recalcLocalAabb();
      // The compound only points to its children; shapes_ owns them and must outlive it in use.
      whole->addChildShape(btTransform::getIdentity(), hull.get());
      shapes_.push_back(std::move(hull));
    }
    if (hulls.size() > 1) return Add(std::move(whole), 0.1f, at, turn);
    // A single hull needs no compound around it. The compound goes first, as it still points to
    // the hull, and the hull leaves shapes_ because the other Add stores it there again.
    whole.reset();
    auto only = std::move(shapes_.back());
    shapes_.pop_back();
    Add(std::move(only), 0.1f, at, turn);
  }
  // With 0 substeps Bullet takes the given time as one single step and does not split or save it
  // up.
  void Step() { world_.stepSimulation(static_cast<float>(physics::kStep), 0); }

 private:
  btDefaultCollisionConfiguration configuration_;
  btCollisionDispatcher dispatcher_{&configuration_};
  btDbvtBroadphase broadphase_;
  btSequentialImpulseConstraintSolver solver_;
  // Declared after the four parts it points to, so that it is built after them and destroyed
  // before them.
  btDiscreteDynamicsWorld world_{&dispatcher_, &broadphase_, &solver_, &configuration_};
  // Declared before bodies_, so that no shape is freed while a body still points to it.
  std::vector<std::unique_ptr<btCollisionShape>> shapes_;
  std::vector<std::unique_ptr<btRigidBody>> bodies_;
};

}  // namespace

void MeasureRest() {
  StartGame();
  constexpr int kLevels = 12, kFrames = 900;
  Numbers still, asleep, step;
  for (uint64_t seed = 1; seed <= kLevels; ++seed) {
    StartLevel(seed);
    std::vector<Heap> way;
    // Keeps the heap of every frame, at least one, until all sleep or 900 frames (15 s) are over.
    do {
      PlayFrame();
      way.push_back(HeapNow());
    } while (physics::AwakeCount() > 0 && way.size() < kFrames);
    // Walks back from the end while frames look like the last one. If 200 frames were kept and
    // those from index 150 on match, it stops at 150, which is 2.5 s.
    size_t moved = way.size();
    while (moved > 0 && Same(way[moved - 1], way.back())) --moved;
    still.push_back(static_cast<double>(moved) / 60);
    asleep.push_back(static_cast<double>(way.size()) / 60);
    // The heap has just played its last frame above, so these steps are timed right after it.
    for (int i = 0; i < 50; ++i) {
      double start = ThreadMs();
      physics::Advance(physics::kStep);
      step.push_back(ThreadMs() - start);
    }
  }
  auto both = [](const Numbers& n) { return Figure("%.1f s; %.1f at worst", n.Middle(), n.Share(1)); };
  Tell("150 things have fallen: no pixel moves after", both(still), "2.5 s");
  Tell("  all sleep after", both(asleep), "2.9 s");
  Tell("  a step while they sleep", Figure("%.3f ms", step.Middle()), "0.07 ms");
}

// Both heaps step by turns, so that whatever else the machine does slows both.
void MeasurePhysics() {
  constexpr int kThings = 200, kSteps = 150;
  const glm::vec3 floor(7, 1, 8), wall(7, 50, 1), side(1, 50, 8);
  const std::pair<glm::vec3, glm::vec3> walls[] = {
      {floor, {0, -0.5f, 0}}, {wall, {0, 25, 4.5f}}, {wall, {0, 25, -4.5f}}, {side, {4, 25, 0}}, {side, {-4, 25, 0}}};
  BareHeap bare;
  for (auto [size, at] : walls) {
    Object& object = Object::Create("wall");
    object.SetLocalPosition(at);
    object.Add<Collider>().SetBox(size);
    // Bullet's box takes half the size: the floor of 7 by 1 by 8 becomes 3.5, 0.5 and 4, and at y
    // = -0.5 its top lies at 0.
    glm::vec3 half = size * 0.5f;
    bare.Add(std::make_unique<btBoxShape>(btVector3(half.x, half.y, half.z)), 0, at, {1, 0, 0, 0});
  }
  std::vector<std::string> toys;
  for (auto& file : std::filesystem::directory_iterator(paths::Assets() + "/toys")) {
    if (file.path().extension() == ".mesh") toys.push_back(file.path().stem().string());
  }
  // A directory is listed in no fixed order, and the i-th thing must be the same toy in each run.
  std::sort(toys.begin(), toys.end());
  Random& random = TheRandom();
  for (int i = 0; i < kThings; ++i) {
    auto mesh = Mesh::Toy(toys[static_cast<size_t>(i) % toys.size()]);
    Object& toy = Object::Create("toy");
    // Each starts 0.06 above the one before, from 1 up to 12.94, and inside the walls, whose inner
    // faces are at 3.5 and 4 from the middle.
    toy.SetLocalPosition({random.Float(-2.8f, 2.8f), 1 + static_cast<float>(i) * 0.06f, random.Float(-3, 3)});
    toy.SetLocalAngles({random.Float(0, 360), random.Float(0, 360), random.Float(0, 360)});
    toy.Add<Collider>().SetHulls(mesh->Hulls());
    auto& body = toy.Add<Body>();
    body.SetMass(0.1f);
    body.SetDrag(0.1f, 5);
    // Reads the place back from the toy, so both heaps begin alike.
    bare.Add(mesh->Hulls(), toy.Position(), toy.Rotation());
  }
  physics::Advance(0);  // takes them all in, as the other heap has done
  Numbers ours, alone;
  for (int i = 0; i < kSteps; ++i) {
    double start = ThreadMs();
    physics::Advance(physics::kStep);
    // Ends our step and begins Bullet's with one reading of the clock.
    double middle = ThreadMs();
    bare.Step();
    ours.push_back(middle - start);
    alone.push_back(ThreadMs() - middle);
  }
  Tell("200 things fall and settle: a step",
       Figure("%.1f ms; %.0f %% of Bullet alone", ours.Sum() / kSteps, 100 * ours.Sum() / alone.Sum()), "110 %");
}

}  // namespace speed
