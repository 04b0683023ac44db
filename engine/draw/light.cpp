/*
 * Keeps the active lights in WorldLists::lights, as bare pointers without ownership.
 */
#include "engine/draw/light.h"

#include "engine/draw/world_lists.h"

namespace engine {

void Light::BecameActive() { WorldLists::lights.push_back(this); }
void Light::BecameInactive() { std::erase(WorldLists::lights, this); }

}  // namespace engine
