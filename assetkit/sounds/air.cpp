// Moving air and loose things: pops whose pitch glides, wind, sparks, seeds, wires.
#include "assetkit/sounds/band.h"
#include "assetkit/sounds/resonance.h"

namespace sounds {
namespace {

// Air or skin that swings while its pitch moves.
struct Pop {
  const char* name;
  float trim;
  float up, glide;  // end pitch by start pitch; seconds to get there
  float t60;
  float puff;    // burst of air
  float second;  // how much of the octave
  float wobble;  // of a spring, in octaves
};

const std::vector<Pop> kPops = {
    {"cork", 8, 1.9f, .011f, .13f, .55f, .22f, 0},     // the neck opens, the pitch shoots up
    {"bubble", 7, 1.75f, .045f, .16f, .05f, .06f, 0},  // a drop in water
    {"thump", 7, .52f, .022f, .26f, .16f, .45f, 0},    // weight; its octaves carry it on small speakers
    {"spring", 3, 1.5f, .10f, .55f, .12f, .30f, .16f},
};

Samples PlayPop(const Pop& pop, Note& note) {
  float up = note.Get("up", pop.up), glide = note.Get("glide", pop.glide);
  float t60 = note.Get("t60", pop.t60), puff = note.Get("puff", pop.puff);
  Samples out(Count(t60 * 1.25f + .01f));
  Filter burst;
  float phase = 0, loudness = std::pow(note.vel, 1.4f);
  for (size_t i = 0; i < out.size(); i++) {
    float s = float(i) / kRate;
    float envelope =
        (1 - std::exp(-s / .0007f)) * std::exp(-6.9078f * s / t60) * std::min(1.f, float(out.size() - i) / 200);
    float hz = note.hz * std::pow(up, 1 - std::exp(-s / glide)) *
               std::pow(2.f, pop.wobble * std::sin(kTurn * 17 * s) * std::exp(-s / .13f));
    phase += hz / kRate;
    phase -= std::floor(phase);
    float y = std::sin(kTurn * phase) + pop.second * std::sin(2 * kTurn * phase) * std::exp(-s / (t60 * .2f)) +
              .5f * pop.second * std::sin(3 * kTurn * phase) * std::exp(-s / (t60 * .12f));
    burst.Step(Noise(note.random), std::min(9000.f, hz * 2.6f), .8f);
    float air = puff * burst.band * (1 - std::exp(-s / .0004f)) * std::exp(-s / .0035f);
    out[i] = loudness * (envelope * std::tanh(1.3f * y) / 1.1f + air);
  }
  return out;
}

// Air rushing past: noise through two moving bands, with turbulence.
Samples Whoosh(Note& note) {
  float up = note.Get("up", 2.2f), peak = note.Get("peak", .55f);
  Samples out(Count(note.len));
  Filter body, sheen, slow;
  for (size_t i = 0; i < out.size(); i++) {
    float x = float(i) / float(out.size()), side = x < peak ? x / peak : (1 - x) / (1 - peak);
    float hz = note.hz * std::pow(up, x), white = Noise(note.random);
    slow.Step(Noise(note.random), 22, .7f);
    body.Step(white, hz, 1.5f);
    sheen.Step(white, hz * 2.7f, 1.2f);
    out[i] =
        note.vel * std::pow(std::sin(kTurn / 4 * side), 2.2f) * (1 + 9 * slow.low) * (body.band + .28f * sheen.band);
  }
  return out;
}

// Many tiny sparks, dense at first.
Samples Crackle(Note& note) {
  Random& random = note.random;
  Samples out(Count(note.len + .05f));
  int sparks = static_cast<int>(note.Get("rate", 90) * note.len);
  for (int i = 0; i < sparks; i++) {
    float x = std::pow(random.Unit(), note.Get("lean", 1.8f)), hz = note.hz * std::pow(2.f, 1.3f * Noise(random));
    float gain = note.vel * std::pow(random.Unit(), 2.5f) * (1 - .75f * x);
    Samples push = Push(.15f, .8f, hz, random), spark(Count(.03f));
    Ring(spark, push, {{hz, gain, .004f + .014f * random.Unit()}, {hz * 1.7f, gain * .5f, .006f}});
    size_t at = Count(x * note.len);
    for (size_t k = 0; k < spark.size() && at + k < out.size(); k++) out[at + k] += spark[k];
  }
  return out;
}

// Seeds in a gourd: they slide, then land. Each collision is one random kick into the shell.
Samples Shaker(Note& note) {
  float slide = note.Get("slide", .035f), land = note.Get("land", .022f) * (.8f + .5f * note.vel);
  Samples out(Count(slide + land * 7));
  Filter shell, top;
  for (size_t i = 0; i < out.size(); i++) {
    float s = float(i) / kRate - slide;
    float envelope =
        s < 0 ? .35f * std::pow(1 + s / slide, 2.f) : std::min(1.f, .35f + s / .003f) * std::exp(-s / land);
    float kick = note.random.Unit() < .09f ? Noise(note.random) * 3 : 0;
    shell.Step(kick, note.hz, 1.6f);
    top.Step(kick, note.hz * 1.55f, 1.3f);
    out[i] = std::pow(note.vel, 1.3f) * envelope * (shell.band + .6f * top.band);
  }
  return out;
}

// Brush on a small drum: a soft tap with a short sweep of wires.
Samples Brush(Note& note) {
  Samples out(Count(.24f));
  Filter wires, skin;
  for (size_t i = 0; i < out.size(); i++) {
    float s = float(i) / kRate, white = Noise(note.random);
    float envelope = (1 - std::exp(-s / .002f)) * (std::exp(-s / .018f) + .22f * std::exp(-s / .06f)) *
                     std::min(1.f, float(out.size() - i) / 900);
    wires.Step(white, 4300, .55f);
    skin.Step(white, note.hz, 3);
    out[i] = std::pow(note.vel, 1.3f) * envelope * (.55f * wires.band + 1.3f * skin.band * std::exp(-s / .03f));
  }
  return out;
}

}  // namespace

void AddAir(Band& band) {
  for (const Pop& pop : kPops) band[pop.name] = {[&pop](Note& note) { return PlayPop(pop, note); }, pop.trim, kNever};
  band["whoosh"] = {Whoosh, 2, .4f};
  band["crackle"] = {Crackle, 6, .4f};
  band["shaker"] = {Shaker, 4, kNever};
  band["brush"] = {Brush, 17, kNever};
}

}  // namespace sounds
