/*
 * Keeps a small stage on which one toy at a time is laid into a slot, with all its state in the
 * single static scene. OpenScene has to run before a toy can be loaded, and CloseScene after it,
 * because the stage turns a light that it did not make and must put back. LoadEntity replaces the
 * toy and sends the stored values through the public setters; Store reads them back through the
 * getters and saves them. Capture is spread over several frames, so its routine looks at scene
 * afresh after waiting.
 */
#include "game/tools/editor/entity_tool.h"

#include <filesystem>

#include "engine/data/paths.h"
#include "engine/draw/camera.h"
#include "engine/draw/texture.h"
#include "game/core/event_system.h"
#include "game/core/object_tree.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/match/game_mgr.h"
#include "game/state/entity_config.h"
#include "game/tools/messages.h"

using engine::Object;

namespace Orvane_EditorEntityTool {
namespace {

constexpr int kLayer = 20;    // seen by this camera alone
constexpr float kSlant = 60;  // the board is seen from above; here all is turned to the eye instead

struct Scene {
  engine::Ref<Object> root, place, bar, light;
  engine::Ref<engine::Camera> camera;
  engine::Ref<Orvane_MatchEntity> entity;
  engine::Ref<Object> bounds;
  glm::vec3 light_before{0}, light_turn{0}, turn{0};
  bool shows_bounds = false;
} scene;

std::string PictureOf(const std::string& name) { return engine::paths::Home() + "/ScreenShot/" + name + ".png"; }

// The twelve edges of a box of size 1.
std::shared_ptr<engine::Mesh> Frame() {
  constexpr float kThick = 0.012f;
  std::vector<glm::vec3> corners;
  std::vector<glm::vec2> uvs;
  std::vector<uint32_t> triangles;
  auto bar = [&](glm::vec3 middle, glm::vec3 size) {
    auto first = static_cast<uint32_t>(corners.size());
    for (int i = 0; i < 8; ++i) {
      // The bits of i choose the corner: bit 0 is x, bit 1 is y, bit 2 is z, so corner 5 lies at
      // plus x, minus y, plus z. The triangles below rely on this numbering.
      corners.push_back(middle + size * (glm::vec3(i & 1, i >> 1 & 1, i >> 2) - 0.5f));
      uvs.emplace_back(0);
    }
    for (uint32_t i :
         {0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5}) {
      // The list counts from 0 for each bar; first moves it past the bars already there, so the
      // second one starts at corner 8.
      triangles.push_back(first + i);
    }
  };
  for (int axis = 0; axis < 3; ++axis) {
    for (int i = 0; i < 4; ++i) {
      glm::vec3 middle(0), size(kThick);
      middle[(axis + 1) % 3] = i & 1 ? 0.5f : -0.5f;
      middle[(axis + 2) % 3] = i & 2 ? 0.5f : -0.5f;
      // The added thickness closes the corners of the frame: a bar ends 0.506 from the middle,
      // level with the outer sides of the bars it meets.
      size[axis] = 1 + kThick;
      bar(middle, size);
    }
  }
  return engine::Mesh::FromCode(corners, uvs, triangles);
}

void AddBounds(Object& toy) {  // which hangs nowhere yet
  // Measured before the frame becomes a child, so that the frame itself does not count. A toy
  // without bounds gets no frame.
  auto measured = ObjectUtil::GetMeshBounds(toy);
  if (!measured) return;
  Object& box = Object::Create("MeshBound", &toy);
  auto& renderer = box.Add<engine::MeshRenderer>();
  static const auto frame = Frame();
  auto material = std::make_shared<engine::Material>();
  material->Set(engine::PropertyId("_Color"), glm::vec4(1, 0.25f, 0.2f, 1));
  renderer.SetMesh(frame);
  renderer.SetMaterials({material});
  renderer.SetShadowSize(0);
  box.SetLocalPosition((measured->min + measured->max) / 2.0f);
  // Five percent more than the toy keeps the lines off its surface: a side of 2 becomes 2.1.
  box.SetLocalScale((measured->max - measured->min) * 1.05f);
  box.SetActive(scene.shows_bounds);
  scene.bounds = &box;
}

void Store(Orvane_AdjustEntityData& data, const char* done) {
  // The turn comes from scene.turn and not from the object, so a turn made by RotateEntity is
  // stored only once it has been handed to SetRotation.
  glm::vec3 position = GetPosition(), turn = GetRotation();
  data.PosX = position.x, data.PosY = position.y, data.PosZ = position.z;
  data.RotX = turn.x, data.RotY = turn.y, data.RotZ = turn.z;
  data.Scale = GetScale();
  EntityConfigMgr::SaveAdjustData() ? ShowToast(done) : ShowFailure("Configs/AdjustEntity.bytes cannot be written");
}

// The slot is no part of the picture; it comes back however the task ends.
struct HiddenBar {
  HiddenBar() { Show(false); }
  ~HiddenBar() { Show(true); }
  static void Show(bool on) {
    // The scene may be closed while the task waits, and then there is no bar left to show.
    if (scene.bar) scene.bar->SetActive(on);
  }
  InputLock lock;
};

engine::Task CaptureRoutine() {
  HiddenBar hidden;
  co_await engine::NextFrame{};
  // Tested only after the wait, since the toy or the whole scene may have gone in the meantime.
  if (scene.entity && scene.camera && scene.camera->Target()) {
    std::string name = scene.entity->Id, path = PictureOf(name);
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    // Draws at once, while the bar is hidden, so the saved picture does not depend on what the
    // target held before.
    scene.camera->RenderInto(scene.camera->Target());
    if (scene.camera->Target()->Save(path)) {
      ShowToast("截图成功");
      ZEventSystem::Dispatch(bw_OnCaptureEntityOver, {name});
    } else {
      ShowFailure(path + " cannot be written");
    }
  }
  co_await engine::NextFrame{};
}

}  // namespace

void OpenScene(float half_height, std::shared_ptr<engine::Texture> picture) {
  scene.root = &Object::Create("AdjustEntityGo");
  scene.root->SetPosition({0, 0, 2000});
  scene.place = &Object::Create("Root", scene.root.Get());
  scene.place->SetLocalAngles({30, 0, 0});
  Object& camera = Object::Create("Camera", scene.root.Get());
  scene.camera = &camera.Add<engine::Camera>();
  scene.camera->SetHalfHeight(half_height);
  scene.camera->SetLayerMask(1u << kLayer);
  scene.camera->SetTarget(std::move(picture));

  scene.light = Object::FindByName("Light");
  // CloseScene gives these angles back to the light, so they must be read before the next line
  // changes them.
  scene.light_before = scene.light ? scene.light->LocalAngles() : glm::vec3(0);
  // The modulo keeps the angles from 0 to 360: a light at 50 about x would come to -10 and is set
  // to 350.
  SetLightRotation(glm::mod(scene.light_before - glm::vec3(kSlant, 0, 0), 360.0f));

  engine::Ref<Object> anchor, warning;
  scene.bar = Board::CreateSlotBar(&anchor, &warning);
  warning->SetActive(false);
  // Must be read before the bar gets its new parent and angles, which would move the anchor.
  glm::vec3 point = anchor->ToWorld(Orvane_GameMgr::GetSlotPosition(0));  // where the toy hangs
  scene.bar->SetParent(scene.root.Get(), false);
  scene.bar->SetLocalAngles({-90, 0, 0});
  scene.bar->Find("Slot")->SetLocalScale(1);  // on the board it is stretched for a slanting look
  // The bar is moved to the toy, not the toy to the bar: the negated point is turned by -60
  // degrees about x. A point of (0, 0, 2) gives about (0, -1.73, -1).
  scene.bar->SetLocalPosition(glm::angleAxis(glm::radians(-kSlant), glm::vec3(1, 0, 0)) * -point);
  // Takes its height from the bar, which therefore has to be in place already.
  camera.SetLocalPosition({0, scene.bar->LocalPosition().y, -10});
  // Comes last so that it reaches everything hung under the root; a toy loaded later gets the
  // layer in LoadEntity.
  scene.root->SetLayerOfTree(kLayer);
}

void CloseScene() {
  DestroyEntity();
  if (scene.light) scene.light->SetLocalAngles(scene.light_before);
  if (scene.root) scene.root->Destroy();
  scene.root = scene.place = scene.bar = scene.light = scene.bounds = nullptr;
  scene.camera = nullptr;
}

void LoadEntity(const std::string& name) {
  DestroyEntity();
  const ObjectTemplate* made_from = Orvane_ResMgr::GetInstance().GetEntityTemplate(name);
  // Without an open scene or a template nothing is made. The former toy is gone by then, so the
  // slot stays empty.
  Object* object = scene.place && made_from ? made_from->Make(nullptr) : nullptr;
  if (!object) return;
  AddBounds(*object);
  object->SetParent(scene.place.Get(), false);
  // The setters at the end work on scene.entity, so it has to be set before them.
  scene.entity = &object->GetOrAdd<Orvane_MatchEntity>();
  scene.entity->Id = name;
  scene.entity->SetPhysicsActive(false);
  object->SetLayerOfTree(kLayer);
  const Orvane_AdjustEntityData* own = EntityConfigMgr::GetAdjustData(name);
  const Orvane_AdjustEntityData& data = own ? *own : EntityConfigMgr::GetDefaultAdjustData();
  SetPosition({data.PosX, data.PosY, data.PosZ});
  SetRotation(glm::mod(glm::vec3(data.RotX, data.RotY, data.RotZ), 360.0f));
  SetScale(data.Scale);
}

void ReloadEntity() {
  // The copy is needed: LoadEntity takes a reference and destroys the toy that owns this string
  // before it uses the name.
  if (scene.entity) LoadEntity(std::string(scene.entity->Id));
}

void DestroyEntity() {
  if (!scene.entity) return;
  scene.entity->GetObject().SetActive(false);  // not in the next picture beside the new one
  scene.entity->GetObject().Destroy();
  scene.entity = nullptr;
}

glm::vec3 GetPosition() { return scene.entity ? scene.entity->GetObject().LocalPosition() : glm::vec3(0); }
void SetPosition(glm::vec3 position) {
  if (scene.entity) scene.entity->GetObject().SetLocalPosition(position);
}

// Gives the degrees as they were set. Angles read back from the object could be other numbers for
// the same turn.
glm::vec3 GetRotation() { return scene.turn; }
void SetRotation(glm::vec3 degrees) {
  scene.turn = degrees;
  if (scene.entity) scene.entity->GetObject().SetLocalAngles(degrees);
}

// One axis is enough, since SetScale gives all three the same value.
float GetScale() { return scene.entity ? scene.entity->GetObject().LocalScale().x : 0; }
void SetScale(float scale) {
  if (scene.entity) scene.entity->GetObject().SetLocalScale(scale);
}

glm::vec3 GetLightRotation() { return scene.light_turn; }
void SetLightRotation(glm::vec3 degrees) {
  scene.light_turn = degrees;
  if (scene.light) scene.light->SetLocalAngles(degrees);
}

glm::vec3 RotateEntity(glm::vec3 degrees) {
  if (!scene.entity) return glm::vec3(0);
  Object& object = scene.entity->GetObject();
  glm::vec3 turn = glm::radians(degrees);
  // Multiplying from the left turns about the world's axes, first z, then x, then y. The angles
  // returned are relative to the tilted parent, and scene.turn is left as it was.
  object.SetRotation(glm::angleAxis(turn.y, glm::vec3(0, 1, 0)) * glm::angleAxis(turn.x, glm::vec3(1, 0, 0)) *
                     glm::angleAxis(turn.z, glm::vec3(0, 0, 1)) * object.Rotation());
  return object.LocalAngles();
}

bool ShowBounds() { return scene.shows_bounds; }
void SetShowBounds(bool on) {
  // Remembered even without a toy, because AddBounds asks for it when the next one is loaded.
  scene.shows_bounds = on;
  if (scene.bounds) scene.bounds->SetActive(on);
}

void SaveAdjust() {
  // The result is used without a test, so with true the call has to give an entry even for a toy
  // that had none.
  if (scene.entity) Store(*EntityConfigMgr::GetAdjustData(scene.entity->Id, true), "保存完成");
}
void SaveAsDefault() {
  // Changes the shared entry, from which LoadEntity lays every toy that has none of its own.
  if (scene.entity) Store(EntityConfigMgr::GetDefaultAdjustData(), "保存默认值完成");
}

bool HasScreenshot(const std::string& name) { return std::filesystem::exists(PictureOf(name)); }
// Only starts the routine. The file is written in a later frame, and bw_OnCaptureEntityOver tells
// when it is there.
void Capture() { RunTask(CaptureRoutine()); }

}  // namespace Orvane_EditorEntityTool
