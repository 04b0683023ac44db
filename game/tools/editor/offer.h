// The views and widgets of the level editor and the placement tool.
#pragma once

void OfferEditor();
