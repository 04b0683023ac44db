/*
 * Turns a recipe's notes into one stereo clip and fits its length and loudness. Mix plays the
 * notes in batches on several threads and adds them one by one on a desk, which holds the direct
 * sound and what goes to the room. A last pass, sample by sample in order, adds the room's answer
 * and the tone controls. Trim and Master then change a clip in place. A note's index in the recipe
 * seeds its random numbers, so a part played alone has the same notes as in the full mix.
 */
#include "assetkit/sounds/mix.h"

#include "assetkit/parallel.h"
#include "assetkit/sounds/measure.h"
#include "assetkit/sounds/room.h"

namespace sounds {
namespace {

// Each note has its own random numbers, so it does not matter who plays it when.
Samples Play(const Recipe& recipe, size_t number) {
  const Event& event = recipe.events[number];
  Random random(static_cast<uint64_t>(recipe.clip.Get("seed", 1)) << 32 | number);
  Note note{event.hz, std::clamp(event.vel, .02f, 1.2f), event.len, event.options, random};
  Samples samples = event.instrument->play(note);
  float gain = Gain(event.instrument->trim + event.options.Get("gain", 0));
  for (float& x : samples) x *= gain;
  return samples;
}

// The notes from..to, on all cores when they are many.
std::vector<Samples> PlayAll(const Recipe& recipe, size_t from, size_t to, int part) {
  constexpr size_t kShare = 32;  // notes that are worth a thread
  std::vector<Samples> notes(to - from);
  // 70 notes make three shares of 32, 32 and 6. Each share writes to its own elements alone, so no
  // lock is needed. Notes of another part stay empty, and the desk skips them.
  OnAllCores((notes.size() + kShare - 1) / kShare, [&](size_t share) {
    for (size_t i = share * kShare; i < std::min(notes.size(), (share + 1) * kShare); i++) {
      if (part == kAllParts || recipe.events[from + i].part == part) notes[i] = Play(recipe, from + i);
    }
  });
  return notes;
}

// The direct sound of all notes, and what each sends into the room.
class Desk {
 public:
  Stereo direct, sent;

  explicit Desk(const Recipe& recipe)
      : recipe_(recipe),
        loop_(recipe.Loops()),
        tail_(Count(recipe.clip.Get("size", .5f))),
        longest_(Count(recipe.clip.Get("length", 12))) {
    if (loop_) Resize(static_cast<size_t>(std::lround(recipe.LoopSeconds() * double(kRate))));
  }

  void Add(const Event& event, const Samples& note) {
    if (note.empty()) return;
    size_t at = static_cast<size_t>(std::lround(event.at * double(kRate)));
    // An effect grows to hold each note and the room's tail, but not beyond 'length' seconds; the
    // rest of a note is dropped there. A loop keeps its size, and notes run round its end.
    if (!loop_) Resize(std::max(direct.Size(), std::min(longest_, at + note.size() + tail_)));
    float room = event.options.Get("room", recipe_.clip.Get("room", .2f));
    float pan = event.options.Get("pan", 0), travel = event.options.Get("pan2", pan) - pan;
    for (size_t i = 0, to = at; i < note.size(); i++, to++) {
      if (to >= direct.Size()) {
        if (!loop_) break;
        to %= direct.Size();
      }
      // Due at the first sample too, which replaces the gains that the note before has left.
      if (i % kPanStep == 0) Turn(pan + travel * float(i) / float(note.size()));
      float left = note[i] * left_, right = note[i] * right_;
      direct.left[to] += left;
      direct.right[to] += right;
      sent.left[to] += left * room;
      sent.right[to] += right * room;
    }
  }

 private:
  static constexpr size_t kPanStep = 32;

  void Resize(size_t size) {
    for (Samples* samples : {&direct.left, &direct.right, &sent.left, &sent.right}) samples->resize(size);
  }
  void Turn(float pan) {
    // Equal power: the squares of both gains add up to 1. pan=-1 gives 1 and 0, pan=0 gives .71 on
    // each side.
    left_ = std::cos(kTurn / 8 * (1 + pan));
    right_ = std::sin(kTurn / 8 * (1 + pan));
  }

  const Recipe& recipe_;
  bool loop_;
  size_t tail_, longest_;
  float left_ = 0, right_ = 0;
};

// Tone controls of the whole clip, for one ear.
class Tone {
 public:
  explicit Tone(const Options& clip)
      : lowest_(clip.Get("hp", 70)), tame_(1 - Gain(-clip.Get("tame", 0))), air_(Gain(clip.Get("air", 0)) - 1) {}

  float Step(float x) {
    cut_.Step(x, lowest_, .7f);
    dip_.Step(cut_.high, 3200, .8f);
    float y = cut_.high - tame_ * dip_.band / .8f;  // less around 3.2 kHz, where ears tire
    dull_ += .22f * (y - dull_);
    return y + air_ * (y - dull_);  // more above 1.9 kHz
  }

 private:
  float lowest_, tame_, air_, dull_ = 0;
  Filter cut_, dip_;
};

// Gentle saturation that never passes -2 dB.
float Knee(float x) { return x / std::pow(1 + std::pow(std::abs(x / .80f), 5.f), .2f); }

}  // namespace

Stereo Mix(const Recipe& recipe, int part) {
  constexpr size_t kBatch = 256;  // notes in memory at once
  Desk desk(recipe);
  for (size_t from = 0; from < recipe.events.size(); from += kBatch) {
    size_t to = std::min(recipe.events.size(), from + kBatch);
    std::vector<Samples> notes = PlayAll(recipe, from, to, part);
    // In the recipe's order and on one thread, because a sum of floats depends on its order.
    for (size_t i = from; i < to; i++) desk.Add(recipe.events[i], notes[i - from]);
  }

  Stereo& out = desk.direct;
  Room room(recipe.clip.Get("size", .5f));
  Tone left(recipe.clip), right(recipe.clip);
  auto step = [&](size_t i) {
    auto back = room.Step({desk.sent.left[i], desk.sent.right[i]});
    return std::array{left.Step(out.left[i] + back[0]), right.Step(out.right[i] + back[1])};
  };
  if (recipe.Loops()) {  // its last seconds, unheard: the room is full when the loop begins
    // This must run before the first sample is overwritten, as it reads the direct sound that the
    // real pass needs again. A loop shorter than 5 s runs through once in full.
    size_t before = std::min(out.Size(), Count(5));
    for (size_t i = out.Size() - before; i < out.Size(); i++) step(i);
  }
  for (size_t i = 0; i < out.Size(); i++) {
    auto [l, r] = step(i);
    out.left[i] = l;
    out.right[i] = r;
  }
  return std::move(out);
}

void Trim(Stereo& sound, const Recipe& recipe) {
  auto loudest = [&](size_t i) { return std::max(std::abs(sound.left[i]), std::abs(sound.right[i])); };
  float top = 0;
  for (size_t i = 0; i < sound.Size(); i++) top = std::max(top, loudest(i));
  // The end moves forward while both channels lie about 56 dB below the top. A silent clip keeps
  // its length, since nothing in it is less than 0.
  size_t n = sound.Size();
  while (n > Count(.05f) && loudest(n - 1) < top * .0016f) n--;
  // At most a third of the clip, so that a short effect keeps its body. Both fades start with a
  // factor of 0 at their end of the clip.
  size_t in = Count(.0005f), out = std::min(n / 3, Count(recipe.clip.Get("fade", .12f)));
  for (Samples* samples : {&sound.left, &sound.right}) {
    samples->resize(n);
    for (size_t i = 0; i < in; i++) (*samples)[i] *= float(i) / float(in);
    for (size_t i = 0; i < out; i++) (*samples)[n - 1 - i] *= .5f - .5f * std::cos(kTurn / 2 * float(i) / float(out));
  }
}

float Master(Stereo& sound, const Recipe& recipe) {
  // Each round starts from this copy, else knee would be laid upon knee. A clip at -22 LUFS that
  // should reach -16 gets 6 dB; if the knee leaves it at -16.4, the next round tries 6.4. After
  // five rounds it stays as near as it got.
  const Stereo raw = sound;
  float gain = Gain(recipe.Loudness() - Loudness(raw, recipe.Loops()));
  for (int round = 0; round < 5; round++) {  // the knee takes a little away each time
    for (size_t i = 0; i < raw.Size(); i++) {
      sound.left[i] = Knee(raw.left[i] * gain);
      sound.right[i] = Knee(raw.right[i] * gain);
    }
    float off = recipe.Loudness() - Loudness(sound, recipe.Loops());
    if (std::abs(off) < .05f) break;
    gain *= Gain(off);
  }
  return gain;
}

}  // namespace sounds
