/*
 * Finds sound files and reads their samples as 16-bit stereo. Find opens a file just long enough
 * to learn its length, rate and pitch variation, and keeps the result under its path. An
 * AudioReader opens the file again for itself, so several readers of one clip each have their own
 * place in it.
 */
#include "engine/audio/clip.h"

#include <sndfile.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <memory>

#include "engine/data/complain.h"
#include "engine/data/paths.h"

namespace engine {

const AudioClip* AudioClip::Find(const std::string& name_or_path) {
  bool is_path = name_or_path.find('/') != std::string::npos;
  std::string path = is_path ? name_or_path : paths::Assets() + "/sounds/" + name_or_path + ".wav";
  static auto& clips = *new std::map<std::string, std::unique_ptr<AudioClip>>;
  auto [place, is_new] = clips.try_emplace(path);
  // A failed search leaves its null entry in the map, so the file is neither tried nor complained
  // about again.
  if (!is_new) return place->second.get();
  SF_INFO info = {};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(path.c_str(), SFM_READ, &info), sf_close);
  if (!file || info.frames <= 0) {
    Complain("no sound " + path);
    return nullptr;
  }
  auto clip = std::unique_ptr<AudioClip>(new AudioClip);
  clip->path_ = path;
  clip->name_ = std::filesystem::path(path).stem().string();
  clip->length_ = double(info.frames) / info.samplerate;
  clip->rate_ = info.samplerate;
  const char* comment = sf_get_string(file.get(), SF_STR_COMMENT);
  const char* vary = comment ? std::strstr(comment, "vary=") : nullptr;
  // The file's comment may hold text like "vary=0.1"; the 5 skips "vary=" up to the number.
  if (vary) clip->vary_ = std::strtof(vary + 5, nullptr);
  place->second = std::move(clip);
  return place->second.get();
}

AudioReader::AudioReader(const AudioClip& clip, double from) {
  SF_INFO info = {};
  SNDFILE* file = sf_open(clip.path_.c_str(), SFM_READ, &info);
  if (!file) return;
  file_.reset(file, sf_close);
  channels_ = static_cast<size_t>(info.channels);
  int kind = info.format & SF_FORMAT_SUBMASK;
  if (kind == SF_FORMAT_FLOAT || kind == SF_FORMAT_DOUBLE) {  // else they are silent; it reads the whole file
    sf_command(file, SFC_SET_SCALE_FLOAT_INT_READ, nullptr, SF_TRUE);
  }
  sf_seek(file, static_cast<sf_count_t>(from * info.samplerate), SEEK_SET);
}

std::vector<int16_t> AudioReader::Read(size_t count, bool loop) {
  auto* file = static_cast<SNDFILE*>(file_.get());
  if (!file) return {};
  std::vector<int16_t> samples(count * channels_);
  size_t done = 0;
  // With 10000 samples left of 24000 wanted, a loop reads 10000, then 0, rewinds, and reads the
  // other 14000. A second empty read straight after a rewind ends it, or a file that yields
  // nothing would hold the loop forever.
  for (bool rewound = false; done < count;) {
    auto read = sf_readf_short(file, samples.data() + done * channels_, static_cast<sf_count_t>(count - done));
    if (read <= 0 && (!loop || rewound || sf_seek(file, 0, SEEK_SET) != 0)) break;
    rewound = read <= 0;
    done += rewound ? 0 : static_cast<size_t>(read);
  }
  samples.resize(done * channels_);
  if (channels_ == 2) return samples;
  std::vector<int16_t> stereo;
  // Mono goes to both sides; of more than two channels the first two are kept.
  for (size_t i = 0; i < samples.size(); i += channels_) {
    stereo.push_back(samples[i]);
    stereo.push_back(samples[i + (channels_ > 1 ? 1 : 0)]);
  }
  return stereo;
}

}  // namespace engine
