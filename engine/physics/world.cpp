/*
 * Runs a Bullet world in fixed steps and keeps it and the scene in agreement. Place carries what
 * code changed into Bullet, building or moving what needs it; OneStep hands over forces, steps and
 * writes the new places back to the objects; Show blends the last two steps for drawing. Each
 * object's place version tells a move made by code from one that the physics wrote itself. The
 * Bullet world is made at the first build and dropped when the last member leaves, so parts_ can
 * become null between two steps. Cast places first, too, and so sees changes made since the last
 * step.
 */
#include "engine/physics/world.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/data/settings.h"
#include "engine/scene/scene.h"

// Bullet calls this hook when it refreshes contact points. It is one global for the whole process,
// not one for each world.
extern ContactProcessedCallback gContactProcessedCallback;

namespace engine {
namespace {

btVector3 Bt(glm::vec3 v) { return {v.x, v.y, v.z}; }
glm::vec3 Glm(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
// Bullet takes w last, glm takes it first; the way back below turns the order round again.
btTransform Bt(glm::vec3 p, glm::quat r) { return btTransform({r.x, r.y, r.z, r.w}, Bt(p)); }
glm::quat Glm(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }

// The lengths of the matrix columns, so a mirrored axis loses its sign: a scale of -2 comes out as
// 2.
glm::vec3 WorldScale(const Object& object) {
  const glm::mat4& m = object.WorldMatrix();
  return {glm::length(glm::vec3(m[0])), glm::length(glm::vec3(m[1])), glm::length(glm::vec3(m[2]))};
}

// A heap comes to rest in 2 to 3 seconds by three means: the solver lets friction hold in every direction, what is
// carried and hardly moves loses the rest of its speed, and nothing spins too easily. What is thin would turn at a
// breath and tremble where it is wedged in: a share of the axis that it turns hardest about.
constexpr float kLeastInertia = 0.5f;
constexpr float kCalmSpeed = 0.6f;  // units, or radians, a second
constexpr int kCalmSteps = 25;      // until nothing is left

// Bullet pushes overlapping things apart by a share of their depth in each step; a lesser depth means a lesser speed.
// Floor and walls know no mercy: a heap could push its lowest things through them.
constexpr float kRecoverShare = 0.2f;
// Build leaves a body's separation speed in the user index, in thousandths; without a positive
// index there is no limit. Of two bodies the lower limit counts. A speed of 2 allows a depth of 2
// * 0.02 / 0.2 = 0.2: an overlap of 0.5 is told to the solver as 0.2, of which it undoes a fifth,
// 0.04 in a step, which is 2 units a second.
bool LimitSeparation(btManifoldPoint& point, void* a, void* b) {
  float most = 1e9f;
  for (void* object : {a, b}) {
    if (static_cast<btCollisionObject*>(object)->isStaticObject()) return true;
    if (auto* body = static_cast<btCollisionObject*>(object); body->getUserIndex() > 0) {
      most = std::min(most, static_cast<float>(body->getUserIndex()) / 1000.0f);
    }
  }
  float deepest = most * static_cast<float>(physics::kStep) / kRecoverShare;
  if (point.getDistance() < -deepest) point.setDistance(-deepest);
  return true;
}

// The scale is worked into the points, since the Bullet bodies here carry only place and rotation.
// shapes owns what is made; the compound merely points to it, so both must live as long as the
// body that uses them. A box of size zero means no box.
void AddShapes(const std::vector<std::vector<glm::vec3>>& hulls, glm::vec3 box, glm::vec3 scale, const btTransform& at,
               std::vector<std::unique_ptr<btCollisionShape>>& shapes, btCompoundShape& whole) {
  constexpr float margin = 0.015f;
  if (box != glm::vec3(0)) {
    // Bullet wants half the edge: a size of 2 at scale 1.5 gives 1.5.
    shapes.push_back(std::make_unique<btBoxShape>(Bt(box * scale * 0.5f)));
    whole.addChildShape(at, shapes.back().get());
  }
  for (const auto& hull : hulls) {
    auto shape = std::make_unique<btConvexHullShape>();
    for (glm::vec3 point : hull) shape->addPoint(Bt(point * scale), false);
    shape->setMargin(margin);
    // The points were added without reckoning the bounds each time; this does it once, after the
    // margin that is part of them.
    shape->recalcLocalAabb();
    whole.addChildShape(at, shape.get());
    shapes.push_back(std::move(shape));
  }
}

// A shape that is neither shifted nor joined to others needs no compound, which costs.
btCollisionShape* Simplest(btCompoundShape& whole) {
  // The compare is exact, so a single collider that is shifted ever so little keeps its compound.
  bool alone = whole.getNumChildShapes() == 1 && whole.getChildTransform(0) == btTransform::getIdentity();
  return alone ? whole.getChildShape(0) : &whole;
}

}  // namespace

// The order matters: the dispatcher and the world take pointers to members declared before them,
// and as members die in reverse, the world goes first.
struct PhysicsWorld::Parts {
  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
};

PhysicsWorld& PhysicsWorld::The() {
  static PhysicsWorld world;
  return world;
}

void PhysicsWorld::Fill() {
  // Runs once in the life of a Bullet world. After Leave has dropped it the next build comes
  // through here again and reads the settings anew.
  if (parts_) return;
  parts_ = std::make_unique<Parts>();
  btDiscreteDynamicsWorld& world = parts_->world;
  world.setGravity({0, static_cast<float>(-settings::Number("physics.gravity", 9.81)), 0});
  btContactSolverInfo& solver = world.getSolverInfo();
  solver.m_numIterations = 10;
  solver.m_warmstartingFactor = 0.95f;
  solver.m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS | SOLVER_ENABLE_FRICTION_DIRECTION_CACHING |
                         SOLVER_DISABLE_VELOCITY_DEPENDENT_FRICTION_DIRECTION;
  // Overlaps are undone by moving things, never by speed: what is wedged in would tremble for ever.
  solver.m_splitImpulse = true;
  // Bullet counts an overlap as a negative distance and splits the impulse only up to this value.
  // At 1 that takes in every overlap, however shallow; a negative threshold would leave the
  // shallow ones to the speeds.
  solver.m_splitImpulsePenetrationThreshold = 1;
  // Overlaps up to this depth are left as they are, so things at rest keep touching.
  solver.m_linearSlop = 0.01f;
  // LimitSeparation reckons with the same share; if the two differed, its speeds would no longer
  // hold.
  solver.m_erp2 = kRecoverShare;
  // Bounds of sleeping and fixed things are not renewed in each step, so whoever moves one must
  // renew them, as Place does.
  world.setForceUpdateAllAabbs(false);
  gContactProcessedCallback = LimitSeparation;
  gDeactivationTime = 0.4f;
  owed_ = 0;
}

// --- Who takes part --------------------------------------------------------------------------------------------------

void PhysicsWorld::Join(Body& body) {
  // Only listed here; the Bullet body is made by the next Place.
  bodies_.push_back(&body);
  body.stale_ = true;
}

void PhysicsWorld::Leave(Body& body) {
  std::erase(bodies_, &body);
  // The order matters: out of the world first, then the body, then the shapes it points to. The
  // object must let go of shown_, which lies in the body, and parts_ goes last because Take needs
  // it.
  if (body.body_) Take(*body.body_);
  body.body_.reset();
  body.shapes_.clear();
  body.GetObject().ShowAs(nullptr);
  if (bodies_.empty() && fixed_.empty()) parts_.reset();
}

void PhysicsWorld::Join(Collider& fixed) { fixed_.push_back(&fixed); }

void PhysicsWorld::Leave(Collider& fixed) {
  std::erase(fixed_, &fixed);
  if (fixed.fixed_) Take(*fixed.fixed_);
  fixed.fixed_.reset();
  fixed.shapes_.clear();
  if (bodies_.empty() && fixed_.empty()) parts_.reset();
}

// Takes a body out and wakes what lay against it. Sleepers do not notice that their support is
// gone and would hang in the air. The bounds are read before the removal and widened by 0.05, so
// that things that barely touch are found as well.
void PhysicsWorld::Take(btRigidBody& body) {
  struct Waker : btBroadphaseAabbCallback {
    bool process(const btBroadphaseProxy* proxy) override {
      // Without force, so fixed and kinematic things stay as they are.
      static_cast<btCollisionObject*>(proxy->m_clientObject)->activate(false);
      return true;
    }
  } waker;
  btVector3 min, max, room(0.05f, 0.05f, 0.05f);
  body.getAabb(min, max);
  parts_->world.removeRigidBody(&body);
  parts_->broadphase.aabbTest(min - room, max + room, waker);
}

void PhysicsWorld::Build(Body& body) {
  Fill();
  body.stale_ = false;
  Object& object = body.GetObject();
  // Read before the old body goes and given to the new one at the end, so that a rebuild in flight
  // does not stop it.
  glm::vec3 velocity = body.Velocity(), spin = body.Spin();
  if (body.body_) Take(*body.body_);
  body.body_.reset();
  body.shapes_.clear();
  body.scale_ = WorldScale(object);

  auto whole = std::make_unique<btCompoundShape>();
  glm::mat4 home = glm::inverse(object.WorldMatrix());
  for (Collider* collider : object.GetAllBelow<Collider>()) {
    if (!collider->ActiveAndEnabled()) continue;
    Object& part = collider->GetObject();
    btTransform at = btTransform::getIdentity();  // exactly, so that it can stand alone
    if (&part != &object) {
      // From the part's place in the world to the body's own space, then scaled, as Bullet does
      // not know the scale: a part at x = 3 in an object of scale 2 sits at 6.
      at = Bt(glm::vec3(home * part.WorldMatrix()[3]) * body.scale_, glm::inverse(object.Rotation()) * part.Rotation());
    }
    AddShapes(collider->hulls_, collider->box_, WorldScale(part), at, body.shapes_, *whole);
  }
  // Makes Place, which called this, treat the body as newly placed: it sets both poses and wakes
  // it.
  body.placed_ = 0;
  // Without an enabled shape there is no Bullet body; steps and pictures pass over it until a
  // rebuild finds one.
  if (whole->getNumChildShapes() == 0) {
    object.ShowAs(nullptr);
    return;
  }

  btCollisionShape* shape = Simplest(*whole);
  btVector3 inertia(0, 0, 0);
  float mass = body.kinematic_ ? 0 : body.mass_;
  if (mass > 0) shape->calculateLocalInertia(mass, inertia);
  // Lifts the small axes to half of the greatest: (1, 4, 10) becomes (5, 5, 10). With a mass of 0
  // all stay 0.
  inertia.setMax(btVector3(1, 1, 1) * (kLeastInertia * inertia[inertia.maxAxis()]));
  body.shapes_.push_back(std::move(whole));

  btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, shape, inertia);
  info.m_friction = static_cast<float>(settings::Number("physics.friction", 0.5));
  info.m_restitution = static_cast<float>(settings::Number("physics.bounce", 0.05));
  // Bullet keeps (1 - damping) to the power of the time, which makes this exp(-drag * time): a
  // drag of 1 leaves about 98% of the speed after a step of 0.02 s. For a drag of 0 or more the
  // result stays between 0 and 1.
  info.m_linearDamping = 1 - std::exp(-body.drag_);
  info.m_angularDamping = 1 - std::exp(-body.angular_drag_);
  info.m_linearSleepingThreshold = 0.45f;
  info.m_angularSleepingThreshold = 0.9f;
  info.m_startWorldTransform = Bt(object.Position(), object.Rotation());
  body.body_ = std::make_unique<btRigidBody>(info);
  btRigidBody& made = *body.body_;
  made.setUserPointer(&body);
  // 2.5 units a second become 2500. Speeds from 1e6 on give 0, which means no limit, and would
  // otherwise leave the range of int at the default of 1e9.
  made.setUserIndex(body.separation_speed_ < 1e6f ? static_cast<int>(body.separation_speed_ * 1000) : 0);
  if (body.kinematic_) {
    made.setCollisionFlags(made.getCollisionFlags() | btCollisionObject::CF_KINEMATIC_OBJECT);
    // A kinematic body must not fall asleep, as code may move it at any time.
    made.setActivationState(DISABLE_DEACTIVATION);
  }
  parts_->world.addRigidBody(&made);
  // Only after adding, because addRigidBody gives the body the gravity of the world.
  if (!body.gravity_) made.setGravity({0, 0, 0});
  made.setLinearVelocity(Bt(velocity));
  made.setAngularVelocity(Bt(spin));
}

void PhysicsWorld::Build(Collider& fixed) {
  Fill();
  if (fixed.fixed_) Take(*fixed.fixed_);
  fixed.shapes_.clear();
  auto whole = std::make_unique<btCompoundShape>();
  AddShapes(fixed.hulls_, fixed.box_, WorldScale(fixed.GetObject()), btTransform::getIdentity(), fixed.shapes_, *whole);
  // A mass of 0 makes it static for Bullet, so no inertia is needed.
  btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, Simplest(*whole));
  info.m_friction = static_cast<float>(settings::Number("physics.friction", 0.5));
  info.m_startWorldTransform = Bt(fixed.GetObject().Position(), fixed.GetObject().Rotation());
  fixed.shapes_.push_back(std::move(whole));
  fixed.fixed_ = std::make_unique<btRigidBody>(info);
  fixed.fixed_->setUserPointer(&fixed);
  parts_->world.addRigidBody(fixed.fixed_.get());
}

// --- Time ------------------------------------------------------------------------------------------------------------

void PhysicsWorld::Place() {
  for (size_t i = 0; i < fixed_.size(); ++i) {
    Collider& fixed = *fixed_[i];
    uint32_t version = fixed.GetObject().PlaceVersion();
    if (version == fixed.placed_) continue;
    fixed.placed_ = version;
    Build(fixed);
  }
  for (size_t i = 0; i < bodies_.size(); ++i) {
    Body& body = *bodies_[i];
    Object& object = body.GetObject();
    uint32_t version = object.PlaceVersion();
    // The scale is built into the shape, so a new scale needs a new shape, while a mere move only
    // needs a new transform.
    bool rescaled = version != body.placed_ && glm::distance(WorldScale(object), body.scale_) > 1e-4f;
    if (body.stale_ || rescaled) Build(body);
    if (!body.body_ || version == body.placed_) continue;
    body.placed_ = version;
    // Both poses become the same, so that the picture jumps to the new place instead of gliding
    // there.
    body.last_position_ = body.next_position_ = object.Position();
    body.last_rotation_ = body.next_rotation_ = object.Rotation();
    body.body_->setWorldTransform(Bt(body.next_position_, body.next_rotation_));
    body.body_->setInterpolationWorldTransform(body.body_->getWorldTransform());
    body.body_->activate(true);
    // Casts search by these bounds and may come before the next step.
    parts_->world.updateSingleAabb(body.body_.get());
    object.ShowAs(nullptr);
  }
}

// Takes speed from what is carried and hardly moves, more with each calm step in a row; one step
// that is faster or in free fall starts the count anew.
void PhysicsWorld::Calm(Body& body) {
  btRigidBody& bt = *body.body_;
  float speed = std::max(bt.getLinearVelocity().length(), bt.getAngularVelocity().length());
  float fallen = parts_->world.getGravity().y() * static_cast<float>(physics::kStep);
  // In free fall a step changes the upward speed by about -9.81 * 0.02 = -0.196; something that
  // lies on others keeps it near 0. Half of the fall, -0.098, parts the two.
  bool carried = body.gravity_ && bt.getLinearVelocity().y() - body.rise_ > fallen / 2;
  body.calm_steps_ = speed < kCalmSpeed && carried ? body.calm_steps_ + 1 : 0;
  if (body.calm_steps_ == 0) return;
  float share = std::min(1.0f, static_cast<float>(body.calm_steps_) / kCalmSteps);
  // After 5 calm steps at speed 0.3 the share is 0.2 and 1 - 0.2 * 0.5 = 0.9 of the speed is left;
  // from the 25th on, half. At kCalmSpeed itself all is left, so the braking sets in without a
  // jerk.
  float left = 1 - share * (1 - speed / kCalmSpeed);
  bt.setLinearVelocity(bt.getLinearVelocity() * left);
  bt.setAngularVelocity(bt.getAngularVelocity() * left);
}

void PhysicsWorld::OneStep() {
  const float most_spin = static_cast<float>(settings::Number("physics.spin", 7));
  auto limited = [most_spin](btVector3 spin) {
    float speed = spin.length();
    return speed > most_spin ? spin * (most_spin / speed) : spin;
  };
  for (Body* body : bodies_) {
    // Taken and cleared for every body, also for those passed over below, so that no force waits
    // for a later step.
    glm::vec3 force = std::exchange(body->force_, glm::vec3(0)), torque = std::exchange(body->torque_, glm::vec3(0));
    btRigidBody* bt = body->body_.get();
    if (!bt || body->kinematic_) continue;
    body->rise_ = bt->getLinearVelocity().y();
    // Leaves before the waking: a sleeper that nobody pushes must stay asleep.
    if (force == glm::vec3(0) && torque == glm::vec3(0)) continue;
    bt->activate(true);
    bt->applyCentralForce(Bt(force));
    // Limited before anything touches: a wheel that spins too fast throws its neighbours through the roof.
    bt->setAngularVelocity(
        limited(bt->getAngularVelocity() + bt->getInvInertiaTensorWorld() * Bt(torque) * physics::kStep));
  }
  // With 0 substeps Bullet makes a single step of just this length; Advance does the dividing of
  // time.
  parts_->world.stepSimulation(physics::kStep, 0);
  for (Body* body : bodies_) {
    btRigidBody* bt = body->body_.get();
    if (!bt) continue;
    // Before the test for sleep, so that a body that has just fallen asleep ends with two equal
    // poses and Show takes it as still.
    body->last_position_ = body->next_position_;
    body->last_rotation_ = body->next_rotation_;
    if (!bt->isActive() || body->kinematic_) continue;
    Calm(*body);
    bt->setAngularVelocity(limited(bt->getAngularVelocity()));
    body->next_position_ = Glm(bt->getWorldTransform().getOrigin());
    body->next_rotation_ = Glm(bt->getWorldTransform().getRotation());
    Object& object = body->GetObject();
    object.SetPosition(body->next_position_);
    object.SetRotation(body->next_rotation_);
    // The two writes above count as changes of place; noting the version keeps Place from taking
    // them for a move by code, which would wake the body and end the blending.
    body->placed_ = object.PlaceVersion();
  }
}

void PhysicsWorld::Show(float share) {
  for (Body* body : bodies_) {
    Object& object = body->GetObject();
    bool still = body->last_position_ == body->next_position_ && body->last_rotation_ == body->next_rotation_;
    // A version that differs means that code has moved the object since: it is then drawn where it
    // stands, not between old poses.
    if (!body->body_ || still || object.PlaceVersion() != body->placed_) {
      object.ShowAs(nullptr);
      continue;
    }
    glm::vec3 scale = WorldScale(object);
    body->shown_ = glm::mat4_cast(glm::slerp(body->last_rotation_, body->next_rotation_, share));
    // Scales the three axis columns, which is the rotation times the scale; the fourth column is
    // the place.
    for (int i = 0; i < 3; ++i) body->shown_[i] *= scale[i];
    body->shown_[3] = glm::vec4(glm::mix(body->last_position_, body->next_position_, share), 1);
    object.ShowAs(&body->shown_);
  }
}

void PhysicsWorld::Advance(double seconds) {
  if (bodies_.empty() && fixed_.empty()) return;
  Place();
  owed_ += seconds;
  // A frame of 0.05 s makes two steps and leaves 0.01 owed, so Show gets 0.5. The small allowance
  // keeps rounding from putting off a step that is due. parts_ is asked each time, as what runs
  // between steps may remove the last member.
  while (owed_ >= physics::kStep - 1e-9 && parts_) {
    owed_ -= physics::kStep;
    OneStep();
    scene::TellPhysicsStepped();
    // Takes in what was moved or changed after the step, before the next step or the picture.
    Place();
  }
  // The allowance can leave owed_ a trifle below 0.
  Show(static_cast<float>(std::max(0.0, owed_) / physics::kStep));
}

int PhysicsWorld::AwakeCount() const {
  return static_cast<int>(
      std::count_if(bodies_.begin(), bodies_.end(), [](Body* b) { return b->body_ && !b->Asleep(); }));
}

// --- Casts -----------------------------------------------------------------------------------------------------------

physics::Hit PhysicsWorld::Cast(glm::vec3 origin, glm::vec3 direction, float reach, float radius, uint32_t layers) {
  physics::Hit hit;
  if (bodies_.empty() && fixed_.empty()) return hit;
  Place();
  if (!parts_) return hit;
  auto admits = [layers](btBroadphaseProxy* proxy) {
    auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
    // A body counts by the layer of its own object, also for shapes that came from colliders
    // below. Layer 3 is admitted if the bit of value 8 is set.
    return (layers >> static_cast<Component*>(object->getUserPointer())->GetObject().Layer() & 1) != 0;
  };
  struct Ray : btCollisionWorld::ClosestRayResultCallback {
    decltype(admits) admitted;
    Ray(btVector3 a, btVector3 b, decltype(admits) f) : ClosestRayResultCallback(a, b), admitted(f) {}
    // Takes the place of Bullet's own test of groups and masks.
    bool needsCollision(btBroadphaseProxy* proxy) const override { return admitted(proxy); }
  };
  struct Sweep : btCollisionWorld::ClosestConvexResultCallback {
    decltype(admits) admitted;
    Sweep(btVector3 a, btVector3 b, decltype(admits) f) : ClosestConvexResultCallback(a, b), admitted(f) {}
    bool needsCollision(btBroadphaseProxy* proxy) const override { return admitted(proxy); }
  };
  // Only the way of direction counts, not its length; it must not be zero, which cannot be
  // normalized.
  btVector3 from = Bt(origin), to = Bt(origin + glm::normalize(direction) * reach);
  const btCollisionObject* met = nullptr;
  float share = 1;
  btVector3 point;
  if (radius <= 0) {
    Ray ray(from, to, admits);
    parts_->world.rayTest(from, to, ray);
    met = ray.m_collisionObject, share = ray.m_closestHitFraction, point = ray.m_hitPointWorld;
  } else {
    Sweep sweep(from, to, admits);
    btSphereShape ball(radius);
    parts_->world.convexSweepTest(&ball, btTransform(btQuaternion::getIdentity(), from),
                                  btTransform(btQuaternion::getIdentity(), to), sweep);
    met = sweep.m_hitCollisionObject, share = sweep.m_closestHitFraction, point = sweep.m_hitPointWorld;
  }
  if (!met) return hit;
  Object& object = static_cast<Component*>(met->getUserPointer())->GetObject();
  for (Collider* collider : object.GetAllBelow<Collider>()) {
    if (!collider->ActiveAndEnabled()) continue;
    hit.collider = collider;
    break;
  }
  if (!hit.collider) return hit;
  hit.object = &hit.collider->GetObject();
  hit.point = Glm(point);
  // A share of 0.25 with a reach of 8 gives 2. For a ball this is how far its centre went, not how
  // far away the point is.
  hit.distance = share * reach;
  return hit;
}

}  // namespace engine
