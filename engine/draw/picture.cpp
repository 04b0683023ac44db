#include "engine/draw/picture.h"

#include <algorithm>
#include <memory>

#include "engine/data/png_file.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/flat_pass.h"
#include "engine/draw/gpu_texture.h"
#include "engine/draw/solid_pass.h"
#include "engine/draw/world_lists.h"

namespace engine {
namespace {

constexpr int kSamples = 4;

// Colour, depth and stencil, all of them only drawn into.
struct Frame {
  GLuint id = 0, colour = 0, depth = 0;
  glm::ivec2 size{0};
  int context = 0;

  void Bind(glm::ivec2 wanted, int samples) {
    if (context != gl::Context()) {
      context = gl::Context();
      size = glm::ivec2(0);
      glGenFramebuffers(1, &id);
      glGenRenderbuffers(1, &colour);
      glGenRenderbuffers(1, &depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, id);
    if (size == wanted) return;
    size = wanted;
    glBindRenderbuffer(GL_RENDERBUFFER, colour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
  }
};

Frame screen, smooth;  // smooth: several samples a pixel, for the edges of solid things
// Flat things under the solid ones, and over them.
struct Flat {
  DrawList list;
  FlatPass pass;
  void Draw(glm::vec2 counted, glm::ivec2 size) { pass.Draw(list, counted, size); }
} under, over;
std::vector<device::Turn> turns;
std::vector<std::unique_ptr<SolidPass>> solid_passes;  // one for each camera: each keeps its shadows

std::vector<std::function<void(std::vector<device::Turn>&)>>& Offers() {
  static std::vector<std::function<void(std::vector<device::Turn>&)>> offers;
  return offers;
}

// Fills the lists in drawing order.
void ListFlatThings(uint32_t layers) {
  turns.clear();
  for (auto& offer : Offers()) offer(turns);
  std::erase_if(turns, [&](const device::Turn& turn) { return !(layers >> turn.object_layer & 1); });
  // By hand, as turns come nearly sorted, and a stable sort of the library would allocate.
  auto before = [](const device::Turn& a, const device::Turn& b) {
    return std::tie(a.stage, a.sorting_layer, a.sorting_order, a.effect) <
           std::tie(b.stage, b.sorting_layer, b.sorting_order, b.effect);
  };
  for (size_t i = 1; i < turns.size(); i++) {
    for (size_t k = i; k > 0 && before(turns[k], turns[k - 1]); k--) std::swap(turns[k], turns[k - 1]);
  }
  under.list.Clear();
  over.list.Clear();
  for (const device::Turn& turn : turns) {
    turn.thing->DrawFlat(turn.stage == device::Stage::kBack ? under.list : over.list);
  }
}

void Clear(glm::ivec2 size, glm::vec4 colour) {
  glViewport(0, 0, size.x, size.y);
  glDepthMask(GL_TRUE);
  glClearColor(colour.r, colour.g, colour.b, colour.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Copy(const Frame& from, GLuint to, glm::ivec2 size) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.id);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(0, 0, from.size.x, from.size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT,
                    from.size == size ? GL_NEAREST : GL_LINEAR);
}

SolidPass& PassOf(size_t camera) {
  while (solid_passes.size() <= camera) solid_passes.push_back(std::make_unique<SolidPass>());
  return *solid_passes[camera];
}

}  // namespace

namespace device {

void OnFlat(std::function<void(std::vector<Turn>&)> offer) { Offers().push_back(std::move(offer)); }

}  // namespace device

namespace picture {

void DrawScreen(glm::ivec2 size, bool fine) {
  static std::vector<std::pair<Camera*, SolidPass*>> seeing;
  seeing.clear();
  for (size_t i = 0; i < WorldLists::cameras.size(); i++) {
    Camera* camera = WorldLists::cameras[i];
    if (camera->Target()) {
      Take(*camera, *camera->Target());
    } else if (SolidPass& pass = PassOf(i); pass.Prepare(*camera, fine)) {
      seeing.emplace_back(camera, &pass);
    }
  }

  ListFlatThings(~0u);
  bool smoothly = fine && !seeing.empty();
  smoothly ? smooth.Bind(size, kSamples) : screen.Bind(size, 0);
  Clear(size, {0, 0, 0, 1});
  under.Draw(size, size);
  for (auto [camera, pass] : seeing) {
    pass->Draw(*camera);
    glClear(GL_DEPTH_BUFFER_BIT);
  }
  if (smoothly) {
    screen.Bind(size, 0);
    Copy(smooth, screen.id, size);
    glBindFramebuffer(GL_FRAMEBUFFER, screen.id);
  }
  over.Draw(size, size);
}

void ListScreen(bool fine) {
  for (size_t i = 0; i < WorldLists::cameras.size(); i++) PassOf(i).List(*WorldLists::cameras[i], fine);
  ListFlatThings(~0u);
}

void Show(glm::ivec2 window) { Copy(screen, 0, window); }

bool Save(const std::string& path) {
  Picture saved{screen.size.x, screen.size.y, {}};
  if (!gl::Context() || saved.width == 0) return false;
  size_t stride = 4 * static_cast<size_t>(saved.width);
  std::vector<uint8_t> rows(stride * static_cast<size_t>(saved.height));
  glBindFramebuffer(GL_FRAMEBUFFER, screen.id);
  glReadPixels(0, 0, saved.width, saved.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
  for (size_t i = 3; i < rows.size(); i += 4) rows[i] = 255;
  for (size_t y = rows.size(); y > 0; y -= stride) {
    saved.rgba.insert(saved.rgba.end(), &rows[y - stride], &rows[y - stride] + stride);
  }
  return WritePng(path, saved);
}

void Take(const Camera& camera, Texture& target) {
  if (!gl::Context()) return;
  auto& texture = static_cast<GpuTexture&>(target);
  static SolidPass once;
  auto known = std::find(WorldLists::cameras.begin(), WorldLists::cameras.end(), &camera);
  bool own = camera.Target().get() == &target && known != WorldLists::cameras.end();
  SolidPass& pass = own ? PassOf(static_cast<size_t>(known - WorldLists::cameras.begin())) : once;
  bool solid = pass.Prepare(camera, true);
  ListFlatThings(camera.LayerMask());
  texture.BindAsTarget(solid);
  glm::ivec2 size = texture.Size();
  Clear(size, {0, 0, 0, 0});
  under.Draw(device::ScreenSize(), size);
  if (solid) pass.Draw(camera);
  over.Draw(device::ScreenSize(), size);
}

}  // namespace picture
}  // namespace engine
