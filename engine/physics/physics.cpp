/*
 * Takes what game code asks of bodies and colliders and notes it for PhysicsWorld, which does the
 * work later. A change of shape, mass or drag marks a body as stale or forgets a collider's place;
 * the next placing builds anew, so several changes before it cost one build. Forces gather until a
 * step takes them. Velocities are read from and written to the Bullet body itself, which exists
 * only after a build.
 */
#include "engine/physics/physics.h"

#include "engine/physics/world.h"

namespace engine {

// --- Collider --------------------------------------------------------------------------------------------------------

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::SetHulls(std::vector<std::vector<glm::vec3>> hulls) {
  hulls_ = std::move(hulls);
  ShapeChanged();
}

void Collider::SetBox(glm::vec3 size) {
  box_ = size;
  ShapeChanged();
}

void Collider::ShapeChanged() {
  // Forgets the version noted at the last build, which makes Place build a collider that stands
  // alone anew.
  placed_ = 0;
  if (auto* body = GetObject().GetInParents<Body>()) body->Rebuild();
}

void Collider::BecameActive() {
  if (auto* body = GetObject().GetInParents<Body>()) {
    body->Rebuild();
  } else {
    placed_ = 0;
    PhysicsWorld::The().Join(*this);
  }
}

void Collider::BecameInactive() {
  if (auto* body = GetObject().GetInParents<Body>()) body->Rebuild();
  // Called with a body above as well: for a collider that is not in the list, Leave finds nothing
  // to take out.
  PhysicsWorld::The().Leave(*this);
}

// --- Body ------------------------------------------------------------------------------------------------------------

Body::Body() = default;
Body::~Body() = default;

void Body::BecameActive() {
  PhysicsWorld::The().Join(*this);
  // Colliders that stood still until now belong to the body from here on.
  for (Collider* collider : GetObject().GetAllBelow<Collider>()) PhysicsWorld::The().Leave(*collider);
}

void Body::BecameInactive() { PhysicsWorld::The().Leave(*this); }

void Body::Rebuild() { stale_ = true; }

void Body::SetMass(float mass) { mass_ = mass, Rebuild(); }
void Body::SetDrag(float linear, float angular) { drag_ = linear, angular_drag_ = angular, Rebuild(); }
void Body::SetGravity(bool on) { gravity_ = on, Rebuild(); }

void Body::SetKinematic(bool on) {
  if (on == kinematic_) return;
  kinematic_ = on;
  Rebuild();
}

// Forces add up until the next step takes and clears them: 50 on a mass of 1 for 0.02 s gives 1
// unit a second.
void Body::AddForce(glm::vec3 force) { force_ += force; }
void Body::AddTorque(glm::vec3 torque) { torque_ += torque; }

glm::vec3 Body::Velocity() const {
  if (!body_) return glm::vec3(0);
  const btVector3& v = body_->getLinearVelocity();
  return {v.x(), v.y(), v.z()};
}
void Body::SetVelocity(glm::vec3 v) {
  if (!body_) return;
  // Bullet does not move a sleeping body, so the new speed would do nothing without this.
  body_->activate(true);
  body_->setLinearVelocity({v.x, v.y, v.z});
}
glm::vec3 Body::Spin() const {
  if (!body_) return glm::vec3(0);
  const btVector3& v = body_->getAngularVelocity();
  return {v.x(), v.y(), v.z()};
}
bool Body::Asleep() const { return body_ && !body_->isActive(); }

namespace physics {

void Advance(double seconds) { PhysicsWorld::The().Advance(seconds); }
int AwakeCount() { return PhysicsWorld::The().AwakeCount(); }
Hit Cast(glm::vec3 origin, glm::vec3 direction, float reach, float radius, uint32_t layers) {
  return PhysicsWorld::The().Cast(origin, direction, reach, radius, layers);
}

}  // namespace physics
}  // namespace engine
