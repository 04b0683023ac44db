/*
 * Puts a frame together: flat things of the back stage, then solid things, then the remaining flat
 * ones. DrawScreen prepares a SolidPass for each camera without a target, sorts the flat things
 * into two lists and lets the board bring its kept picture up to date. The result lands in the
 * screen frame, which Show copies to the window and Save writes as a PNG. A camera with a target
 * goes through Take into its texture instead. Take and DrawScreen share the two lists, so each
 * fills them before drawing.
 */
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

// Colour and, where solid things are drawn, depth and stencil; all of them only drawn into.
struct Frame {
  bool solid = true;
  GLuint id = 0, colour = 0, depth = 0;
  glm::ivec2 size{0};
  int context = 0;

  // True when nothing of it can be kept.
  bool Bind(glm::ivec2 wanted, int samples) {
    // The old names mean nothing in a new context. Setting the size to zero forces new storage
    // below.
    if (context != gl::Context()) {
      context = gl::Context();
      size = glm::ivec2(0);
      glGenFramebuffers(1, &id);
      glGenRenderbuffers(1, &colour);
      glGenRenderbuffers(1, &depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, id);
    // With the same size, storage and contents stay. The number of samples is not compared, so a
    // frame must be bound with the same one each time.
    if (size == wanted) return false;
    size = wanted;
    glBindRenderbuffer(GL_RENDERBUFFER, colour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
    if (!solid) return true;
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    return true;
  }
};

// The finished picture. It needs no depth, as solid things reach it by copying.
Frame screen{.solid = false};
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
  // Bit n of the mask stands for layer n: a mask of 32 lets layer 5 through, and ~0u lets all
  // through.
  std::erase_if(turns, [&](const device::Turn& turn) { return !(layers >> turn.object_layer & 1); });
  // By hand, as turns come nearly sorted, and a stable sort of the library would allocate.
  auto before = [](const device::Turn& a, const device::Turn& b) {
    return std::tie(a.stage, a.sorting_layer, a.sorting_order, a.effect) <
           std::tie(b.stage, b.sorting_layer, b.sorting_order, b.effect);
  };
  for (size_t i = 1; i < turns.size(); i++) {
    // Only a turn that is strictly smaller moves forward, so equal ones stay in the order in which
    // they were offered.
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
  // Clearing depth obeys the depth mask, which earlier drawing may have switched off. A scissor
  // limits the clear too, and DrawPart makes use of that; the viewport does not.
  glDepthMask(GL_TRUE);
  glClearColor(colour.r, colour.g, colour.b, colour.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Copy(const Frame& from, const Frame& to, glm::ivec4 part, glm::ivec2 corner) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.id);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.id);
  glBlitFramebuffer(part.x, part.y, part.x + part.z, part.y + part.w, corner.x, corner.y, corner.x + part.z,
                    corner.y + part.w, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void CopyToWindow(const Frame& from, glm::ivec2 size) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.id);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  // Equal sizes are copied pixel by pixel; otherwise the picture is stretched smoothly over the
  // window.
  glBlitFramebuffer(0, 0, from.size.x, from.size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT,
                    from.size == size ? GL_NEAREST : GL_LINEAR);
}

// The camera's place in WorldLists::cameras chooses the pass. Passes are held by pointer, so
// references to them stay good when the vector grows.
SolidPass& PassOf(size_t camera) {
  while (solid_passes.size() <= camera) solid_passes.push_back(std::make_unique<SolidPass>());
  return *solid_passes[camera];
}

using Views = std::vector<std::pair<Camera*, SolidPass*>>;

// The solid things on the screen. Their picture is kept, and only what changed is drawn again. On a processor a large
// change is drawn coarsely first; details and smooth edges follow, strip by strip, as soon as there is time.
class Board {
 public:
  void Draw(const Views& views, glm::ivec2 size, bool fine) {
    const bool bare = under.list.indices.empty();
    // Bind stands first so that it runs whatever the other conditions say. Everything is drawn
    // again when the storage is new, the cameras or the fineness changed, or flat things lie
    // underneath now or did so last time: those are baked into the kept picture.
    const bool whole = kept_.Bind(size, 0) || views != views_ || !bare || !bare_ || fine != fine_;
    views_ = views, size_ = size, bare_ = bare, fine_ = fine;
    changed_.Clear();
    if (whole) changed_.AddAll();
    for (auto [camera, pass] : views) {
      for (const Patch& patch : pass->Changed().List()) changed_.Add(patch);
      pass->Drawn();
    }
    // What is left of the share that may be drawn finely in this frame: a change of 0.1 leaves
    // 0.25, one of 0.5 leaves -0.15 and is drawn coarsely.
    const float time = kQuick - changed_.Share();
    for (const Patch& patch : changed_.List()) {
      if (fine) {
        DrawFinely(patch);
      } else if (time >= 0 && bare) {
        DrawInStrips(patch);
      } else {
        kept_.Bind(size, 0);
        DrawPart(patch, glm::ivec2(patch.Pixels(size)), true);
        rough_.Add(patch);
      }
    }
    // Nothing rough remains after fine drawing, and over flat things the next frame draws
    // everything anew, so refining would be wasted.
    if (fine || !bare) rough_.Clear();
    // Refining waits until more than about 0.117 of the screen is left over. After a change of 0.1
    // a strip of up to 0.25 follows; after one of 0.3 the rest is too small.
    if (time > kQuick / 3 && !rough_.Empty()) DrawInStrips(rough_.TakeOff(time));
    Copy(kept_, screen, {0, 0, size}, {0, 0});
  }

 private:
  static constexpr float kQuick = 0.35f;  // so much of the screen is drawn finely at once

  void DrawFinely(const Patch& patch) {
    smooth_.Bind(size_, kSamples);
    const glm::ivec4 part = patch.Pixels(size_);
    DrawPart(patch, glm::ivec2(part), false);
    Copy(smooth_, kept_, part, glm::ivec2(part));
  }

  // Several samples a pixel take much memory: they have room for a part of the screen only, and become pixels there.
  void DrawInStrips(const Patch& patch) {
    const glm::ivec4 part = patch.Pixels(size_);
    const int most = static_cast<int>(kQuick * static_cast<float>(size_.y));
    // At a height of 1000 a strip has at most 350 rows, so a part of 800 rows takes strips of 350,
    // 350 and 100.
    for (int done = 0; done < part.w; done += most) {
      const glm::ivec4 strip(part.x, part.y + done, part.z, std::min(most, part.w - done));
      smooth_.Bind({size_.x, most}, kSamples);
      DrawPart(Patch::Of(strip, size_), {0, 0}, false);
      // OpenGL ES 3.0 turns several samples into pixels only between equal rectangles, so the
      // strip cannot go straight to its place. It passes through the corner of the screen frame,
      // which Draw overwrites at its end.
      Copy(smooth_, screen, {0, 0, strip.z, strip.w}, {0, 0});
      Copy(screen, kept_, {0, 0, strip.z, strip.w}, glm::ivec2(strip));
    }
  }

  // Into the frame that is bound, with its lower left corner there.
  void DrawPart(const Patch& patch, glm::ivec2 corner, bool coarsely) {
    const glm::ivec4 part = patch.Pixels(size_);
    auto limit = [&] {
      glEnable(GL_SCISSOR_TEST);
      glScissor(corner.x, corner.y, part.z, part.w);
    };
    limit();
    Clear(size_, {0, 0, 0, 1});
    under.Draw(size_, size_);
    // Set again, so that the solid things stay within the part whatever the flat pass left behind.
    limit();
    // Moves the whole picture so that the part begins at the corner: with the part at x = 300 and
    // the corner at 0, the viewport starts at -300.
    glViewport(corner.x - part.x, corner.y - part.y, size_.x, size_.y);
    for (auto [camera, pass] : views_) {
      glDepthMask(GL_TRUE);
      // Each camera begins with empty depth, so what a later one draws lies over the earlier ones.
      glClear(GL_DEPTH_BUFFER_BIT);
      pass->Draw(*camera, patch, coarsely);
    }
    // A scissor left on would also cut the copies that follow.
    glDisable(GL_SCISSOR_TEST);
  }

  Frame kept_, smooth_;  // smooth: several samples a pixel
  Views views_;
  glm::ivec2 size_{0};
  bool bare_ = true, fine_ = true;
  Patches changed_, rough_;
} board;

}  // namespace

namespace device {

void OnFlat(std::function<void(std::vector<Turn>&)> offer) { Offers().push_back(std::move(offer)); }

}  // namespace device

namespace picture {

void DrawScreen(glm::ivec2 size, bool fine) {
  GpuTexture::FrameDrawn();
  static Views seeing;
  seeing.clear();
  for (size_t i = 0; i < WorldLists::cameras.size(); i++) {
    Camera* camera = WorldLists::cameras[i];
    if (camera->Target()) {
      // Draws into the camera's texture right here, and fills the flat lists with that camera's
      // layers only.
      Take(*camera, *camera->Target());
    } else if (SolidPass& pass = PassOf(i); pass.Prepare(*camera, fine)) {
      seeing.emplace_back(camera, &pass);
    }
  }

  // Must follow the loop, because Take leaves its own choice in these lists.
  ListFlatThings(~0u);
  screen.Bind(size, 0);
  if (seeing.empty()) {
    Clear(size, {0, 0, 0, 1});
    under.Draw(size, size);
  } else {
    board.Draw(seeing, size, fine);
  }
  // The board leaves other frames bound and may have moved the viewport.
  glBindFramebuffer(GL_FRAMEBUFFER, screen.id);
  glViewport(0, 0, size.x, size.y);
  over.Draw(size, size);
}

void ListScreen() {
  for (size_t i = 0; i < WorldLists::cameras.size(); i++) PassOf(i).List(*WorldLists::cameras[i]);
  ListFlatThings(~0u);
}

void Show(glm::ivec2 window) { CopyToWindow(screen, window); }

bool Save(const std::string& path) {
  Picture saved{screen.size.x, screen.size.y, {}};
  // The size is zero until the first frame, and without a context there is nothing to read.
  if (!gl::Context() || saved.width == 0) return false;
  size_t stride = 4 * static_cast<size_t>(saved.width);
  std::vector<uint8_t> rows(stride * static_cast<size_t>(saved.height));
  glBindFramebuffer(GL_FRAMEBUFFER, screen.id);
  glReadPixels(0, 0, saved.width, saved.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
  // The file is to be opaque, whatever alpha the drawing left.
  for (size_t i = 3; i < rows.size(); i += 4) rows[i] = 255;
  // OpenGL delivers the bottom row first, a PNG begins at the top: of two rows, the one at offset
  // stride is copied first, then the one at 0.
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
  // An active camera that draws into its own target uses the pass it keeps. Any other pairing
  // borrows the common one, so that the kept pass is not disturbed.
  bool own = camera.Target().get() == &target && known != WorldLists::cameras.end();
  SolidPass& pass = own ? PassOf(static_cast<size_t>(known - WorldLists::cameras.begin())) : once;
  bool solid = pass.Prepare(camera, true);
  ListFlatThings(camera.LayerMask());
  texture.BindAsTarget(solid);
  glm::ivec2 size = texture.Size();
  // Transparent where nothing is drawn, unlike the screen, which starts opaque black.
  Clear(size, {0, 0, 0, 0});
  // Flat positions still count screen pixels, so the layout of the whole screen is fitted into the
  // texture, whatever its size.
  under.Draw(device::ScreenSize(), size);
  if (solid) pass.Draw(camera);
  over.Draw(device::ScreenSize(), size);
}

}  // namespace picture
}  // namespace engine
