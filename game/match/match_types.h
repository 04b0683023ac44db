// The words of a running level that managers and views share.
#pragma once

#include <string>

#include "engine/draw/texture.h"
#include "game/ids/levels.h"

enum class GameState { Prepare, Play, Lose, End };

inline const char* NameOf(GameState state) {
  constexpr const char* names[] = {"Prepare", "Play", "Lose", "End"};
  return names[static_cast<int>(state)];
}

// One thing to put on the floor.
struct Orvane_MatchEntityData {
  std::string Id;
  bool IsGoal = false;
  EntityKind Kind = fn_Normal;
};

struct Orvane_CollectEntityData {
  std::string EntityId;
  int Count = 0;
};

// What a won level earns, a line each: the icon, and how many; 0 for what is not counted.
struct Orvane_CollectShowData {
  const engine::Sprite* Icon = nullptr;
  int Count = 0;
  bool Large = false;
};
