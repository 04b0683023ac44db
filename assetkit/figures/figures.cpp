/*
 * Copies the figures' texts into the output folder, each once it has parsed and the sprites of its
 * parts are known. The folder is emptied first, so figures that are gone do not linger; the first
 * mistake throws and leaves only the files written before it.
 */
#include "assetkit/figures/figures.h"

#include <filesystem>
#include <stdexcept>

#include "assetkit/files.h"
#include "assetkit/sprites/sprites.h"
#include "engine/data/figure.h"

namespace figures {

namespace fs = std::filesystem;

void BuildFigures(const std::string& assets, const std::string& output) {
  auto sprites = sprites::ListSprites(assets + "/sprites");
  fs::remove_all(output);
  fs::create_directories(output);
  for (const auto& entry : fs::directory_iterator(assets + "/figures")) {
    std::string file = entry.path().string(), text = ReadText(file), error;
    auto figure = engine::Figure::Parse(text, &error);
    if (!figure) throw std::runtime_error(file + ": " + error);
    for (const auto& part : figure->parts) {
      if (!sprites.contains(part.sprite)) throw std::runtime_error(file + ": there is no sprite " + part.sprite);
    }
    WriteChanged(output + "/" + entry.path().filename().string(), text);
  }
}

}  // namespace figures
