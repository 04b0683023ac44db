#include "assetkit/sounds/resonance.h"

#include <complex>

namespace sounds {
namespace {

constexpr float kFallOf60dB = 6.9078f;  // ln 1000
constexpr float kSilence = 1e-11f;      // power

float Fade(float t60) { return std::exp(-kFallOf60dB / (t60 * kRate)); }

// A mode that swings freely: the point re, im turns and shrinks, and im is heard.
struct Swing {
  float re = 0, im = 0;

  // From sample `n` to `end`, shrinking by `fade` a sample. Several neighbours are computed side by side, so that the
  // compiler can use wide registers. Returns the next sample; up to kWide - 1 are left for later.
  size_t Run(Samples& out, size_t n, size_t end, float angle, float fade) {
    constexpr int kWide = 8;
    float x[kWide], y[kWide];
    for (int i = 0; i < kWide; i++) {
      float gain = std::pow(fade, i + 1.f), c = std::cos(angle * (i + 1)) * gain, s = std::sin(angle * (i + 1)) * gain;
      x[i] = re * c - im * s;
      y[i] = re * s + im * c;
    }
    float gain = std::pow(fade, float(kWide)), c = std::cos(angle * kWide) * gain, s = std::sin(angle * kWide) * gain;
    for (; n + kWide <= end && x[0] * x[0] + y[0] * y[0] > kSilence; n += kWide) {
      for (int i = 0; i < kWide; i++) {
        out[n + i] += y[i];
        float turned = x[i] * c - y[i] * s;
        y[i] = x[i] * s + y[i] * c;
        x[i] = turned;
      }
    }
    // Back by one sample: from there the next run goes on.
    c = std::cos(angle) / fade;
    s = -std::sin(angle) / fade;
    re = x[0] * c - y[0] * s;
    im = x[0] * s + y[0] * c;
    return n;
  }
};

}  // namespace

void Ring(Samples& out, const Samples& force, const std::vector<Mode>& modes, float release, float muted) {
  size_t let_go = static_cast<size_t>(std::min<double>(out.size(), double(release) * kRate));
  size_t pushed = std::min(force.size(), out.size());
  for (const Mode& mode : modes) {
    if (mode.hz < 25 || mode.hz > 15000 || mode.gain == 0) continue;
    float angle = kTurn * mode.hz / kRate, free = Fade(mode.t60);
    float c = std::cos(angle) * free, s = std::sin(angle) * free;
    Swing swing;
    for (size_t n = 0; n < pushed; n++) {
      float turned = swing.re * c - swing.im * s + mode.gain * force[n];
      swing.im = swing.re * s + swing.im * c;
      swing.re = turned;
      out[n] += swing.im;
    }
    size_t n = swing.Run(out, pushed, let_go, angle, free);
    swing.Run(out, n, out.size(), angle, Fade(std::min(mode.t60, muted)));
  }
}

Samples Push(float ms, float scratch, float hz, Random& random) {
  Samples force(std::max<size_t>(5, Count(ms / 1000)));
  std::complex<float> answer = 0;
  for (size_t i = 0; i < force.size(); i++) {
    float x = (float(i) + .5f) / float(force.size());
    force[i] = std::pow(x, 1.1f) * std::pow(1 - x, 2.2f) * 4.5f;  // felt gives way fast and comes back slowly
    answer += force[i] * std::polar(1.f, -kTurn * hz / kRate * float(i));
    force[i] += scratch * Noise(random) * (1 - x);
  }
  for (float& f : force) f /= std::abs(answer) + .02f;
  return force;
}

void Touch(Samples& out, std::vector<Mode> box, float ms, float scrape, float loudness, Random& random) {
  for (Mode& mode : box) {
    mode.hz *= 1 + .03f * Noise(random);
    mode.gain = loudness * Gain(mode.gain);
  }
  Ring(out, Push(ms, .1f, 350, random), box);
  Filter dull;
  for (size_t i = 0; i < std::min(out.size(), Count(.05f)); i++) {
    float s = float(i) / kRate;
    dull.Step(Noise(random), 2600 / ms, .6f);
    out[i] += loudness * scrape * (dull.low + .10f * dull.high) * (1 - std::exp(-s / .0004f)) *
              (std::exp(-s / .003f) + .22f * std::exp(-s / .012f));
  }
}

}  // namespace sounds
