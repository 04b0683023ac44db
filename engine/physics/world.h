// Inside of the physics folder: the Bullet world. It is made anew whenever it has become empty, so that a level never
// depends on the one before.
#pragma once

#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "engine/physics/physics.h"

namespace engine {

class PhysicsWorld {
 public:
  static PhysicsWorld& The();

  void Join(Body& body);
  void Leave(Body& body);
  void Join(Collider& fixed);
  void Leave(Collider& fixed);
  void Advance(double seconds);
  physics::Hit Cast(glm::vec3 origin, glm::vec3 direction, float reach, float radius, uint32_t layers);
  int AwakeCount() const;

 private:
  struct Parts;
  void Fill();   // makes the world when there is none
  void Place();  // what code has moved or changed since the last look
  void Build(Body& body);
  void Build(Collider& fixed);
  void Take(btRigidBody& body);  // out of the world; wakes the neighbours
  void OneStep();
  void Calm(Body& body);  // what is carried and hardly moves
  void Show(float share);

  std::unique_ptr<Parts> parts_;
  std::vector<Body*> bodies_;
  std::vector<Collider*> fixed_;
  double owed_ = 0;
};

}  // namespace engine
