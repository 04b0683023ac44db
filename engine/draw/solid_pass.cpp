#include "engine/draw/solid_pass.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <glm/gtc/constants.hpp>

#include "engine/data/complain.h"
#include "engine/draw/camera.h"
#include "engine/draw/gpu_texture.h"
#include "engine/draw/light.h"
#include "engine/draw/solid_shaders.h"
#include "engine/draw/toy_light.h"
#include "engine/draw/world_lists.h"

namespace engine {
namespace {

using Look = SolidPass::Look;

constexpr int kLineCopies = 20;
constexpr float kLineLift = 0.4f;  // units by which an outline stands nearer than its thing, to be seen in a heap

Look LookOf(const std::string& shader) {
  static constexpr std::pair<const char*, Look> looks[] = {
      {"Toy", Look::kToy},
      {"Floor", Look::kFloor},
      {"Custom/MatchEntityNormalTrans", Look::kClear},
      {"Custom/TestNewOutLine", Look::kToyLined},
      {"Custom/TestNewOutLineTrans", Look::kClearLined},
  };
  for (auto& [name, look] : looks) {
    if (shader == name) return look;
  }
  Complain("there is no shader \"" + shader + "\"");
  return Look::kToy;
}

// The finest level of detail at which so many things stay drawable.
int LevelFor(size_t things, bool fine) {
  constexpr size_t kTriangles[] = {2136, 956};  // of a toy, as its builder aims at
  size_t most = fine ? 200000 : 60000;
  int level = 0;
  for (size_t each : kTriangles) level += things * each > most;
  return level;
}

bool IsClear(Look look) { return look == Look::kClear || look == Look::kClearLined; }
bool IsLined(Look look) { return look == Look::kToyLined || look == Look::kClearLined; }

MeshInstance Place(const MeshRenderer& renderer, const Material& material) {
  static const int colour = PropertyId("_Color");
  glm::mat4 place = renderer.GetObject().PictureMatrix();
  for (int axis = 0; axis < 3; axis++) place[axis] *= renderer.PictureScale();
  place[3] += glm::vec4(renderer.PictureOffset(), 0);
  place = glm::transpose(place);
  auto tint = material.values.find(colour);
  return {{place[0], place[1], place[2]},
          tint == material.values.end() ? glm::vec4(1) : tint->second,
          renderer.ShadowSize()};
}

}  // namespace

void SolidPass::Gather(const Camera& camera, bool fine) {
  entries_.clear();
  gathered_.clear();
  glm::vec3 forward = camera.GetObject().Forward(), eye = camera.GetObject().Position();
  glm::vec3 floor_low(1e9f), floor_high(-1e9f), low(1e9f), high(-1e9f);
  level_ = LevelFor(WorldLists::renderers.size(), fine);
  for (const MeshRenderer* renderer : WorldLists::renderers) {
    if (!renderer->GetMesh() || !(camera.LayerMask() >> renderer->GetObject().Layer() & 1)) continue;
    auto& mesh = static_cast<GpuMesh&>(*renderer->GetMesh());
    const Materials& materials = renderer->GetMaterials();
    for (size_t part = 0; part < materials.size() && part < 2; part++) {
      if (!materials[part] || mesh.Part(0, part == 1).count == 0) continue;
      Look look = LookOf(materials[part]->shader);
      MeshInstance instance = Place(*renderer, *materials[part]);
      glm::vec3 middle(instance.rows[0].w, instance.rows[1].w, instance.rows[2].w);
      glm::vec3 reach;
      for (int i = 0; i < 3; i++) reach[i] = glm::length(glm::vec3(instance.rows[i])) * mesh.Radius();
      if (look == Look::kFloor) {
        // Its box, as it lies: a flat thing reaches less far than a ball.
        Mesh::Bounds box = mesh.GetBounds();
        for (int i = 0; i < 3; i++) {
          reach[i] = glm::dot(glm::abs(glm::vec3(instance.rows[i])), glm::max(glm::abs(box.min), glm::abs(box.max)));
        }
        floor_low = glm::min(floor_low, middle - reach);
        floor_high = glm::max(floor_high, middle + reach);
      }
      low = glm::min(low, middle - reach);
      high = glm::max(high, middle + reach);

      // Solid things together by mesh, the nearest first; pictures on the floor by their order; see-through parts last,
      // the farthest first.
      auto depth = static_cast<uint64_t>(std::clamp(glm::dot(middle - eye, forward) * 64 + 32768, 0.0f, 65535.0f));
      auto order = static_cast<uint64_t>(renderer->SortingOrder() + 32768) & 65535;
      auto number = static_cast<uint64_t>(mesh.Number()) & 65535;
      uint64_t key = look == Look::kFloor ? 1ull << 60 | order << 32 | entries_.size()
                     : IsClear(look)      ? 2ull << 60 | (65535 - depth) << 32 | entries_.size()
                                          : static_cast<uint64_t>(look) << 40 | number << 24 | depth;
      entries_.push_back({key, static_cast<uint32_t>(gathered_.size()), &mesh, materials[part].get(), look});
      gathered_.push_back(instance);
    }
  }
  // Shadows lie where the floor is; without one, around the things themselves, in steps that keep the map still.
  bool floor = floor_low.x <= floor_high.x;
  low_ = floor ? floor_low : glm::floor(low);
  high_ = floor ? floor_high : glm::ceil(high);
}

bool SolidPass::List(const Camera& camera, bool fine) {
  Gather(camera, fine);
  std::sort(entries_.begin(), entries_.end(), [](const Entry& a, const Entry& b) { return a.key < b.key; });
  instances_.clear();
  batches_.clear();
  for (const Entry& entry : entries_) {
    size_t at = instances_.size();
    instances_.push_back(gathered_[entry.instance]);
    if (!batches_.empty() && entry.look == Look::kToy) {
      Batch& last = batches_.back();
      if (last.mesh == entry.mesh && last.look == entry.look) {
        last.count++;
        continue;
      }
    }
    batches_.push_back({entry.mesh, entry.material, entry.look, at, 1});
  }
  return !entries_.empty();
}

bool SolidPass::Prepare(const Camera& camera, bool fine) {
  if (!List(camera, fine)) return false;

  const Light* light = WorldLists::lights.empty() ? nullptr : WorldLists::lights.back();
  shadows_ = light && light->SoftShadows();
  light_turn_ = light ? glm::mat3_cast(light->GetObject().Rotation()) : glm::mat3(1);

  bool fresh = context_ != gl::Context();
  if (fresh) glGenBuffers(1, &buffer_);
  context_ = gl::Context();
  bool aimed = shadows_ && shadow_map_.Aim(low_, high_, light_turn_);
  size_t bytes = instances_.size() * sizeof(MeshInstance);
  bool same = !fresh && instances_.size() == uploaded_.size() && batches_ == uploaded_batches_ &&
              std::memcmp(instances_.data(), uploaded_.data(), bytes) == 0;
  if (!same) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes), instances_.data(), GL_STREAM_DRAW);
    std::swap(instances_, uploaded_);
    uploaded_batches_ = batches_;
  }
  if (shadows_ && (!same || aimed)) DrawCasters();
  return true;
}

void SolidPass::DrawCasters() {
  static gl::Program program("", kCasterVertex, kNoFragment);
  shadow_map_.Begin();
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  program.Use();
  program.Set("uView", shadow_map_.Matrix());
  for (const Batch& batch : batches_) {
    // A toy has one caster for all its parts.
    if (IsClear(batch.look) && batch.mesh->Part(0, false).count > 0) continue;
    program.Set("uRange", batch.mesh->Range());
    batch.mesh->Draw(batch.mesh->ShadowPart(), buffer_, batch.first, batch.count);
  }
  shadow_map_.End();
}

void SolidPass::DrawBatches(gl::Program& program, Look look, Look lined) {
  for (const Batch& batch : batches_) {
    if (batch.look != look && batch.look != lined) continue;
    program.Set("uRange", batch.mesh->Range());
    if (look == Look::kFloor) {
      static const int picture = PropertyId("_MainTex");
      auto texture = batch.material->textures.find(picture);
      GpuTexture::BindOrWhite(texture == batch.material->textures.end() ? nullptr : texture->second, 0);
    } else {
      program.Set("uGlow", IsLined(batch.look) ? 0.25f : 0.0f);
    }
    batch.mesh->Draw(batch.mesh->Part(level_, IsClear(batch.look)), buffer_, batch.first, batch.count);
  }
}

void SolidPass::Draw(const Camera& camera) {
  static const std::string common = std::string(kSolidCommon) + kToyLight;
  static gl::Program toy(common, kSolidVertex, std::string(kShadowReading) + kToyFragment);
  static gl::Program clear(common + "#define CLEAR\n", kSolidVertex, std::string(kShadowReading) + kToyFragment);
  static gl::Program floor(common, kSolidVertex, std::string(kShadowReading) + kFloorFragment);

  glm::mat4 view = camera.ProjectionMatrix() * camera.ViewMatrix();
  glm::mat3 unturn = glm::transpose(light_turn_);
  auto begin = [&](gl::Program& program) -> gl::Program& {
    program.Use();
    program.Set("uView", view);
    program.Set("uLightTurn", unturn);
    program.Set("uToViewer", unturn * -camera.GetObject().Forward());
    program.Set("uShift", glm::vec2(0));
    program.Set("uTexture", 0);
    shadow_map_.Tell(program, shadows_);
    return program;
  };

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(GL_TRUE);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  DrawBatches(begin(toy), Look::kToy, Look::kToyLined);

  // The floor takes no part in depth: the pictures on it lie over each other in their own order.
  glDepthMask(GL_FALSE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  DrawBatches(begin(floor), Look::kFloor, Look::kFloor);
  DrawBatches(begin(clear), Look::kClear, Look::kClearLined);
  DrawLines(camera);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
}

// An outline is the thing's own shape, shifted all around it and drawn where the thing is not: evenly wide everywhere,
// whatever the normals do. A dark line outside of the bright one keeps it visible on anything.
void SolidPass::DrawLines(const Camera& camera) {
  static const int width_id = PropertyId("_OutlineWidth");
  static gl::Program line(kSolidCommon, kSolidVertex, kLineFragment);
  if (std::none_of(batches_.begin(), batches_.end(), [](const Batch& b) { return IsLined(b.look); })) return;

  glm::mat4 projection = camera.ProjectionMatrix();
  glm::mat4 view = projection * camera.ViewMatrix();
  view[3].z -= kLineLift * projection[2][2];
  line.Use();
  line.Set("uView", view);
  line.Set("uLightTurn", glm::mat3(1));
  auto draw = [&](const Batch& batch, glm::vec2 shift) {
    line.Set("uRange", batch.mesh->Range());
    line.Set("uShift", shift * glm::vec2(projection[0][0], projection[1][1]));
    batch.mesh->Draw(batch.mesh->Part(level_, IsClear(batch.look)), buffer_, batch.first, batch.count);
  };

  // Every step marks its pixels and leaves out those marked higher: first the things themselves, seen or covered.
  struct Ring {
    int mark;
    float width;  // shares of the outline's
    glm::vec4 colour;
  };
  static constexpr Ring rings[] = {{3, 0, {0, 0, 0, 0}}, {2, 1, {1, 1, 1, 1}}, {1, 1.7f, {0, 0.14f, 0.29f, 0.8f}}};
  glEnable(GL_STENCIL_TEST);
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  for (const Ring& ring : rings) {
    line.Set("uLine", ring.colour);
    glStencilFunc(GL_GREATER, ring.mark, 255);
    glDepthFunc(ring.width == 0 ? GL_ALWAYS : GL_LEQUAL);
    for (const Batch& batch : batches_) {
      if (!IsLined(batch.look)) continue;
      auto width = batch.material->values.find(width_id);
      float units = ring.width * (width == batch.material->values.end() ? 0.05f : width->second.x);
      for (int i = 0; i < (units > 0 ? kLineCopies : 1); i++) {
        float angle = glm::two_pi<float>() * static_cast<float>(i) / kLineCopies;
        draw(batch, units * glm::vec2(std::cos(angle), std::sin(angle)));
      }
    }
  }
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_STENCIL_TEST);
}

}  // namespace engine
