// What mixes the voices: a sound device, or the loopback that mixes on demand. Internal to engine/audio.
//
// Nothing here cuts a wave: voices that stop fade out, voices that begin in the middle of their clip fade in.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

class AudioClip;

class Speaker {
 public:
  using Voice = unsigned;  // 0 is none
  struct Sound {
    float volume, pitch;
    bool loop;
  };
  static constexpr int kRate = 48000;

  static std::unique_ptr<Speaker> OpenDevice();  // null when there is none
  static std::unique_ptr<Speaker> OpenLoopback();
  ~Speaker();

  Voice Start(const AudioClip& clip, double from, const Sound& sound);  // 0 when all voices are taken
  void Set(Voice voice, const Sound& sound);
  void Cut(Voice voice);     // silent within a frame
  void Finish(Voice voice);  // its clip is over: what the device still has to play of it is heard

  void SetSuspended(bool suspended);
  void Tend();                                 // once a frame: frees voices, reads on in long clips
  std::span<const int16_t> Mix(size_t count);  // loopback only: the next samples, left and right in turn

 private:
  struct Leaving {
    Voice voice;
    int frames;  // until a voice that was cut is certainly silent; -1: it ends by itself
  };
  Speaker(ALCdevice_struct* device, ALCcontext_struct* context);
  struct Stream;  // a long clip is read while it plays
  static std::unique_ptr<Speaker> Open(ALCdevice_struct* device, std::vector<int> wishes);
  unsigned Buffer(const AudioClip& clip);
  Voice TakeVoice();

  ALCdevice_struct* device_;
  ALCcontext_struct* context_;
  std::map<const AudioClip*, unsigned> buffers_;  // short clips, whole
  std::map<Voice, Stream> streams_;
  std::vector<Voice> free_;
  std::vector<Leaving> leaving_;
  std::vector<int16_t> mixed_;
};

}  // namespace engine
