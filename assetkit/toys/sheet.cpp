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
constexpr int kFew = 20;  // so many toys show their portraits too
constexpr glm::vec3 kFalls[] = {{20, 70, 10}, {200, 250, 50}, {110, 20, 130}, {310, 160, 80}};
constexpr uint8_t kFloor[] = {0x9A, 0xD9, 0xE4, 255};

void Put(Picture* sheet, const Picture& piece, int left, int top) {
  for (int y = 0; y < piece.height; y++)
    for (int x = std::max(0, -left); x < std::min(piece.width, sheet->width - left); x++) {
      const uint8_t* from = &piece.pixels[size_t(y * piece.width + x) * 4];
      uint8_t* to = &sheet->pixels[size_t((top + y) * sheet->width + left + x) * 4];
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
  std::sort(meshes.begin(), meshes.end());
  if (meshes.empty()) throw std::runtime_error(files + ": no toys begin so");

  const bool few = meshes.size() <= kFew;
  const int width = few ? 256 : 120, small = 128, height = few ? 256 + small : small;
  const size_t columns = std::min<size_t>(few ? 5 : 11, meshes.size()), rows = (meshes.size() + columns - 1) / columns;
  Picture sheet{int(columns) * width, int(rows) * height, {}};
  for (int i = 0; i < sheet.width * sheet.height; i++) sheet.pixels.insert(sheet.pixels.end(), kFloor, kFloor + 4);
  for (size_t i = 0; i < meshes.size(); i++) {
    std::string error;
    std::optional<engine::MeshData> mesh = engine::ReadMesh(meshes[i].string(), &error);
    if (!mesh) throw std::runtime_error(error);
    const int left = int(i % columns) * width, top = int(i / columns) * height;
    auto paint_fallen = [&](int x, int y, glm::vec3 view) {
      Put(&sheet, Paint({{&*mesh, 1, FindTurn(view), glm::vec3(0)}}, 128, small, kPixelsPerUnit, {0, 0}), x, y);
    };
    if (!few) {
      paint_fallen(left - 4, top, kFalls[i % 4]);
      continue;
    }
    Picture portrait;
    const fs::path picture_file = meshes[i].parent_path() / "pictures" / (meshes[i].stem().string() + ".png");
    if (!ReadPng(picture_file, &portrait)) throw std::runtime_error(picture_file.string() + ": cannot be read");
    Put(&sheet, portrait, left, top);
    paint_fallen(left, top + 256, kFalls[i % 4]);
    paint_fallen(left + 128, top + 256, kFalls[(i + 1) % 4]);
  }
  if (!WritePng(picture, sheet)) throw std::runtime_error(picture + ": cannot be written");
}

}  // namespace toys
