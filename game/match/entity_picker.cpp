/*
 * Turns touches into highlights and picks. Each tick sorts out fingers that don't belong to the
 * board, casts from the others into the heap, lights what they meet and hands a thing to the bar
 * when its finger lifts.
 */
#include "game/match/entity_picker.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/physics/physics.h"
#include "engine/ui/pointer.h"
#include "game/core/event_system.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/match/match_entity.h"

namespace {

// A thin thing that the ray misses is still found by a ball.
constexpr struct { float radius, reach; } kCasts[] = {{0, 100}, {0.05f, 200}, {0.1f, 200}};

}  // namespace

void Orvane_EntityPicker::Init() {
  UpdatableSingleton::Init();
  // Pauses may be taken before Init or outlast Deinit, so the flag is worked out from the count
  // again.
  Paused = pauses_ > 0;
  engine::Object* camera = engine::Object::FindByName("GameCamera");
  camera_ = camera ? camera->Get<engine::Camera>() : nullptr;
}

void Orvane_EntityPicker::Deinit() {
  UpdatableSingleton::Deinit();
  camera_ = nullptr;
  touched_.clear();
  Dim();
}

// A finger that is not heard any more leaves nothing lit.
void Orvane_EntityPicker::Dim() {
  for (Orvane_MatchEntity* entity : Orvane_GameMgr::GetInstance().FloorEntities) entity->SetSelected(false);
}

// Holds are counted: with two of them, releasing one keeps the picker paused. Each +1 needs its
// own -1.
void Orvane_EntityPicker::AddPause(int change) {
  pauses_ += change;
  if (pauses_ > 0 && !Paused) Dim();
  Paused = pauses_ > 0;
}

uint32_t Orvane_EntityPicker::Layers() { return ~(1u << engine::LayerByName("Wall")); }

void Orvane_EntityPicker::OnTick() {
  if (Orvane_UIViewRoot::Instance()->InputLockCount() > 0) return;
  touched_.clear();
  const auto& touches = engine::input::Touches();
  int64_t frame = engine::TheClock().Frame();
  // A locked tick returns before last_frame_ is set. If frame 100 was the last one heard and 111
  // is next, fingers that are already down become strangers, while one that begins in 111 is
  // accepted.
  bool listened = frame == last_frame_ + 1;
  last_frame_ = frame;
  // A stranger is forgotten once its finger is gone, since the number can come back with a new
  // touch.
  std::erase_if(strangers_, [&](int finger) {
    return std::none_of(touches.begin(), touches.end(), [&](const auto& touch) { return touch.finger == finger; });
  });
  for (const engine::input::Touch& touch : touches) {
    bool came_now = touch.phase == engine::input::TouchPhase::kBegan;
    if (!listened && !came_now) strangers_.push_back(touch.finger);
    if (came_now) std::erase(strangers_, touch.finger);
    if (std::find(strangers_.begin(), strangers_.end(), touch.finger) != strangers_.end()) continue;
    if (touch.phase == engine::input::TouchPhase::kEnded) {
      PickEntityAt(touch.position);
    } else {
      HighlightAt(touch.position);
    }
  }
}

Orvane_MatchEntity* Orvane_EntityPicker::FindEntityAt(glm::vec2 pixel) const {
  if (!camera_) return nullptr;
  glm::vec3 origin = camera_->PixelToWorld({pixel, 0}), ahead = camera_->GetObject().Forward();
  const std::string& guided = Orvane_GameMgr::GetInstance().GuideEntityId;
  // The thin ray goes first, so an exact hit wins over a near one. While a guide names an id, a
  // hit on something else moves on to the next, thicker cast.
  for (const auto& cast : kCasts) {
    engine::physics::Hit hit = engine::physics::Cast(origin, ahead, cast.reach, cast.radius, Layers());
    auto* entity = hit ? hit.object->GetInParents<Orvane_MatchEntity>() : nullptr;
    if (entity && entity->FallsIn()) return nullptr;  // it is not seen there yet
    if (entity && (guided.empty() || guided == entity->Id)) return entity;
  }
  return nullptr;
}

void Orvane_EntityPicker::HighlightAt(glm::vec2 pixel) {
  Orvane_MatchEntity* entity = FindEntityAt(pixel);
  // The list gathers the finds of all fingers in this tick, so a second finger does not put out
  // what the first one lit.
  if (std::find(touched_.begin(), touched_.end(), entity) == touched_.end()) touched_.push_back(entity);
  for (Orvane_MatchEntity* other : Orvane_GameMgr::GetInstance().FloorEntities) {
    other->SetSelected(std::find(touched_.begin(), touched_.end(), other) != touched_.end());
  }
}

void Orvane_EntityPicker::PickEntityAt(glm::vec2 pixel) {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  auto& floor = game.FloorEntities;
  Orvane_MatchEntity* entity = FindEntityAt(pixel);
  // A cast can also meet things that are not on the floor list; those are not picked.
  if (std::find(floor.begin(), floor.end(), entity) == floor.end()) entity = nullptr;
  Dim();
  if (!entity) return;
  game.AddToSlot(entity);
  SoundMgr::GetInstance().PlaySound(o_SOUND_COLLECT, 0.01f, 1);
  ZEventSystem::Dispatch(bw_OnPickEntityOver);
}
