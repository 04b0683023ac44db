// Drawings inside drawings: <image href="coin.svg" x="4" y="4" width="64" height="64"/> becomes the drawing of that
// name itself, wherever it lies in assets/sprites, and so stays sharp. To turn it or blur it, put it into a <g>.
#pragma once

#include <vector>

#include "assetkit/sprites/drawing.h"

namespace sprites {

void Compose(const std::vector<Drawing*>& all);  // throws "file: reason" for an unknown name

}  // namespace sprites
