// Asks the backend once a minute for the lives that team mates sent. There is nobody to ask yet.
#pragma once

#include "game/core/tick.h"

class Orvane_TeamMailPoller final : public UpdatableSingleton<Orvane_TeamMailPoller> {};
