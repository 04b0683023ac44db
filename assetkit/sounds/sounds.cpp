/*
 * Renders recipes into WAV files and skips those whose stored mark still fits. Build collects the
 * stale recipes of a folder, deletes clips without a recipe, then renders, checks and saves in
 * parallel, gathering all mistakes into one exception. A single recipe goes through Report
 * instead, which renders it regardless of the mark and saves before it checks. The mark written
 * into each file's comment is what the next run compares.
 */
#include "assetkit/sounds/sounds.h"

#include <sndfile.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "assetkit/parallel.h"
#include "assetkit/sounds/digest.h"
#include "assetkit/sounds/measure.h"
#include "assetkit/sounds/mix.h"
#include "engine/data/paths.h"

namespace sounds {
namespace {

namespace fs = std::filesystem;
using std::string;

// Hashes CODE_DIGEST together with the recipe text, so a change of either gives a new mark and the
// clip is rendered again.
string Made(const string& recipe) {
  char text[32];
  std::snprintf(text, sizeof text, "made=%016zx", std::hash<string>()(CODE_DIGEST + recipe));
  return text;
}

// A missing or unreadable file has no comment and so counts as not made. Only the end is compared,
// because "vary=" stands in front of the mark. The comment is copied before sf_close, since its
// memory belongs to the open file.
bool IsMade(const string& file, const string& made) {
  SF_INFO info = {};
  SNDFILE* wav = sf_open(file.c_str(), SFM_READ, &info);
  const char* comment = wav ? sf_get_string(wav, SF_STR_COMMENT) : nullptr;
  bool is_made = comment && string(comment).ends_with(made);
  sf_close(wav);
  return is_made;
}

// Samples must lie within -1 to 1, as nothing here limits them before the cast: 1 becomes 32767.
// Writing to ".new" and renaming at the end keeps a failed write from replacing the old clip.
void Save(const string& file, const Stereo& sound, const string& comment) {
  std::vector<short> samples;
  samples.reserve(sound.Size() * 2);
  for (size_t i = 0; i < sound.Size(); i++) {
    for (float x : {sound.left[i], sound.right[i]}) samples.push_back(static_cast<short>(std::lround(x * 32767)));
  }
  SF_INFO info = {.samplerate = int(kRate), .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
  string next = file + ".new";
  SNDFILE* wav = sf_open(next.c_str(), SFM_WRITE, &info);
  if (wav) sf_set_string(wav, SF_STR_COMMENT, comment.c_str());
  bool written = wav && sf_write_short(wav, samples.data(), sf_count_t(samples.size())) == sf_count_t(samples.size());
  // The close comes first in the condition, so that an opened file is closed even after a short
  // write, and an error on closing counts as a failed write too.
  if ((wav && sf_close(wav) != 0) || !written) throw std::runtime_error(file + ": cannot be written");
  fs::rename(next, file);
}

string Read(const string& file) {
  string text;
  if (!engine::paths::ReadFile(file, &text)) throw std::runtime_error(file + ": cannot be read");
  return text;
}

struct Clip {
  Recipe recipe;
  Stereo sound = {};
  float gain = 1;  // what brought it to its loudness
  Measures measures = {};
};

// Measures come last, so that the limits judge the sound as it is saved. A loop skips Trim and
// keeps the length that Mix gave it.
Clip Render(const string& file, const string& text) {
  Clip clip = {.recipe = ReadRecipe(file, text)};
  clip.sound = Mix(clip.recipe);
  if (!clip.recipe.Loops()) Trim(clip.sound, clip.recipe);
  clip.gain = Master(clip.sound, clip.recipe);
  clip.measures = Measure(clip.sound, clip.recipe.Loops());
  return clip;
}

void Save(const Clip& clip, const string& text, const string& output) {
  char vary[32];
  std::snprintf(vary, sizeof vary, "vary=%g ", clip.recipe.clip.Get("vary", 0));
  Save(output + "/" + clip.recipe.name + ".wav", clip.sound, vary + Made(text));
}

void Check(const string& file, const Clip& clip) {
  string text;
  for (const string& miss : Misses(clip.measures, clip.recipe.Loudness())) {
    text += (text.empty() ? "" : "\n") + file + ": " + miss;
  }
  if (!text.empty()) throw std::runtime_error(text);
}

// For whoever writes a recipe: the clip is saved even when it misses a limit, to be listened to.
void Report(const string& file, const string& output) {
  string text = Read(file);
  Clip clip = Render(file, text);
  Save(clip, text, output);
  const Measures& m = clip.measures;
  std::printf("%s: %.2f s, %.1f LUFS, peak %.1f dB, mean %.0f dB, ends %.4f\n", clip.recipe.name.c_str(), m.seconds,
              m.loudness, m.peak, m.offset, m.edge);
  std::printf("loses %.1f dB in mono, %.1f LU on a phone; 2 to 5 kHz %.1f dB; strongest partial %.0f %%\n", m.mono,
              m.phone, m.harsh, m.beep * 100);
  for (size_t part = 0; part < clip.recipe.parts.size(); part++) {
    Stereo alone = Mix(clip.recipe, static_cast<int>(part));
    // A part mixed alone has not been through Master, so the gain of the whole clip is added in
    // decibels: a gain of 2 adds about 6.
    float loudness = Loudness(alone, clip.recipe.Loops()) + 20 * std::log10(clip.gain);
    std::printf("%6.1f  %s\n", loudness, clip.recipe.parts[part].c_str());
  }
  // Throws only now, when the clip is saved and all figures are printed.
  Check(file, clip);
}

}  // namespace

void Build(const string& source, const string& output) {
  fs::create_directories(output);
  if (!fs::is_directory(source)) return Report(source, output);

  struct Job {
    string file, text, mistake;
  };
  std::vector<Job> jobs;
  for (const auto& entry : fs::directory_iterator(source)) {
    if (entry.path().extension() != ".txt") continue;
    // An unreadable recipe throws here and ends the build before any clip is rendered or removed.
    string text = Read(entry.path());
    if (!IsMade(output + "/" + entry.path().stem().string() + ".wav", Made(text)))
      jobs.push_back({entry.path(), text, {}});
  }
  // Deletes whatever has no recipe of the same stem, so the output folder must hold nothing but
  // clips. A left-over "a.wav.new" goes too, as it would need "a.wav.txt".
  for (const auto& entry : fs::directory_iterator(output)) {
    if (!fs::exists(source / entry.path().filename().replace_extension(".txt"))) fs::remove(entry.path());
  }
  // The longest first, so that no core waits for one at the end.
  std::sort(jobs.begin(), jobs.end(), [](const Job& a, const Job& b) {
    // Sizes are swapped between the pairs and names are not: larger texts come first, equal sizes
    // go by name.
    return std::pair(b.text.size(), a.file) < std::pair(a.text.size(), b.file);
  });
  OnAllCores(jobs.size(), [&](size_t i) {
    // Each job catches its own mistake and writes only its own slot, so a bad recipe does not stop
    // the others and no lock is needed. Check comes before Save: a clip that misses a limit leaves
    // the old file and mark in place, and is tried again next time.
    try {
      Clip clip = Render(jobs[i].file, jobs[i].text);
      Check(jobs[i].file, clip);
      Save(clip, jobs[i].text, output);
    } catch (const std::exception& mistake) {
      jobs[i].mistake = mistake.what();
    }
  });
  string mistakes;
  for (const Job& job : jobs) {
    if (!job.mistake.empty()) mistakes += (mistakes.empty() ? "" : "\n") + job.mistake;
  }
  if (!mistakes.empty()) throw std::runtime_error(mistakes);
}

}  // namespace sounds
