// Sounds that somebody keeps alive: blown clay and rubbed glass. Only here does a tone swing by itself; air noise, an
// unsteady breath and a late vibrato keep it from being a beep.
#include "assetkit/sounds/band.h"

namespace sounds {
namespace {

struct Tone {
  const char* name;
  float trim;
  bool flute;                    // else a pair of rubbed bowls
  float attack, release;         // seconds
  float vibrato, rate;           // cents, times a second
  float air;                     // loudness of the breath
  std::vector<float> harmonics;  // decibels
};

const std::vector<Tone> kTones = {
    {"ocarina", -8, true, .045f, .09f, 9, 4.9f, .055f, {0, -33, -21, -44, -37}},  // glazed clay flute
    {"bowl", -9, false, .55f, .8f, 3, 3.1f, .012f, {0, -17, -26, -35}},           // glass rubbed with a wet finger
};

Samples Sustain(const Tone& tone, Note& note) {
  Random& random = note.random;
  float attack = note.Get("attack", tone.attack), release = note.Get("release", tone.release);
  float loudness = std::pow(note.vel, 1.2f);
  float slur = note.Get("slur", 0);
  float start = tone.flute ? -35 : 0,
        into = .018f;                 // a note begins so many cents off, and gets there in so many seconds
  float tongue = tone.flute ? 5 : 0;  // a player tongues the first note of a phrase only
  if (slur > 0) {
    start = 1200 * std::log2(slur / note.hz);
    into = .009f;
    tongue = 1;
    attack *= .6f;
  }
  int voices = tone.flute ? 1 : 2;
  Samples out(Count(note.len + release * 1.6f));
  Filter air, hiss;
  float phase[2] = {random.Unit(), random.Unit()}, drift = 0;
  float wobble = random.Unit(), rate = tone.rate * (.93f + .14f * random.Unit());
  for (size_t i = 0; i < out.size(); i++) {
    float s = float(i) / kRate, in = std::min(1.f, s / attack), gone = std::max(0.f, s - note.len);
    float envelope =
        in * in * (3 - 2 * in) * std::exp(-gone * 5 / release) * std::min(1.f, float(out.size() - i) / 400);
    drift += .0004f * (Noise(random) - drift * .2f);        // no breath is steady
    float depth = std::clamp((s - .28f) / .35f, 0.f, 1.f);  // vibrato comes late
    wobble += rate / kRate;
    float sway = std::sin(kTurn * wobble);
    float cents = depth * tone.vibrato * sway + start * std::exp(-s / into) + 25 * drift;
    float hz = note.hz * std::pow(2.f, cents / 1200), y = 0;
    for (int v = 0; v < voices; v++) {
      phase[v] += hz * (1 + float(v) * .0011f) / kRate;
      phase[v] -= std::floor(phase[v]);
      for (size_t k = 0; k < tone.harmonics.size(); k++) {
        float fading = k > 0 ? 14 * (1 - envelope) : 0;  // softer is duller
        y += Gain(tone.harmonics[k] - fading) * std::sin(kTurn * phase[v] * float(k + 1)) / float(voices);
      }
    }
    float white = Noise(random), breath = tone.air * (1 + tongue * std::exp(-s / .022f));
    air.Step(white, hz * 1.02f, 7);
    hiss.Step(white, std::min(5000.f, hz * 2.6f), 1.2f);
    out[i] = loudness * envelope * (y * (1 + .11f * depth * sway + 3 * drift) + breath * (air.band + .22f * hiss.band));
  }
  return out;
}

}  // namespace

void AddBreath(Band& band) {
  for (const Tone& tone : kTones) {
    band[tone.name] = {[&tone](Note& note) { return Sustain(tone, note); }, tone.trim, .4f, tone.flute};
  }
}

}  // namespace sounds
