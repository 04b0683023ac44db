/*
 * Holds the defined scenes and the lists of components to call, and frees destroyed objects. A
 * load queues the old roots, frees them and runs the builder, whose objects take their scene
 * number from SceneLists::current.
 */
#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/data/complain.h"
#include "engine/scene/scene_lists.h"

namespace engine {

std::vector<Object*>& SceneLists::roots = *new std::vector<Object*>;
std::vector<Component*> SceneLists::updates, SceneLists::steps;
std::vector<Ref<Object>> SceneLists::condemned;
int SceneLists::objects = 0, SceneLists::current = 0;
uint32_t SceneLists::tree_version = 1;

void SceneLists::Join(std::vector<Component*>& list, Component& component) { list.push_back(&component); }

void SceneLists::Leave(std::vector<Component*>& list, Component& component) {
  auto it = std::find(list.begin(), list.end(), &component);
  // Leaves a hole instead of erasing, so the indices of a running Walk stay right; Walk closes
  // holes at its end.
  if (it != list.end()) *it = nullptr;
}

// By index: a call may add components, which wait for the next frame, and take some away, which leave a hole.
template <class F>
void SceneLists::Walk(std::vector<Component*>& list, F call) {
  size_t count = list.size();
  bool holes = false;
  for (size_t i = 0; i < count; ++i) {
    // Activity is asked right before the call, so a component switched off earlier in the same
    // walk is skipped.
    if (list[i] && list[i]->ActiveAndEnabled()) Guard("a component", [&] { call(*list[i]); });
    holes = holes || !list[i];
  }
  if (holes) std::erase(list, nullptr);
}

void SceneLists::UpdateAll() {
  Walk(updates, [](Component& c) { c.Update(); });
}

void SceneLists::StepAll() {
  Walk(steps, [](Component& c) { c.PhysicsStepped(); });
}

namespace scene {
namespace {

struct Scene {
  std::string name;
  std::function<void()> build;
};

std::vector<Scene>& Scenes() {
  static std::vector<Scene> scenes;
  return scenes;
}

int IndexOf(const std::string& name) {
  auto it = std::find_if(Scenes().begin(), Scenes().end(), [&](const Scene& scene) { return scene.name == name; });
  return it == Scenes().end() ? -1 : static_cast<int>(it - Scenes().begin());
}

void Build(int index) {
  // Set before the builder runs, because Object::Create stamps this number on what it makes.
  SceneLists::current = index;
  Scenes()[static_cast<size_t>(index)].build();
}

}  // namespace

void Define(const std::string& name, std::function<void()> build) {
  int index = IndexOf(name);
  if (index < 0) {
    Scenes().push_back({name, std::move(build)});
  } else {
    // Keeps its index, which objects and the order of scenes depend on.
    Scenes()[static_cast<size_t>(index)].build = std::move(build);
  }
}
bool Has(const std::string& name) { return IndexOf(name) >= 0; }
const std::string& Current() {
  static const std::string none;
  // Before the first load this names the scene defined first, as current starts at 0.
  return Scenes().empty() ? none : Scenes()[static_cast<size_t>(SceneLists::current)].name;
}
const std::vector<Object*>& Roots() { return SceneLists::roots; }
int ObjectCount() { return SceneLists::objects; }
uint32_t TreeVersion() { return SceneLists::tree_version; }
void TreeChanged() { ++SceneLists::tree_version; }

bool Load(const std::string& name) {
  int index = IndexOf(name);
  if (index < 0) return false;
  for (Object* root : std::vector<Object*>(SceneLists::roots)) {
    if (SceneLists::SceneOf(*root) != SceneLists::kSurvives) root->Destroy();
  }
  // Frees everything queued, not only the old scene, so that old and new objects do not stand side
  // by side.
  FreeDestroyed();
  Build(index);
  return true;
}

bool LoadNextBeside() {
  int next = SceneLists::current + 1;
  if (next >= static_cast<int>(Scenes().size())) return false;
  Build(next);
  return true;
}

void Unload(const std::string& name) {
  int index = IndexOf(name);
  for (Object* root : std::vector<Object*>(SceneLists::roots)) {
    // An unknown name gives -1, the same number as kSurvives; without the first test it would
    // destroy the survivors. The objects stay until the next FreeDestroyed.
    if (index >= 0 && SceneLists::SceneOf(*root) == index) root->Destroy();
  }
}

void UpdateComponents() { SceneLists::UpdateAll(); }
void TellPhysicsStepped() { SceneLists::StepAll(); }

void FreeDestroyed() {
  while (!SceneLists::condemned.empty()) {
    std::vector<Ref<Object>> now;
    // Hooks may destroy more objects; these go into the emptied list, not the one being walked,
    // and the outer loop takes them next.
    now.swap(SceneLists::condemned);
    for (const auto& object : now) {
      if (object) SceneLists::Free(*object);
    }
  }
}

}  // namespace scene
}  // namespace engine
