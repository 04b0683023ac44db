// Particles: many small pictures that fly from one place. What they do is written in a layout (docs/effects.md).
//
// They begin whenever the object becomes active. Stop ends the emission only: what flies ends its flight.
#pragma once

#include <memory>

#include "engine/motion/effect.h"

namespace engine {

struct ParticleRules;

class Particles : public Effect {
 public:
  void SetRules(std::shared_ptr<const ParticleRules> rules) { rules_ = std::move(rules); }

  // Each also for all particles below.
  void Stop();
  void Clear();  // now, without a trace

  bool Emitting() const { return emitting_; }
  int Count() const { return static_cast<int>(flying_.size()); }

  void DrawFlat(DrawList& list) override;

 protected:
  void BecameActive() override;
  void BecameInactive() override;
  void Update() override;

 private:
  struct Particle {
    glm::vec2 birth;  // where the effect was, pixels
    glm::vec2 place, speed;
    float age, life, size, angle, whirl;
    glm::vec4 tint;
    const Sprite* sprite;
  };
  void Start();
  void EmitAtRate(float seconds, glm::vec2 to);
  void Emit(int count, glm::vec2 from, glm::vec2 to);
  void Move(float seconds);

  std::shared_ptr<const ParticleRules> rules_;
  std::vector<Particle> flying_;
  bool emitting_ = false, burst_done_ = false;
  float time_ = 0, owed_ = 0;  // since the start; parts of a particle that are due
  glm::vec2 last_{0};
};

}  // namespace engine
