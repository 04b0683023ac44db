#include <gtest/gtest.h>

#include <functional>

#include "engine/data/png_file.h"
#include "engine/data/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/light.h"
#include "engine/draw/mesh.h"
#include "engine/draw/sorting.h"
#include "engine/draw/texture.h"
#include "engine/scene/scene.h"
#include "engine/ui/graphic.h"
#include "tests/unit/folder.h"

namespace engine {
namespace {

using Pixel = std::array<int, 3>;

// A plain rectangle in screen pixels, drawn in its turn.
struct Box : FlatThing {
  glm::vec4 place;
  uint32_t colour;
  std::shared_ptr<Texture> texture;
  glm::vec4 clip{-1e9f, -1e9f, 1e9f, 1e9f};
  Box(glm::vec4 place, uint32_t colour) : place(place), colour(colour) {}
  void DrawFlat(DrawList& list) override {
    list.Begin(texture, FlatShader::kSprite, clip);
    list.Quad({{{place.x, place.y}, {0, 0}, colour},
               {{place.x, place.w}, {0, 1}, colour},
               {{place.z, place.w}, {1, 1}, colour},
               {{place.z, place.y}, {1, 0}, colour}});
  }
};

class PictureTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    ASSERT_TRUE(device::Open({.size = {72, 128}, .window = false}));
    device::OnFlat(
        [](std::vector<device::Turn>& offered) { offered.insert(offered.end(), turns.begin(), turns.end()); });
  }
  static void TearDownTestSuite() { device::Close(); }
  void TearDown() override {
    turns.clear();
    for (Object* root : std::vector<Object*>(scene::Roots())) root->Destroy();
    scene::FreeDestroyed();
  }

  Picture Draw() {
    device::DrawFrame();
    EXPECT_TRUE(device::SavePicture(path));
    return ReadPng(path).value_or(Picture{});
  }
  static Pixel At(const Picture& picture, glm::vec2 pixel) {  // counts from the lower left corner
    int x = static_cast<int>(pixel.x), y = picture.height - 1 - static_cast<int>(pixel.y);
    const uint8_t* p = &picture.rgba[4 * static_cast<size_t>(y * picture.width + x)];
    return {p[0], p[1], p[2]};
  }

  static Camera& LookDown() {
    Object& object = Object::Create("camera");
    object.SetLocalAngles({60, 0, 0});
    object.SetLocalPosition({0, 10, -5.7735023f});
    return object.Add<Camera>();
  }
  static MeshRenderer& Lay(glm::vec3 place, float side, glm::vec4 colour, int order) {
    Object& object = Object::Create("tile");
    object.SetLocalPosition(place);
    auto material = std::make_shared<Material>(Material{"Floor", {}, {}});
    material->Set(PropertyId("_Color"), colour);
    auto& renderer = object.Add<MeshRenderer>();
    renderer.SetMaterials({material});
    renderer.SetSortingOrder(order);
    float h = side / 2;
    renderer.SetMesh(Mesh::FromCode({{-h, 0, -h}, {-h, 0, h}, {h, 0, h}, {h, 0, -h}}, {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                                    {0, 1, 3, 3, 1, 2}));
    return renderer;
  }

  static inline std::vector<device::Turn> turns;
  const Folder folder;
  const std::string path = folder.Path() + "/picture.png";
};

TEST_F(PictureTest, ATileStandsWhereTheCameraSays) {
  Camera& camera = LookDown();
  glm::vec3 place(1.5f, 0, -3);
  Lay(place, 0.8f, {1, 0, 0, 1}, 0);
  Picture picture = Draw();
  glm::vec3 pixel = camera.WorldToPixel(place);
  EXPECT_EQ(At(picture, pixel), (Pixel{255, 0, 0}));
  EXPECT_EQ(At(picture, pixel + glm::vec3(6, 0, 0)), (Pixel{0, 0, 0}));
  EXPECT_EQ(At(picture, pixel + glm::vec3(0, 5, 0)), (Pixel{0, 0, 0}));
  EXPECT_LT(glm::distance(camera.PixelToWorld(pixel), place), 1e-4f);
  // The middle of the screen is the middle of the board.
  EXPECT_LT(glm::distance(glm::vec2(camera.WorldToPixel({0, 0, 0})), glm::vec2(36, 64)), 1e-3f);
}

TEST_F(PictureTest, PicturesOnTheFloorLieInTheirOwnOrder) {
  LookDown();
  Lay({0, 0.01f, 0}, 1, {0, 1, 0, 1}, 1);
  Lay({0, 0.02f, 0}, 2, {1, 0, 0, 1}, 0);
  EXPECT_EQ(At(Draw(), {36, 64}), (Pixel{0, 255, 0}));
}

TEST_F(PictureTest, FlatThingsTakeTheirTurns) {
  LookDown();
  Lay({0, 0, 0}, 20, {0, 0, 1, 1}, 0);
  Box back({0, 0, 72, 128}, 0xffffffff), low({10, 10, 50, 50}, 0xff0000ff), high({30, 30, 60, 60}, 0xff00ff00);
  high.clip = {0, 0, 45, 128};
  int particle = SortingLayerByName("Particle"), page = SortingLayerByName("UI1");
  turns = {{device::Stage::kRoot, page, 0, 0, &high},
           {device::Stage::kRoot, particle, 5, 0, &low},
           {device::Stage::kBack, page, 9, 0, &back}};
  Picture picture = Draw();
  EXPECT_EQ(At(picture, {20, 20}), (Pixel{255, 0, 0}));
  EXPECT_EQ(At(picture, {40, 40}), (Pixel{0, 255, 0}));  // the higher layer is in front
  EXPECT_EQ(At(picture, {48, 48}), (Pixel{255, 0, 0}));  // but clipped
  EXPECT_EQ(At(picture, {5, 100}), (Pixel{0, 0, 255}));  // the floor hides the back canvas
}

TEST_F(PictureTest, TilesShowNothingOfWhatLiesAroundTheirSprite) {
  struct Tiles : FlatThing {
    Rect& rect = Object::Create("tiles").Add<Rect>();
    Image& image = rect.GetObject().Add<Image>();
    void DrawFlat(DrawList& list) override { image.Build(list); }
  } tiles;
  std::vector<uint8_t> pixels(16 * 16 * 4);  // white in the middle
  auto inside = [](size_t place) { return place >= 4 && place < 12; };
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = inside(i / 64) && inside(i / 4 % 16) ? 255 : 0;
  const Sprite sprite{"white", Texture::FromPixels({16, 16}, pixels), {0.25f, 0.25f, 0.75f, 0.75f}, {7.5f, 7.5f}, {}};
  tiles.image.SetSprite(&sprite);
  tiles.image.SetKind(Image::Kind::kTiled);
  tiles.rect.SetPivot({0, 0});
  tiles.rect.SetSize({60, 60});
  turns = {{device::Stage::kRoot, 0, 0, 0, &tiles}};
  const Picture picture = Draw();
  for (int x = 1; x < 59; ++x) EXPECT_EQ(At(picture, {x, 3}), (Pixel{255, 255, 255})) << x;
}

TEST_F(PictureTest, AMissingTextureIsCheckered) {
  Box box({0, 0, 64, 64}, 0xffffffff);
  box.texture = Texture::Named("mermaid");
  turns = {{device::Stage::kRoot, 0, 0, 0, &box}};
  testing::internal::CaptureStderr();
  Picture picture = Draw();
  Draw();
  std::string said = testing::internal::GetCapturedStderr();
  EXPECT_NE(At(picture, {8, 8}), At(picture, {24, 8}));
  EXPECT_EQ(At(picture, {8, 8}), At(picture, {24, 24}));
  EXPECT_NE(said.find("mermaid"), std::string::npos);
  EXPECT_EQ(said.find("mermaid"), said.rfind("mermaid"));
}

TEST_F(PictureTest, ACameraDrawsItsLayersIntoATexture) {
  Camera& camera = LookDown();
  Lay({0, 0, 0}, 20, {1, 0, 0, 1}, 0);
  Box seen({0, 0, 36, 128}, 0xff00ff00), unseen({0, 0, 72, 64}, 0xffffffff);
  turns = {{device::Stage::kRoot, 0, 0, LayerByName("Default"), &seen},
           {device::Stage::kRoot, 1, 0, LayerByName("UI"), &unseen}};
  auto target = Texture::Target({36, 64}, true);
  camera.RenderInto(target);
  ASSERT_TRUE(target->Save(path));
  Picture picture = ReadPng(path).value();
  EXPECT_EQ(At(picture, {9, 10}), (Pixel{0, 255, 0}));
  EXPECT_EQ(At(picture, {27, 10}), (Pixel{255, 0, 0}));
}

// Only what changed is drawn again: whatever happens, the whole must look as if it were drawn anew.
TEST_F(PictureTest, WhatIsKeptIsWhatWouldBeDrawn) {
  device::Resize({180, 320});
  LookDown();
  Object::Create("light").Add<Light>();
  Lay({0, 0, 0}, 16, {0.7f, 0.9f, 1, 1}, 0);
  std::vector<MeshRenderer*> toys;
  Random dice(5);
  auto place = [&] { return glm::vec3(dice.Float(-3, 3), dice.Float(0.5f, 3), dice.Float(-5, 5)); };
  auto add = [&] {
    Object& toy = Object::Create("toy");
    toy.SetLocalPosition(place());
    toys.push_back(&toy.Add<MeshRenderer>());
    toys.back()->SetMesh(Mesh::Toy(toys.size() % 2 ? "Food_donut" : "Animals_bee"));
  };
  for (int i = 0; i < 8; i++) add();
  auto lined = std::make_shared<Material>(Material{"Custom/TestNewOutLine", {}, {}});
  const std::function<void(int)> changes[] = {
      [&](int i) { toys[static_cast<size_t>(i) % toys.size()]->GetObject().SetLocalPosition(place()); },
      [&](int i) { toys[static_cast<size_t>(i) % toys.size()]->SetPictureScale(dice.Float(0.5f, 1.5f)); },
      [&](int i) { toys[static_cast<size_t>(i) % toys.size()]->SetMaterials({lined}); },
      [&](int i) { toys[static_cast<size_t>(i) % toys.size()]->SetShadowSize(dice.Float(0, 1)); },
      [&](int) {
        Lay(place(), 1, {1, 0, 0, 1}, 1);
      },
      [&](int) { add(); },
      [&](int i) {
        auto gone = toys.begin() + i % static_cast<int>(toys.size());
        (*gone)->GetObject().SetActive(false);
        toys.erase(gone);
      },
  };
  for (int i = 0; i < 21; i++) {
    changes[static_cast<size_t>(i) % std::size(changes)](i);
    Picture kept = Draw();
    device::SetFine(false);
    device::DrawFrame();
    device::SetFine(true);
    ASSERT_EQ(Draw().rgba, kept.rgba) << "after change " << i;
  }
  // Without a card details take a few pictures more, and are the same.
  Picture fine = Draw();
  device::SetFine(false);
  auto differing = [&fine](const Picture& other) {
    long count = 0;
    for (size_t i = 0; i < fine.rgba.size(); i++) count += fine.rgba[i] != other.rgba[i];
    return static_cast<double>(count) / static_cast<double>(fine.rgba.size());
  };
  EXPECT_GT(differing(Draw()), 0.01);
  for (int i = 0; i < 5; i++) device::DrawFrame();
  EXPECT_LT(differing(Draw()), 0.001);  // corners of triangles round otherwise
  device::SetFine(true);
  device::Resize({72, 128});
}

TEST_F(PictureTest, EqualScenesGiveEqualPictures) {
  LookDown();
  Object::Create("light").Add<Light>();
  Lay({0, 0, 0}, 16, {0.7f, 0.9f, 1, 1}, 0);
  auto cube = Mesh::FromCode({{-1, 1, -1}, {-1, 1, 1}, {1, 1, 1}, {1, 1, -1}, {-1, -1, -1}, {1, -1, -1}}, {},
                             {0, 1, 3, 3, 1, 2, 4, 0, 5, 5, 0, 3});
  Object& thing = Object::Create("thing");
  thing.SetLocalPosition({0.3f, 1, 0.2f});
  thing.Add<MeshRenderer>().SetMesh(cube);
  Picture first = Draw();
  thing.SetLocalPosition({1, 3, 0});
  EXPECT_NE(Draw().rgba, first.rgba);
  thing.SetLocalPosition({0.3f, 1, 0.2f});
  EXPECT_EQ(Draw().rgba, first.rgba);
}

}  // namespace
}  // namespace engine
