/*
 * Turns the pitches and chords of a recipe into keys and hertz. ReadTone is the common start:
 * ReadKey adds an octave to its semitones, ReadNumber tries a key before a plain number, and Chord
 * reads its root and the bass behind a slash with it. ReadKey returns nothing for a word it cannot
 * read, while ReadNumber and Chord throw.
 */
#include "assetkit/sounds/pitch.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <stdexcept>

namespace sounds {
namespace {

// "Bb" gives 10 semitones above C and moves `i` behind it.
std::optional<int> ReadTone(const std::string& word, size_t& i) {
  // From A to G, in semitones above C. The result is not wrapped into one octave: Cb is -1 and B#
  // is 12, so Cb4 becomes key 59, just below C4.
  constexpr int kWhite[] = {9, 11, 0, 2, 4, 5, 7};
  if (i >= word.size() || word[i] < 'A' || word[i] > 'G') return {};
  int tone = kWhite[word[i++] - 'A'];
  if (i < word.size() && word[i] == '#') return i++, tone + 1;
  if (i < word.size() && word[i] == 'b') return i++, tone - 1;
  return tone;
}

const std::map<std::string, std::vector<int>> kChords =
    {
        {"", {0, 4, 7}},      {"m", {0, 3, 7}},       {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
        {"6", {0, 4, 7, 9}},  {"add9", {0, 2, 4, 7}}, {"sus", {0, 5, 7}},   {"9sus", {0, 2, 5, 7, 10}},
        {"maj7", {4, 7, 11}},  // the root is left to the bass, else it grates against the seventh
};

}  // namespace

float Hertz(int key) { return 440 * std::pow(2.f, float(key - 69) / 12); }
int NearestKey(float hz) { return static_cast<int>(std::lround(69 + 12 * std::log2(hz / 440))); }

std::optional<int> ReadKey(const std::string& word) {
  size_t i = 0;
  std::optional<int> tone = ReadTone(word, i);
  if (!tone || i + 1 != word.size() || word[i] < '0' || word[i] > '9') return {};
  return *tone + 12 * (word[i] - '0' + 1);
}

float ReadNumber(const std::string& word) {
  if (std::optional<int> key = ReadKey(word)) return Hertz(*key);
  char* end = nullptr;
  float value = std::strtof(word.c_str(), &end);
  // strtof takes an empty word for 0 and accepts "inf", so both need a test of their own.
  if (word.empty() || *end || !std::isfinite(value)) {
    throw std::runtime_error("'" + word + "' is neither a number nor a pitch");
  }
  return value;
}

std::vector<float> Scale(float from, float to) {
  std::vector<float> notes;
  for (int key = 12; key < 132; key++) {
    bool in_scale = (1 << key % 12) & (1 << 0 | 1 << 2 | 1 << 5 | 1 << 7 | 1 << 9);
    float hz = Hertz(key);
    // One percent lets the end pitches in despite rounding; the next semitone is 6 percent away.
    if (in_scale && hz > std::min(from, to) * .99f && hz < std::max(from, to) * 1.01f) notes.push_back(hz);
  }
  if (to < from) std::reverse(notes.begin(), notes.end());
  return notes;
}

Chord::Chord(const std::string& name) {
  size_t i = 0, slash = std::min(name.find('/'), name.size());
  std::optional<int> root = ReadTone(name, i), bass = root;
  auto kind = kChords.find(name.substr(i, slash - i));
  if (slash < name.size()) bass = ReadTone(name, ++slash);
  if (!root || !bass || kind == kChords.end()) throw std::runtime_error("unknown chord '" + name + "'");
  root_ = *root;
  bass_ = *bass;
  // Adding 12 keeps the tone from being negative when the root is Cb, which is -1.
  for (int tone : kind->second) tones_.push_back((root_ + tone + 12) % 12);
}

// Chords laid out from the same lowest key stay close together: from 53, F gives 53 57 60 65 and C
// gives 55 60 64 67.
std::vector<int> Chord::Voices(int lowest, size_t count) const {
  std::vector<int> keys;
  for (int key = lowest; keys.size() < count; key++) {
    if (std::count(tones_.begin(), tones_.end(), key % 12)) keys.push_back(key);
  }
  return keys;
}

}  // namespace sounds
