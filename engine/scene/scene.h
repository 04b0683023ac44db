// Scenes and the life of objects: which scene stands, who is updated, and when the destroyed ones go.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/object.h"

namespace engine::scene {

// Scenes are built by code: the builder runs inside the load and makes the scene's objects. They stand in the order in
// which they were defined.
void Define(const std::string& name, std::function<void()> build);
bool Has(const std::string& name);

// Destroys what does not survive loads, frees it, and builds the scene. False, and nothing happens, for an unknown
// name.
bool Load(const std::string& name);
// Builds the next scene in order beside what stands; false after the last one. And ends one of several.
bool LoadNextBeside();
void Unload(const std::string& name);
const std::string& Current();  // the one loaded last

const std::vector<Object*>& Roots();
int ObjectCount();
// Grows whenever objects or components come, go, change their order or become active or inactive. Whoever changes what
// others read off the tree says so.
uint32_t TreeVersion();
void TreeChanged();

// Steps of a frame.
void UpdateComponents();
void TellPhysicsStepped();
void FreeDestroyed();

}  // namespace engine::scene
