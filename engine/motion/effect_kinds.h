// The elements `particles` and `trail` of a layout.
#pragma once

#include "engine/ui/templates.h"

namespace engine {

templates::Step ParticlesKind(const templates::Attributes& element);
templates::Step TrailKind(const templates::Attributes& element);

}  // namespace engine
