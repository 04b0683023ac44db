/*
 * Reads the text of a figure line by line into bones, sprites and motions, and stops at the first
 * mistake. Parse picks a reader by a line's first word; a word that is no keyword is taken as a
 * bone whose track belongs to the latest motion. The readers share the figure under construction,
 * so a line can refer only to what stands above it. A mistake is thrown as Wrong and becomes null
 * with a message.
 */
#include "engine/data/figure.h"

#include <algorithm>
#include <sstream>
#include <utility>

#include "engine/data/words.h"

namespace engine {
namespace {

constexpr std::pair<const char*, Ease> kEases[] = {
    {"linear", Ease::kLinear},    {"in-sine", Ease::kInSine},       {"out-sine", Ease::kOutSine},
    {"smooth", Ease::kInOutSine}, {"in-quad", Ease::kInQuad},       {"out-quad", Ease::kOutQuad},
    {"in-cubic", Ease::kInCubic}, {"out-cubic", Ease::kOutCubic},   {"in-back", Ease::kInBack},
    {"out-back", Ease::kOutBack}, {"out-bounce", Ease::kOutBounce},
};
constexpr std::pair<const char*, Figure::Channel> kChannels[] = {{"at", Figure::Channel::kAt},
                                                                 {"angle", Figure::Channel::kAngle},
                                                                 {"scale", Figure::Channel::kScale},
                                                                 {"alpha", Figure::Channel::kAlpha}};

template <class Table, class T>
bool Named(const Table& table, const std::string& name, T* found) {
  for (const auto& [known, value] : table) {
    if (name != known) continue;
    *found = value;
    return true;
  }
  return false;
}

// Thrown without a line number, which Parse adds when it catches it.
struct Wrong {
  std::string why;
};

float Number(std::istringstream& line) {
  std::string word;
  line >> word;
  std::optional<float> value = ReadNumber<float>(word);
  if (!value) throw Wrong{"a number is missing, there is \"" + word + "\""};
  return *value;
}

glm::vec2 Pair(std::istringstream& line) {
  float x = Number(line);
  return {x, Number(line)};
}

int Bone(const Figure& figure, const std::string& name) {
  int bone = figure.FindBone(name);
  if (bone < 0) throw Wrong{"no bone is called \"" + name + "\""};
  return bone;
}

void ReadBone(std::istringstream& line, Figure& figure) {
  Figure::Bone bone;
  line >> bone.name;
  for (std::string word; line >> word;) {
    if (word == "on") {
      line >> word;
      bone.parent = Bone(figure, word);
    } else if (word == "at") {
      bone.at = Pair(line);
    } else if (word == "scale") {
      bone.scale = Pair(line);
    } else if (word == "angle") {
      bone.angle = Number(line);
    } else {
      throw Wrong{"a bone has no \"" + word + "\""};
    }
  }
  // Added only now, so "on" could find earlier bones but not this one, and a parent's index is
  // below its child's.
  figure.bones.push_back(bone);
}

void ReadSprite(std::istringstream& line, Figure& figure) {
  Figure::Part part;
  line >> part.sprite;
  for (std::string word; line >> word;) {
    if (word == "on") {
      line >> word;
      part.bone = Bone(figure, word);
    } else if (word == "at") {
      part.at = Pair(line);
    } else if (word == "size") {
      part.size = Pair(line);
    } else if (word == "angle") {
      part.angle = Number(line);
    } else {
      throw Wrong{"a sprite has no \"" + word + "\""};
    }
  }
  // A sprite without "on" keeps bone 0, which must exist.
  if (figure.bones.empty()) throw Wrong{"a sprite needs a bone before it"};
  figure.parts.push_back(part);
}

// BONE CHANNEL TIME VALUE [EASE], TIME VALUE [EASE], …
void ReadTrack(const std::string& bone, std::istringstream& line, Figure& figure) {
  // Tracks go into the last motion, so there must be one.
  if (figure.motions.empty()) throw Wrong{"\"" + bone + "\" is neither bone, sprite nor motion"};
  Figure::Track track{Bone(figure, bone), Figure::Channel::kAt, {}};
  std::string word, rest;
  line >> word;
  if (!Named(kChannels, word, &track.channel)) throw Wrong{"\"" + word + "\" is none of at, angle, scale, alpha"};
  // These two channels take two numbers; angle and alpha take one, kept in x with y at 0.
  bool pair = track.channel == Figure::Channel::kAt || track.channel == Figure::Channel::kScale;
  // Each comma ends a key: "arm angle 0 0, 0.5 90 out-quad" gives 0 at time 0 with the default
  // kInOutSine, and 90 at 0.5 with kOutQuad.
  while (std::getline(line, rest, ',')) {
    std::istringstream key(rest);
    float time = Number(key);
    glm::vec2 value = pair ? Pair(key) : glm::vec2(Number(key), 0);
    Ease ease = Ease::kInOutSine;
    if (key >> word && !Named(kEases, word, &ease)) throw Wrong{"no ease is called \"" + word + "\""};
    // Equal times pass; only a step back is refused.
    if (!track.keys.empty() && time < track.keys.back().time) throw Wrong{"times must grow"};
    track.keys.push_back({time, value, ease});
  }
  if (track.keys.empty()) throw Wrong{"a track needs values"};
  Figure::Motion& motion = figure.motions.back();
  // The motion lasts as long as its latest track: ends at 0.5 and 1.2 make it 1.2.
  motion.length = std::max(motion.length, track.keys.back().time);
  motion.tracks.push_back(track);
}

}  // namespace

// Takes the first match, so a second bone of the same name cannot be reached by name.
int Figure::FindBone(const std::string& name) const {
  auto it = std::find_if(bones.begin(), bones.end(), [&](const Bone& b) { return b.name == name; });
  return it == bones.end() ? -1 : static_cast<int>(it - bones.begin());
}

int Figure::FindMotion(const std::string& name) const {
  auto it = std::find_if(motions.begin(), motions.end(), [&](const Motion& m) { return m.name == name; });
  return it == motions.end() ? -1 : static_cast<int>(it - motions.begin());
}

std::shared_ptr<const Figure> Figure::Parse(const std::string& text, std::string* error) {
  auto figure = std::make_shared<Figure>();
  std::istringstream lines(text);
  int number = 0;
  try {
    for (std::string whole; std::getline(lines, whole);) {
      // Counts blank and comment lines too, so the number fits the text as an editor shows it.
      ++number;
      // Without a "#", find returns npos and substr keeps the whole line.
      std::istringstream line(whole.substr(0, whole.find('#')));
      std::string word;
      if (!(line >> word)) continue;
      if (word == "bone") {
        ReadBone(line, *figure);
      } else if (word == "sprite") {
        ReadSprite(line, *figure);
      } else if (word == "motion") {
        figure->motions.emplace_back();
        line >> figure->motions.back().name;
      } else {
        // The keywords are tested first, so a bone called "motion" could have no track.
        ReadTrack(word, line, *figure);
      }
    }
  } catch (const Wrong& wrong) {
    *error = "line " + std::to_string(number) + ": " + wrong.why;
    return nullptr;
  }
  return figure;
}

}  // namespace engine
