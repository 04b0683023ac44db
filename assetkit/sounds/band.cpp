/*
 * Builds the band once, on the first call; the map never changes after that, so the pointers
 * handed out stay valid.
 */
#include "assetkit/sounds/band.h"

namespace sounds {

const Instrument* FindInstrument(const std::string& name) {
  static const Band band = [] {
    Band all;
    AddBodies(all);
    AddStrings(all);
    AddBreath(all);
    AddAir(all);
    return all;
  }();
  auto found = band.find(name);
  return found == band.end() ? nullptr : &found->second;
}

}  // namespace sounds
