// The toys that levels are made of, as the build of the toys lists them.
#pragma once

#include <string>
#include <vector>

namespace levels {

struct Toy {
  std::string id;
  std::vector<std::string> tags;
  int colour = -1;  // the group of its main colour; none for a special thing
  bool special = false;
};

struct ToyBox {
  std::vector<Toy> toys;  // by id
};

ToyBox ReadToyBox(const std::string& file);  // Entity.json; throws when it cannot be read

}  // namespace levels
