// Notes and chords as recipes write them: "F5", "Bb3", "Dm7", "C9sus", "F/A".
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace sounds {

// Keys of a piano: A4 = 69 = 440 Hz.
float Hertz(int key);
int NearestKey(float hz);

std::optional<int> ReadKey(const std::string& word);
float ReadNumber(const std::string& word);  // a number, or a pitch in hertz; throws when it is neither

// The notes between two pitches, both included, in that direction, of the scale C D F G A: whatever is played from it
// fits the music.
std::vector<float> Scale(float from, float to);

class Chord {
 public:
  explicit Chord(const std::string& name);  // throws when there is no such chord

  std::vector<int> Voices(int lowest, size_t count) const;  // its notes from `lowest` upwards: they move little
  int Bass(int lowest) const { return Above(lowest, bass_); }
  int Fifth(int lowest) const { return Above(lowest, root_ + 7); }

 private:
  static int Above(int lowest, int tone) { return lowest + ((tone - lowest) % 12 + 12) % 12; }

  std::vector<int> tones_;  // semitones above C
  int root_, bass_;
};

}  // namespace sounds
