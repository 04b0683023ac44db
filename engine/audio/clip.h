// A sound clip: a file whose samples are read when it is heard.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class AudioClip {
 public:
  const std::string& Name() const { return name_; }
  double Length() const { return length_; }  // seconds
  int Rate() const { return rate_; }         // samples a second
  float Vary() const { return vary_; }       // share by which its pitch may change from one time to the next

  // A clip of the game by its name, or any sound file by its path. Null, and said once, when there is none. Clips stay
  // for good: keep the pointer.
  static const AudioClip* Find(const std::string& name_or_path);

 private:
  friend class AudioReader;
  AudioClip() = default;

  std::string name_, path_;
  double length_ = 0;
  int rate_ = 0;
  float vary_ = 0;
};

// Reads a clip from some second on, piece by piece: left and right in turn, whatever the file holds.
class AudioReader {
 public:
  AudioReader(const AudioClip& clip, double from);

  // The next `count` samples; fewer at the end of the clip, or on from its beginning when it loops. Empty when there is
  // nothing more.
  std::vector<int16_t> Read(size_t count, bool loop);

 private:
  std::shared_ptr<void> file_;
  size_t channels_ = 0;
};

}  // namespace engine
