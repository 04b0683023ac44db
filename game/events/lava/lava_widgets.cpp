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
// Shares of a jump: he crouches, rises, comes down, and sways until he stands.
constexpr double kCrouch = 0.15, kHalf = 0.2, kSway = 0.15;
constexpr double kGone = 1;  // after he has sunk: the bubbles last a little longer

}  // namespace

// --- A player --------------------------------------------------------------------------------------------------------

void Orvane_UILavaPlayer::Init(engine::Canvas* canvas) {
  canvas_ = canvas;
  Reset();
}

void Orvane_UILavaPlayer::SetShowData(const ResourceMgr::Orvane_LavaActivityShowData& data) {
  int portrait = data.PortraitId < 0 ? PrefsStore::GetInt(cv_Z4K9PortraitId) : data.PortraitId;
  bool gold = data.Border < 0 ? Orvane_GoldPortraitPrivilege::GetInstance().IsActive() : data.Border > 0;
  mask_rect_pos_rect_scale_rect_portrait_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(PortraitTable::GetPortraitSprite(portrait)));
  mask_rect_pos_rect_scale_rect_border_normal_go()->SetActive(!gold);
  mask_rect_pos_rect_scale_rect_border_gold_go()->SetActive(gold);
}

// Tilted, he still stands on his lower corner.
void Orvane_UILavaPlayer::Show(Pose pose) {
  mask_rect_pos_rect_scale_rect()->SetLocalScale({1 - pose.stretch / 10, 1 + pose.stretch / 10, 1});
  engine::Rect& body = mask_rect_pos_rect().rect();
  float lift = std::abs(std::sin(pose.tilt * std::numbers::pi_v<float> / 180)) * body.Width() / 2;
  body.SetAnchoredPosition({0, lift - pose.depth});
  body.GetObject().SetLocalAngles({0, 0, pose.tilt});
}

double Orvane_UILavaPlayer::Play(engine::Sequence& all, double start, const std::vector<Key>& keys) {
  Pose from;
  for (const auto& [seconds, ease, to] : keys) {
    auto show = [this, from, to = to](float share) {
      Show({std::lerp(from.stretch, to.stretch, share), std::lerp(from.tilt, to.tilt, share),
            std::lerp(from.depth, to.depth, share)});
    };
    all.Insert(start, engine::FromTo(0, 1, seconds, show).SetEase(ease).SetTarget(this));
    start += seconds;
    from = to;
  }
  return start;
}

void Orvane_UILavaPlayer::Fly(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  engine::Rect* rect = GetRect();
  glm::vec2 from = rect->AnchoredPosition();
  double up = start + kCrouch * duration, half = kHalf * duration, down = up + half;
  all.InsertCallback(up, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_JUMP, 0.01f, 1); });
  all.Insert(up, engine::MoveX(rect, target.x, 2 * half).SetEase(Ease::kLinear));
  all.Insert(up, engine::MoveY(rect, std::max(from.y, target.y) + kRise, half).SetEase(Ease::kOutCubic));
  all.Insert(down, engine::MoveY(rect, target.y, half).SetEase(Ease::kInCubic));
}

void Orvane_UILavaPlayer::Jump(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  float lean = target.x <= GetRect()->AnchoredPosition().x ? 10 : -10;  // forward
  double crouch = kCrouch * duration, half = kHalf * duration, sway = kSway * duration;
  Fly(all, start, target, duration);
  Play(all, start,
       {{crouch, Ease::kOutCubic, {-1.6f, -lean / 2}},
        {half / 2, Ease::kOutSine, {1.6f, lean}},
        {half / 2, Ease::kInOutSine, {0, 0}},
        {half, Ease::kInSine, {1.4f, -lean}},
        {sway, Ease::kOutCubic, {-2, lean / 2}},
        {sway, Ease::kInOutSine, {0.8f, -lean / 2}},
        {sway, Ease::kInOutSine, {0, 0}}});
}

double Orvane_UILavaPlayer::Fall(engine::Sequence& all, double start, glm::vec2 target, double duration) {
  float lean = target.x <= GetRect()->AnchoredPosition().x ? 10 : -10;
  double crouch = kCrouch * duration, half = kHalf * duration;
  Fly(all, start, target, duration);
  all.InsertCallback(start + crouch + 2 * half, [this] {
    mask_rect().part<engine::RectMask>().SetEnabled(true);
    Splash();
  });
  double sunk = Play(all, start,
                     {{crouch, Ease::kOutCubic, {-1.6f, -lean / 2}},
                      {half, Ease::kOutSine, {1.2f, lean}},
                      {half, Ease::kInSine, {0.6f, 2 * lean}},
                      {0.2, Ease::kOutQuad, {-1, lean, 60}},  // in, up again, and slowly down
                      {0.35, Ease::kInOutSine, {0.5f, lean + 5, 36}},
                      {1.1, Ease::kInOutSine, {0, lean - 8, 100}},
                      {0.55, Ease::kInSine, {0, lean, 150}}});
  all.InsertCallback(sunk + kGone, [this] {
    GetObject().SetActive(false);
    Reset();
  });
  return sunk;
}

void Orvane_UILavaPlayer::Splash() {
  auto splash = ParticleMgr::GetInstance().Play(m_EFFECT_HUOSHAN_CARD, -23, 23, 3, false, mask_rect());
  if (!splash) return;
  splash->GetRoot()->SetLocalScale(150);
  if (!canvas_) return;
  splash->SetSortingLayer(canvas_->SortingLayer());
  splash->SetOrderFrom(canvas_->SortingOrder() + 1);
}

void Orvane_UILavaPlayer::Reset() {
  mask_rect().part<engine::RectMask>().SetEnabled(false);
  Show({});
}

// --- A stone ---------------------------------------------------------------------------------------------------------

void Orvane_UILavaStone::Init(engine::Canvas& canvas, Orvane_PrefabName back, Orvane_PrefabName front) {
  canvas_ = &canvas, back_ = back, front_ = front;
  mask_size_ = mask().rect().SizeDelta();
  Reset();
}

engine::Rect& Orvane_UILavaStone::PointOf(const UIElement& points, int i, int count) {
  return *points->Children()[i >= 0 && i < count ? i : engine::LooksRandom().Int(0, count)]->GetRect();
}

// It goes down behind the lava's line, and its foot grows narrower.
void Orvane_UILavaStone::SetSunk(float share) {
  mask().rect().SetSizeDelta(mask_size_ * 1.5f * (1 - share));
  mask_stone().rect().SetAnchoredPosition({0, -39 * share});
}

double Orvane_UILavaStone::Collapse(engine::Sequence& all, double start) {
  constexpr double kShake = 1.2, kSink = 1.33, kAll = 3.86;
  all.InsertCallback(start, [this] { Boil(); });
  auto shake = [this](float time) {  // one to each side, five times a second
    float side = std::sin(time * 10 * std::numbers::pi_v<float> / 2);
    mask_stone().rect().SetAnchoredPosition({side, 0});
  };
  all.Insert(start, engine::FromTo(0, kShake, kShake, shake).SetEase(Ease::kLinear).SetTarget(this));
  auto sink = [this](float share) { SetSunk(share); };
  all.Insert(start + kShake, engine::FromTo(0, 1, kSink, sink).SetEase(Ease::kLinear).SetTarget(this));
  all.InsertCallback(start + kAll, [this] {
    GetObject().SetActive(false);
    Reset();
  });
  return start + kAll;
}

void Orvane_UILavaStone::Boil() {
  constexpr int kBehind = -5, kBefore = 1;
  for (auto [effect, order] : {std::pair(back_, kBehind), std::pair(front_, kBefore)}) {
    if (effect == m_None) continue;
    auto boiling = ParticleMgr::GetInstance().Play(effect, 0, 0, 3.86f, false, &GetObject());
    if (!boiling) continue;
    boiling->GetRoot()->SetLocalScale(100);
    boiling->SetSortingLayer(canvas_->SortingLayer());
    boiling->SetOrder(canvas_->SortingOrder() + order);
  }
}

void Orvane_UILavaStone::Reset() { SetSunk(0); }
