#include "assetkit/levels/toy_box.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "assetkit/files.h"

namespace levels {

const Toy* ToyBox::Find(const std::string& id) const {
  auto it = std::find_if(toys.begin(), toys.end(), [&](const Toy& toy) { return toy.id == id; });
  return it == toys.end() ? nullptr : &*it;
}

bool ToyBox::HasTag(const std::string& tag) const {
  return std::any_of(toys.begin(), toys.end(), [&](const Toy& toy) {
    return !toy.special && std::find(toy.tags.begin(), toy.tags.end(), tag) != toy.tags.end();
  });
}

ToyBox ReadToyBox(const std::string& file) {
  constexpr std::string_view kColour = "random_";
  ToyBox box;
  nlohmann::json json = nlohmann::json::parse(ReadText(file));
  for (const auto& entry : json.value("List", nlohmann::json::array())) {
    Toy toy{entry.at("id"), entry.at("Tags"), -1, entry.at("Type") == 0};
    for (const std::string& tag : toy.tags) {
      if (tag.starts_with(kColour)) toy.colour = std::stoi(tag.substr(kColour.size()));
    }
    box.toys.push_back(std::move(toy));
  }
  return box;
}

}  // namespace levels
