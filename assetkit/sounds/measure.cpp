/*
 * Measures a finished stereo clip and puts into words whatever lies beyond its limits. Measure
 * goes through each channel for peak, mean and ends, then takes the rest from a spectrum and from
 * Loudness, which filters each channel and averages its power over overlapping blocks. Misses
 * holds such a result against a table of limits. Nothing is kept between calls.
 */
#include "assetkit/sounds/measure.h"

#include <kiss_fftr.h>

#include <cstdio>
#include <memory>

namespace sounds {
namespace {

// Takes power, so a caller with an amplitude squares it first. The small addend keeps the
// logarithm finite: silence gives -120 dB.
float Decibels(double power) { return static_cast<float>(10 * std::log10(power + 1e-12)); }

// The weighting of BS.1770 for 48 kHz: a shelf for the head, then a high-pass.
class Weighting {
 public:
  // Two second-order filters in a row, each with its last two inner values as memory. So samples
  // must come in order, and each channel needs an object of its own.
  double Step(double x) {
    double w = x + 1.69065929318241 * a1_ - .73248077421585 * a2_;
    double y = 1.53512485958697 * w - 2.69169618940638 * a1_ + 1.19839281085285 * a2_;
    a2_ = a1_;
    a1_ = w;
    w = y + 1.99004745483398 * b1_ - .99007225036621 * b2_;
    y = w - 2 * b1_ + b2_;
    b2_ = b1_;
    b1_ = w;
    return y;
  }

 private:
  double a1_ = 0, a2_ = 0, b1_ = 0, b2_ = 0;
};

// Power by frequency, in steps of 0.73 Hz.
class Spectrum {
 public:
  // Adds up the power of blocks of 65536 samples, the last one filled up with zeros. The bins
  // start above 0 so that Share can divide even for silence. Both channels are summed first, so
  // what is opposite in them cancels and does not count.
  explicit Spectrum(const Stereo& sound) : power_(kSize / 2 + 1, 1e-12) {
    std::unique_ptr<kiss_fftr_state, void (*)(void*)> plan(kiss_fftr_alloc(kSize, 0, nullptr, nullptr),
                                                           [](void* p) { kiss_fftr_free(p); });
    std::vector<float> block(kSize);
    std::vector<kiss_fft_cpx> bins(power_.size());
    for (size_t from = 0; from < sound.Size(); from += kSize) {
      for (size_t i = 0; i < kSize; i++) {
        block[i] = from + i < sound.Size() ? sound.left[from + i] + sound.right[from + i] : 0;
      }
      kiss_fftr(plan.get(), block.data(), bins.data());
      for (size_t i = 0; i < bins.size(); i++)
        power_[i] += double(bins[i].r) * bins[i].r + double(bins[i].i) * bins[i].i;
    }
  }
  double Share(float low, float high) const {
    double in = 0, all = 0;
    for (size_t i = 0; i < power_.size(); i++) {
      all += power_[i];
      if (Hz(i) >= low && Hz(i) <= high) in += power_[i];
    }
    return in / all;
  }
  float Strongest() const { return Hz(std::max_element(power_.begin(), power_.end()) - power_.begin()); }

 private:
  static constexpr size_t kSize = 1 << 16;
  static float Hz(size_t bin) { return float(bin) * kRate / kSize; }
  std::vector<double> power_;
};

Stereo OnPhone(const Stereo& sound) {
  Stereo out = sound;
  for (Samples* samples : {&out.left, &out.right}) {
    Filter speaker;
    for (float& x : *samples) speaker.Step(x, 450, .7f), x = speaker.high;
  }
  return out;
}

}  // namespace

float Loudness(const Stereo& sound, bool loop) {
  constexpr size_t kHop = 4800, kHops = 4;  // blocks of 0.4 s, one every 0.1 s
  // The spare entries at the end stay 0, so a block may start in the last hop and still read four.
  // One second has 10 full hops: as an effect it gets 11 blocks, as a loop the 7 that lie wholly
  // inside.
  std::vector<double> hops(sound.Size() / kHop + kHops + 1);
  for (const Samples* samples : {&sound.left, &sound.right}) {
    Weighting weighting;
    for (size_t i = 0; i < samples->size(); i++) {
      double y = weighting.Step((*samples)[i]);
      hops[i / kHop] += y * y;
    }
  }
  std::vector<double> blocks;
  size_t whole = std::max(sound.Size() / kHop, kHops) - kHops + 1;  // an effect's last sounds may fill a block in part
  for (size_t i = 0; i < (loop ? whole : hops.size() - kHops); i++) {
    blocks.push_back((hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]) / (kHop * kHops));
  }
  double power = *std::max_element(blocks.begin(), blocks.end());
  double gate = 1e-7;  // -70 LUFS, then 10 LU below the mean of what passed it
  // Loops only; an effect keeps its loudest block. Two blocks of power .01 and .0001 have a mean
  // of .00505, so the gate rises to .000505, the quiet one drops out in the second round and .01
  // remains: -20.7 LUFS. When no block passes, the power is 0.
  for (int round = 0; loop && round < 2; round++) {
    double sum = 0, count = 0;
    for (double block : blocks) {
      if (block > gate) sum += block, count++;
    }
    power = sum / std::max(1., count);
    gate = std::max(gate, power / 10);
  }
  return -.691f + Decibels(power);
}

Measures Measure(const Stereo& sound, bool loop) {
  double all = 0, middle = 0, offset = 0, peak = 0, edge = 0;
  for (const Samples* samples : {&sound.left, &sound.right}) {
    const Samples& s = *samples;
    double sum = 0;
    for (size_t i = 0; i < s.size(); i++) {
      // The value halfway between two samples, from the two on either side. Samples of .5, 1, 1,
      // .5 give 1.0625 there, a peak that no single sample shows.
      double between = i > 1 && i + 1 < s.size() ? .5625 * (s[i] + s[i - 1]) - .0625 * (s[i - 2] + s[i + 1]) : 0;
      peak = std::max({peak, double(std::abs(s[i])), std::abs(between)});
      sum += s[i];
      all += double(s[i]) * s[i];
    }
    offset = std::max(offset, std::abs(sum / double(s.size())));
    // A loop jumps from its last sample to its first, an effect from silence and back to it.
    double step = loop ? std::abs(s.front() - s.back()) : std::max(std::abs(s.front()), std::abs(s.back()));
    edge = std::max(edge, step);
  }
  // Halved so that equal channels lose nothing: .5 on both sides gives 1 / 2, just what their
  // squares add up to.
  for (size_t i = 0; i < sound.Size(); i++) middle += std::pow(sound.left[i] + sound.right[i], 2) / 2;
  Spectrum spectrum(sound);
  float loudness = Loudness(sound, loop), top = spectrum.Strongest();
  return {
      .seconds = float(sound.Size()) / kRate,
      .loudness = loudness,
      .peak = Decibels(peak * peak),
      .offset = Decibels(offset * offset),
      .edge = float(edge),
      .mono = -Decibels(middle / all),
      .phone = Loudness(sound, true) - Loudness(OnPhone(sound), true),
      .harsh = Decibels(spectrum.Share(2000, 5000)),
      .beep = float(spectrum.Share(top * .97f, top * 1.03f)),
  };
}

std::vector<std::string> Misses(const Measures& m, float wanted_loudness) {
  // Each text is a format for exactly two numbers, the value and then its limit. The limits are
  // upper ones, so loudness enters as its distance from the wanted one.
  const struct {
    float value, limit;
    const char* text;
  } limits[] = {
      {std::abs(m.loudness - wanted_loudness), .5f, "the loudness is off by %.1f LU, at most %.1f: the knee eats it"},
      {m.peak, -1, "the peak is %.1f dB, at most %.1f"},
      {m.offset, -60, "the mean is %.1f dB, at most %.1f"},
      {m.edge, .03f, "a step of %.3f at the ends clicks, at most %.3f"},
      {m.mono, 2.5f, "one speaker loses %.1f dB, at most %.1f: less 'pan' and 'side'"},
      {m.phone, 4, "a phone loses %.1f LU, at most %.1f: add octaves above the bass"},
      {m.harsh, -7, "2 to 5 kHz stand at %.1f dB, at most %.1f: harsh"},
      {m.beep, .75f, "one partial has %.2f of the power, at most %.2f: a beep, add another material or its octave"},
  };
  std::vector<std::string> misses;
  for (const auto& limit : limits) {
    // A value that is not a number compares false here and so counts as a miss.
    if (limit.value <= limit.limit) continue;
    char text[160];
    std::snprintf(text, sizeof text, limit.text, limit.value, limit.limit);
    misses.emplace_back(text);
  }
  return misses;
}

}  // namespace sounds
