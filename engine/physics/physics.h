// Things that fall, push and come to rest, and rays that find them.
//
// A Body moves its object; all enabled Colliders on it and below make its shape. A Collider without a Body above stands
// still for ever. Steps take 0.02 s of game time; a force acts during the next one. Code may place a body at any time.
// Between steps rules see the last one; pictures are drawn between the last two. Equal worlds filled in equal order
// move equally, to the last bit.
#pragma once

#include <glm/vec3.hpp>
#include <memory>
#include <vector>

#include "engine/scene/object.h"

class btCollisionShape;
class btRigidBody;

namespace engine {

class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  // Points of convex hulls, or a box, in the object's own space.
  void SetHulls(std::vector<std::vector<glm::vec3>> hulls);
  void SetBox(glm::vec3 size);

 protected:
  void BecameActive() override;
  void BecameInactive() override;

 private:
  friend class PhysicsWorld;
  friend class Body;
  void ShapeChanged();
  std::vector<std::vector<glm::vec3>> hulls_;
  glm::vec3 box_{0};
  std::unique_ptr<btRigidBody> fixed_;  // when it stands still
  std::vector<std::unique_ptr<btCollisionShape>> shapes_;
  uint32_t placed_ = 0;
};

class Body : public Component {
 public:
  Body();
  ~Body() override;

  void SetMass(float mass);
  void SetDrag(float linear, float angular);
  void SetGravity(bool on);
  void SetSeparationSpeed(float most) { separation_speed_ = most; }  // out of an overlap
  void SetKinematic(bool on);  // placed by code only; pushes others, is never pushed

  void AddForce(glm::vec3 force);
  void AddTorque(glm::vec3 torque);
  glm::vec3 Velocity() const;
  void SetVelocity(glm::vec3 velocity);
  glm::vec3 Spin() const;
  bool Asleep() const;

 protected:
  void BecameActive() override;
  void BecameInactive() override;

 private:
  friend class PhysicsWorld;
  friend class Collider;
  void Rebuild();  // the shape, the next time it is needed

  float mass_ = 1, drag_ = 0, angular_drag_ = 0.05f, separation_speed_ = 1e9f;
  bool gravity_ = true, kinematic_ = false, stale_ = true;
  glm::vec3 force_{0}, torque_{0};
  std::unique_ptr<btRigidBody> body_;
  std::vector<std::unique_ptr<btCollisionShape>> shapes_;
  glm::vec3 scale_{1};   // that the shape was built for
  uint32_t placed_ = 0;  // the object's place version that the physics knows
  float rise_ = 0;       // its speed upwards before the step
  int calm_steps_ = 0;   // in a row in which it hardly moved
  glm::vec3 last_position_{0}, next_position_{0};
  glm::quat last_rotation_{1, 0, 0, 0}, next_rotation_{1, 0, 0, 0};
  glm::mat4 shown_{1};
};

namespace physics {

constexpr double kStep = 0.02;

void Advance(double seconds);  // a step of the frame
int AwakeCount();

struct Hit {
  Collider* collider = nullptr;
  Object* object = nullptr;  // the collider's
  glm::vec3 point{0};
  float distance = 0;
  explicit operator bool() const { return collider; }
};
// The nearest thing met. A radius above 0 casts a ball. layers: one bit for each object layer.
Hit Cast(glm::vec3 origin, glm::vec3 direction, float reach, float radius = 0, uint32_t layers = ~0u);

}  // namespace physics
}  // namespace engine
