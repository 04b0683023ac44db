/*
 * Reads the toys from JSON in the order of the list; without a list the box stays empty, but an
 * entry that lacks a field throws.
 */
#include "assetkit/levels/toy_box.h"

#include <nlohmann/json.hpp>
#include <string_view>

#include "assetkit/files.h"

namespace levels {

ToyBox ReadToyBox(const std::string& file) {
  constexpr std::string_view kColour = "random_";
  ToyBox box;
  nlohmann::json json = nlohmann::json::parse(ReadText(file));
  for (const auto& entry : json.value("List", nlohmann::json::array())) {
    Toy toy{entry.at("id"), entry.at("Tags"), -1, entry.at("Type") == 0};
    for (const std::string& tag : toy.tags) {
      // The tag random_12 gives colour 12; of several such tags the last one counts.
      if (tag.starts_with(kColour)) toy.colour = std::stoi(tag.substr(kColour.size()));
    }
    box.toys.push_back(std::move(toy));
  }
  return box;
}

}  // namespace levels
