// A heap of toys on the board's floor: falls, comes to rest, and tells how long its pictures take.
//
//   heap_bench [things] [picture.png] [fine] [pick]
//     picture.png  the heap at rest    fine  drawn as on a graphics card    pick  with one toy outlined
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/light.h"
#include "engine/draw/mesh.h"
#include "engine/draw/texture.h"
#include "engine/physics/physics.h"

using namespace engine;

namespace {

// Drops toys into a walled box, runs the physics for eight seconds, and times pictures taken early
// in the fall and after the last step. Floor, walls and toys exist before the first step, so there
// is something to land on. Times keeps wall and processor time for each picture, and Middle turns
// each list into the one number that is printed.
constexpr float kStretch = 1.1547005f;

double Milliseconds() {
  using namespace std::chrono;
  return duration<double, std::milli>(steady_clock::now().time_since_epoch()).count();
}

// Works on a copy, because nth_element reorders what it is given. An even count yields the upper
// of the two middle values: of 20 pictures, the eleventh fastest.
double Middle(std::vector<double> times) {
  if (times.empty()) return 0;
  std::nth_element(times.begin(), times.begin() + static_cast<long>(times.size() / 2), times.end());
  return times[times.size() / 2];
}

void LayPicture(const char* name, glm::vec2 size, glm::vec3 place, int order) {
  glm::vec2 h = size * 0.5f;
  Object& object = Object::Create(name);
  object.SetLocalPosition(place);
  object.SetLocalScale({1, 1, kStretch});
  auto material = std::make_shared<Material>(Material{"Floor", {}, {}});
  material->Set(PropertyId("_MainTex"), Texture::Named(name));
  auto& renderer = object.Add<MeshRenderer>();
  renderer.SetSortingOrder(order);
  renderer.SetMaterials({material});
  renderer.SetMesh(Mesh::FromCode({{-h.x, 0, -h.y}, {-h.x, 0, h.y}, {h.x, 0, h.y}, {h.x, 0, -h.y}},
                                  {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, {0, 1, 3, 3, 1, 2}));
}

void BuildBoard() {
  Object& camera = Object::Create("GameCamera");
  camera.SetLocalAngles({60, 0, 0});
  camera.SetLocalPosition({0, 10, -5.7735023f});
  camera.Add<Camera>();
  Object::Create("Light").Add<Light>();
  LayPicture("floor", {7.2f, 12.8f}, {0, 0, 0}, 0);

  glm::vec2 size(7, 7.4f);
  float middle = 0.9f;
  auto wall = [&](glm::vec3 scale, glm::vec3 place) {
    Object& object = Object::Create("wall");
    object.SetLocalPosition(place);
    object.Add<Collider>().SetBox(scale);
  };
  wall({size.x, 1, size.y}, {0, -0.5f, middle});
  for (float side : {-0.5f, 0.5f}) {
    // With sizes read as full extents, the inner faces meet the edges of the ground box: for side
    // -0.5, z = 0.9 - 0.5 * 8.4 = -3.3, and half a unit of thickness brings the face to -2.8,
    // which is 0.9 - 3.7.
    wall({size.x, 50, 1}, {0, 25, middle + side * (size.y + 1)});
    wall({1, 50, size.y}, {side * (size.x + 1), 25, middle});
  }
}

std::vector<MeshRenderer*> DropToys(int count) {
  std::vector<std::string> ids;
  for (auto& file : std::filesystem::directory_iterator(paths::Assets() + "/toys")) {
    if (file.path().extension() == ".mesh") ids.push_back(file.path().stem().string());
  }
  // A directory is listed in no fixed order; sorting gives toy i the same mesh on every run over
  // the same files.
  std::sort(ids.begin(), ids.end());
  std::vector<MeshRenderer*> toys;
  auto& random = TheRandom();
  // Testing ids here also keeps the modulo below from dividing by zero when no mesh is found.
  for (int i = 0; i < count && !ids.empty(); i++) {
    auto mesh = Mesh::Toy(ids[static_cast<size_t>(i) % ids.size()]);
    if (!mesh) continue;
    Object& toy = Object::Create("toy");
    // Each toy starts 0.06 above the one before, which spreads the pile in height: toy 149 begins
    // at 1.5 + 8.94 = 10.44.
    toy.SetLocalPosition({random.Float(-2.8f, 2.8f), 1.5f + static_cast<float>(i) * 0.06f, random.Float(-2, 3.8f)});
    toy.SetLocalAngles({random.Float(0, 360), random.Float(0, 360), random.Float(0, 360)});
    toys.push_back(&toy.Add<MeshRenderer>());
    toys.back()->SetMesh(mesh);
    toy.Add<Collider>().SetHulls(mesh->Hulls());
    auto& body = toy.Add<Body>();
    body.SetMass(0.1f);
    body.SetDrag(0.1f, 5);
  }
  return toys;
}

struct Times {
  std::vector<double> wall, processor;  // of all cores together: tells more on a busy machine
  void Draw() {
    double start = Milliseconds();
    // std::clock adds up the processor time of the whole process, so with several threads at work
    // it can exceed the wall time.
    std::clock_t used = std::clock();
    device::DrawFrame();
    device::Finish();
    wall.push_back(Milliseconds() - start);
    processor.push_back(1000.0 * static_cast<double>(std::clock() - used) / CLOCKS_PER_SEC);
  }
  void Tell(const char* when) {
    std::printf("%s: a picture takes %.1f ms (%.0f ms of processors)\n", when, Middle(wall), Middle(processor));
  }
};

}  // namespace

int main(int count, char** words) {
  int things = count > 1 ? std::atoi(words[1]) : 150;
  std::string picture, all;
  for (int i = 2; i < count; i++) (std::string(words[i]).ends_with(".png") ? picture : all) += words[i];
  if (!device::Open({.window = false})) return 1;
  device::SetFine(all.find("fine") != std::string::npos);
  BuildBoard();
  auto toys = DropToys(things);

  Times falling, resting;
  for (int frame = 0; frame < 480; frame++) {
    TheClock().Advance(1 / 60.0);
    physics::Advance(1 / 60.0);
    // Every sixth frame of the first 120 gives 20 pictures, as many as are taken at rest.
    if (frame % 6 == 0 && frame < 120) falling.Draw();
  }
  if (all.find("pick") != std::string::npos && !toys.empty()) {
    auto top = *std::max_element(toys.begin(), toys.end(), [](MeshRenderer* a, MeshRenderer* b) {
      return a->GetObject().Position().y < b->GetObject().Position().y;
    });
    Materials lined;
    for (const auto& material : top->GetMaterials()) {
      // The outline goes on copies, so other toys that hold the same materials keep their look.
      // The size is tested after the push, so the first material gets the first shader and the
      // rest get the other.
      lined.push_back(std::make_shared<Material>(*material));
      lined.back()->shader = lined.size() == 1 ? "Custom/TestNewOutLine" : "Custom/TestNewOutLineTrans";
      lined.back()->Set(PropertyId("_OutlineWidth"), 0.05f);
    }
    top->SetMaterials(lined);
    top->SetPictureScale(1.1f);
  }
  // Nothing is stepped between these pictures, so they show one unchanging heap, with the outline
  // included if one was picked.
  for (int i = 0; i < 20; i++) resting.Draw();
  std::printf("%d things, %d awake\n", things, physics::AwakeCount());
  falling.Tell("falling");
  resting.Tell("at rest");
  if (!picture.empty() && !device::SavePicture(picture)) return 1;
}
