#include "engine/draw/solid_pass.h"

#include <algorithm>
#include <cmath>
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

// In units. A heap that comes to rest trembles for a while by less than one sees; and small ways leave the light around
// a thing as it is.
constexpr float kStill = 0.003f, kSlight = 0.04f;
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
int LevelFor(size_t things, bool coarsely) {
  constexpr size_t kTriangles[] = {2136, 956};  // of a toy, as its builder aims at
  size_t most = coarsely ? 60000 : 430000;
  int level = 0;
  for (size_t each : kTriangles) level += things * each > most;
  return level;
}

glm::vec4 ValueOf(const Material& material, int property, glm::vec4 missing) {
  auto value = material.values.find(property);
  return value == material.values.end() ? missing : value->second;
}

bool IsClear(Look look) { return look == Look::kClear || look == Look::kClearLined; }
bool IsLined(Look look) { return look == Look::kToyLined || look == Look::kClearLined; }

MeshInstance Place(const MeshRenderer& renderer, const Material& material) {
  static const int colour = PropertyId("_Color");
  glm::mat4 place = renderer.GetObject().PictureMatrix();
  for (int axis = 0; axis < 3; axis++) place[axis] *= renderer.PictureScale();
  place[3] += glm::vec4(renderer.PictureOffset(), 0);
  place = glm::transpose(place);
  return {{place[0], place[1], place[2]}, ValueOf(material, colour, glm::vec4(1)), renderer.ShadowSize()};
}

// How far the most moved point of something one unit large went, nearly.
float WayBetween(const MeshInstance& a, const MeshInstance& b) {
  if (a.colour != b.colour || a.shadow != b.shadow) return 1e9f;
  glm::vec4 most(0);
  for (int i = 0; i < 3; i++) most = glm::max(most, glm::abs(a.rows[i] - b.rows[i]));
  return std::max({most.x, most.y, most.z, most.w});
}

}  // namespace

void SolidPass::Gather(const Camera& camera) {
  static const int picture = PropertyId("_MainTex");
  entries_.clear();
  things_.clear();
  glm::vec3 forward = camera.GetObject().Forward(), eye = camera.GetObject().Position();
  glm::vec3 floor_low(1e9f), floor_high(-1e9f), low(1e9f), high(-1e9f);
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
      const Texture* texture = nullptr;
      if (look == Look::kFloor) {
        // Its box, as it lies: a flat thing reaches less far than a ball. Where its picture is drawn changes no
        // shadows.
        Mesh::Bounds box = mesh.GetBounds();
        for (int i = 0; i < 3; i++) {
          reach[i] = glm::dot(glm::abs(glm::vec3(instance.rows[i])), glm::max(glm::abs(box.min), glm::abs(box.max)));
        }
        glm::vec3 lies = middle - renderer->PictureOffset();
        floor_low = glm::min(floor_low, lies - reach);
        floor_high = glm::max(floor_high, lies + reach);
        auto shown = materials[part]->textures.find(picture);
        if (shown != materials[part]->textures.end()) texture = shown->second.get();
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
      entries_.push_back({key, static_cast<uint32_t>(things_.size())});
      things_.push_back(
          {renderer, &mesh, materials[part].get(), texture, look, instance, instance, middle - reach, middle + reach});
    }
  }
  // Shadows lie where the floor is; without one, around the things themselves, in steps that keep the map still.
  bool floor = floor_low.x <= floor_high.x;
  low_ = floor ? floor_low : glm::floor(low);
  high_ = floor ? floor_high : glm::ceil(high);
}

void SolidPass::List(const Camera& camera) {
  Gather(camera);
  Group();
}

void SolidPass::Group() {
  std::sort(entries_.begin(), entries_.end(), [](const Entry& a, const Entry& b) { return a.key < b.key; });
  instances_.clear();
  batches_.clear();
  for (const Entry& entry : entries_) {
    const Thing& thing = things_[entry.thing];
    size_t at = instances_.size();
    instances_.push_back(thing.instance);
    if (!batches_.empty() && thing.look == Look::kToy) {
      Batch& last = batches_.back();
      if (last.mesh == thing.mesh && last.look == thing.look) {
        last.count++;
        continue;
      }
    }
    batches_.push_back({thing.mesh, thing.material, thing.look, at, 1});
  }
}

bool SolidPass::Prepare(const Camera& camera, bool fine) {
  Gather(camera);
  if (entries_.empty()) return false;

  int level = LevelFor(things_.size(), false);
  const Light* light = WorldLists::lights.empty() ? nullptr : WorldLists::lights.back();
  bool shadows = light && light->SoftShadows(), fresh = context_ != gl::Context();
  glm::mat4 view = camera.ProjectionMatrix() * camera.ViewMatrix();
  light_turn_ = light ? glm::mat3_cast(light->GetObject().Rotation()) : glm::mat3(1);
  bool aimed = shadow_map_.Aim(low_, high_, light_turn_);
  if (fresh) glGenBuffers(1, &buffer_);
  if (fresh || aimed || shadows != shadows_) changed_shadows_.AddAll();
  if (fresh || aimed || shadows != shadows_ || view != view_ || level != fine_level_) changed_.AddAll();
  context_ = gl::Context(), shadows_ = shadows, view_ = view, fine_level_ = level;
  bool changed = FindChanges(fine);
  Group();
  if (!changed && !fresh) return true;

  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(instances_.size() * sizeof(MeshInstance)), instances_.data(),
               GL_STREAM_DRAW);
  if (shadows_) {
    for (const Patch& patch : changed_shadows_.List()) DrawCasters(patch);
    changed_shadows_.Clear();
  }
  return true;
}

// Both lists have one order, so what differs in one place is gone, or came in at the end.
bool SolidPass::FindChanges(bool fine) {
  auto alike = [](const Thing& a, const Thing& b) {
    return a.mesh == b.mesh && a.material == b.material && a.texture == b.texture && a.look == b.look;
  };
  size_t next = 0;
  bool any = false;
  for (const Thing& known : known_things_) {
    bool stays = next < things_.size() && things_[next].renderer == known.renderer, slightly = false;
    if (stays && alike(known, things_[next])) {
      Thing& now = things_[next];
      if (WayBetween(known.instance, now.instance) <= (fine ? 0 : kStill)) {
        now = known;  // stays where it was drawn
        next++;
        continue;
      }
      slightly = !fine && WayBetween(known.shaded, now.instance) < kSlight;
      if (slightly) now.shaded = known.shaded;
    }
    any = true;
    Change(known, slightly);
    if (stays) Change(things_[next++], slightly);
  }
  any |= next < things_.size();
  for (; next < things_.size(); next++) Change(things_[next], false);
  if (any) known_things_ = things_;
  return any;
}

// Its own place and, unless it moved but slightly, all that its shadow and its shade may reach.
void SolidPass::Change(const Thing& thing, bool slightly) {
  constexpr float kLine = 0.1f;  // of an outline, at most
  glm::vec3 low = thing.low - kLine, high = thing.high + kLine;
  if (shadows_ && !slightly && thing.look != Look::kFloor && thing.instance.shadow > 0) {
    changed_shadows_.Add(Patch::Of(shadow_map_.Matrix(), thing.low, thing.high));
    glm::vec3 to_light = light_turn_ * toy_light::ToKeyLight();
    if (to_light.y < 0.2f) return changed_.AddAll();
    glm::vec3 fall = to_light * (std::max(0.0f, high.y - low_.y) / -to_light.y);
    low = glm::min(low, low + fall) - ShadowMap::kAround;
    high = glm::max(high, high + fall) + ShadowMap::kAround;
    low.y = std::min(low_.y, thing.low.y), high.y = thing.high.y + kLine;
  }
  changed_.Add(Patch::Of(view_, low, high));
}

void SolidPass::Mark(const glm::mat4& view, const Patch& patch) {
  marked_.clear();
  for (const Entry& entry : entries_) {
    const Thing& thing = things_[entry.thing];
    float line = IsLined(thing.look) ? 0.1f : 0;
    marked_.push_back(Patch::Of(view, thing.low - line, thing.high + line).Touches(patch));
  }
}

// Neighbours go together.
template <class Call>
void SolidPass::ForMarked(const Batch& batch, const Call& call) const {
  const size_t end = batch.first + batch.count;
  for (size_t from = batch.first; from < end; from++) {
    size_t to = from;
    while (to < end && marked_[to]) to++;
    if (to > from) call(from, to - from);
    from = to;
  }
}

void SolidPass::DrawCasters(const Patch& patch) {
  static gl::Program program("", kCasterVertex, kNoFragment);
  Mark(shadow_map_.Matrix(), patch);
  shadow_map_.Begin(patch);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  program.Use();
  program.Set("uView", shadow_map_.Matrix());
  for (const Batch& batch : batches_) {
    // A toy has one caster for all its parts.
    if (IsClear(batch.look) && batch.mesh->Part(0, false).count > 0) continue;
    program.Set("uRange", batch.mesh->Range());
    ForMarked(batch,
              [&](size_t first, size_t count) { batch.mesh->Draw(batch.mesh->ShadowPart(), buffer_, first, count); });
  }
  shadow_map_.End(patch);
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
      static const int glow = PropertyId("_Glow");
      program.Set("uGlow", IsLined(batch.look) ? ValueOf(*batch.material, glow, glm::vec4(0.25f)).x : 0.0f);
    }
    ForMarked(batch, [&](size_t first, size_t count) {
      batch.mesh->Draw(batch.mesh->Part(level_, IsClear(batch.look)), buffer_, first, count);
    });
  }
}

void SolidPass::Draw(const Camera& camera, const Patch& patch, bool coarsely) {
  static gl::Program toy(kToyLight, kSolidVertex, std::string(kShadowReading) + kToyFragment);
  static gl::Program clear(std::string(kToyLight) + "#define CLEAR\n", kSolidVertex,
                           std::string(kShadowReading) + kToyFragment);
  static gl::Program floor(kToyLight, kSolidVertex, std::string(kShadowReading) + kFloorFragment);

  Mark(view_, patch);
  level_ = LevelFor(things_.size(), coarsely);
  glm::mat3 unturn = glm::transpose(light_turn_);
  auto begin = [&](gl::Program& program) -> gl::Program& {
    program.Use();
    program.Set("uView", view_);
    program.Set("uLightTurn", unturn);
    program.Set("uToViewer", unturn * -camera.GetObject().Forward());
    program.Set("uShift", glm::vec2(0));
    program.Set("uTexture", 0);
    program.Set("uEdge", coarsely ? 0 : 12);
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
  static const int width_id = PropertyId("_OutlineWidth"), colour_id = PropertyId("_OutlineColor");
  static gl::Program line("", kSolidVertex, kLineFragment);
  if (std::none_of(batches_.begin(), batches_.end(), [](const Batch& b) { return IsLined(b.look); })) return;

  glm::mat4 projection = camera.ProjectionMatrix();
  glm::mat4 view = view_;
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
    glStencilFunc(GL_GREATER, ring.mark, 255);
    glDepthFunc(ring.width == 0 ? GL_ALWAYS : GL_LEQUAL);
    for (const Batch& batch : batches_) {
      if (!IsLined(batch.look) || !marked_[batch.first]) continue;
      float units = ring.width * ValueOf(*batch.material, width_id, glm::vec4(0.05f)).x;
      line.Set("uLine", ring.width == 1 ? ValueOf(*batch.material, colour_id, ring.colour) : ring.colour);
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
