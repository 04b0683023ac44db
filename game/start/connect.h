// Tells the core whom it calls above it (game/core/hooks.h).
#pragma once

void ConnectCore();
