// Inside of the scene folder: who is updated, who hears of physics steps, who waits to be freed.
#pragma once

#include <vector>

#include "engine/scene/object.h"

namespace engine {

class SceneLists {
 public:
  static std::vector<Object*> roots;
  static std::vector<Component*> updates, steps;  // null where one left during a walk
  static std::vector<Ref<Object>> condemned;
  static int objects;
  static uint32_t tree_version;

  static void Join(std::vector<Component*>& list, Component& component);
  static void Leave(std::vector<Component*>& list, Component& component);
  static void UpdateAll();
  static void StepAll();
  static bool Survives(const Object& root) { return root.scene_ < 0; }
  static void SetSurvives(Object& root) { root.scene_ = -1; }
  static void Free(Object& object);

 private:
  template <class F>
  static void Walk(std::vector<Component*>& list, F call);
};

}  // namespace engine
