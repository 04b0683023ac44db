// What the key hunt gives and what it hides, with the lights that go with them while they fly.
#pragma once

#include <array>
#include <memory>

#include "engine/motion/tween.h"
#include "game/core/particle_mgr.h"
#include "game/core/prop_config.h"
#include "ui/stage_widgets_binding.h"

// dz_CollectActivityClaim shows the next stage's prize, or hands out one, or several. It takes this, the strip's place
// for the prize, and where claimed things go, both in pixels.
enum CollectClaimMode { nd_SingleShow, nd_SingleClaim, nd_MultiAward };

enum class CollectEffect { kIdle, kTrail, kExplode };

// Behind the picture, inside of its canvas.
class CollectEffects {
 public:
  void Show(engine::Object& picture, CollectEffect effect);
  void Hide(CollectEffect effect);
  void HideAll();

 private:
  std::array<std::shared_ptr<ParticleObject>, 3> shown_;
};

class Orvane_UICollectActivityAward final : public Orvane_UICollectActivityAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
  void SetProp(const Orvane_PropConfig& award) { SetAward(award); }
  void ShowEffect(CollectEffect effect) { effects_.Show(GetObject(), effect); }
  void HideEffect(CollectEffect effect) { effects_.Hide(effect); }
  void HideEffects() { effects_.HideAll(); }

 private:
  CollectEffects effects_;
};

class Orvane_CollectActivityItem final : public Orvane_CollectActivityItemBinding {
 public:
  void SetItem(const std::string& toy, int count);
  void ShowEffect(CollectEffect effect) { effects_.Show(GetObject(), effect); }
  void HideEffects() { effects_.HideAll(); }

 private:
  CollectEffects effects_;
};

// Flies in a bow, slow at first. `lead` and `bend` say where its middle lies, ahead and to the right, in shares of the
// way.
engine::Tween FlyInBow(engine::Rect& rect, glm::vec2 to, float lead, float bend, double seconds);
