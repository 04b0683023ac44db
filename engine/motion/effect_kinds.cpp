// What a layout says of effects (docs/effects.md), as rules that all instances share.
#include "engine/motion/effect_kinds.h"

#include "engine/draw/sorting.h"
#include "engine/draw/texture.h"
#include "engine/motion/particle_rules.h"
#include "engine/motion/particles.h"
#include "engine/motion/trail.h"

namespace engine {
namespace {

using templates::Attributes;

std::vector<glm::vec4> Colours(const Attributes& element, const char* name) {
  std::vector<glm::vec4> colours;
  for (const std::string& word : element.Words(name)) colours.push_back(templates::ReadColor(word));
  return colours;
}

// Reads the attributes now and captures plain values, so the returned function does not need the
// element any more.
std::function<void(Renderer&)> Sorting(const Attributes& element) {
  bool has_layer = element.Has("layer");
  int layer = SortingLayerByName(element.Text("layer")), order = static_cast<int>(element.Number("order"));
  return [=](Renderer& renderer) {
    // Effect::Offer lets an effect without its own layer follow its canvas, so a layer is set only
    // when the layout names one.
    if (has_layer) renderer.SetSortingLayer(layer);
    renderer.SetSortingOrder(order);
  };
}

}  // namespace

// The element is read once, here. The returned step shares one set of rules among all objects it
// is applied to, so a later change to the rules would reach every one of them.
templates::Step ParticlesKind(const Attributes& element) {
  auto rules = std::make_shared<ParticleRules>();
  for (const std::string& name : element.Words("picture")) rules->pictures.push_back(Sprite::Named(name));
  rules->glow = element.Number("glow");
  rules->burst = element.Pair("burst");
  rules->rate = element.Number("rate");
  rules->during = element.Number("during");
  rules->warm = element.Switch("warm");
  rules->delay = element.Number("delay");
  rules->every = element.Number("every");
  rules->life = element.Pair("life", glm::vec2(1));
  rules->area = element.Pair("area");
  rules->ring = element.Number("ring");
  rules->outwards = element.Text("aim") == "out";
  rules->aim = element.Number("aim", 90);
  // The default depends on whether an aim is given: with one, the spread is 0 and all start the
  // same way; without, it is 360.
  rules->spread = element.Number("spread", element.Has("aim") ? 0 : 360);
  rules->speed = element.Pair("speed");
  rules->pull = element.Pair("pull");
  // A single number is a pull along negative y: 5 becomes {0, -5}. Two numbers stay the pair read
  // above.
  if (element.Words("pull").size() == 1) rules->pull = {0, -element.Number("pull")};
  rules->drag = element.Number("drag");
  rules->across = element.Pair("across", glm::vec2(1));
  // A course without values answers 1 throughout. The values 0 1 0 give 0.5 at a quarter of the
  // life, halfway between the first two.
  rules->growth.values = element.Numbers("growth");
  rules->fade.values = element.Numbers("fade");
  rules->colours.values = Colours(element, "colours");
  rules->tints = Colours(element, "tints");
  rules->turn = element.Pair("turn");
  rules->whirl = element.Pair("whirl");
  rules->streak = element.Number("streak");
  rules->flips = element.Switch("flips");
  rules->stays = element.Switch("stays");
  return [rules, sort = Sorting(element)](Object& object) {
    auto& particles = object.Add<Particles>();
    particles.SetRules(rules);
    sort(particles);
  };
}

// Works like ParticlesKind: rules read once and shared, a Trail of its own for each object.
templates::Step TrailKind(const Attributes& element) {
  auto rules = std::make_shared<TrailRules>();
  // Sprite::Named is never null, so an unknown picture still leaves a sprite to draw, the
  // checkered one.
  rules->picture = Sprite::Named(element.Text("picture"));
  rules->glow = element.Number("glow");
  rules->life = element.Number("life", 0.4f);
  rules->across = element.Number("across", 1);
  rules->growth.values = element.Numbers("growth");
  rules->fade.values = element.Numbers("fade");
  rules->colours.values = Colours(element, "colours");
  return [rules, sort = Sorting(element)](Object& object) {
    auto& trail = object.Add<Trail>();
    trail.SetRules(rules);
    sort(trail);
  };
}

}  // namespace engine
