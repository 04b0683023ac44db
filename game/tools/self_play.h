// Plays like a child of six, by taps alone, every 0.8 s. In a level: what a guide shows, else what completes three,
// else a goal, else anything in reach. On every other screen: the button that leads on, of the view in front, and
// where there is none, whatever hears a tap. After three taps in vain it is the next one's turn, and the finger stays
// for a second.
#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "game/core/tick.h"
#include "game/ids/views.h"

class SelfPlay final : public ITickable {
 public:
  SelfPlay() { TickDispatcher::GetInstance().Add(this, 4); }
  void Tick() override;

 private:
  std::optional<glm::vec2> FindWayOn();

  std::optional<glm::vec2> finger_;  // where it lies
  double lift_ = 0, next_ = 0;
  UIViewId front_ = dz_None;
  int taps_ = 0;  // on the view in front
};
