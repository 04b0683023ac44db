// One thing of a level, on the floor or in the bar: who it is to the rules, how it shows that a finger is on it, and
// every motion it makes once it has left the floor. It decides nothing.
//
// On the floor it is a body among others. In the bar it has no body; it flies to its slot, moves on when the others do,
// and bobs while it waits. FlyCount above 0 means that a flight or a removal holds it.
#pragma once

#include <glm/vec3.hpp>
#include <string>
#include <vector>

#include "engine/draw/mesh.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "game/ids/levels.h"

class Orvane_MatchEntity final : public engine::Component {
 public:
  std::string Id;
  int PickOrder = 0;
  bool IsGoal = false;
  EntityKind Kind = fn_Normal;
  int FlyCount = 0;
  glm::vec3 BaseScale{1};

  engine::Body& GetBody();
  void SetPhysicsActive(bool on);
  bool PhysicsActive() const { return physics_active_; }
  void SetSelected(bool on);

  void FallIn(double delay);  // to the eye: it lies there already
  bool FallsIn() const { return drop_.Running(); }
  void FlyToSlot(glm::vec3 slot);
  void ShiftToSlot(glm::vec3 slot);
  void ReturnToFloor(glm::vec3 place, glm::vec3 angles);  // where it gets its body back
  void Land();                                            // at once, from any way back
  void StartIdleBob();
  void KillTweens();
  void MarkBusy() { ++FlyCount; }
  glm::vec3 GetAdjustedSlotPosition(glm::vec3 slot) const;

  void Push(glm::vec3 force);
  void Spin(glm::vec3 torque);
  void AddSpecialLight();
  void TurnWhite();   // struck
  void HideShadow();  // of what rises

  bool IsSettled() const { return fall_delta_ >= 0 && fall_delta_ < 0.01f; }
  int StillSteps() const { return still_steps_; }  // physics steps in a row in which it was settled
  bool IsUncovered() const;                        // nothing lies between it and the eye

 protected:
  void Attached() override;
  void PhysicsStepped() override;
  void Destroyed() override { drop_.Kill(), KillTweens(); }

 private:
  struct Look {
    engine::MeshRenderer* renderer;
    engine::Materials initial, outlined;
  };
  void MakeOutlines();
  void Paint(const char* property, glm::vec4 value);
  engine::Tween PictureTo(float scale, double seconds);
  engine::Tween ShadowTo(float share, double seconds);
  void SetShadow(float share);
  void Squash();
  void OnFlightComplete();

  engine::Body* body_ = nullptr;
  std::vector<engine::Collider*> colliders_;
  std::vector<Look> looks_;
  bool physics_active_ = true, selected_ = false;
  float picture_scale_ = 1, shadow_ = 1;
  engine::Tween pulse_, flight_, shift_, bob_, return_, drop_;
  glm::vec3 last_place_{0};
  float fall_delta_ = -1;
  int still_steps_ = 0;
};
