/*
 * Moves and lights one thing of the level. On the floor the physics body places it, and each step
 * records how far it rose or fell. A pick switches the body off and tweens take over: the flight,
 * shifts along the bar, an idle bob and perhaps a way back, at whose end Land switches the body on
 * again. FlyCount ties this to the game manager: a flight raises it and its end lowers it,
 * realigns the thing and has the bar checked for a row. Scale, height and shadow of the picture
 * are animated apart from the object, so the body doesn't feel them.
 */
#include "game/match/match_entity.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/state/entity_config.h"

using engine::Ease;

namespace {

constexpr glm::vec3 kForward{0, 0, 1};
constexpr const char *kNormalTrans = "Custom/MatchEntityNormalTrans", *kOutline = "Custom/TestNewOutLine",
                     *kOutlineTrans = "Custom/TestNewOutLineTrans";
constexpr float kOutlineWidth = 0.05f;
constexpr glm::vec4 kGold{1, 0.8f, 0.16f, 1};
constexpr float kBarShadow = 0.7f;  // of its size: in the bar things lie close to each other

// The way to a slot's angle: the nearest of the same angle one turn less, as it is, and one turn more.
float NearestAngle(float current, float wanted, float* distance) {
  // From 350 to a wanted 10 the candidates are -350, 10 and 370, which lie 700, 340 and 20 away,
  // so the turn goes on to 370 instead of back through 340 degrees.
  float candidates[] = {wanted - 360, wanted, wanted + 360}, ways[3];
  for (int i = 0; i < 3; ++i) ways[i] = std::abs(candidates[i] - current);
  // Both comparisons are strict, so a tie falls through to the last candidate: from 180 to 0 the
  // ways are 540, 180 and 180, and 360 is taken.
  int best = ways[0] < ways[1] && ways[0] < ways[2] ? 0 : ways[1] < ways[0] && ways[1] < ways[2] ? 1 : 2;
  *distance = std::fmod(ways[best], 360.0f);
  return candidates[best];
}

// An id without data of its own gets the default placement, so callers need no null check.
const Orvane_AdjustEntityData& Placement(const std::string& id) {
  const Orvane_AdjustEntityData* own = EntityConfigMgr::GetAdjustData(id, false);
  return own ? *own : EntityConfigMgr::GetDefaultAdjustData();
}

}  // namespace

// --- Coming to life --------------------------------------------------------------------------------------------------

void Orvane_MatchEntity::Attached() {
  engine::Object& object = GetObject();
  // The size that ReturnToFloor and Land restore after the bar has scaled the thing.
  BaseScale = object.LocalScale();
  last_place_ = object.LocalPosition();
  GetBody();
  colliders_ = object.GetAllBelow<engine::Collider>();
  for (auto* renderer : object.GetAllBelow<engine::MeshRenderer>())
    looks_.push_back({renderer, renderer->GetMaterials(), {}});
  WantPhysicsSteps(true);
}

// Makes the body on first use and keeps the pointer, so it may be called before or after Attached
// with the same result.
engine::Body& Orvane_MatchEntity::GetBody() {
  if (!body_) {
    body_ = &GetObject().GetOrAdd<engine::Body>();
    body_->SetMass(0.1f);
    body_->SetDrag(0.1f, 5);
    body_->SetGravity(true);
    body_->SetSeparationSpeed(1.1f);
  }
  return *body_;
}

// Body and colliders switch together: a thing in the bar neither falls nor is bumped by the heap,
// and tweens alone decide its place.
void Orvane_MatchEntity::SetPhysicsActive(bool on) {
  physics_active_ = on;
  GetBody().SetKinematic(!on);
  for (engine::Collider* collider : colliders_) collider->SetEnabled(on);
}

void Orvane_MatchEntity::Push(glm::vec3 force) { GetBody().AddForce(force); }
void Orvane_MatchEntity::Spin(glm::vec3 torque) { GetBody().AddTorque(torque); }

void Orvane_MatchEntity::AddSpecialLight() {
  MakeOutlines();
  // The outlined set becomes the resting look, so the light stays when SetSelected(false) puts the
  // initial materials back.
  for (Look& look : looks_) look.initial = look.outlined;
  Paint("_OutlineColor", kGold);
  Paint("_Glow", glm::vec4(0.08f));
  if (const ObjectTemplate* light = Orvane_ResMgr::GetInstance().GetPrefab(m_EFFECT_SPECIAL_ENTITY_LIGHT)) {
    light->Make(&GetObject())->SetLocalPosition(glm::vec3(0));
  }
}

void Orvane_MatchEntity::PhysicsStepped() {
  glm::vec3 place = GetObject().LocalPosition();
  // Only height counts, so a thing that slides sideways is still settled. The value starts at -1,
  // which keeps IsSettled false until the first step, and one step of 0.01 or more sets the count
  // back to 0.
  fall_delta_ = std::abs(place.y - last_place_.y);
  last_place_ = place;
  still_steps_ = IsSettled() ? still_steps_ + 1 : 0;
}

bool Orvane_MatchEntity::IsUncovered() const {
  float tilt = glm::radians(Orvane_GameMgr::GetInstance().board->CameraTransform->LocalAngles().x);
  // A unit vector towards the eye: a camera tilted by 90 degrees gives (0, 1, 0), straight up, and
  // one tilted by 0 gives (0, 0, -1). The ray starts 50 units out along it and runs 100 back
  // through the thing, so whatever it meets first is what the player sees there.
  glm::vec3 towards{0, std::sin(tilt), -std::cos(tilt)};
  engine::physics::Hit hit =
      engine::physics::Cast(GetObject().Position() + 50.0f * towards, -towards, 100, 0, Orvane_EntityPicker::Layers());
  return hit && std::find(colliders_.begin(), colliders_.end(), hit.collider) != colliders_.end();
}

// What lines and lights it, also while no finger is on it.
void Orvane_MatchEntity::Paint(const char* property, glm::vec4 value) {
  const int id = engine::PropertyId(property);
  for (Look& look : looks_) {
    for (auto& material : look.initial) {
      if (!material) continue;
      // Copied before it is changed, because the pointer may be shared with the outlined set or
      // with other renderers, and those would change colour too.
      material = std::make_shared<engine::Material>(*material);
      material->Set(id, value);
    }
    look.renderer->SetMaterials(look.initial);
  }
}

void Orvane_MatchEntity::TurnWhite() {
  MakeOutlines();
  for (Look& look : looks_) look.initial = look.outlined;
  Paint("_Glow", glm::vec4(4));
}

// --- A finger on it --------------------------------------------------------------------------------------------------

void Orvane_MatchEntity::SetSelected(bool on) {
  // A repeated call must not play the sound or start the pulse again.
  if (selected_ == on) return;
  selected_ = on;
  // The fall drives the same picture scale as the pulse, so it is brought to its end before the
  // pulse starts.
  drop_.Complete();
  if (on) {
    SoundMgr::GetInstance().PlaySound(o_SOUND_SELECT_MODE_DOWN, 0.01f, 1);
    PlatformMgr::Vibrate();
    MakeOutlines();
  }
  for (const Look& look : looks_) look.renderer->SetMaterials(on ? look.outlined : look.initial);
  pulse_.Complete();
  pulse_ = PictureTo(on ? 1.1f : 1.0f, 0.2).SetEase(Ease::kOutSine);
}

// Only the picture grows: a live body that grows would shake the heap at every touch.
engine::Tween Orvane_MatchEntity::PictureTo(float scale, double seconds) {
  return engine::To(
      this, [this] { return picture_scale_; },
      [this](float now) {
        picture_scale_ = now;
        for (const Look& look : looks_) look.renderer->SetPictureScale(now);
      },
      scale, seconds);
}

// What flies throws no shadow, or every pick would darken half the heap; it grows again as the thing comes down.
engine::Tween Orvane_MatchEntity::ShadowTo(float share, double seconds) {
  return engine::To(
      this, [this] { return shadow_; }, [this](float now) { SetShadow(now); }, share, seconds);
}

void Orvane_MatchEntity::HideShadow() { ShadowTo(0, 0.1); }

void Orvane_MatchEntity::SetShadow(float share) {
  shadow_ = share;
  for (const Look& look : looks_) look.renderer->SetShadowSize(share);
}

void Orvane_MatchEntity::MakeOutlines() {
  static const int width = engine::PropertyId("_OutlineWidth");
  for (Look& look : looks_) {
    // Built once for each look, on first need. A null material stays null, so the outlined list
    // matches the initial one index by index.
    if (!look.outlined.empty()) continue;
    for (const auto& material : look.initial) {
      auto outlined = material ? std::make_shared<engine::Material>(*material) : nullptr;
      if (outlined) {
        outlined->shader = material->shader == kNormalTrans ? kOutlineTrans : kOutline;
        outlined->Set(width, kOutlineWidth);
      }
      look.outlined.push_back(std::move(outlined));
    }
  }
}

// The heap takes its time to settle; the player sees it rain meanwhile.
void Orvane_MatchEntity::FallIn(double delay) {
  constexpr float kHeight = 9;
  constexpr double kFall = 0.42;
  auto show = [this](float scale, float height) {
    picture_scale_ = scale;
    for (const Look& look : looks_) {
      look.renderer->SetPictureScale(scale);
      look.renderer->SetPictureOffset({0, height, 0});
    }
  };
  // At scale 0 nothing shows until the delay is over, though the thing already lies on the floor.
  show(0, 0);
  engine::Sequence drop;
  drop.Insert(delay, engine::FromTo(0, 1, kFall, [this, show](float t) {
                       // The height drops as 9 * (1 - t * t), like a free fall: at t = 0.5 it is
                       // still 6.75 up with a shadow of 0.25. The scale starts at 0.3 and is full
                       // from about t = 0.23.
                       show(std::min(1.0f, 0.3f + t * 3), kHeight * (1 - t * t));
                       SetShadow(t * t);
                     }).SetEase(Ease::kLinear));
  drop.AppendCallback([] { SoundMgr::GetInstance().PlaySound(o_SOUND_BOX_DOWN, 0.12f, 0.2f); });  // a few of them
  drop.Append(PictureTo(0.86f, 0.05).SetEase(Ease::kOutSine));
  drop.Append(PictureTo(1, 0.18).SetEase(Ease::kOutBack, 3));
  drop_ = drop.SetTarget(this);
}

// --- In the bar ------------------------------------------------------------------------------------------------------

glm::vec3 Orvane_MatchEntity::GetAdjustedSlotPosition(glm::vec3 slot) const {
  const Orvane_AdjustEntityData& placed = Placement(Id);
  return slot + glm::vec3(placed.PosX, placed.PosY, placed.PosZ);
}

void Orvane_MatchEntity::FlyToSlot(glm::vec3 slot) {
  drop_.Complete();
  // Read before KillTweens, which runs the pulse to its end and so changes the picture scale. The
  // value then goes into the object's own scale, from where the flight shrinks or grows it.
  float lit = picture_scale_;
  KillTweens();
  SetPhysicsActive(false);
  GetObject().SetLocalScale(GetObject().LocalScale() * lit);  // as large as the finger left it
  const Orvane_AdjustEntityData& placed = Placement(Id);
  ++FlyCount;
  engine::Object* object = &GetObject();
  glm::vec3 target = GetAdjustedSlotPosition(slot), from = object->LocalPosition(), angles = object->LocalAngles();
  // Smaller z is nearer to the eye, so the arc peaks 3 units in front of the nearer end: from z =
  // 4 to z = 0 it goes by way of -3.
  float apex = std::min(from.z, target.z) - 3;
  glm::vec3 turned, ways;
  const float wanted[] = {placed.RotX, placed.RotY, placed.RotZ};
  for (int i = 0; i < 3; ++i) turned[i] = NearestAngle(angles[i], wanted[i], &ways[i]);
  float longest = std::max({ways.x, ways.y, ways.z});

  engine::Sequence flight;
  // The widest of the three turns sets the time at 0.0025 seconds a degree: half a turn takes 0.45
  // seconds and is done before the thing touches down at 0.5.
  flight.Insert(0, engine::RotateTo(object, turned, longest * 0.0025f).SetEase(Ease::kLinear));
  flight.Insert(0, engine::ScaleTo(object, 1.2f, 0.2).SetEase(Ease::kLinear));
  flight.Insert(0.2, engine::ScaleTo(object, placed.Scale, 0.3).SetEase(Ease::kLinear));
  flight.Insert(0, engine::MoveLocalX(object, target.x, 0.5).SetEase(Ease::kLinear));
  flight.Insert(0, engine::MoveLocalY(object, target.y, 0.5).SetEase(Ease::kLinear));
  flight.Insert(0, engine::MoveLocalZ(object, apex, 0.25).SetEase(Ease::kOutQuad));
  flight.Insert(0.25, engine::MoveLocalZ(object, target.z, 0.25).SetEase(Ease::kInQuad));
  flight.Insert(0.5, engine::MoveLocal(object, target + kForward * 0.03f, 0.03).SetEase(Ease::kOutCubic));
  flight.Insert(0.5, engine::MoveLocal(object, target - kForward * 0.03f, 0.06).SetEase(Ease::kInOutCubic));
  flight.Insert(0.5, engine::MoveLocal(object, target, 0.03).SetEase(Ease::kInCubic));
  flight.Insert(0, ShadowTo(0, 0.12));
  // It reaches its share at 0.5, just as the thing lands and gives way.
  flight.Insert(0.34, ShadowTo(kBarShadow, 0.16));
  flight.InsertCallback(0.5, [this] { Squash(); });
  flight.SetTarget(this).OnComplete([this] { OnFlightComplete(); });
  flight_ = flight;
}

// It has weight: it gives way as it lands.
void Orvane_MatchEntity::Squash() {
  engine::Sequence squash;
  squash.Append(PictureTo(0.84f, 0.05).SetEase(Ease::kOutSine));
  squash.Append(PictureTo(1, 0.22).SetEase(Ease::kOutBack, 3.5f));
  squash.SetTarget(this);  // and goes on whatever comes next
}

// The count has to fall before the realigning, since ShiftToSlot refuses a thing whose FlyCount is
// above 0. The match check comes last, because it too skips whatever still flies.
void Orvane_MatchEntity::OnFlightComplete() {
  StartIdleBob();
  FlyCount = std::max(0, FlyCount - 1);
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  game.RealignSlotEntity(*this);
  game.CheckSlotMatches();
}

void Orvane_MatchEntity::ShiftToSlot(glm::vec3 slot) {
  if (FlyCount > 0) return;  // the end of the flight brings it to its place
  glm::vec3 target = GetAdjustedSlotPosition(slot);
  // The bob strays 0.05 from home, so a bobbing thing in its right place stays under this limit
  // and isn't moved.
  if (glm::distance(target, GetObject().LocalPosition()) < 0.1f) return;
  shift_.Complete();
  bob_.Kill();
  shift_ = engine::MoveLocal(&GetObject(), target, 0.2).SetEase(Ease::kOutSine).SetTarget(this).OnComplete([this] {
    StartIdleBob();
    // The bar may have changed during these 0.2 seconds, so it asks for its slot again. This ends
    // by itself, as a thing already in place returns early.
    Orvane_GameMgr::GetInstance().RealignSlotEntity(*this);
  });
}

void Orvane_MatchEntity::StartIdleBob() {
  bob_.Kill();
  engine::Object* object = &GetObject();
  // Wherever the thing is now becomes the middle of the bob, so this belongs at the end of a
  // motion. Started halfway, it would bob around the wrong spot.
  glm::vec3 home = object->LocalPosition();
  engine::Sequence bob;
  bob.Append(engine::MoveLocal(object, home - kForward * 0.05f, 0.8).SetEase(Ease::kOutSine));
  bob.Append(engine::MoveLocal(object, home + kForward * 0.05f, 1.6).SetEase(Ease::kInOutSine));
  bob.Append(engine::MoveLocal(object, home, 0.8).SetEase(Ease::kInSine));
  bob.SetLoops(-1).SetTarget(this);
  bob_ = bob;
}

void Orvane_MatchEntity::ReturnToFloor(glm::vec3 place, glm::vec3 angles) {
  engine::Object* object = &GetObject();
  engine::Sequence back;
  back.Insert(0, engine::MoveLocal(object, place, 1).SetEase(Ease::kOutCubic));
  back.Insert(0, engine::RotateTo(object, angles, 1).SetEase(Ease::kLinear));
  back.Insert(0, engine::ScaleTo(object, BaseScale, 1).SetEase(Ease::kOutSine));
  back.Insert(0, ShadowTo(0, 0.15));
  back.Insert(0.7, ShadowTo(1, 0.3));
  back.SetTarget(this).OnComplete([this] { Land(); });
  return_ = back;
}

void Orvane_MatchEntity::Land() {
  // On the floor already, so there is nothing to end. ScatterEntities counts on this when it calls
  // Land for fresh things.
  if (physics_active_) return;
  KillTweens();
  GetObject().SetLocalScale(BaseScale);
  SetPhysicsActive(true);
}

// What completes may begin a new bob, so the bob goes last as well as first. A way back just ends: whoever ends it
// knows where the thing goes.
void Orvane_MatchEntity::KillTweens() {
  // The way back hides the shadow first and brings it back only from 0.7 seconds on, so a way cut
  // short would leave the thing without one.
  if (return_.Running()) SetShadow(1);
  return_.Kill();
  drop_.Complete();
  bob_.Kill();
  pulse_.Complete();
  // Completing a flight runs OnFlightComplete and with it the match check, which can change the
  // bar's list. Callers must not be iterating over that list.
  flight_.Complete();
  shift_.Complete();
  bob_.Kill();
}
