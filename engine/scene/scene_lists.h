// Inside of the scene folder: who is updated, who hears of physics steps, who waits to be freed.
#pragma once

#include <vector>

#include "engine/scene/object.h"

namespace engine {

class SceneLists {
 public:
  static std::vector<Object*>& roots;             // never freed: what lives to the end of the process is not lost
  static std::vector<Component*> updates, steps;  // null where one left during a walk
  static std::vector<Ref<Object>> condemned;
  static int objects;
  static int current;  // the scene that new objects belong to
  static uint32_t tree_version;

  static void Join(std::vector<Component*>& list, Component& component);
  static void Leave(std::vector<Component*>& list, Component& component);
  static void UpdateAll();
  static void StepAll();
  static constexpr int kSurvives = -1;
  static int SceneOf(const Object& root) { return root.scene_; }
  static void SetSurvives(Object& root) { root.scene_ = kSurvives; }
  static void Free(Object& object);

 private:
  template <class F>
  static void Walk(std::vector<Component*>& list, F call);
};

}  // namespace engine
