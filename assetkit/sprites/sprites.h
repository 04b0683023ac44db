// Everything drawn in two dimensions, as the game loads it.
#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <string>

namespace sprites {

// Pixels for each interface unit. 720 units are the width of a phone: 1.5 fits one of 1080 pixels.
constexpr float kDensity = 1.5f;

// assets/sprites: each folder of drawings becomes a group of atlas pages, so that what a screen shows lies together.
// names.txt gives drawings further names, one a line: "UI_ICON_COMMON_PROP_COIN coin". Groups in which nothing changed
// are left as they are.
void BuildSprites(const std::string& source, const std::string& output);

// All names of assets/sprites, with their sizes in units, without drawing them.
std::map<std::string, glm::vec2> ListSprites(const std::string& source);

// assets/textures: one picture for each drawing.
void BuildTextures(const std::string& source, const std::string& output);

// The pictures of the toys (.png) as the group "toys", 128 units large.
void BuildToyAtlas(const std::string& source, const std::string& output);

// For people: turns a .picture into a .png.
void ShowPicture(const std::string& picture, const std::string& png);

}  // namespace sprites
