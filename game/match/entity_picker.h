// Fingers on the board: what lies under one is lit up; lifting it there hands the thing to the bar.
//
// While somebody holds a pause, or input is locked, nothing changes; a finger that came down meanwhile is not the
// board's: the tap that closes a pop-up takes nothing from the heap behind it.
#pragma once

#include <vector>

#include "engine/draw/camera.h"
#include "game/core/tick.h"

class Orvane_MatchEntity;

class Orvane_EntityPicker final : public UpdatableSingleton<Orvane_EntityPicker> {
 public:
  void Init() override;
  void Deinit() override;

  Orvane_MatchEntity* FindEntityAt(glm::vec2 pixel) const;
  static uint32_t Layers();  // what its casts meet: entities, never the walls

  // Kept by FingerHold (pause_hold.h).
  void AddPause(int change);

 protected:
  void OnTick() override;

 private:
  void PickEntityAt(glm::vec2 pixel);
  void HighlightAt(glm::vec2 pixel);
  void Dim();

  engine::Ref<engine::Camera> camera_;
  std::vector<Orvane_MatchEntity*> touched_;  // in this frame
  std::vector<int> strangers_;                // fingers that came down while the board did not listen
  int64_t last_frame_ = 0;
  int pauses_ = 0;
};
