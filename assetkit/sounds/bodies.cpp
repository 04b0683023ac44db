// Struck bodies. Frequency ratios follow published measurements of the real things.
#include "assetkit/sounds/band.h"
#include "assetkit/sounds/resonance.h"

namespace sounds {
namespace {

struct Part {
  float ratio, gain, decay;  // of the fundamental's frequency; dB; share of the fundamental's decay
};

// Some modes are not struck but driven by the others, and swell: a marimba's tube, the octaves of a steel pan.
struct Late {
  float from = 0, to = 0;  // the ratios that do so
  float share = 0, t60 = 0;
};

struct Body {
  const char* name;
  float trim;
  float t60, at, track;   // decay of the fundamental at pitch `at`; its power of shortening for higher ones
  float contact, scrape;  // push in milliseconds at medium strength; loudness of the touch
  float split;            // every mode of a real body is two, this far apart: it beats slowly
  std::vector<Part> parts;
  std::vector<Mode> box;  // the wood, frame or table below: Hz, dB, seconds
  Late late = {};
};

// clang-format off
const std::vector<Body> kBodies = {
    // Rosewood bar over a tube: second mode tuned two octaves up, third near 9.6.
    {"marimba", 0, 1.0f, 523, .5f, .60f, .40f, .0006f,
     {{1, 0, 1}, {3.99f, -7, .5f}, {9.6f, -5, .18f}, {2, -27, .3f}, {3, -28, .3f}, {5.1f, -26, .4f}},
     {{172, -27, .06f}, {395, -22, .05f}, {870, -22, .03f}}, {.9f, 1.1f, .45f, .13f}},
    // Steel tine on a wooden box: the tine's second mode lies far up, the box answers at once.
    {"kalimba", -1, 1.1f, 523, .35f, .30f, .90f, .0004f,
     {{1, 0, 1}, {6.5f, 0, .12f}, {15.6f, -9, .06f}, {2, -25, .35f}, {3, -29, .2f}},
     {{205, -31, .08f}, {346, -21, .09f}, {463, -17, .10f}, {690, -14, .07f}, {1180, -16, .05f}}},
    // Wine glass tapped with a fingertip: modes grow nearly with the square.
    {"glass", -1, 1.3f, 784, .5f, .38f, .10f, .0011f,
     {{1, 0, 1}, {2.32f, -11, .6f}, {4.25f, -17, .35f}, {6.63f, -24, .2f}, {9.38f, -30, .12f}},
     {{520, -26, .03f}}},
    // Steel plate, felt hammer, wooden resonator.
    {"celesta", -3, 1.9f, 523, .45f, .30f, .14f, .0004f,
     {{1, 0, 1}, {2.76f, -23, .16f}, {5.4f, -5, .11f}, {7.3f, -20, .3f}, {9, -22, .2f}, {2, -28, .5f}},
     {{182, -17, .09f}, {410, -23, .06f}}},
    // Tuned steel pan: octave and double octave bloom after the stroke.
    {"pan", -2, .75f, 523, .4f, .60f, .12f, .0009f,
     {{1, 0, 1}, {2, 0, 1.5f}, {3, -10, .7f}, {4, -3, .8f}, {6, -15, .3f}, {8, -20, .4f}},
     {{240, -22, .06f}, {1310, -28, .04f}}, {1.5f, 4.5f, .9f, .09f}},
    // Bell cast with a major third in place of the usual minor one, so that it agrees with the key.
    {"bell", -4, 2.2f, 523, .5f, .45f, .10f, .0007f,
     {{.5f, -11, 1.3f}, {1, 0, 1}, {1.25f, -9, .75f}, {1.5f, -20, .5f}, {2, -5, .55f}, {2.5f, -19, .35f},
      {3, -15, .3f}, {4.1f, -19, .18f}, {5.4f, -25, .1f}, {6.8f, -29, .07f}},
     {}},
    // Thick toy coin: a free disc, its pairs well apart.
    {"coin", 2, .42f, 1397, .3f, .15f, .20f, .0032f,
     {{1, 0, 1}, {1.73f, -8, .8f}, {2.33f, -7, .85f}, {3.91f, -17, .5f}, {4.11f, -15, .5f}, {6.3f, -20, .4f},
      {6.71f, -25, .3f}},
     {{610, -22, .02f}}},
    // Glazed clay touched with a fingertip: short, dry, rounded.
    {"clay", 8, .075f, 880, .3f, .40f, .35f, .004f,
     {{1, 0, 1}, {1.52f, -7, .8f}, {2.24f, -10, .7f}, {3.1f, -14, .5f}, {4.4f, -19, .4f}, {6.1f, -24, .3f}},
     {{240, -9, .035f}, {410, -12, .03f}}},
    // Temple block: hollow wood.
    {"wood", 7, .085f, 740, .3f, .40f, .22f, .003f,
     {{1, 0, 1}, {.89f, -6, 1.1f}, {1.13f, -13, 1}, {2, -15, 1.2f}, {2.2f, -10, 1}, {3.95f, -18, .7f},
      {4.8f, -19, .5f}, {5.6f, -22, .5f}},
     {{230, -14, .04f}}},
    // Small drum skin with air below: its modes lie close together.
    {"skin", 3, .28f, 220, .5f, .9f, .22f, .002f,
     {{1, 0, 1}, {1.52f, -4, .6f}, {1.99f, -6, .5f}, {2.44f, -9, .4f}, {2.89f, -11, .35f}, {3.6f, -13, .3f},
      {5.1f, -17, .2f}},
     {{115, -10, .08f}}},
    // A wooden chest put on the floor.
    {"box", 2, .17f, 150, .3f, .7f, .40f, .002f,
     {{1, -3, 1}, {1.61f, -2, .9f}, {2.27f, 0, .85f}, {3.14f, 0, .7f}, {4.4f, -3, .6f}, {5.3f, -5, .5f},
      {6.7f, -7, .45f}, {9.8f, -11, .35f}, {14.1f, -15, .3f}},
     {}},
};
// clang-format on

Samples Strike(const Body& body, Note& note) {
  float first = note.Get("t60", body.t60) * std::pow(body.at / note.hz, body.track);
  float ms = body.contact * note.Get("soft", 1) * std::pow(note.vel / .7f, -.5f) *
             std::pow(body.at / note.hz, .4f);  // small bars: short contact
  float bright = Gain(6 * (note.vel - .7f) + note.Get("bright", 0)), loudness = std::pow(note.vel, 1.4f);
  std::vector<Mode> modes;
  float longest = .05f;
  for (const Part& part : body.parts) {
    float hz = note.hz * part.ratio, t60 = first * part.decay;
    float gain = loudness * Gain(part.gain) * (part.ratio > 1.01f ? bright : 1);
    float apart = body.split * (.7f + .6f * note.random.Unit());
    float share = .5f + .16f * Noise(note.random);
    modes.push_back({hz * (1 - apart), gain * share, t60});
    modes.push_back({hz * (1 + apart), gain * (1 - share), t60 * .93f});
    if (part.ratio > body.late.from && part.ratio < body.late.to) {
      modes.push_back({hz, -gain * body.late.share, body.late.t60});  // takes away at first what comes late
    }
    longest = std::max(longest, t60);
  }
  Samples out(Count(std::min(longest * 1.15f, note.len + .35f)) + 64);
  Ring(out, Push(ms, .1f, note.hz, note.random), modes, note.len, .12f);
  Touch(out, body.box, ms, body.scrape, loudness * Gain(note.Get("knock", 0)), note.random);
  return out;
}

}  // namespace

void AddBodies(Band& band) {
  for (const Body& body : kBodies) {
    band[body.name] = {[&body](Note& note) { return Strike(body, note); }, body.trim, kNever};
  }
}

}  // namespace sounds
