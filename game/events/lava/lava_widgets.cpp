/*
 * Writes the motions of players and stones into a sequence that the caller owns and plays. A
 * player moves in layers: his root travels in a straight line, the mask rises and falls above the
 * ground, and the body inside takes stretch, tilt and depth. Added up, they make an arc with a
 * crouch and a sway. The times returned let the caller hang other motions on a landing. Fall and
 * Collapse end by switching the object off and resetting it, so whoever uses it again must switch
 * it on.
 */
#include "game/events/lava/lava_widgets.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/random.h"
#include "game/core/particle_mgr.h"
#include "game/core/player_names.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/state/timed_privilege.h"

using engine::Ease;

namespace {

constexpr float kRise = 150;  // of a jump, above the higher of its two ends
// Shares of a jump: he crouches, flies up and down, and sways until he stands.
constexpr double kCrouch = 0.15, kHalf = 0.2;

}  // namespace

// --- A player --------------------------------------------------------------------------------------------------------

void Orvane_UILavaPlayer::Attached() {
  Orvane_UILavaPlayerBinding::Attached();
  // Taken while he is at rest, before any jump: Rise measures its height from here and comes back
  // to it.
  ground_ = mask_rect().rect().AnchoredPosition().y;
}

// A null canvas is allowed; the splash then keeps its own sorting.
void Orvane_UILavaPlayer::Init(engine::Canvas* canvas) {
  canvas_ = canvas;
  Reset();
}

void Orvane_UILavaPlayer::SetShowData(const ResourceMgr::Orvane_LavaActivityShowData& data) {
  // A negative value stands for the player himself: his saved portrait here, and below the gold
  // border if his privilege is active. The two are judged separately. For others a border of 0 is
  // the normal one, above 0 the gold one.
  int portrait = data.PortraitId < 0 ? PrefsStore::GetInt(cv_Z4K9PortraitId) : data.PortraitId;
  bool gold = data.Border < 0 ? Orvane_GoldPortraitPrivilege::GetInstance().IsActive() : data.Border > 0;
  mask_rect_pos_rect_scale_rect_portrait_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(PortraitTable::GetPortraitSprite(portrait)));
  mask_rect_pos_rect_scale_rect_border_normal_go()->SetActive(!gold);
  mask_rect_pos_rect_scale_rect_border_gold_go()->SetActive(gold);
}

// Tilted, he still stands on his lower corner.
void Orvane_UILavaPlayer::Show(Pose pose) {
  // What he gains in height he loses in width: a stretch of -2 gives 1.2 wide and 0.8 tall.
  mask_rect_pos_rect_scale_rect()->SetLocalScale({1 - pose.stretch / 10, 1 + pose.stretch / 10, 1});
  engine::Rect& body = mask_rect_pos_rect().rect();
  // Turning would push one corner below the ground, so he is raised by as much: 10 degrees at a
  // width of 100 lift him by about 8.7.
  float lift = std::abs(std::sin(pose.tilt * std::numbers::pi_v<float> / 180)) * body.Width() / 2;
  body.SetAnchoredPosition({0, lift - pose.depth});
  body.GetObject().SetLocalAngles({0, 0, pose.tilt});
}

void Orvane_UILavaPlayer::Play(engine::Sequence& all, double start, const std::vector<Key>& keys) {
  // Each key starts from the pose the one before reached, and the first from the upright pose. A
  // player in another pose would snap upright when it begins.
  Pose from;
  for (const auto& [seconds, ease, to] : keys) {
    // Both poses are copied: from changes with the next key, and the list of keys may be gone by
    // the time the sequence plays. The player himself is held by pointer and must outlive the
    // motion.
    auto show = [this, from, to = to](float share) {
      Show({std::lerp(from.stretch, to.stretch, share), std::lerp(from.tilt, to.tilt, share),
            std::lerp(from.depth, to.depth, share)});
    };
    all.Insert(start, engine::FromTo(0, 1, seconds, show).SetEase(ease).SetTarget(this));
    start += seconds;
    from = to;
  }
}

// His shadow stays on the ground.
void Orvane_UILavaPlayer::Rise(engine::Sequence& all, double start, double half, float height) {
  engine::Rect* body = &mask_rect().rect();
  // The shadow shrinks with height, down to half: a height of 75 gives 0.75, 150 and above give
  // 0.5.
  float far = 1 - 0.5f * std::min(height / kRise, 1.0f);
  all.Insert(start, engine::MoveY(body, ground_ + height, half).SetEase(Ease::kOutCubic));
  all.Insert(start, engine::ScaleTo(shadow(), far, half).SetEase(Ease::kOutCubic));
  all.Insert(start + half, engine::MoveY(body, ground_, half).SetEase(Ease::kInCubic));
  all.Insert(start + half, engine::ScaleTo(shadow(), 1, half).SetEase(Ease::kInCubic));
}

// Returns the moment he lands, not the end of the duration. From 0 with a duration of 1 he takes
// off at 0.15 and lands at 0.55; the rest is left for the sway.
double Orvane_UILavaPlayer::Fly(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  double up = start + kCrouch * duration, half = kHalf * duration;
  all.InsertCallback(up, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_JUMP, 0.01f, 1); });
  all.Insert(up, engine::Move(GetRect(), target, 2 * half).SetEase(Ease::kLinear));
  // Half the difference in height is added because halfway along, the root has covered just half
  // of it. For a target 80 higher, the root is at 40 and he rises 190 above it: 230, which is 150
  // over the target. His position is read now, while the sequence is built, so he must already
  // stand where the jump begins.
  Rise(all, up, half, kRise + std::abs(target.y - GetRect()->AnchoredPosition().y) / 2);
  return up + 2 * half;
}

double Orvane_UILavaPlayer::Jump(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  float lean = target.x <= GetRect()->AnchoredPosition().x ? 10 : -10;  // forward
  double landed = Fly(all, start, target, duration);
  all.InsertCallback(landed, [this] {
    // Switched off first, so that dust still on from an earlier landing starts anew.
    dust()->SetActive(false);
    dust()->SetActive(true);
  });
  // The shares add up to 1. The second and third together last kHalf, so he is level at the top of
  // the arc, and the flattening begins just as Fly lands him.
  Play(all, start,
       {{kCrouch * duration, Ease::kOutCubic, {-2, -lean / 2}},
        {0.07 * duration, Ease::kOutSine, {2, lean}},
        {0.13 * duration, Ease::kInOutSine, {0, 0}},
        {kHalf * duration, Ease::kInSine, {1.6f, -lean}},
        {0.08 * duration, Ease::kOutQuad, {-2.6f, 0}},
        {0.15 * duration, Ease::kInOutSine, {1.2f, lean / 2}},
        {0.12 * duration, Ease::kInOutSine, {-0.5f, -lean / 4}},
        {0.10 * duration, Ease::kInOutSine, {0, 0}}});
  return landed;
}

void Orvane_UILavaPlayer::Hop(engine::Sequence& all, double start, float height) {
  constexpr double kReady = 0.08, kUp = 0.12;
  // The rise waits for the crouch and then takes the same two kUp as the poses, so he is down
  // again at 0.32 s. The rest of the half second is sway.
  Rise(all, start + kReady, kUp, height);
  Play(all, start,
       {{kReady, Ease::kOutSine, {-0.8f}},
        {kUp, Ease::kOutSine, {0.8f}},
        {kUp, Ease::kInSine, {0.4f}},
        {0.06, Ease::kOutSine, {-0.9f}},
        {0.12, Ease::kInOutSine, {0}}});
}

// He tumbles in, comes up once more and goes down, rocking.
double Orvane_UILavaPlayer::Fall(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  float lean = target.x <= GetRect()->AnchoredPosition().x ? 10 : -10;
  double splash = Fly(all, start, target, duration);
  all.InsertCallback(splash, [this] { Splash(); });
  // The first three keys scale with the duration and end at the splash. The others are in fixed
  // seconds and add up to kSink: he plunges to 84, comes up to 34, and goes down to 150.
  Play(all, start,
       {{kCrouch * duration, Ease::kOutCubic, {-2, -lean / 2}},
        {kHalf * duration, Ease::kOutSine, {1.4f, lean}},
        {kHalf * duration, Ease::kInSine, {1, 2.4f * lean}},
        {0.16, Ease::kOutQuad, {-1.5f, 1.5f * lean, 84}},
        {0.34, Ease::kInOutSine, {0.8f, -lean / 2, 34}},
        {0.40, Ease::kInOutSine, {0, lean, 56}},
        {0.50, Ease::kInOutSine, {0, -lean / 2, 84}},
        {0.80, Ease::kInSine, {0, lean, 150}}});
  constexpr double kSink = 2.2, kBubbles = 1;
  // The line around him closes just after he is under: it begins at 1.95 s after the splash and
  // ends at 2.25.
  all.Insert(splash + kSink - 0.25, engine::ScaleTo(shore(), {0, 1, 1}, 0.3).SetEase(Ease::kInSine));
  all.InsertCallback(splash + kSink + kBubbles, [this] {
    GetObject().SetActive(false);
    Reset();
  });
  return splash;
}

void Orvane_UILavaPlayer::Splash() {
  // The mask cuts off what is below the lava's line. It is on only from the splash, as a jump
  // needs no clipping.
  mask_rect().part<engine::RectMask>().SetEnabled(true);
  shadow()->SetActive(false);
  shore()->SetActive(true);
  // Fall narrows the shore to nothing and Reset leaves its scale alone, so a second fall needs it
  // restored here.
  shore()->SetLocalScale(1);
  SoundMgr::GetInstance().PlaySoundByName("SOUND_LAVA_SPLASH");
  auto splash = ParticleMgr::GetInstance().Play(m_EFFECT_HUOSHAN_CARD, -23, 23, 3, false, mask_rect());
  // There may be no effect to show; his sinking goes on without it.
  if (!splash) return;
  splash->GetRoot()->SetLocalScale(150);
  if (!canvas_) return;
  splash->SetSortingLayer(canvas_->SortingLayer());
  splash->SetOrderFrom(canvas_->SortingOrder() + 1);
}

// Neither switches the object on nor moves its root. Those are left to the caller.
void Orvane_UILavaPlayer::Reset() {
  dust()->SetActive(false);
  mask_rect().part<engine::RectMask>().SetEnabled(false);
  shadow()->SetActive(true);
  shore()->SetActive(false);
  Show({});
}

// --- A stone ---------------------------------------------------------------------------------------------------------

void Orvane_UILavaStone::Init(engine::Canvas& canvas, Orvane_PrefabName back, Orvane_PrefabName front) {
  canvas_ = &canvas, back_ = back, front_ = front;
  // Must be read before Reset, which sets the mask to one and a half times this size.
  mask_size_ = mask().rect().SizeDelta();
  Reset();
}

// A number inside the range gives that child, so count must not exceed the children there are. Any
// other, such as -1, picks one at random, and asking again may give another.
engine::Rect& Orvane_UILavaStone::PointOf(const UIElement& points, int i, int count) {
  return *points->Children()[i >= 0 && i < count ? i : engine::LooksRandom().Int(0, count)]->GetRect();
}

// It goes down behind the lava's line, and its foot grows narrower.
void Orvane_UILavaStone::SetSunk(float share) {
  // At 0 the stone is fully out; at 1 the mask has no size and the stone lies 39 lower. The shore
  // line keeps its full width until 0.8 and then closes: at 0.9 it is half as wide.
  mask().rect().SetSizeDelta(mask_size_ * 1.5f * (1 - share));
  mask_stone().rect().SetAnchoredPosition({0, -39 * share});
  shore_line()->SetLocalScale({std::min(1.0f, 5 * (1 - share)), 1, 1});
}

void Orvane_UILavaStone::Dip(engine::Sequence& all, double start) {
  auto dip = [this](float share) {
    // Half a sine wave: down by 1.6 and back to 0, so nothing needs resetting. Collapse moves the
    // same rect, so the two should not overlap.
    mask_stone().rect().SetAnchoredPosition({0, -1.6f * std::sin(share * std::numbers::pi_v<float>)});
  };
  all.Insert(start, engine::FromTo(0, 1, 0.24, dip).SetEase(Ease::kOutSine).SetTarget(this));
}

void Orvane_UILavaStone::Collapse(engine::Sequence& all, double start) {
  // It shakes until 1.2 s and is under at 2.53. The rest of kAll lets the boiling end, as Boil
  // asks for the same 3.86 s.
  constexpr double kShake = 1.2, kSink = 1.33, kAll = 3.86;
  all.InsertCallback(start, [this] { Boil(); });
  auto shake = [this](float time) {  // one to each side, five times a second
    float side = std::sin(time * 10 * std::numbers::pi_v<float> / 2);
    mask_stone().rect().SetAnchoredPosition({side, 0});
  };
  // Runs from 0 to kShake in kShake seconds, so the value is the elapsed time. At 1.2 s the sine
  // is back at 0, and the sinking starts from the middle without a jolt.
  all.Insert(start, engine::FromTo(0, kShake, kShake, shake).SetEase(Ease::kLinear).SetTarget(this));
  auto sink = [this](float share) { SetSunk(share); };
  all.Insert(start + kShake, engine::FromTo(0, 1, kSink, sink).SetEase(Ease::kLinear).SetTarget(this));
  // Switched off before the reset, so the stone is not seen rising again.
  all.InsertCallback(start + kAll, [this] {
    GetObject().SetActive(false);
    Reset();
  });
}

void Orvane_UILavaStone::Boil() {
  constexpr int kBehind = -5, kBefore = 1;
  // One effect is sorted behind the canvas and one in front, so that the stone sinks between them.
  // The canvas from Init is needed here; a missing effect is passed over.
  for (auto [effect, order] : {std::pair(back_, kBehind), std::pair(front_, kBefore)}) {
    auto boiling = ParticleMgr::GetInstance().Play(effect, 0, 0, 3.86f, false, &GetObject());
    if (!boiling) continue;
    boiling->GetRoot()->SetLocalScale(100);
    boiling->SetSortingLayer(canvas_->SortingLayer());
    boiling->SetOrder(canvas_->SortingOrder() + order);
  }
}

void Orvane_UILavaStone::Reset() { SetSunk(0); }
