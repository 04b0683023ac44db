/*
 * Reads the text of a recipe and writes out its notes, with times in seconds and pitches in hertz.
 * ReadRecipe hands the lines to a Reader, which remembers the current track and the chords of each
 * bar. Bars fall into steps and steps into pitches; these and the single notes end in Add, which
 * can make many of one. A line builds on those above it, so chords must come before the bars that
 * use them. One chain of random numbers serves the whole recipe, so a changed line can shift the
 * small errors of later ones.
 */
#include "assetkit/sounds/recipe.h"

#include <cctype>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "assetkit/sounds/pitch.h"

namespace sounds {
namespace {

using std::string;
using Mistake = std::runtime_error;

struct Range {
  float low, high;
};
using Words = std::map<string, Range>;  // the options that a line may have, and what they may say

// Two of these limits protect Beats: 'tempo' cannot be 0, by which it divides, and 'swing' stays
// below 1, so that time runs forwards.
const Words kClipWords = {
    {"loud", {-60, -6}},  {"room", {0, 1}},      {"size", {.05f, 2}}, {"length", {.02f, 30}}, {"fade", {0, 5}},
    {"hp", {10, 1000}},   {"tame", {0, 20}},     {"air", {-20, 20}},  {"seed", {0, 1e6f}},    {"vary", {0, .1f}},
    {"tempo", {30, 300}}, {"swing", {.5f, .8f}}, {"bars", {1, 200}},  {"loop", {0, 1}},
};
const Words kNoteWords = {
    // mixer and repetition
    {"vel", {.01f, 1.5f}},
    {"len", {.001f, 30}},
    {"gain", {-40, 20}},
    {"pan", {-1, 1}},
    {"pan2", {-1, 1}},
    {"room", {0, 2}},
    {"n", {1, 200}},
    {"over", {0, 30}},
    {"to", {20, 15000}},
    {"curve", {.1f, 10}},
    {"end", {0, 10}},
    {"mix", {0, 1}},
    {"loose", {0, 1}},
    {"side", {0, 1}},
    // instruments
    {"soft", {.1f, 10}},
    {"bright", {-40, 20}},
    {"t60", {.01f, 10}},
    {"knock", {-60, 20}},
    {"tone", {.1f, 10}},
    {"mute", {.01f, 5}},
    {"attack", {.001f, 5}},
    {"release", {.001f, 5}},
    {"up", {.05f, 10}},
    {"glide", {.001f, 5}},
    {"puff", {0, 5}},
    {"peak", {.01f, .99f}},
    {"rate", {1, 2000}},
    {"lean", {.1f, 10}},
    {"slide", {.001f, 1}},
    {"land", {.001f, 1}},
};
// Must stand below kNoteWords, which it copies: globals of one file are set up in the order in
// which they are written.
const Words kTrackWords = [] {
  Words words = kNoteWords;
  words.insert({{"human", {0, 100}},
                {"late", {-100, 100}},
                {"low", {20, 2000}},
                {"pitch", {20, 15000}},
                {"let", {0, 10}},
                {"voices", {1, 12}},
                {"oct", {-4, 4}},
                {"spread", {0, 500}}});
  return words;
}();

// Reads to the end of the line. Values go through ReadNumber, so "to=F5" works as well as a number
// in hertz. A name written twice keeps its last value.
Options ReadOptions(std::istream& in, const Words& words) {
  Options options;
  for (string word; in >> word;) {
    size_t equals = std::min(word.find('='), word.size());
    string name = word.substr(0, equals);
    auto known = words.find(name);
    if (equals == word.size() || known == words.end()) throw Mistake("unknown option '" + word + "'");
    float value = ReadNumber(word.substr(equals + 1));
    if (value < known->second.low || value > known->second.high) {
      std::ostringstream text;
      text << name << " must lie between " << known->second.low << " and " << known->second.high;
      throw Mistake(text.str());
    }
    options[name] = value;
  }
  return options;
}

const Instrument* ReadInstrument(const string& name) {
  const Instrument* instrument = FindInstrument(name);
  if (!instrument) throw Mistake("unknown instrument '" + name + "'");
  return instrument;
}

class Reader {
 public:
  explicit Reader(string name) { recipe_.name = std::move(name); }

  void Line(const string& text) {
    std::istringstream in(text);
    string first;
    if (!(in >> first)) return;
    // Asked before the first word is judged, since a line of bars begins with a number just as a
    // single note does.
    if (text.find('|') != string::npos) return Bars(text);
    if (first == "clip") return Clip(in);
    if (first == "chords") return track_ = {}, writes_chords_ = true, void();
    // Add gives a note the index of the newest part, so the line must be listed before its notes
    // are made. Bars belong to the 'track' line above them.
    recipe_.parts.push_back(text);
    if (first == "track") {
      string name;
      in >> name;
      track_ = {ReadInstrument(name), ReadOptions(in, kTrackWords)};
      writes_chords_ = false;
    } else {
      Single(ReadNumber(first), in);
    }
  }

  Recipe Finish() {
    if (recipe_.events.empty()) throw Mistake("no notes");
    return std::move(recipe_);
  }

 private:
  struct Track {
    const Instrument* instrument = nullptr;
    Options options;
    float dynamic = 1;     // "@.8" in a bar holds from there on
    double last_end = -1;  // where the last note stopped, and its pitch: notes that touch are slurred
    float last_hz = 0;
    float Get(const char* name, float otherwise) const { return options.Get(name, otherwise); }
  };

  void Clip(std::istream& in) {
    // Later would be too late: 'seed' restarts the random numbers, and notes already placed have
    // used tempo and swing.
    if (!recipe_.parts.empty() || !chords_.empty()) throw Mistake("'clip' must be the first line");
    recipe_.clip = ReadOptions(in, kClipWords);
    human_.Seed(static_cast<uint64_t>(recipe_.clip.Get("seed", 1)));
  }

  // "0.1 marimba F4 vel=.5 ..."
  void Single(double at, std::istream& in) {
    string name, pitch;
    in >> name >> pitch;
    if (at < 0 || at > 600) throw Mistake("a note must begin between 0 and 600 s");
    Event event;
    event.at = at;
    event.instrument = ReadInstrument(name);
    event.hz = ReadNumber(pitch);
    event.options = ReadOptions(in, kNoteWords);
    event.vel = event.options.Get("vel", .7f);
    event.len = event.options.Get("len", event.instrument->lasts);
    Add(event);
  }

  // One line can stand for many notes: n= of them, over= seconds, walking the scale to= a pitch.
  void Add(Event event) {
    if (event.hz < 20 || event.hz > 15000) throw Mistake("a pitch must lie between 20 and 15000 Hz");
    event.part = static_cast<int>(recipe_.parts.size()) - 1;
    const Options options = event.options;
    int n = static_cast<int>(options.Get("n", 1));
    float to = options.Get("to", 0), side = options.Get("side", 0);
    std::vector<float> scale;
    if (to > 0) scale = Scale(event.hz, to);
    if (to > 0 && scale.empty()) throw Mistake("no note of the scale lies between the two pitches");
    for (int i = 0; i < n; i++) {
      Event one = event;
      // x runs from 0 at the first note to 1 at the last. From F4 to F5 the scale is F4 G4 A4 C5
      // D5 F5; with n=3 the middle note has x = .5, place 2.5, rounded to 3: C5. With 'mix' the
      // place is drawn at random.
      float x = n > 1 ? float(i) / float(n - 1) : 0, where = options.Get("mix", 0) > 0 ? human_.Unit() : x;
      if (to > 0) one.hz = scale[static_cast<size_t>(std::lround(where * float(scale.size() - 1)))];
      // over=1 and curve=2 put three notes at 0, .25 and 1 s. Miss draws a number even when
      // 'loose' is 0, so that option does not shift later draws.
      one.at += options.Get("over", 0) * std::pow(x, options.Get("curve", 1)) + options.Get("loose", 0) * Miss(human_);
      // Chance may move a note before the start, but the mixer turns its time into an unsigned
      // index.
      one.at = std::max(0., one.at);
      one.vel *= 1 + (options.Get("end", 1) - 1) * x;
      if (side > 0) one.options["pan"] = side * Noise(human_);
      recipe_.events.push_back(std::move(one));
    }
  }

  // "5-8 | steps | steps |": repeated until bar 8 is full.
  void Bars(const string& text) {
    if (!track_.instrument && !writes_chords_) throw Mistake("bars need a 'track' or 'chords' before them");
    std::istringstream in(text);
    int first = 0, last = 0;
    if (!(in >> first) || first < 1) throw Mistake("a bar number must come first");
    if (in.peek() == '-') in.ignore(), in >> last;
    std::vector<std::vector<string>> written;
    for (string word; in >> word;) {
      if (word == "|")
        written.emplace_back();
      else if (written.empty())
        throw Mistake("a | must follow the bar number");
      else
        written.back().push_back(word);
    }
    // The closing | has opened one more bar, which is empty.
    if (!written.empty() && written.back().empty()) written.pop_back();
    if (written.empty()) throw Mistake("no bars");
    if (last == 0) last = first + static_cast<int>(written.size()) - 1;
    if (last < first || last > (recipe_.Loops() ? recipe_.clip.Get("bars", 32) : 200)) {
      throw Mistake("there is no bar " + std::to_string(last));
    }
    if (writes_chords_) chords_.resize(std::max(chords_.size(), static_cast<size_t>(last)));
    for (int bar = first - 1; bar < last; bar++) {
      // "5-8 | a | b |" has two written bars, so bars 5 to 8 get a, b, a, b.
      const std::vector<string>& words = written[static_cast<size_t>(bar - first + 1) % written.size()];
      if (!writes_chords_)
        Bar(bar, words);
      else
        for (const string& word : words) chords_[static_cast<size_t>(bar)].emplace_back(word);
    }
  }

  void Bar(int bar, const std::vector<string>& words) {
    std::vector<string> steps;
    for (const string& word : words) {
      if (word[0] != '@') steps.push_back(word);
    }
    size_t n = steps.size();
    // 12 steps are triplets, three to a beat. The test for 0 comes first, because 16 % 0 is
    // undefined.
    if (n == 0 || (16 % n != 0 && n != 12)) {
      throw Mistake("bar " + std::to_string(bar + 1) + " has " + std::to_string(n) +
                    " steps, not 1, 2, 4, 8, 12 or 16");
    }
    size_t i = 0;
    for (const string& word : words) {
      if (word[0] == '@') {
        track_.dynamic = ReadNumber(word.substr(1));
        continue;
      }
      // Each "-" behind a note lengthens it: "C5 - . E5" in the first bar gives C5 two beats from
      // beat 0 and E5 one beat from beat 3. A "-" at the start of a bar is passed over, so no note
      // is held across a bar line.
      size_t held = 1;
      while (i + held < n && steps[i + held] == "-") held++;
      if (word != "." && word != "-") Step(word, bar * 4 + 4. * double(i) / double(n), 4. * double(held) / double(n));
      i++;
    }
  }

  // One step of a bar: a note, a chord or a strum, as a person would play it.
  void Step(string word, double beat, double beats) {
    float vel =
        track_.Get("vel", .6f) * track_.dynamic * (beat == std::floor(beat) ? 1.03f : .94f);  // weight on the beats
    if (word.size() > 1 && word.back() == '!') vel *= 1.22f, word.pop_back();
    if (word.size() > 1 && word.back() == ',') vel *= .62f, word.pop_back();
    // The marks are gone by now, so "^!" is found as well.
    if (word == "^") vel *= .8f;
    std::vector<float> pitches = Pitches(word, beat);

    Event event;
    event.instrument = track_.instrument;
    event.options = track_.options;
    event.at = recipe_.Beats(beat) + (track_.Get("late", 0) + track_.Get("human", 5) * 1.7 * Miss(human_)) / 1000;
    // The difference of two swung times: with swing=.6 a half-beat step on the beat lasts .6 beats
    // and the one after it .4.
    event.len = static_cast<float>(recipe_.Beats(beat + beats) - recipe_.Beats(beat)) + track_.Get("let", 0);
    if (track_.instrument->slurs && pitches.size() == 1) {
      // Compares written beats, not the played times, which human errors have moved. When this
      // note begins where the last one stopped, it carries that pitch along, and the instrument
      // can glide from it. A rest between them prevents this.
      if (std::abs(track_.last_end - beat) < .01) event.options["slur"] = track_.last_hz;
      track_.last_end = beat + beats;
      track_.last_hz = pitches[0];
    }
    for (float hz : pitches) {
      event.hz = hz * std::pow(2.f, track_.Get("oct", 0)) * (1 + .0009f * Miss(human_));
      event.vel = vel * (1 + .10f * Miss(human_));
      Add(event);
      // The delay adds up from note to note: with the default of 15 ms, a chord of four is spread
      // over about 45 ms.
      event.at += track_.Get("spread", 15) / 1000 * (.8 + .4 * human_.Unit());
    }
  }

  std::vector<float> Pitches(const string& word, double beat) const {
    if (word == "x") return {track_.Get("pitch", 200)};
    std::vector<float> pitches;
    if (std::isupper(static_cast<unsigned char>(word[0]))) {  // C5 or C5+E5
      std::istringstream in(word);
      for (string one; std::getline(in, one, '+');) pitches.push_back(ReadNumber(one));
      return pitches;
    }
    size_t bar = static_cast<size_t>(beat / 4);
    if (bar >= chords_.size() || chords_[bar].empty()) {
      throw Mistake("'" + word + "' needs a chord in bar " + std::to_string(bar + 1));
    }
    const std::vector<Chord>& chords = chords_[bar];
    // The chords share the bar evenly: with two in the second bar, beat 6 gives (1.5 - 1) * 2 = 1,
    // the second of them.
    const Chord& chord = chords[static_cast<size_t>((beat / 4 - double(bar)) * double(chords.size()))];
    int low = NearestKey(track_.Get("low", 174.6f));
    size_t voices = static_cast<size_t>(track_.Get("voices", 4));
    if (word == "1") return {Hertz(chord.Bass(low))};
    if (word == "8") return {Hertz(chord.Bass(low) + 12)};
    if (word == "5") return {Hertz(chord.Fifth(low))};
    if (word.size() == 1 && word[0] >= 'a' && word[0] <= 'l') {
      // Letters count the voices upwards: for an F chord from key 53, "a" is 53, "b" 57, "c" 60
      // and "d" 65.
      return {Hertz(chord.Voices(low, static_cast<size_t>(word[0] - 'a') + 1).back())};
    }
    if (word != "v" && word != "^") throw Mistake("'" + word + "' is no note");
    for (int key : chord.Voices(low, voices)) pitches.push_back(Hertz(key));
    if (word == "v") return pitches;                // a strum down: the low string first
    // With voices=1 nothing is left, and the step plays no note.
    return {pitches.rbegin(), pitches.rend() - 1};  // a strum up misses the lowest string
  }

  Recipe recipe_;
  Track track_;
  bool writes_chords_ = false;              // the bars that follow are chords
  std::vector<std::vector<Chord>> chords_;  // per bar, one or more
  Random human_{1};
};

// From '#' to the end of the line; "F#5" is no comment.
string WithoutComment(const string& line) {
  for (size_t i = 0; i < line.size(); i++) {
    if (line[i] == '#' && (i == 0 || line[i - 1] == ' ' || line[i - 1] == '\t')) return line.substr(0, i);
  }
  return line;
}

}  // namespace

// Bends each beat so that its middle falls at 'swing', while whole beats stay where they are. With
// swing=.6 and tempo=96, beat 2.5 becomes 2.6 and so 1.625 s.
double Recipe::Beats(double beat) const {
  double whole = std::floor(beat), x = beat - whole, swing = clip.Get("swing", .5f);
  double bent = x < .5 ? x * 2 * swing : swing + (x - .5) * 2 * (1 - swing);
  return (whole + bent) * 60 / clip.Get("tempo", 96);
}

Recipe ReadRecipe(const std::string& file, const std::string& text) {
  string name = file.substr(file.find_last_of('/') + 1);
  Reader reader(name.substr(0, name.rfind('.')));
  std::istringstream in(text);
  int number = 0;
  try {
    for (string line; std::getline(in, line);) {
      number++;
      reader.Line(WithoutComment(line));
    }
    return reader.Finish();
  } catch (const Mistake& mistake) {
    // ReadNumber and Chord throw the same type, so their messages get file and line too. "no
    // notes" is found after the loop and carries the number of the last line.
    throw Mistake(file + ":" + std::to_string(number) + ": " + mistake.what());
  }
}

}  // namespace sounds
