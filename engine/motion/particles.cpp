/*
 * Emits particles, flies them and draws them as quads. Activation calls Start, which sets the
 * clock of the emission to zero. Update then moves what already flies before it emits, so that a
 * new particle is first drawn at age 0. Burst and steady rate both end in Emit, which draws the
 * random values of a particle once; Move and DrawFlat only derive from them. Rules are shared and
 * read afresh on each call.
 */
#include "engine/motion/particles.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "engine/draw/texture.h"
#include "engine/motion/particle_rules.h"

namespace engine {
namespace {

constexpr float kStep = 1 / 60.0f;  // long frames are flown in parts
constexpr int kMost = 500;          // of one effect

float Pick(glm::vec2 range) { return LooksRandom().Float(range.x, range.y); }

// The list must not be empty; Emit looks at both of its lists before it asks.
template <class T>
const T& Any(const std::vector<T>& items) {
  return items[static_cast<size_t>(LooksRandom().Int(0, static_cast<int>(items.size())))];
}

glm::vec2 Direction(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

}  // namespace

void Particles::BecameActive() {
  Effect::BecameActive();
  WantUpdates(true);
  Start();
}

void Particles::BecameInactive() {
  Effect::BecameInactive();
  WantUpdates(false);
  flying_.clear();
}

void Particles::Stop() {
  for (Particles* particles : GetObject().GetAllBelow<Particles>()) particles->emitting_ = false;
}

void Particles::Clear() {
  for (Particles* particles : GetObject().GetAllBelow<Particles>()) particles->flying_.clear();
}

void Particles::Start() {
  emitting_ = true;
  burst_done_ = false;
  // Update takes time_ == 0 as the sign of a new start, and owed_ must not carry a fraction over
  // from the last one.
  time_ = owed_ = 0;
}

void Particles::Update() {
  if (!rules_) return;
  const ParticleRules& rules = *rules_;
  auto seconds = static_cast<float>(TheClock().Delta());
  Spot spot = FindSpot();
  if (time_ == 0) {
    // Otherwise the first particles would be spread along the way from wherever the effect was
    // last.
    last_ = spot.pixel;
    // Flies the longest life in advance, in steps twice as long as usual, so that old and young
    // particles are there at once.
    for (float t = rules.warm ? rules.life.y : 0; t > 0; t -= 2 * kStep) {
      EmitAtRate(2 * kStep, spot.pixel);
      Move(2 * kStep);
    }
  }
  for (float left = seconds; left > 0; left -= kStep) Move(std::min(left, kStep));

  time_ += seconds;
  float since = time_ - rules.delay;
  if (emitting_ && since >= 0) {
    // A burst has the same place at both ends, so it is not spread along the way of this frame.
    if (!burst_done_) Emit(static_cast<int>(std::lround(Pick(rules.burst))), spot.pixel, spot.pixel);
    burst_done_ = true;
    EmitAtRate(seconds, spot.pixel);
    if (rules.every > 0 && since >= rules.every) {
      // Goes back by one round but keeps the remainder, and the delay is not waited for again:
      // with delay 1 and every 2, time 3.01 becomes 1.01, and the next update bursts.
      time_ -= rules.every;
      burst_done_ = false;
    }
    bool bursts_only = rules.rate <= 0 && rules.every <= 0;
    if (bursts_only || (rules.during > 0 && since >= rules.during)) emitting_ = false;
  }
  last_ = spot.pixel;
}

void Particles::EmitAtRate(float seconds, glm::vec2 to) {
  // Fractions are saved up: a rate of 30 owes half a particle in a frame of 1/60 s, so one comes
  // every second frame.
  owed_ += rules_->rate * seconds;
  auto due = static_cast<int>(owed_);
  owed_ -= static_cast<float>(due);
  Emit(due, last_, to);
}

// Between two places, so that a fast effect leaves no gaps; in all directions evenly, so that a burst has none either.
void Particles::Emit(int count, glm::vec2 from, glm::vec2 to) {
  const ParticleRules& rules = *rules_;
  // The circle is cut into count equal slices from a random first angle, and each particle strays
  // up to 0.3 of a slice. With 4 of them that is 90 degrees apart, give or take 27. The + 1 keeps
  // fmod from a negative number.
  float first = LooksRandom().Unit();
  for (int i = 0; i < count && Count() < kMost && !rules.pictures.empty(); i++) {
    Particle p{};
    p.birth = glm::mix(from, to, LooksRandom().Unit());
    float share =
        std::fmod(first + (static_cast<float>(i) + Pick({-0.3f, 0.3f})) / static_cast<float>(count) + 1, 1.0f);
    glm::vec2 out = Direction(share * 360);
    // The root makes the ellipse evenly dense; a plain pick would crowd the middle. A ring of 0.5
    // picks from 0.25 to 1, which gives radii from 0.5 to 1.
    p.place = out * rules.area * std::sqrt(Pick({rules.ring * rules.ring, 1}));
    p.speed = (rules.outwards ? out : Direction(rules.aim + (share - 0.5f) * rules.spread)) * Pick(rules.speed);
    // DrawFlat divides by life, so it must not be 0.
    p.life = std::max(Pick(rules.life), 0.01f);
    p.size = Pick(rules.across);
    p.angle = Pick(rules.turn);
    p.whirl = Pick(rules.whirl);
    p.tint = rules.tints.empty() ? glm::vec4(1) : Any(rules.tints);
    p.sprite = Any(rules.pictures);
    flying_.push_back(p);
  }
}

void Particles::Move(float seconds) {
  // As a power, the loss does not depend on how the time is cut into steps: a drag of 1 leaves
  // about 37% after a second either way.
  float keep = std::exp(-rules_->drag * seconds);
  for (Particle& p : flying_) {
    p.age += seconds;
    p.speed = p.speed * keep + rules_->pull * seconds;
    p.place += p.speed * seconds;
    p.angle += p.whirl * seconds;
  }
  std::erase_if(flying_, [](const Particle& p) { return p.age >= p.life; });
}

void Particles::DrawFlat(DrawList& list) {
  if (flying_.empty()) return;
  const ParticleRules& rules = *rules_;
  Spot spot = FindSpot();
  canvases::Sight sight = Seen();
  for (const Particle& p : flying_) {
    float share = p.age / p.life;
    glm::vec4 colour = p.tint * rules.colours.At(share);
    colour.a *= rules.fade.At(share) * sight.alpha;
    // Half the height in pixels; the width follows from the shape of the picture further down.
    float size = p.size * rules.growth.At(share) * spot.unit * 0.5f;
    if (colour.a <= 0 || size <= 0) continue;
    float speed = glm::length(p.speed);
    bool drawn_out = rules.streak > 0 && speed > 0;
    glm::vec2 right = drawn_out ? p.speed / speed : Direction(p.angle);
    glm::vec2 up = glm::vec2(-right.y, right.x) * size;
    // Half of the way flown in streak seconds is added at each end: at speed 200, streak 0.1 and
    // unit 1, a square picture grows by 10 pixels to either side.
    right *= drawn_out ? size + speed * rules.streak * spot.unit * 0.5f : size;
    right *= p.sprite->size.x / std::max(p.sprite->size.y, 1.0f);
    // The cosine squeezes the height through zero and mirrors it. It follows the angle, so whirl
    // sets the pace, and life serves as a phase of its own for each particle.
    if (rules.flips) up *= std::cos(glm::radians(p.angle) * 2.3f + p.life * 40);
    glm::vec2 middle = (rules.stays ? p.birth : spot.pixel) + p.place * spot.unit;
    uint32_t packed = PackColor(colour);
    const glm::vec4& uv = p.sprite->uv;
    glm::vec2 cover(1 - rules.glow, 0);
    // Inside the loop, since each particle may have another picture.
    effects::Begin(list, *p.sprite, rules.glow, sight.clip);
    list.Quad({{middle - right - up, {uv.x, uv.y}, packed, 0, cover},
               {middle - right + up, {uv.x, uv.w}, packed, 0, cover},
               {middle + right + up, {uv.z, uv.w}, packed, 0, cover},
               {middle + right - up, {uv.z, uv.y}, packed, 0, cover}});
  }
}

}  // namespace engine
