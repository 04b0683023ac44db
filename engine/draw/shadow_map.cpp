/*
 * Draws the depth of things as the light sees them and derives blurred mean depths from it, all
 * within one box turned to the light. When Aim returns true, everything drawn earlier belongs to
 * another box and must be drawn again. For each patch Begin opens the depth map, the caller draws
 * its casters, and End makes the means from the finished depth; Tell then hands the results to a
 * program.
 */
#include "engine/draw/shadow_map.h"

#include <glm/geometric.hpp>

#include "engine/draw/solid_shaders.h"
#include "engine/draw/toy_light.h"

namespace engine {
namespace {

// Four times kMeanSides[0]: End steps by 1 / (4 * 256), which is one texel here, so each small
// spot averages its own 4 by 4 texels without gaps.
constexpr int kSide = 1024;
constexpr int kMeanSides[] = {256, 128, 128};  // of small spots, spread along one axis, along both
constexpr float kTallest = 5;                  // units above the ground in which depths are told apart
constexpr float kSoftness = 0.075f;            // units
constexpr float kReach = 0.14f;                // units from one sample of the mean to the next, of six to each side

GLuint MakeTexture(GLenum format, int side, int filter) {
  GLuint id = 0;
  glGenTextures(1, &id);
  glBindTexture(GL_TEXTURE_2D, id);
  glTexStorage2D(GL_TEXTURE_2D, 1, format, side, side);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return id;
}

GLuint MakeFrame(GLenum attachment, GLuint texture) {
  GLuint id = 0;
  glGenFramebuffers(1, &id);
  glBindFramebuffer(GL_FRAMEBUFFER, id);
  glFramebufferTexture2D(GL_FRAMEBUFFER, attachment, GL_TEXTURE_2D, texture, 0);
  return id;
}

// Works on the texture bound to the active unit. The sampler2DShadow in kShadowReading needs
// comparing on; kShrinkFragment reads plain depths and needs it off.
void Compare(bool on) {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, on ? GL_COMPARE_REF_TO_TEXTURE : GL_NONE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, on ? GL_LINEAR : GL_NEAREST);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, on ? GL_LINEAR : GL_NEAREST);
}

// The viewport stays whole, so a patch lands on the same texels as in a full drawing; the scissor
// alone confines drawing, and glClear too.
void Limit(const Patch& patch, int side) {
  glm::ivec4 pixels = patch.Pixels(glm::ivec2(side));
  glViewport(0, 0, side, side);
  glScissor(pixels.x, pixels.y, pixels.z, pixels.w);
}

}  // namespace

void ShadowMap::Make() {
  context_ = gl::Context();
  depth_ = MakeTexture(GL_DEPTH_COMPONENT16, kSide, GL_NEAREST);
  depth_frame_ = MakeFrame(GL_DEPTH_ATTACHMENT, depth_);
  for (int i = 0; i < 3; i++) {
    means_[i] = MakeTexture(GL_RGB10_A2, kMeanSides[i], GL_LINEAR);
    mean_frames_[i] = MakeFrame(GL_COLOR_ATTACHMENT0, means_[i]);
  }
}

bool ShadowMap::Aim(glm::vec3 low, glm::vec3 high, const glm::mat3& turn) {
  if (low == low_ && high == high_ && turn == turn_ && context_ == gl::Context()) return false;
  low_ = low, high_ = high, turn_ = turn;

  // The light's own axes, left-handed like the camera's: x right, y up, z away from the light.
  glm::vec3 z = -glm::normalize(turn * toy_light::ToKeyLight());
  glm::vec3 x = glm::normalize(glm::cross(turn * glm::vec3(0, 0, 1), z)), y = glm::cross(z, x);
  glm::mat3 axes = glm::transpose(glm::mat3(x, y, z));
  glm::vec3 from(1e9f), to(-1e9f);
  for (int corner = 0; corner < 8; corner++) {
    glm::vec3 p(corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z);
    from = glm::min(from, axes * p);
    to = glm::max(to, axes * p);
  }
  // z grows away from the light, so this makes room for casters above the box.
  from -= glm::vec3(0.2f, 0.2f, kTallest);
  to += glm::vec3(0.2f, 0.2f, 0.5f);
  extent_ = to - from;
  matrix_ = glm::mat4(axes);
  // Brings the middle of the box to 0. The loop below scales this column too, so it must be set
  // first: with x from -0.2 to 10.2, the shift is -5 and the factor 2 / 10.4, which takes 10.2 to
  // 1.
  matrix_[3] = glm::vec4(-(from + to) * 0.5f, 1);
  for (int column = 0; column < 4; column++) {
    for (int row = 0; row < 3; row++) matrix_[column][row] *= 2 / extent_[row];
  }
  return true;
}

void ShadowMap::Begin(const Patch& patch) {
  if (context_ != gl::Context()) Make();
  glBindFramebuffer(GL_FRAMEBUFFER, depth_frame_);
  glEnable(GL_SCISSOR_TEST);
  Limit(patch, kSide);
  // glClear leaves the depth alone while this mask is off, and SolidPass::Draw ends with it off.
  glDepthMask(GL_TRUE);
  glEnable(GL_DEPTH_TEST);
  glClear(GL_DEPTH_BUFFER_BIT);
}

void ShadowMap::End(const Patch& patch) {
  static gl::Program shrink("", kWholeVertex, kShrinkFragment), blur("", kWholeVertex, kBlurFragment);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  // The triangle of kWholeVertex runs counterclockwise while DrawCasters made GL_CW the front, so
  // culling would drop it.
  glDisable(GL_CULL_FACE);
  glBindVertexArray(0);
  glActiveTexture(GL_TEXTURE0);

  auto pass = [this](gl::Program& program, GLuint from, int to, glm::vec2 step, const Patch& part) {
    glBindFramebuffer(GL_FRAMEBUFFER, mean_frames_[to]);
    Limit(part, kMeanSides[to]);
    glBindTexture(GL_TEXTURE_2D, from);
    program.Use();
    program.Set("uDepth", 0);
    program.Set("uStep", step);
    glDrawArrays(GL_TRIANGLES, 0, 3);
  };
  glBindTexture(GL_TEXTURE_2D, depth_);
  Compare(false);
  const glm::vec2 step = kReach / glm::vec2(extent_), around = 6.0f * step + 1.5f / float{kMeanSides[2]};
  pass(shrink, depth_, 0, glm::vec2(1.0f / (4 * kMeanSides[0])), patch);
  // This pass spreads a change along x only. The next reads that wider strip and spreads it along
  // y, so its part grows both ways.
  pass(blur, means_[0], 1, {step.x, 0}, patch.Grown({around.x, 0}));
  pass(blur, means_[1], 2, {0, step.y}, patch.Grown(around));
  glDisable(GL_SCISSOR_TEST);
  glBindTexture(GL_TEXTURE_2D, depth_);
  Compare(true);
}

void ShadowMap::Tell(gl::Program& program, bool shadows) const {
  glm::mat4 to_shares(0.5f);
  // Maps -1 to 0 and 1 to 1; the last component must be 1 again, since the constructor put 0.5
  // there.
  to_shares[3] = glm::vec4(0.5f, 0.5f, 0.5f, 1);
  program.Set("uShadowSpace", to_shares * matrix_);
  program.Set("uSoftness", glm::vec4(kSoftness / extent_.x, kSoftness / extent_.y, extent_.z, shadows ? 1 : 0));
  int unit = 1;
  for (auto [name, texture] : {std::pair{"uShadow", depth_}, {"uNear", means_[0]}, {"uAround", means_[2]}}) {
    program.Set(name, unit);
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit++));
    glBindTexture(GL_TEXTURE_2D, texture);
  }
}

}  // namespace engine
