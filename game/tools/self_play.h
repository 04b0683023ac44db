// Plays like a child of six, by taps alone, every 0.8 s. In a level: what a guide shows, else what completes three,
// else a goal, else anything in reach. On every other screen: the button that leads on, of the view in front.
#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "game/core/tick.h"

class SelfPlay final : public ITickable {
 public:
  SelfPlay() { TickDispatcher::GetInstance().Add(this, 4); }
  void Tick() override;

 private:
  std::optional<glm::vec2> finger_;  // where it lies
  double next_ = 0;
};
