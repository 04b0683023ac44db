// Plucked and struck strings: up to 39 partials, each as loud as the plucking place and the wood let it be.
#include "assetkit/sounds/band.h"
#include "assetkit/sounds/resonance.h"

namespace sounds {
namespace {

struct Wood {
  float hz, boost, width;  // resonance of the body: Hz, dB, Hz
};

struct String {
  const char* name;
  float trim;
  float t60, at, track,
      loss;             // decay at pitch `at`, power of shortening for higher ones; `loss` shortens high partials
  float stiff, where;   // how far partials are off; plucking place, from 0 to 0.5
  float contact, edge;  // push in milliseconds; partials fade above this frequency
  float pair;           // two directions of swing, or two strings, this many cents apart
  std::vector<Wood> wood;
};

// clang-format off
const std::vector<String> kStrings = {
    {"uke", -3, 1.5f, 392, .5f, .28f, .00004f, .27f, .25f, 5200, 1.6f,
     {{245, 3, 60}, {420, 4, 80}, {760, 2, 160}, {1250, 2, 300}, {2300, 4, 900}}},
    {"bass", -2, 1.7f, 98, .4f, 2.2f, .00006f, .21f, 1.4f, 1500, 1.0f, {{100, 2, 30}, {210, 5, 50}, {330, 3, 80}}},
    {"felt", 4, 3.0f, 262, .6f, .50f, .00042f, .125f, 1.0f, 3300, 1.1f, {{110, 2, 50}, {220, 2, 80}}},
    {"harp", -3, 2.4f, 392, .6f, .45f, .00003f, .34f, .45f, 3000, .7f, {{210, 3, 60}, {380, 3, 90}}},
};
// clang-format on

Samples Pluck(const String& string, Note& note) {
  float first = note.Get("t60", string.t60) * std::pow(string.at / note.hz, string.track);
  float loudness = std::pow(note.vel, 1.4f);
  float edge = string.edge * note.Get("tone", 1) * std::pow(note.vel / .6f, .5f) * std::pow(note.hz / string.at, .35f);
  float where = string.where * (1 + .08f * Noise(note.random));
  std::vector<Mode> modes;
  for (int k = 1; k < 40; k++) {
    float hz = note.hz * float(k) * std::sqrt(1 + string.stiff * float(k * k));
    if (hz > 9000) break;
    float gain = std::sin(kTurn / 2 * float(k) * where) / std::pow(float(k), .75f) / (1 + std::pow(hz / edge, 2.6f));
    for (const Wood& wood : string.wood) {
      gain *= 1 + (Gain(wood.boost) - 1) / (1 + std::pow((hz - wood.hz) / wood.width, 2.f));
    }
    float t60 = first / (1 + string.loss * std::pow(hz / 1000, 1.5f)) * (.9f + .2f * note.random.Unit());
    float off = hz * (std::pow(2.f, string.pair * (.6f + .8f * note.random.Unit()) / 1200) - 1);
    modes.push_back({hz, loudness * gain * .72f, t60 * .62f});         // towards the wood: loud and short
    modes.push_back({hz + off, loudness * gain * .28f, t60 * 1.25f});  // along it: soft and long
  }
  std::vector<Mode> box;
  for (const Wood& wood : string.wood) box.push_back({wood.hz, wood.boost - 21, .10f});
  float ms = string.contact * note.Get("soft", 1) * std::pow(note.vel / .6f, -.3f) * std::pow(string.at / note.hz, .5f);
  Samples out(Count(std::min(first * 1.1f, note.len + .3f)) + 64);
  Ring(out, Push(ms, .10f, note.hz, note.random), modes, note.len, note.Get("mute", .16f));
  Touch(out, box, ms, .42f, loudness * Gain(note.Get("knock", 0)), note.random);
  return out;
}

}  // namespace

void AddStrings(Band& band) {
  for (const String& string : kStrings) {
    band[string.name] = {[&string](Note& note) { return Pluck(string, note); }, string.trim, kNever};
  }
}

}  // namespace sounds
