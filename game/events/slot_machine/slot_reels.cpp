/*
 * Lays out the symbols of the reels and builds the sequence that spins three of them to a given
 * result. GetSymbolAngle turns a symbol into the angle that centres it, AddReel plans tweens that
 * end there, and their steps call SetAngle to place the nodes. The angles are worked out when the
 * sequence is built, so Reset must come before TurnReels; a strip shuffled afterwards could stop
 * on another symbol.
 */
#include "game/events/slot_machine/slot_reels.h"

#include <algorithm>
#include <cmath>

#include "game/core/random_picks.h"
#include "game/core/sound_mgr.h"

using engine::Ease;
using engine::FromTo;

namespace {

using enum SlotPrizeKind;
constexpr std::array kStrip = {Piggy, Rose, Diamond, Coin, Free};

constexpr float kSpeed = 1000;  // degrees a second
constexpr float kSlowDown = 1000, kTooFar = 20, kBounce = 10;
constexpr double kSlowSeconds = 2, kBack = 0.01, kBetweenSounds = 0.2;

void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound); }

// Gives the moment at which it has stopped.
double AddReel(engine::Sequence& all, Orvane_UISlotActivitySlot* reel, double start, float run, SlotPrizeKind symbol,
               bool suspense) {
  auto turn = [reel](float angle) { reel->SetAngle(angle); };
  float end = reel->GetSymbolAngle(symbol), slows = suspense ? end - kSlowDown : end;
  double at = start + run;
  all.InsertCallback(start, [reel] { reel->SetBlur(true); });
  // Starts as many degrees early as the run covers at full speed, so it arrives right on the
  // angle: a run of 2 seconds begins 2000 degrees before.
  all.Insert(start, FromTo(slows - run * kSpeed, slows, run, turn).SetEase(Ease::kLinear));
  all.InsertCallback(at, [reel] { reel->SetBlur(false); });
  if (suspense) {
    // An out-quad ease starts at twice its average speed: 2 * 1020 degrees / 2 seconds = 1020 a
    // second, so the change from the steady 1000 hardly shows.
    all.Insert(at, FromTo(slows, end + kTooFar, kSlowSeconds, turn).SetEase(Ease::kOutQuad));
    at += kSlowSeconds;
    all.Insert(at, FromTo(end + kTooFar, end, kBack, turn).SetEase(Ease::kInQuad));
  } else {
    all.Insert(at, FromTo(end, end + kBounce, kBack, turn).SetEase(Ease::kOutSine));
    at += kBack;
    all.Insert(at, FromTo(end + kBounce, end, kBack, turn).SetEase(Ease::kOutSine));
  }
  all.InsertCallback(at + kBack, [] { Play(o_SOUND_SLOTMACHINE_SPIN_STOP); });
  return at + kBack;
}

}  // namespace

void Orvane_UISlotActivitySlotNode::SetSymbol(SlotPrizeKind symbol) {
  // Indexed by the value of SlotPrizeKind, whose order differs from that of kStrip.
  constexpr std::pair<Orvane_SpriteName, Orvane_SpriteName> kIcons[] = {
      {q_UI_ICON_COMMON_SLOT_TYPE_ROSE, q_UI_ICON_COMMON_SLOT_TYPE_ROSE_BLUR},
      {q_UI_ICON_COMMON_SLOT_TYPE_PIGGY, q_UI_ICON_COMMON_SLOT_TYPE_PIGGY_BLUR},
      {q_UI_ICON_COMMON_SLOT_TYPE_DIAMOND, q_UI_ICON_COMMON_SLOT_TYPE_DIAMOND_BLUR},
      {q_UI_ICON_COMMON_SLOT_TYPE_COIN, q_UI_ICON_COMMON_SLOT_TYPE_COIN_BLUR},
      {q_UI_ICON_COMMON_SLOT_TYPE_FREE, q_UI_ICON_COMMON_SLOT_TYPE_FREE_BLUR},
  };
  auto [sharp, blurred] = kIcons[static_cast<int>(symbol)];
  icon_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(sharp));
  icon_blur_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(blurred));
}

void Orvane_UISlotActivitySlotNode::SetBlur(bool on) {
  icon_img()->SetActive(!on);
  icon_blur_img()->SetActive(on);
}

void Orvane_UISlotActivitySlot::Attached() {
  nodes_.Init(m_UI_SLOT_ACTIVITY_SLOT_NODE, &GetObject());
  nodes_.Show(kStrip.size(), [](auto&, size_t) {});
  // Reset places the nodes by this height, so it has to be read first.
  node_height_ = nodes_.Shown()[0]->GetRect()->Height();
  Reset();
}

void Orvane_UISlotActivitySlot::Reset(bool shuffled) {
  strip_.assign(kStrip.begin(), kStrip.end());
  if (shuffled) CommonUtil::Shuffle(strip_);
  for (size_t i = 0; i < strip_.size(); ++i) nodes_.Shown()[i]->SetSymbol(strip_[i]);
  SetAngle(0);
  SetBlur(false);
}

// What has left the window below comes in again above.
void Orvane_UISlotActivitySlot::SetAngle(float angle) {
  float strip = node_height_ * kStrip.size(), turned = angle / 360;
  // Only the part of a turn counts, and floor keeps it from 0 to below 1 for negative angles too:
  // -144 gives 0.6 of the strip, not -0.4.
  float down = (turned - std::floor(turned)) * strip;
  for (size_t i = 0; i < kStrip.size(); ++i) {
    float y = node_height_ * (static_cast<float>(i) + 0.5f) - strip / 2 - down;
    if (y + node_height_ / 2 <= -GetRect()->Height() / 2) y += strip;
    nodes_.Shown()[i]->GetRect()->SetAnchoredPosition({0, y});
  }
}

float Orvane_UISlotActivitySlot::GetSymbolAngle(SlotPrizeKind symbol) const {
  // Five symbols stand 72 degrees apart with the third in the middle at 0: the lowest gives (0.5 /
  // 5 - 0.5) * 360 = -144, the highest 144.
  auto place = static_cast<float>(std::ranges::find(strip_, symbol) - strip_.begin());
  return ((place + 0.5f) / kStrip.size() - 0.5f) * 360;
}

void Orvane_UISlotActivitySlot::SetBlur(bool on) {
  for (Orvane_UISlotActivitySlotNode* node : nodes_.Shown()) node->SetBlur(on);
}

engine::Sequence TurnReels(const SlotReels& reels, const SlotSpinResult& result) {
  const auto& symbols = result.Symbols;
  bool suspense = symbols[0] == symbols[1];
  engine::Sequence all;
  AddReel(all, reels[0], 0, 1, symbols[0], false);
  AddReel(all, reels[1], 0.1, 2, symbols[1], false);
  // The reels stop at 1.02, 2.12 and 3.22 seconds; with suspense the last one runs a second less,
  // then slows for two, and stops at 4.21.
  double end = AddReel(all, reels[2], 0.2, suspense ? 2 : 3, symbols[2], suspense), slows = end - kSlowSeconds;
  // The ticking slows down with the last reel, to a third.
  for (double at = 0; at < end; at += kBetweenSounds * (1 + (suspense ? std::max(0.0, at - slows) : 0))) {
    all.InsertCallback(at, [] { Play(o_SOUND_SLOTMACHINE_SPINNING); });
  }
  return all;
}
