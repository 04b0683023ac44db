/*
 * Plays the motions of a figure and draws its parts on a tree of bones. Play and Queue choose an
 * entry, Update moves its time, and Show turns that time into one Pose for each bone. Build then
 * adds the poses to the resting bones and places the sprites. A pose is a difference from rest, so
 * a default Pose shows the figure as it was written. While glide_ runs down, Show blends with
 * left_, the pose at the moment of the change.
 */
#include "engine/motion/skeleton.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/figure.h"
#include "engine/data/paths.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/texture.h"

namespace engine {
namespace {

constexpr float kGlide = 0.1f;  // seconds from one motion into the next

std::shared_ptr<const Figure> Named(const std::string& name) {
  // Each name is read once and shared by all skeletons. A failure is kept as null too, so it is
  // complained about only once.
  static std::map<std::string, std::shared_ptr<const Figure>> figures;
  auto it = figures.find(name);
  if (it != figures.end()) return it->second;
  std::string text, error = "there is none";
  std::shared_ptr<const Figure> figure;
  if (paths::ReadFile(paths::Assets() + "/figures/" + name + ".txt", &text)) figure = Figure::Parse(text, &error);
  if (!figure) Complain("figure " + name + ": " + error);
  return figures[name] = figure;
}

// A place in the plane: turned and scaled axes.
struct Frame {
  glm::vec2 x{1, 0}, y{0, 1}, origin{0};
  glm::vec2 To(glm::vec2 p) const { return origin + x * p.x + y * p.y; }
  Frame Inner(glm::vec2 at, float degrees, glm::vec2 scale) const {
    float c = std::cos(glm::radians(degrees)), s = std::sin(glm::radians(degrees));
    // The new axes are given in terms of the outer ones: at 90 degrees, x becomes the old y and y
    // the old -x. The origin is placed with the outer axes, so scale and turn do not touch it.
    return {(x * c + y * s) * scale.x, (y * c - x * s) * scale.y, To(at)};
  }
};

// Needs at least one key, in order of time. Before the first and after the last, their values
// hold.
glm::vec2 ValueAt(const std::vector<Figure::Key>& keys, float time) {
  size_t next = 0;
  while (next < keys.size() && keys[next].time <= time) ++next;
  if (next == 0) return keys.front().value;
  if (next == keys.size()) return keys.back().value;
  const Figure::Key &from = keys[next - 1], &to = keys[next];
  // The ease belongs to the key that is being approached. The division is sound even when two keys
  // share a time, since to.time > time >= from.time here. With linear ease, 10 at 0 s and 20 at 1
  // s give 12.5 at 0.25 s.
  return from.value + (to.value - from.value) * Eased(to.ease, (time - from.time) / (to.time - from.time));
}

}  // namespace

bool Skeleton::Load(const std::string& name) {
  figure_ = Named(name);
  Reset();
  return figure_ != nullptr;
}

void Skeleton::Reset() {
  ClearTracks();
  time_scale_ = 1;
  glide_ = 0;
  // One pose for each bone, or none without a figure; Show and Build index it by bone.
  pose_.assign(figure_ ? figure_->bones.size() : 0, {});
  Touched();
}

void Skeleton::ClearTracks() {
  now_ = {-1, false};
  queue_.clear();
}

bool Skeleton::Has(const std::string& motion) const { return figure_ && figure_->FindMotion(motion) >= 0; }

void Skeleton::Begin(Entry entry) {
  now_ = entry;
  time_ = 0;
  // Must be taken before Show overwrites pose_.
  left_ = pose_;
}

void Skeleton::Play(const std::string& motion, bool loop) {
  // Even an unknown motion empties the queue; what plays goes on.
  queue_.clear();
  if (!Has(motion)) return;
  // Glides only out of a motion that still plays. After one that has ended, or from rest, the new
  // pose is there at once.
  glide_ = now_.motion >= 0 ? kGlide : 0;
  Begin({figure_->FindMotion(motion), loop});
  Show();
}

void Skeleton::Queue(const std::string& motion, bool loop) {
  if (now_.motion < 0) return Play(motion, loop);
  if (Has(motion)) queue_.push_back({figure_->FindMotion(motion), loop});
}

const std::string& Skeleton::Playing() const {
  static const std::string none;
  return now_.motion < 0 ? none : figure_->motions[now_.motion].name;
}

void Skeleton::Update() {
  auto seconds = static_cast<float>(TheClock().Delta()) * time_scale_;
  if (now_.motion < 0 || seconds <= 0) return;
  time_ += seconds;
  glide_ = std::max(0.0f, glide_ - seconds);
  float length = figure_->motions[now_.motion].length;
  if (time_ >= length) {
    // The time past the end goes to the next round or motion, so long frames do not slow the
    // rhythm: at length 0.5, a time of 0.52 goes on at 0.02.
    float beyond = length > 0 ? std::fmod(time_, length) : 0;
    // Asked before the loop flag, so a waiting motion ends a loop at the end of its round.
    if (!queue_.empty()) {
      Entry next = queue_.front();
      queue_.erase(queue_.begin());
      glide_ = kGlide;
      Begin(next);
      time_ = beyond;
    } else if (now_.loop) {
      time_ = beyond;
    }
  }
  Show();
  // Only after Show, which still needs the motion to put the last pose in place.
  if (!now_.loop && queue_.empty() && time_ >= length) now_ = {-1, false};  // it stays in its last pose
}

void Skeleton::Show() {
  // Starts from rest, so whatever this motion has no track for returns there instead of keeping
  // the last motion's value.
  pose_.assign(figure_->bones.size(), {});
  for (const Figure::Track& track : figure_->motions[now_.motion].tracks) {
    Pose& pose = pose_[track.bone];
    glm::vec2 value = ValueAt(track.keys, time_);
    switch (track.channel) {
      case Figure::Channel::kAt:
        pose.at = value;
        break;
      case Figure::Channel::kScale:
        pose.scale = value;
        break;
      case Figure::Channel::kAngle:
        pose.angle = value.x;
        break;
      case Figure::Channel::kAlpha:
        pose.alpha = value.x;
        break;
    }
  }
  // 1 at the start of a glide, all old pose; with 0.05 s left it is half of each.
  float old = glide_ / kGlide;
  for (size_t i = 0; i < pose_.size() && old > 0; ++i) {
    pose_[i] = {glm::mix(pose_[i].at, left_[i].at, old), glm::mix(pose_[i].scale, left_[i].scale, old),
                glm::mix(pose_[i].angle, left_[i].angle, old), glm::mix(pose_[i].alpha, left_[i].alpha, old)};
  }
  Touched();
}

void Skeleton::Build(DrawList& list) {
  if (!figure_) return;
  // Shared by all skeletons and refilled on each call, so nothing in them outlives one Build.
  static std::vector<Frame> frames;  // kept, so that a figure that moves allocates nothing
  static std::vector<float> alphas;
  frames.clear(), alphas.clear();
  for (size_t i = 0; i < figure_->bones.size(); ++i) {
    const Figure::Bone& bone = figure_->bones[i];
    const Pose& pose = pose_[i];
    // A parent has to stand before its children in the list, or its frame is not there yet.
    Frame outer = bone.parent < 0 ? Frame{} : frames[bone.parent];
    frames.push_back(outer.Inner(bone.at + pose.at, bone.angle + pose.angle, bone.scale * pose.scale));
    // Alpha multiplies down the tree: a bone of 0.5 under one of 0.5 shows its parts at 0.25.
    alphas.push_back(pose.alpha * (bone.parent < 0 ? Alpha() : alphas[bone.parent]));
  }
  for (const Figure::Part& part : figure_->parts) {
    if (alphas[part.bone] <= 0) continue;
    const Sprite& sprite = *Sprite::Named(part.sprite);
    Frame frame = frames[part.bone].Inner(part.at, part.angle, glm::vec2(1));
    // A size of zero means the sprite's own.
    glm::vec2 half = (part.size == glm::vec2(0) ? sprite.size : part.size) * 0.5f;
    const glm::vec4& uv = sprite.uv;
    uint32_t color = PackColor({glm::vec3(Color()), alphas[part.bone]});
    list.Begin(sprite.texture, FlatShader::kSprite, kNoClip);
    list.Quad({{frame.To({-half.x, -half.y}), {uv.x, uv.y}, color},
               {frame.To({-half.x, half.y}), {uv.x, uv.w}, color},
               {frame.To({half.x, half.y}), {uv.z, uv.w}, color},
               {frame.To({half.x, -half.y}), {uv.z, uv.y}, color}});
  }
}

}  // namespace engine
