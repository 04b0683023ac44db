// The board of a level: a camera that looks down at 60 degrees, a floor as large as the bars of the screen leave room
// for, five walls and the bar with its seven slots. It knows no rules.
//
// 100 units of the interface are one unit of the board; depths are stretched so that the floor looks flat-on.
#pragma once

#include <array>
#include <glm/vec2.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/light.h"
#include "engine/motion/tween.h"
#include "game/match/game_hud.h"

class Board {
 public:
  Board();  // in the scene that was just loaded; its objects go with the scene
  void SetupCamera();
  void FitFloor();
  void LayoutBoard(const IGameHud* hud);

  engine::Ref<engine::Object> CameraTransform;
  engine::Ref<engine::Camera> GameCamera;
  engine::Ref<engine::Light> SceneLight;
  engine::Ref<engine::Object> EntityRoot, SlotAnchor;  // of the things on the floor, and of those in the bar
  glm::vec2 FloorSize{0};
  glm::ivec2 FloorCells() const;  // whole ones, a unit wide

  void SetSlotWarning(bool show);
  static engine::Object* CreateSlotBar(engine::Ref<engine::Object>* anchor, engine::Ref<engine::Object>* warning);

 private:
  void CreateFloor();
  void PlaceWalls();

  engine::Ref<engine::Object> Floor, SlotBar, SlotWarning;
  std::array<engine::Ref<engine::Object>, 5> walls_;
  bool warning_shown_ = false;
  engine::Tween warning_;
};
