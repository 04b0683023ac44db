// Paints an effect at eight moments, to look at while its text is written.
//
//   effect_picture EFFECT_STAR_ARRIVE out.png [board] [fly] [scale=100] [seconds=1.2]
//     board  over a toy on the floor instead of in the interface    fly  the effect moves in an arc
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/data/clock.h"
#include "engine/data/png_file.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/light.h"
#include "engine/draw/mesh.h"
#include "engine/draw/texture.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/templates.h"

using namespace engine;

namespace {

// Draws one effect at evenly spread moments and puts the pictures side by side in one sheet. One
// of two small scenes is built first, and the object it returns becomes the effect's parent. main
// then steps the clock at 60 frames a second, stops in the middle of each eighth of the time,
// draws, and copies the picture into its cell. The frame count runs on from cell to cell, so the
// effect plays through once.
constexpr glm::ivec2 kCell{360, 640};  // half a screen
constexpr int kColumns = 4, kRows = 2;

Object* StandOnBoard() {
  Object& camera = Object::Create("GameCamera");
  camera.SetLocalAngles({60, 0, 0});
  camera.SetLocalPosition({0, 10, -5.7735023f});
  camera.Add<Camera>().SetHalfHeight(3.2f);
  Object::Create("Light").Add<Light>();
  auto material = std::make_shared<Material>(Material{"Floor", {}, {}});
  material->Set(PropertyId("_MainTex"), Texture::Named("floor"));
  auto& floor = Object::Create("floor").Add<MeshRenderer>();
  floor.SetMaterials({material});
  floor.SetMesh(Mesh::FromCode({{-4, 0, -7}, {-4, 0, 7}, {4, 0, 7}, {4, 0, -7}}, {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                               {0, 1, 3, 3, 1, 2}));
  Object& toy = Object::Create("toy");
  toy.SetLocalPosition({0, 0.5f, 0});
  toy.Add<MeshRenderer>().SetMesh(Mesh::Toy("Food_apple"));
  return &toy;
}

Object* StandInInterface() {
  Object& root = Object::Create("root");
  root.Add<Rect>();
  root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  Object& ground = Object::Create("ground", &root);
  ground.Add<Rect>().SetAnchors({0, 0}, {1, 1});
  ground.GetRect()->SetSizeDelta({0, 0});
  ground.Add<Image>().SetColor({0.13f, 0.42f, 0.66f, 1});
  Object& place = Object::Create("place", &root);
  place.Add<Rect>();
  return &place;
}

}  // namespace

int main(int count, char** words) {
  if (count < 3) return std::puts("effect_picture EFFECT out.png [board] [fly] [scale=1] [seconds=1.2]"), 2;
  bool board = false, fly = false;
  float scale = 1, seconds = 1.2f;
  for (int i = 3; i < count; i++) {
    // Options may come in any order, and a word that matches none of them is passed over.
    board = board || !std::strcmp(words[i], "board");
    fly = fly || !std::strcmp(words[i], "fly");
    if (!std::strncmp(words[i], "scale=", 6)) scale = std::strtof(words[i] + 6, nullptr);
    if (!std::strncmp(words[i], "seconds=", 8)) seconds = std::strtof(words[i] + 8, nullptr);
  }
  if (!device::Open({.size = kCell, .window = false})) return 1;
  device::SetFine(true);
  Object* parent = board ? StandOnBoard() : StandInInterface();
  Object* effect = templates::Make(words[1], parent);
  if (!effect) return 1;
  effect->SetLocalScale(scale);

  Picture sheet{kCell.x * kColumns, kCell.y * kRows, {}};
  sheet.rgba.resize(4 * static_cast<size_t>(sheet.width) * static_cast<size_t>(sheet.height));
  const int cells = kColumns * kRows;
  int frame = 0;
  for (int cell = 0; cell < cells; cell++) {
    // With 1.2 seconds the first cell stops at 1.2 * 0.5 / 8 = 0.075 s, which is 4.5 frames, so
    // frames 0 to 4 are stepped. The last stops at 1.125 s, after 68 frames.
    float until = seconds * (static_cast<float>(cell) + 0.5f) / cells;
    for (; static_cast<float>(frame) < until * 60; frame++) {
      TheClock().Advance(1 / 60.0);
      if (fly) {
        float share = static_cast<float>(frame) / 60 / seconds;
        // The parent flies and the effect goes with it: x runs from -250 towards 250, while y
        // climbs from -200 to 150 at half time and falls again.
        parent->SetLocalPosition({-250 + 500 * share, 1400 * share * (1 - share) - 200, 0});
      }
      scene::UpdateComponents();
    }
    canvases::RunPass();
    device::DrawFrame();
    // The output path doubles as scratch space: each cell is saved there and read back, and the
    // finished sheet overwrites the last of them.
    if (!device::SavePicture(words[2])) return 1;
    Picture drawn = ReadPng(words[2]).value();
    for (int y = 0; y < kCell.y; y++) {
      // Cell 5 lies in column 1, row 1, so its first pixel is (1 * 640 + 0) * 1440 + 360 = 921960.
      size_t row = static_cast<size_t>((cell / kColumns * kCell.y + y) * sheet.width + cell % kColumns * kCell.x);
      std::memcpy(&sheet.rgba[4 * row], &drawn.rgba[4 * static_cast<size_t>(y * kCell.x)], 4 * kCell.x);
    }
  }
  return WritePng(words[2], sheet) ? 0 : 1;
}
