/*
 * Remembers where an object was and draws a ribbon from it back through those places. Update drops
 * points older than the rules' life and adds one when the object has moved on; DrawFlat walks them
 * from newest to oldest. The age of a point as a share of life decides its colour, fade and width.
 */
#include "engine/motion/trail.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/data/clock.h"
#include "engine/draw/texture.h"

namespace engine {

void Trail::BecameActive() {
  Effect::BecameActive();
  WantUpdates(true);
  // Points from before the pause would draw a line across to the new place.
  Clear();
}

void Trail::BecameInactive() {
  Effect::BecameInactive();
  WantUpdates(false);
}

void Trail::Update() {
  if (!rules_) return;
  double now = TheClock().Now();
  std::erase_if(points_, [&](const Point& p) { return p.time < now - rules_->life; });
  glm::vec2 here = FindSpot().pixel;
  // Motions have their turn after this one: here it was in the last picture.
  if (points_.empty() || glm::distance(points_.back().pixel, here) > 2)
    points_.push_back({here, now - TheClock().Delta()});
}

void Trail::DrawFlat(DrawList& list) {
  if (!rules_ || points_.empty()) return;
  const TrailRules& rules = *rules_;
  Spot spot = FindSpot();
  canvases::Sight sight = Seen();
  // Fades in until it is as long as it is wide.
  float fade =
      sight.alpha * std::min(1.0f, glm::distance(points_[0].pixel, spot.pixel) / (rules.across * spot.unit + 1));
  double now = TheClock().Now();
  // From the object back to the oldest point; each piece shares its corners with the next.
  float oldest = std::min(static_cast<float>((now - points_[0].time) / rules.life), 1.0f);
  glm::vec2 front[2] = {}, last = spot.pixel;
  float last_share = 0;
  uint32_t last_colour = 0;
  bool started = false;
  const glm::vec4& uv = rules.picture->uv;
  glm::vec2 cover(1 - rules.glow, 0);
  effects::Begin(list, *rules.picture, rules.glow, sight.clip);
  // Makes the two corners at a point and joins them to the pair before. The first call only stores
  // its pair, as there is nothing to join yet.
  auto add = [&](glm::vec2 point, glm::vec2 along, float share) {
    glm::vec4 colour = rules.colours.At(share);
    colour.a *= rules.fade.At(share) * fade;
    uint32_t packed = PackColor(colour);
    glm::vec2 side = glm::vec2(-along.y, along.x) * (rules.across * rules.growth.At(share) * spot.unit * 0.5f);
    glm::vec2 back[2] = {point - side, point + side};
    if (started) {
      // Divided by the oldest share, so that the whole picture lies on the ribbon even while it is
      // short: if the oldest is at 0.5, a point at 0.25 gets the middle of the picture.
      float from = glm::mix(uv.z, uv.x, last_share / oldest), to = glm::mix(uv.z, uv.x, share / oldest);
      list.Quad({{back[0], {to, uv.y}, packed, 0, cover},
                 {back[1], {to, uv.w}, packed, 0, cover},
                 {front[1], {from, uv.w}, last_colour, 0, cover},
                 {front[0], {from, uv.y}, last_colour, 0, cover}});
    }
    started = true;
    std::copy(back, back + 2, front);
    last_share = share;
    last_colour = packed;
  };
  for (size_t i = points_.size(); i-- > 0;) {
    glm::vec2 step = last - points_[i].pixel;
    // Too short a step has no usable direction. last stays where it is, so the next point is
    // measured from there.
    if (glm::length(step) < 0.5f) continue;
    glm::vec2 along = glm::normalize(step);
    if (!started) add(spot.pixel, along, 0);
    // A point set in a frame longer than life is already past it, hence the limit of 1.
    add(points_[i].pixel, along, std::min(static_cast<float>((now - points_[i].time) / rules.life), 1.0f));
    last = points_[i].pixel;
  }
}

}  // namespace engine
