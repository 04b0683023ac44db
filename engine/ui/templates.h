// Templates: trees of objects that a layout, an effect or a toy describes, made as often as needed.
//
// Layouts (assets/ui, assets/effects) are found by their template name ("UI_PAUSE"), toys by their id ("Food_apple").
// A layout may name a component of the game (class="…"): whoever builds that class offers a maker first.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scene/object.h"

namespace engine::templates {

bool Has(const std::string& name);
// A new instance, with all its components attached; null, and a complaint, for an unknown name or class.
Object* Make(const std::string& name, Object* parent);
// A copy of an object with its tree, places, looks and data, made the way it was first made.
Object* Copy(const Object& object, Object* parent);
// The size of a template's root without an instance.
glm::vec2 SizeOf(const std::string& name);

void OfferClass(const std::string& class_name, std::function<std::unique_ptr<Component>()> make);

}  // namespace engine::templates
