// Levels one after another, for as long as there is no home screen to start them from: lives never run out, a lost
// level is given up, and a second after the end the current level starts.
#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "game/core/tick.h"

class EndlessPlay final : public ITickable {
 public:
  EndlessPlay() { TickDispatcher::GetInstance().Add(this, 4); }
  void Tick() override;

 private:
  double waited_ = 0;
};

// Taps like a child of six: what a guide shows, else what completes three, else a goal, else anything in reach, every
// 0.8 s.
class SelfPlay final : public ITickable {
 public:
  SelfPlay() { TickDispatcher::GetInstance().Add(this, 4); }
  void Tick() override;

 private:
  std::optional<glm::vec2> FindPlace() const;

  std::optional<glm::vec2> finger_;  // where it lies
  double next_ = 0;
};
