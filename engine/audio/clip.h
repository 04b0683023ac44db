// A sound clip: a file whose samples are read when it is first heard.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class AudioClip {
 public:
  const std::string& Name() const { return name_; }
  double Length() const { return length_; }  // seconds
  int Rate() const { return rate_; }         // samples a second
  float Vary() const { return vary_; }       // share by which its pitch may change from one time to the next

  // Left and right in turn, whatever the file holds; empty when it cannot be read any more.
  std::vector<int16_t> ReadSamples() const;

  // A clip of the game by its name, or any sound file by its path. Null, and said once, when there is none. Clips stay
  // for good: keep the pointer.
  static const AudioClip* Find(const std::string& name);
  static const AudioClip* Open(const std::string& path);

 private:
  AudioClip() = default;

  std::string name_, path_;
  double length_ = 0;
  int rate_ = 0;
  float vary_ = 0;
};

}  // namespace engine
