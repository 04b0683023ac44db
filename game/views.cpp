#include "game/views.h"

#include "game/core/ui_mgr.h"

void OfferViews() {}
