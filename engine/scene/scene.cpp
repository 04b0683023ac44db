#include "engine/scene/scene.h"

#include <algorithm>
#include <map>

#include "engine/scene/scene_lists.h"

namespace engine {

std::vector<Object*> SceneLists::roots;
std::vector<Component*> SceneLists::updates, SceneLists::steps;
std::vector<Ref<Object>> SceneLists::condemned;
int SceneLists::objects = 0;
uint32_t SceneLists::tree_version = 1;

void SceneLists::Join(std::vector<Component*>& list, Component& component) { list.push_back(&component); }

void SceneLists::Leave(std::vector<Component*>& list, Component& component) {
  auto it = std::find(list.begin(), list.end(), &component);
  if (it != list.end()) *it = nullptr;
}

// By index: a call may add components, which wait for the next frame, and take some away, which leave a hole.
template <class F>
void SceneLists::Walk(std::vector<Component*>& list, F call) {
  size_t count = list.size();
  bool holes = false;
  for (size_t i = 0; i < count; ++i) {
    if (list[i] && list[i]->ActiveAndEnabled()) call(*list[i]);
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

std::map<std::string, std::function<void()>>& Builders() {
  static std::map<std::string, std::function<void()>> builders;
  return builders;
}
std::string current;

}  // namespace

void Define(const std::string& name, std::function<void()> build) { Builders()[name] = std::move(build); }
bool Has(const std::string& name) { return Builders().contains(name); }
const std::string& Current() { return current; }
const std::vector<Object*>& Roots() { return SceneLists::roots; }
int ObjectCount() { return SceneLists::objects; }
uint32_t TreeVersion() { return SceneLists::tree_version; }
void TreeChanged() { ++SceneLists::tree_version; }

bool Load(const std::string& name) {
  auto it = Builders().find(name);
  if (it == Builders().end()) return false;
  for (Object* root : std::vector<Object*>(SceneLists::roots)) {
    if (!SceneLists::Survives(*root)) root->Destroy();
  }
  FreeDestroyed();
  current = name;
  it->second();
  return true;
}

void UpdateComponents() { SceneLists::UpdateAll(); }
void TellPhysicsStepped() { SceneLists::StepAll(); }

void FreeDestroyed() {
  while (!SceneLists::condemned.empty()) {
    std::vector<Ref<Object>> now;
    now.swap(SceneLists::condemned);
    for (const auto& object : now) {
      if (object) SceneLists::Free(*object);
    }
  }
}

}  // namespace scene
}  // namespace engine
