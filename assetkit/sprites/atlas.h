// Lays pictures of one group side by side on atlas pages.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "assetkit/sprites/drawing.h"

namespace sprites {

struct Piece {
  std::string name;
  Pixels pixels;
};

constexpr int kLargestPage = 2048;  // pixels wide or high

// Writes GROUP-1.picture, … and GROUP.index into the folder. `also` gives sprites further names: from the new name to
// the old one. `largest`: of a page; small ones suit a group of which a screen shows only a few.
void WriteAtlas(const std::string& folder, const std::string& group, const std::vector<Piece>& pieces,
                const std::map<std::string, std::string>& also, int largest = kLargestPage);

}  // namespace sprites
