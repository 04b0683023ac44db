#include "game/match/board.h"

#include <cmath>
#include <glm/common.hpp>
#include <iterator>

#include "engine/draw/mesh.h"
#include "engine/physics/physics.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/ids/languages.h"
#include "game/platform/device_info.h"
#include "game/platform/platform_mgr.h"

using engine::Object;

namespace {

constexpr float BoardScale = 1.1547005f;  // 1 ÷ sin 60°
constexpr float kUnit = 100;              // of the interface in one of the board
constexpr float kBarDepth = 1.05f;
// A heap is high, and what lies far away is seen higher up: it needs more room there.
constexpr struct { float far, near, left, right; } kMargins = {1.15f, 0.15f, 0.1f, 0.1f};

std::shared_ptr<engine::Mesh> Quad(float width, float depth) {
  float w = width / 2, d = depth / 2;
  return engine::Mesh::FromCode({{-w, 0, -d}, {-w, 0, d}, {w, 0, d}, {w, 0, -d}}, {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                                {0, 1, 3, 3, 1, 2});
}

// A picture that lies flat: on the floor, or on another one with a lower order.
engine::MeshRenderer& Lay(Object& object, std::shared_ptr<engine::Mesh> mesh, std::shared_ptr<engine::Texture> texture,
                          int order) {
  auto& renderer = object.GetOrAdd<engine::MeshRenderer>();
  auto material = std::make_shared<engine::Material>();
  material->shader = "Floor";
  material->Set(engine::PropertyId("_MainTex"), std::move(texture));
  material->Set(engine::PropertyId("_Color"), glm::vec4(1));
  renderer.SetMesh(std::move(mesh));
  renderer.SetMaterials({std::move(material)});
  renderer.SetSortingOrder(order);
  return renderer;
}

Orvane_TextureName GetSlotWarningTexture() {
  static constexpr Orvane_TextureName kByLanguage[] = {
      s_GAMESLOTNOTIFY_ENGLISH,  s_GAMESLOTNOTIFY_FRENCH,
      s_GAMESLOTNOTIFY_RUSSIAN,  s_GAMESLOTNOTIFY_SIMPLIFIEDCHINESE,
      s_GAMESLOTNOTIFY_GERMAN,   s_GAMESLOTNOTIFY_ITALIAN,
      s_GAMESLOTNOTIFY_SPANISH,  s_GAMESLOTNOTIFY_TRADITIONALCHINESE,
      s_GAMESLOTNOTIFY_JAPANESE, s_GAMESLOTNOTIFY_KOREAN,
  };
  static_assert(std::size(kByLanguage) == LanguageCount, "a picture for each language");
  int language = PrefsStore::GetInt(cv_Z4K9CurrentLanguage);
  return kByLanguage[language >= 0 && language < LanguageCount ? language : fk_English];
}

}  // namespace

Board::Board()
    : CameraTransform(Object::FindByName("GameCamera")),
      GameCamera(CameraTransform->Get<engine::Camera>()),
      SceneLight(Object::FindByName("Light")->Get<engine::Light>()),
      EntityRoot(&Object::Create("EntityRoot")) {
  SetupCamera();
  CreateFloor();
  for (auto& wall : walls_) {
    wall = &Object::Create("Wall");
    wall->SetLayer(engine::LayerByName("Wall"));
    wall->Add<engine::Collider>().SetBox(glm::vec3(1));
  }
  SlotBar = CreateSlotBar(&SlotAnchor, &SlotWarning);
}

void Board::SetupCamera() {
  CameraTransform->SetLocalAngles({60, 0, 0});
  CameraTransform->SetLocalPosition({0, 10, -5.7735023f});
  GameCamera->SetHalfHeight(Orvane_UIViewRoot::Instance()->GetMiddleCanvasSize().y / (2 * kUnit));
}

void Board::CreateFloor() {
  static const auto mesh = Quad(7.2f, 12.8f);
  Floor = &Object::Create("Floor");
  Lay(*Floor, mesh, Orvane_ResMgr::GetInstance().GetTexture(PlatformMgr::UiAbTest ? s_NEWFLOOR : s_FLOOR), 0);
  FitFloor();
}

void Board::FitFloor() {
  constexpr float design = 1.7777779f;
  float ratio = DeviceInfo::Aspect, scale = ratio >= design ? ratio / design : design / ratio;
  Floor->SetLocalScale({scale, scale, scale * BoardScale});
}

// A floor of exactly 7 cells measures a hair less.
glm::ivec2 Board::FloorCells() const { return glm::floor(FloorSize + 0.001f); }

void Board::LayoutBoard(const IGameHud* hud) {
  glm::vec2 canvas = Orvane_UIViewRoot::Instance()->GetMiddleCanvasSize();
  float top = hud ? hud->TopHeight() + hud->TopInset() : 0, bottom = hud ? hud->BottomHeight() + hud->BottomInset() : 0;
  float depth = BoardScale * (canvas.y - top - bottom) / kUnit;
  float middle = BoardScale * ((bottom - top) / 2) / kUnit;
  FloorSize = {canvas.x / kUnit - kMargins.left - kMargins.right,
               depth - kBarDepth * BoardScale - kMargins.far - kMargins.near};
  EntityRoot->SetLocalPosition(
      {(kMargins.left - kMargins.right) / 2, 0, middle + 0.525f + (kMargins.near - kMargins.far) / 2});
  PlaceWalls();
  SlotBar->SetLocalPosition({0, 0.01f, middle - depth / 2 + 0.525f * BoardScale});
  ZEventSystem::Dispatch(bw_OnCreateGridAndSlotOver);
}

void Board::PlaceWalls() {
  // The floor goes on under the walls, and all are thick: nothing thin that is thrown about slips through a seam.
  constexpr float kThick = 4;
  float w = FloorSize.x, d = FloorSize.y, all_w = w + 2 * kThick, all_d = d + 2 * kThick;
  const struct {
    glm::vec3 scale, offset;
  } places[] = {{{all_w, kThick, all_d}, {0, -kThick / 2, 0}},
                {{all_w, 50, kThick}, {0, 25, (d + kThick) / 2}},
                {{all_w, 50, kThick}, {0, 25, -(d + kThick) / 2}},
                {{kThick, 50, all_d}, {-(w + kThick) / 2, 25, 0}},
                {{kThick, 50, all_d}, {(w + kThick) / 2, 25, 0}}};
  for (size_t i = 0; i < walls_.size(); ++i) {
    walls_[i]->SetLocalScale(places[i].scale);
    walls_[i]->SetLocalPosition(EntityRoot->LocalPosition() + places[i].offset);
  }
}

Object* Board::CreateSlotBar(engine::Ref<Object>* anchor, engine::Ref<Object>* warning) {
  static const auto bar_mesh = Quad(5.74f, kBarDepth), warning_mesh = Quad(2.64f, 0.47f);
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  Object& bar = Object::Create("GameSlot");
  Object& place = Object::Create("GameSlotPos", &bar);
  place.SetLocalPosition({0, 0.1f, -0.057735026f});
  place.SetLocalAngles({90, 0, 0});
  Object& slot = Object::Create("Slot", &bar);
  slot.SetLocalScale({1, 1, BoardScale});
  Lay(slot, bar_mesh, resources.GetTexture(PlatformMgr::UiAbTest ? s_NEWGAMESLOT : s_GAMESLOT), 2);
  Object& notify = Object::Create("SlotNotify", &slot);
  Lay(notify, warning_mesh, resources.GetTexture(GetSlotWarningTexture()), 1);
  *anchor = &place;
  *warning = &notify;
  return &bar;
}

void Board::SetSlotWarning(bool show) {
  if (warning_shown_ == show) return;
  warning_shown_ = show;
  warning_.Kill();
  // Out of the bar it is drawn nearer to the eye, in the same place: the heap reaches down to the bar and would hide
  // it.
  constexpr float kOut = 0.76f, kAboveTheHeap = 4;
  auto lift = [strip = SlotWarning, up = -CameraTransform->Forward() * kAboveTheHeap] {
    strip->Get<engine::MeshRenderer>()->SetPictureOffset(up * std::pow(strip->LocalPosition().z / kOut, 4.0f));
  };
  warning_ = engine::MoveLocal(SlotWarning.Get(), {0, 0, show ? kOut : 0}, 0.5)
                 .SetEase(show ? engine::Ease::kOutSine : engine::Ease::kInSine)
                 .OnUpdate(lift);
}
