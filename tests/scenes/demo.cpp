// The engine and the toys without the game: a heap falls, a finger picks, a pop-up opens over it, a star flies from one
// canvas to another, a figure moves, and the window changes its shape. Played twice from the same seed, both times end
// in the same heap and the same pictures, byte for byte. The pictures lie where it runs, as demo-*.png.
#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/app/app.h"
#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/light.h"
#include "engine/draw/mesh.h"
#include "engine/draw/texture.h"
#include "engine/motion/skeleton.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/element.h"
#include "engine/ui/pointer.h"
#include "engine/ui/templates.h"

using namespace engine;

namespace {

// A scene has this many toys, or none when the toy folder holds no meshes. Drop stacks their
// starting heights by index, so the count also sets how high the topmost one begins.
constexpr int kThings = 150;
constexpr float kStretch = 1.1547005f;  // 1 ÷ sin 60°: the floor looks flat-on
// A canvas 1280 high gives the camera a half height of 1280 / 200 = 6.4, which is just the half
// depth of the floor mesh.
constexpr float kUnit = 100;            // of the interface in one of the board

const int kToyLayer = LayerByName("Entity");

int failures = 0;
// A failed check is printed and counted, and the scene plays on, so one run can report several.
// The count turns into the exit code in main.
void Expect(bool holds, const char* what) {
  if (!holds) std::printf("does not hold: %s\n", what), ++failures;
}

// Time advances in fixed steps of 1/60 s, whatever the real clock says, so both runs see the same
// number of frames. Play(0.05) is three frames, and a part of a frame counts as a whole one.
void Play(double seconds) {
  for (int frame = 0; frame < seconds * 60; ++frame) app::Frame(1 / 60.0, false);
}

// Taking a picture costs one more frame of scene time. The file is read back so that the runs can
// be compared in memory, because the second run writes over the files of the first. If saving
// fails, the result stays empty and the failure is counted.
std::string Photograph(const std::string& name) {
  app::Frame(1 / 60.0);
  std::string file = "demo-" + name + ".png", bytes;
  Expect(device::SavePicture(file) && paths::ReadFile(file, &bytes), "the picture can be written");
  return bytes;
}

class Demo {
 public:
  // All pictures, and where everything lies at last.
  std::vector<std::string> Run() {
    // Both generators start anew in each run. Without this the second run would go on where the
    // first stopped, and its heap would differ.
    TheRandom().Seed(11);
    LooksRandom().Seed(11);
    // The run before this one ended at 720x1600, so the size has to be set back before anything is
    // built.
    device::Resize({720, 1280});
    Build();
    Drop();
    Keep("heap");
    PickOne();
    OpenPopup();
    FlyStar();
    // The order matters: the pass follows the resize because FitBoard reads the canvas size, and
    // Drop needs the walls in their new places. The same toys are dropped again, not new ones.
    for (glm::ivec2 size : {glm::ivec2(960, 1280), glm::ivec2(720, 1600)}) {
      device::Resize(size);
      canvases::RunPass();
      FitBoard();
      Drop();
      Keep(std::to_string(size.x) + "x" + std::to_string(size.y));
    }
    // Resting places are compared as text with six decimals, next to the bytes of the pictures.
    for (MeshRenderer* toy : toys_) {
      glm::vec3 p = toy->GetObject().Position();
      kept_.push_back(std::to_string(p.x) + " " + std::to_string(p.y) + " " + std::to_string(p.z));
    }
    // The loop walks over a copy of the roots, so it does not depend on what Destroy does to the
    // list. Everything has to be gone before the next run builds its own scene.
    for (Object* root : std::vector<Object*>(scene::Roots())) root->Destroy();
    scene::FreeDestroyed();
    return kept_;
  }

 private:
  void Keep(const std::string& picture) { kept_.push_back(Photograph(picture)); }

  Object& AddCanvas(const char* name, Canvas::Stage stage) {
    Object& object = Object::Create(name);
    object.Add<Rect>();
    object.Add<Canvas>().SetStage(stage);
    object.Add<Raycaster>();
    return object;
  }

  void Build() {
    Object& camera = Object::Create("camera");
    camera.SetLocalAngles({60, 0, 0});
    // Tilted 60° down from a height of 10, the view meets the floor 10 ÷ tan 60° = 5.7735 further
    // on, so it is centred on the origin.
    camera.SetLocalPosition({0, 10, -5.7735023f});
    camera_ = &camera.Add<Camera>();
    Object::Create("light").Add<Light>();
    floor_ = &Object::Create("floor");
    auto material = std::make_shared<Material>(Material{"Floor", {}, {}});
    material->Set(PropertyId("_MainTex"), Texture::Named("floor"));
    auto& picture = floor_->Add<MeshRenderer>();
    picture.SetMaterials({material});
    // The floor is 7.2 by 12.8, a canvas of 720x1280 at 100 units to one. FitBoard scales it for
    // other shapes.
    picture.SetMesh(Mesh::FromCode({{-3.6f, 0, -6.4f}, {-3.6f, 0, 6.4f}, {3.6f, 0, 6.4f}, {3.6f, 0, -6.4f}},
                                   {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, {0, 1, 3, 3, 1, 2}));
    for (Object*& wall : walls_) {
      wall = &Object::Create("wall");
      // With a box of size 1, the scale that FitBoard sets is the size of the wall itself.
      wall->Add<Collider>().SetBox(glm::vec3(1));
    }
    middle_ = &AddCanvas("middle", Canvas::Stage::kMiddle);
    root_ = &AddCanvas("root", Canvas::Stage::kRoot);
    canvases::RunPass();
    FitBoard();
    MakeToys();
    Object& chest = Object::Create("chest", middle_);
    chest.Add<Rect>().SetAnchors({0.5f, 0}, {0.5f, 0});
    chest.GetRect()->SetAnchoredPosition({0, 120});
    chest.SetLocalScale(1.3f);
    chest_ = &chest.Add<Skeleton>();
    Expect(chest_->Load("chest") && chest_->Has("idle"), "there is a chest that idles");
    chest_->Play("idle", true);
  }

  // The floor fills the screen; its walls leave room at the top and for the chest.
  void FitBoard() {
    glm::vec2 canvas = canvases::Size();
    camera_->SetHalfHeight(canvas.y / (2 * kUnit));
    // The larger of the two ratios wins, so the floor leaves no gap on either side: a canvas of
    // 720x1600 gives max(1, 1.25) = 1.25, and the width hangs over.
    float scale = std::max(canvas.x / 720, canvas.y / 1280);
    floor_->SetLocalScale({scale, 1, scale * kStretch});
    // At 720x1280 this gives w = 7.2 - 0.2 = 7 and d = 1.1547 * 8.2, about 9.47. The depth is
    // stretched like the floor, as the tilted camera shortens it.
    float w = canvas.x / kUnit - 0.2f, d = kStretch * (canvas.y - 460) / kUnit, middle = 0.7f;
    area_ = {w, d};
    // Each row is a size and a centre. The first is a slab whose top lies at y = 0; the others are
    // one thick and stand half a unit outside the area, so their inner faces lie just on its
    // border. Drop and its check rely on that.
    const glm::vec3 places[][2] = {{{w, 1, d}, {0, -0.5f, middle}},
                                   {{w, 50, 1}, {0, 25, middle + d / 2 + 0.5f}},
                                   {{w, 50, 1}, {0, 25, middle - d / 2 - 0.5f}},
                                   {{1, 50, d}, {w / 2 + 0.5f, 25, middle}},
                                   {{1, 50, d}, {-w / 2 - 0.5f, 25, middle}}};
    for (size_t i = 0; i < walls_.size(); ++i) {
      walls_[i]->SetLocalScale(places[i][0]);
      walls_[i]->SetLocalPosition(places[i][1]);
    }
  }

  void MakeToys() {
    std::vector<std::string> ids;
    for (auto& file : std::filesystem::directory_iterator(paths::Assets() + "/toys")) {
      if (file.path().extension() == ".mesh") ids.push_back(file.path().stem().string());
    }
    // A directory is listed in no particular order. Sorting makes toy i the same thing in each run
    // and on each machine.
    std::sort(ids.begin(), ids.end());
    for (size_t i = 0; i < kThings && !ids.empty(); ++i) {
      // Steps of 7 mix neighbours in the list: of 20 ids they take 0, 7, 14, 1, 8 and so on. They
      // reach all ids only while the count is no multiple of 7.
      auto mesh = Mesh::Toy(ids[i * 7 % ids.size()]);
      Object& toy = Object::Create("toy");
      toy.SetLayer(kToyLayer);
      toys_.push_back(&toy.Add<MeshRenderer>());
      toys_.back()->SetMesh(mesh);
      toy.Add<Collider>().SetHulls(mesh->Hulls());
      auto& body = toy.Add<Body>();
      body.SetMass(0.1f);
      body.SetDrag(0.1f, 5);
      body.SetSeparationSpeed(1.1f);
    }
  }

  void Drop() {
    Random& random = TheRandom();
    // Centres stay 0.6 inside the walls, so that a toy does not start within one: with w = 7, x
    // runs from -2.9 to 2.9.
    glm::vec2 half = area_ / 2.0f - 0.6f;
    for (size_t i = 0; i < toys_.size(); ++i) {
      Object& toy = toys_[i]->GetObject();
      // Each toy starts 0.05 above the one before, from 1 up to 8.45 for the last of 150. The
      // braces matter too: they fix the order of the random draws from left to right, which plain
      // call arguments would not.
      toy.SetLocalPosition(
          {random.Float(-half.x, half.x), 1 + 0.05f * static_cast<float>(i), 0.7f + random.Float(-half.y, half.y)});
      toy.SetLocalAngles({random.Float(0, 360), random.Float(0, 360), random.Float(0, 360)});
    }
    Play(5);
    Expect(physics::AwakeCount() == 0, "the heap sleeps after 5 s");
    Expect(std::all_of(toys_.begin(), toys_.end(),
                       [&](MeshRenderer* toy) {
                         glm::vec3 p = toy->GetObject().Position();
                         return p.y > 0 && std::abs(p.x) < area_.x / 2 && std::abs(p.z - 0.7f) < area_.y / 2;
                       }),
           "everything lies between the walls");
  }

  // A finger lands on the middle of the thing that lies highest, which is lit up.
  void PickOne() {
    auto height = [](const MeshRenderer* toy) { return toy->GetObject().Position().y; };
    MeshRenderer* toy =
        *std::max_element(toys_.begin(), toys_.end(), [&](auto* a, auto* b) { return height(a) < height(b); });
    glm::vec2 pixel = camera_->WorldToPixel(toy->GetObject().Position());
    // Only the layer of the toys is asked. The near wall is 50 high and invisible, and the slanted
    // ray passes through it on its way to the heap.
    physics::Hit hit =
        physics::Cast(camera_->PixelToWorld({pixel, -50}), camera_->GetObject().Forward(), 200, 0, 1u << kToyLayer);
    Expect(hit.object == &toy->GetObject(), "a finger meets the thing that it sees");
    Materials plain = toy->GetMaterials(), lined;
    for (const auto& material : plain) {
      // Materials are shared pointers, so the outline goes onto copies. The old list in plain
      // stays untouched and is put back after the picture.
      lined.push_back(std::make_shared<Material>(*material));
      // The size is read after the push, so it is 1 for the first material only; all later ones
      // get the other shader.
      lined.back()->shader = lined.size() == 1 ? "Custom/TestNewOutLine" : "Custom/TestNewOutLineTrans";
      lined.back()->Set(PropertyId("_OutlineWidth"), 0.05f);
    }
    toy->SetMaterials(lined);
    FromTo(1, 1.1f, 0.2, [toy](float scale) { toy->SetPictureScale(scale); });
    Play(0.3);
    Keep("picked");
    toy->SetMaterials(plain);
    toy->SetPictureScale(1);
  }

  void Tap(const Element& element) { Drag(element, 0); }
  // Presses the middle of the element, moves up in 20 steps of one frame each and lets go there.
  // With up = 200 that is 10 pixels a frame; with 0 there are no moves, which makes it a tap.
  void Drag(const Element& element, float up) {
    glm::vec4 box = canvases::PixelBox(element.rect());
    glm::vec2 at(box.x + (box.z - box.x) / 2, box.y + (box.w - box.y) / 2);
    input::PostTouch(1, input::TouchPhase::kBegan, at);
    Play(0.05);
    for (int step = 1; step <= 20 && up != 0; ++step) {
      input::PostTouch(1, input::TouchPhase::kMoved, at + glm::vec2(0, up * static_cast<float>(step) / 20));
      Play(1 / 60.0);
    }
    input::PostTouch(1, input::TouchPhase::kEnded, at + glm::vec2(0, up));
    Play(0.05);
  }

  void OpenPopup() {
    popup_ = templates::Make("UI_DEMO", root_);
    Element view(popup_), panel(popup_->Find("main_rect")), dim(popup_->Find("bg_img"));
    dim.image().SetAlpha(0);
    Fade(&dim.image(), 0.62f, 0.2);
    panel->SetLocalScale(0.7f);
    ScaleTo(panel, 1.0f, 0.26).SetEase(Ease::kOutBack);
    // The first picture catches the fade and the growth halfway; after another 0.5 s both have
    // ended, as they last 0.2 s and 0.26 s.
    Play(0.1);
    Keep("popup-opens");
    Play(0.5);
    Keep("popup");

    Element name(panel->Find("name_img/name_input")), sound(panel->Find("sound_img/sound_toggle"));
    Element list(panel->Find("list_img/list_sr"));
    Tap(name);
    input::PostText("Zoë 도토리");
    Play(0.1);
    Expect(name.input().GetText() == "Zoë 도토리", "what is typed stands in the field");
    Tap(sound);
    Expect(!sound.toggle().On(), "a tap switches the toggle");
    Drag(list, 200);
    Play(1);
    Expect(list.scroll().Position().y > 100, "a finger moves the list");
    Keep("popup-used");
  }

  // From the chest, which lies behind the pop-up, to the bar in front of it.
  void FlyStar() {
    Element bar(popup_->Find("main_rect/streak_img")), fill(bar->Find("streak_pro"));
    Object& star = Object::Create("star", &chest_->GetObject());
    templates::Make("EFFECT_COLLECT_ACTIVITY_TRAIL", &star);
    Object& picture = Object::Create("picture", &star);  // on a canvas of its own, over the trail
    picture.Add<Rect>().SetSize({90, 90});
    picture.Add<Image>().SetSprite(Sprite::Named("star"));
    auto& canvas = picture.Add<Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(1);
    // The star begins under the chest and changes canvas before its start is read, so both ends of
    // the flight are measured after the move.
    star.SetParent(root_, true);
    glm::vec3 from = star.Position(), to = bar->Position();
    // The sideways bow 900 * s * (1 - s) is 0 at both ends and 225 in the middle, so the star
    // still lands on the bar. Its 0.7 s are over before the star is destroyed below, which the
    // captured reference needs.
    FromTo(0, 1, 0.7, [&star, from, to](float share) {
      star.SetPosition(glm::mix(from, to, share) + glm::vec3(900 * share * (1 - share), 0, 0));
    }).SetEase(Ease::kInOutSine);
    Play(0.45);
    Keep("star-flies");
    Play(0.3);
    Expect(glm::distance(glm::vec2(star.Position()), glm::vec2(to)) < 1, "the star arrives at the bar");
    star.Destroy();
    FillTo(&fill.image(), 0.8f, 0.3);
    Play(0.5);
    popup_->Destroy();
    Play(0.1);
  }

  Camera* camera_ = nullptr;
  Object *floor_ = nullptr, *middle_ = nullptr, *root_ = nullptr, *popup_ = nullptr;
  std::array<Object*, 5> walls_{};
  // Width and depth between the walls, written by FitBoard and read by Drop; it is centred on z =
  // 0.7.
  glm::vec2 area_{0};
  Skeleton* chest_ = nullptr;
  std::vector<MeshRenderer*> toys_;
  std::vector<std::string> kept_;
};

}  // namespace

int main() {
  if (!device::Open({.window = false})) return 1;
  device::SetFine(true);
  // The first run ends, and has cleared the scene, before the second begins: declarators in one
  // statement are evaluated in order.
  auto first = Demo().Run(), second = Demo().Run();
  Expect(first == second, "the same seed gives the same heap and the same pictures");
  device::Close();
  return failures > 0;
}
