#include "engine/audio/clip.h"

#include <sndfile.h>

#include <cstdlib>
#include <cstring>
#include <map>
#include <memory>

#include "engine/data/complain.h"
#include "engine/data/paths.h"

namespace engine {
namespace {

struct Close {
  void operator()(SNDFILE* file) const { sf_close(file); }
};
using File = std::unique_ptr<SNDFILE, Close>;

}  // namespace

const AudioClip* AudioClip::Find(const std::string& name_or_path) {
  bool is_path = name_or_path.find('/') != std::string::npos;
  std::string path = is_path ? name_or_path : paths::Assets() + "/sounds/" + name_or_path + ".wav";
  static auto& clips = *new std::map<std::string, std::unique_ptr<AudioClip>>;
  auto [place, is_new] = clips.try_emplace(path);
  if (!is_new) return place->second.get();
  SF_INFO info = {};
  File file(sf_open(path.c_str(), SFM_READ, &info));
  if (!file || info.frames <= 0) {
    Complain("no sound " + path);
    return nullptr;
  }
  auto clip = std::unique_ptr<AudioClip>(new AudioClip);
  clip->path_ = path;
  clip->name_ = path.substr(path.find_last_of('/') + 1);
  clip->name_.resize(clip->name_.rfind('.') == std::string::npos ? clip->name_.size() : clip->name_.rfind('.'));
  clip->length_ = double(info.frames) / info.samplerate;
  clip->rate_ = info.samplerate;
  const char* comment = sf_get_string(file.get(), SF_STR_COMMENT);
  const char* vary = comment ? std::strstr(comment, "vary=") : nullptr;
  if (vary) clip->vary_ = std::strtof(vary + 5, nullptr);
  place->second = std::move(clip);
  return place->second.get();
}

std::vector<int16_t> AudioClip::ReadSamples() const {
  SF_INFO info = {};
  File file(sf_open(path_.c_str(), SFM_READ, &info));
  if (!file) return {};
  sf_command(file.get(), SFC_SET_SCALE_FLOAT_INT_READ, nullptr, SF_TRUE);  // else files of floats are silent
  size_t channels = size_t(info.channels);
  std::vector<int16_t> samples(size_t(info.frames) * channels);
  samples.resize(size_t(sf_readf_short(file.get(), samples.data(), info.frames)) * channels);
  if (channels == 2) return samples;
  std::vector<int16_t> stereo;
  for (size_t i = 0; i < samples.size(); i += channels) {
    stereo.push_back(samples[i]);
    stereo.push_back(samples[i + (channels > 1 ? 1 : 0)]);
  }
  return stereo;
}

}  // namespace engine
