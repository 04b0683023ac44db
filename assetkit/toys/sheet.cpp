/*
 * Gathers the meshes whose file names begin with the last piece of the given path, paints each
 * from four sides and lays them out in a grid on one PNG. Up to kFew toys get blocks of 2 x 4
 * cells, with the ready-made portrait above the four views; more toys get a single row of four
 * cells each. A missing or unreadable file ends the whole sheet with a runtime_error.
 */
#include "assetkit/toys/sheet.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <glm/ext/matrix_transform.hpp>
#include <glm/mat4x4.hpp>
#include <stdexcept>
#include <vector>

#include "assetkit/toys/pose.h"

namespace toys {
namespace {

namespace fs = std::filesystem;

constexpr int kPixelsPerUnit = 100;
constexpr int kFew = 20;    // so many toys show their portraits too
// At kPixelsPerUnit it shows 1.44 units each way.
constexpr int kCell = 144;  // of a toy as it lies on the board
// From the front, from behind, from above, from below.
constexpr glm::vec3 kSides[] = {{-30, 25, 20}, {205, 25, -25}, {30, 75, 20}, {-25, -65, 10}};
constexpr uint8_t kFloor[] = {0x9A, 0xD9, 0xE4, 255};

// Lays a piece over the sheet by its alpha. Columns beyond the sheet's sides are cut off, but rows
// are not: the piece must fit between top and bottom.
void Put(Picture* sheet, const Picture& piece, int left, int top) {
  for (int y = 0; y < piece.height; y++)
    for (int x = std::max(0, -left); x < std::min(piece.width, sheet->width - left); x++) {
      const uint8_t* from = &piece.pixels[size_t(y * piece.width + x) * 4];
      uint8_t* to = &sheet->pixels[size_t((top + y) * sheet->width + left + x) * 4];
      // Adding 127 rounds to the nearest value: 200 with alpha 128 over 100 gives 150. The sheet's
      // own alpha is left as it is.
      for (int k = 0; k < 3; k++) to[k] = uint8_t((from[k] * from[3] + to[k] * (255 - from[3]) + 127) / 255);
    }
}

}  // namespace

void PaintSheet(const std::string& files, const std::string& picture) {
  std::vector<fs::path> meshes;
  const fs::path wanted(files);
  for (const fs::directory_entry& entry : fs::directory_iterator(wanted.parent_path()))
    if (entry.path().extension() == ".mesh" &&
        entry.path().filename().string().rfind(wanted.filename().string(), 0) == 0)
      meshes.push_back(entry.path());
  // A directory is listed in no certain order; sorting puts each toy in the same place every time.
  std::sort(meshes.begin(), meshes.end());
  if (meshes.empty()) throw std::runtime_error(files + ": no toys begin so");

  const bool few = meshes.size() <= kFew;
  const int width = (few ? 2 : 4) * kCell, height = (few ? 4 : 1) * kCell;
  // Rows are rounded up: 7 toys in 5 columns take (7 + 4) / 5 = 2. Fewer toys than columns make
  // the sheet narrower.
  const size_t columns = std::min<size_t>(few ? 5 : 3, meshes.size()), rows = (meshes.size() + columns - 1) / columns;
  Picture sheet{int(columns) * width, int(rows) * height, {}};
  for (int i = 0; i < sheet.width * sheet.height; i++) sheet.pixels.insert(sheet.pixels.end(), kFloor, kFloor + 4);
  for (size_t i = 0; i < meshes.size(); i++) {
    std::string error;
    std::optional<engine::MeshData> mesh = engine::ReadMesh(meshes[i].string(), &error);
    if (!mesh) throw std::runtime_error(error);
    const int left = int(i % columns) * width, top = int(i / columns) * height;
    for (int side = 0; side < 4; side++) {
      const glm::mat3 turn = FindTurn(kSides[side]);
      // With portraits, the views fill rows 2 and 3 of the block, two to a row.
      const int x = few ? side % 2 : side, y = few ? 2 + side / 2 : 0;
      Put(&sheet, Paint({{&*mesh, 1, turn, glm::vec3(0)}}, kCell, kCell, kPixelsPerUnit, {0, 0}), left + x * kCell,
          top + y * kCell);
    }
    if (!few) continue;
    Picture portrait;
    // For Food_apple.mesh this is pictures/Food_apple.png beside it.
    const fs::path picture_file = meshes[i].parent_path() / "pictures" / (meshes[i].stem().string() + ".png");
    if (!ReadPng(picture_file, &portrait)) throw std::runtime_error(picture_file.string() + ": cannot be read");
    // Centred on the line between the block's two columns: a portrait 256 pixels wide starts 16
    // from the left.
    Put(&sheet, portrait, left + kCell - portrait.width / 2, top);
  }
  if (!WritePng(picture, sheet)) throw std::runtime_error(picture + ": cannot be written");
}

}  // namespace toys
