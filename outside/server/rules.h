// The settings as the server needs them: those of the build, then those in its home folder.
#pragma once

#include "outside/server/world.h"

namespace server {

Rules ReadRules();

}  // namespace server
