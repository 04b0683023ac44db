/*
 * Adds room echo to a stereo signal, one sample per call. Step sends each softened ear through its
 * early taps, then feeds those echoes into the delay loops, left into even lines and right into
 * odd. State carries over between calls, so a Room serves one signal, fed in order.
 */
#include "assetkit/sounds/room.h"

namespace sounds {

Room::Room(float size) {
  constexpr float kLineMs[kLines] = {23.3f, 27.1f, 30.7f, 34.9f, 38.3f, 42.7f, 47.9f, 53.3f};
  constexpr float kTapMs[2][kEarly] = {{5.3f, 9.7f, 14.9f, 20.3f, 27.7f, 36.1f},
                                       {6.7f, 11.3f, 16.1f, 22.9f, 30.1f, 38.9f}};
  for (size_t i = 0; i < kLines; i++) {
    float seconds = kLineMs[i] / 1000 * (.45f + .55f * size);
    lines_[i].samples.resize(Count(seconds));
    // The loss follows the delay, so every line falls 60 dB in .9 * size seconds: at size 1 the
    // 23.3 ms line keeps about .836 a round.
    lines_[i].feed = std::pow(10.f, -3 * seconds / (.9f * size));
  }
  for (size_t e = 0; e < 2; e++) {
    for (size_t i = 0; i < kEarly; i++) ears_[e].taps[i] = Count(kTapMs[e][i] / 1000 * (.5f + .5f * size));
  }
}

std::array<float, 2> Room::Step(const std::array<float, 2>& in) {
  std::array<float, 2> early = {}, tail = {};
  for (size_t e = 0; e < 2; e++) {
    Ear& ear = ears_[e];
    ear.soft += .45f * (in[e] - ear.soft);
    ear.heard[now_ % kEarlyLength] = ear.soft;
    for (size_t i = 0; i < kEarly; i++) {
      // At the start now_ - tap wraps below zero; 4096 divides the range of size_t, so the
      // remainder still finds the right, silent cell.
      early[e] += ear.heard[(now_ - ear.taps[i]) % kEarlyLength] * (i % 2 ? -.34f : .42f) * (1 - .12f * float(i));
    }
  }
  now_++;

  float back[kLines], sum = 0;
  for (size_t i = 0; i < kLines; i++) {
    Line& line = lines_[i];
    line.damped += .55f * (line.samples[line.at] - line.damped);
    back[i] = line.damped * line.feed;
    sum += back[i];
  }
  for (size_t i = 0; i < kLines; i++) {
    Line& line = lines_[i];
    // The mix keeps energy: a lone 1 returns as .75 to its own line and -.25 to the seven others,
    // whose squares add up to 1.
    line.samples[line.at] = back[i] - sum * 2 / kLines + early[i % 2] * .9f;
    line.at = line.at + 1 == line.samples.size() ? 0 : line.at + 1;
    tail[i % 2] += i & 2 ? -back[i] : back[i];
  }
  return {1.6f * early[0] + .95f * tail[0], 1.6f * early[1] + .95f * tail[1]};
}

}  // namespace sounds
