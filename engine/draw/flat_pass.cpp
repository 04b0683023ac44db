/*
 * Draws a DrawList with OpenGL: all vertices and indices go up in one piece, then each command
 * draws its share of the indices within its clip. The shaders give colours multiplied by alpha,
 * which the single blend function relies on for covering and adding alike. Program and texture are
 * switched only where they differ from the command drawn before.
 */
#include "engine/draw/flat_pass.h"

#include <cmath>
#include <glm/common.hpp>

#include "engine/data/clock.h"
#include "engine/draw/gpu_texture.h"

namespace engine {
namespace {

// Colours arrive not premultiplied and are multiplied here. Positions from 0 to uScreen become -1
// to 1.
constexpr char kVertex[] = R"(
layout(location = 0) in vec2 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColour;
layout(location = 3) in vec4 aColour2;
layout(location = 4) in vec2 aExtra;
uniform vec2 uScreen;
out vec2 vUv;
out vec4 vColour;
out vec4 vColour2;
out vec2 vExtra;
void main() {
  vUv = aUv;
  vColour = vec4(aColour.rgb * aColour.a, aColour.a);
  vColour2 = vec4(aColour2.rgb * aColour2.a, aColour2.a);
  vExtra = aExtra;
  gl_Position = vec4(aPosition / uScreen * 2.0 - 1.0, 0.0, 1.0);
}
)";

constexpr char kFragmentStart[] = R"(
uniform sampler2D uTexture;
uniform vec4 uParameters;
uniform float uTime;
in vec2 vUv;
in vec4 vColour;
in vec4 vColour2;
in vec2 vExtra;
out vec4 oColour;
)";

constexpr char kSprite[] = "void main() { oColour = texture(uTexture, vUv) * vColour; }";
// With this blending, alpha decides how much of the ground is taken away: extra.x = 0 only adds
// light, 1 covers like a sprite.
constexpr char kAdd[] = R"(
void main() {
  oColour = texture(uTexture, vUv) * vColour;
  oColour.a *= vExtra.x;
}
)";
// The outline shows only where the fill leaves room: red 0.25 and green 1 give a quarter fill and
// three quarters outline.
constexpr char kGlyph[] = R"(
void main() {
  vec2 cover = texture(uTexture, vUv).rg;
  oColour = vColour * cover.r + vColour2 * (cover.g * (1.0 - cover.r));
}
)";
// Gold, lighter towards the top; a bright band crosses the written part from time to time.
constexpr char kGold[] = R"(
void main() {
  vec2 cover = texture(uTexture, vUv).rg;
  float width = max(uParameters.y, 0.01);
  float middle = mix(-width, uParameters.x + width, min(fract(uTime / 2.6) * 2.0, 1.0));
  float shine = smoothstep(1.0, 0.0, abs(vExtra.x + vExtra.y * 0.12 - middle) / (width * 0.5));
  vec3 gold = mix(vec3(1.0, 0.6, 0.06), vec3(1.0, 0.95, 0.42), smoothstep(0.25, 0.75, vExtra.y));
  vec4 fill = vec4(mix(gold, vec3(1.0, 1.0, 0.94), shine * 0.85), 1.0) * vColour.a;
  oColour = fill * cover.r + vColour2 * (cover.g * (1.0 - cover.r));
}
)";

}  // namespace

void FlatPass::Upload(const DrawList& list) {
  // Objects belong to their context, so a new one needs them made again; the old names mean
  // nothing in it.
  if (context_ != gl::Context()) {
    context_ = gl::Context();
    glGenVertexArrays(1, &array_);
    glBindVertexArray(array_);
    glGenBuffers(1, &vertices_);
    // Must be bound before the attribute pointers are set, as each pointer remembers the buffer
    // bound at that moment.
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glGenBuffers(1, &indices_);
    constexpr int size = sizeof(FlatVertex);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(FlatVertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(FlatVertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, gl::Offset(offsetof(FlatVertex, color)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, gl::Offset(offsetof(FlatVertex, color2)));
    glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(FlatVertex, extra)));
    for (GLuint i = 0; i < 5; i++) glEnableVertexAttribArray(i);
  }
  // Comes before the index buffer, whose binding is stored in the vertex array.
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertices.size() * sizeof(FlatVertex)),
               list.vertices.data(), GL_STREAM_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.indices.size() * sizeof(uint32_t)),
               list.indices.data(), GL_STREAM_DRAW);
}

void FlatPass::Draw(const DrawList& list, glm::vec2 screen, glm::ivec2 size) {
  // In the order of FlatShader, whose value is the index.
  static gl::Program programs[] = {{"", kVertex, std::string(kFragmentStart) + kSprite},
                                   {"", kVertex, std::string(kFragmentStart) + kGlyph},
                                   {"", kVertex, std::string(kFragmentStart) + kGold},
                                   {"", kVertex, std::string(kFragmentStart) + kAdd}};
  if (list.indices.empty()) return;
  Upload(list);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glEnable(GL_SCISSOR_TEST);

  glm::vec2 scale = glm::vec2(size) / screen, end(size);
  const FlatCommand* last = nullptr;
  for (const FlatCommand& command : list.commands) {
    // Clips are in screen pixels and scaled to the target. Clamping turns the huge numbers of
    // kNoClip into the whole target before they become integers.
    glm::vec2 low = glm::clamp(glm::vec2(command.clip) * scale, glm::vec2(0), end);
    glm::vec2 high = glm::clamp(glm::vec2(command.clip.z, command.clip.w) * scale, glm::vec2(0), end);
    // Edges are rounded, not the width, so clips that share an edge meet without a gap: 10.4 to
    // 20.6 becomes 10 to 21, 11 wide.
    glm::ivec2 corner(glm::round(low)), clip = glm::ivec2(glm::round(high)) - corner;
    // A skipped command does not become the last one, since it has set neither program nor
    // texture.
    if (command.count == 0 || clip.x <= 0 || clip.y <= 0) continue;

    gl::Program& program = programs[static_cast<size_t>(command.shader)];
    if (!last || last->shader != command.shader) {
      program.Use();
      program.Set("uScreen", screen);
      program.Set("uTexture", 0);
      // Keeps the number small enough for a float. 2600 is 1000 rounds of the shine's 2.6, so the
      // wrap falls between two rounds and nothing jumps.
      program.Set("uTime", static_cast<float>(std::fmod(TheClock().RealNow(), 2600.0)));
    }
    if (command.shader == FlatShader::kGold) program.Set("uParameters", command.parameters);
    if (!last || last->texture != command.texture) GpuTexture::BindOrWhite(command.texture, 0);
    glScissor(corner.x, corner.y, clip.x, clip.y);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.count), GL_UNSIGNED_INT,
                   gl::Offset(command.first * sizeof(uint32_t)));
    last = &command;
  }
  // Left on, it would also cut later clears and drawing to the last clip.
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
