/*
 * Reworks the draw lists of interface graphics: outline effects add coloured copies of the
 * triangles, and the pop-in effect scales the letters of a text. ModifiedShadow::Change unrolls
 * each command into plain triangles, lets ModifyVertices of the subclass add to them, and writes
 * the list back with new command ranges. Shadows, rings and grids are all built from repeated
 * ApplyShadow calls. The gold name changes no vertices; it feeds measurements of its text to a
 * material.
 */
#include "game/core/text_effects.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/mesh.h"
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "game/core/pools.h"

namespace VertexEffect {
namespace {

constexpr float kTurn = 6.2831855f;

uint32_t Alpha(uint32_t color) { return color >> 24; }

}  // namespace

void ModifiedShadow::SetEffectColor(glm::vec4 color) {
  color_ = color;
  if (auto* text = GetObject().Get<engine::Text>()) text->SetOutlineColor(color);
  Again();
}

void ModifiedShadow::SetEffectDistance(glm::vec2 distance) {
  distance_ = distance;
  Again();
}

void ModifiedShadow::SetUseGraphicAlpha(bool on) {
  use_graphic_alpha_ = on;
  Again();
}

// The lower limits matter: ring and grid counts are divisors later, so they must not reach 0.
void ModifiedShadow::SetCount(int& field, int value, int least, int most) {
  field = std::clamp(value, least, most);
  Again();
}

void ModifiedShadow::BecameActive() {
  if (auto* text = GetObject().Get<engine::Text>()) text->SetOutlineOn(true);
  Again();
}

void ModifiedShadow::BecameInactive() {
  if (auto* text = GetObject().Get<engine::Text>()) text->SetOutlineOn(false);
  Again();
}

void ModifiedShadow::Change(engine::DrawList& list) {
  if (GetObject().Get<engine::Text>()) return;
  auto all = EffectListPool<engine::FlatVertex>::Get(), part = EffectListPool<engine::FlatVertex>::Get();
  for (engine::FlatCommand& command : list.commands) {
    part->clear();
    // Resolves the indices, because ApplyShadow copies runs of whole triangles. A quad of 4
    // vertices and 6 indices becomes 6 vertices.
    for (uint32_t i = 0; i < command.count; ++i) part->push_back(list.vertices[list.indices[command.first + i]]);
    ModifyVertices(*part);
    // The old range has been read by now and may be overwritten. If the first command is one quad
    // under Outline8, it grows to 9 * 6 = 54 vertices and the second command starts at 54.
    command.first = static_cast<uint32_t>(all->size());
    command.count = static_cast<uint32_t>(part->size());
    all->insert(all->end(), part->begin(), part->end());
  }
  list.vertices.assign(all->begin(), all->end());
  list.indices.resize(all->size());
  for (uint32_t i = 0; i < list.indices.size(); ++i) list.indices[i] = i;
  EffectListPool<engine::FlatVertex>::Release(std::move(part));
  EffectListPool<engine::FlatVertex>::Release(std::move(all));
}

// The range given turns into the shadow and its former content goes to the end, so callers move
// start on by the same count to reach the unshifted graphic again. With 6 vertices, 0 to 5 become
// the shadow and 6 to 11 the graphic, which is the next range.
void ModifiedShadow::ApplyShadow(Vertices& vertices, size_t start, size_t end, glm::vec2 offset) const {
  const uint32_t shadow = engine::PackColor(color_);
  vertices.reserve(vertices.size() + end - start);
  for (size_t i = start; i < end; ++i) {
    vertices.push_back(vertices[i]);
    engine::FlatVertex& moved = vertices[i];
    // A faded graphic gets an equally faded shadow: 128 on 128 gives 128 * 128 / 255 = 64.
    uint32_t alpha = use_graphic_alpha_ ? Alpha(shadow) * Alpha(moved.color) / 255 : Alpha(shadow);
    moved.position += offset;
    moved.color = (shadow & 0xffffffu) | alpha << 24;
  }
}

void ModifiedShadow::ApplyGrid(Vertices& vertices, int half_x, int half_y) const {
  const size_t count = vertices.size();
  vertices.reserve(static_cast<size_t>((2 * half_x + 1) * (2 * half_y + 1)) * count);
  size_t start = 0;
  for (int x = -half_x; x <= half_x; ++x) {
    for (int y = -half_y; y <= half_y; ++y) {
      // The graphic itself lies in the centre.
      if (x == 0 && y == 0) continue;
      // The outermost copies lie at the full distance: half 2 and distance 4 give offsets -4, -2,
      // 0, 2 and 4. Both halves must be at least 1.
      ApplyShadow(vertices, start, start + count, distance_ / glm::vec2(half_x, half_y) * glm::vec2(x, y));
      start += count;
    }
  }
}

void CircleOutline::SetShadowDistance(glm::vec2 distance) {
  m_shadowDistance = distance;
  Again();
}

void CircleOutline::ModifyVertices(Vertices& vertices) {
  ApplyShadow(vertices, 0, vertices.size(), m_shadowDistance);
  // Counted after the shadow was added, so the rings copy graphic and shadow together.
  const size_t count = vertices.size();
  auto rings = static_cast<size_t>(m_circleCount), first = static_cast<size_t>(m_firstSample);
  auto more = static_cast<size_t>(m_sampleIncrement);
  // The sum of the copies on all rings, plus one for the original. 2 rings with 8 copies and 1
  // more give 2 * (1 + 16) / 2 = 17, which is 8 + 9, so room for 18 times count.
  vertices.reserve(count * (rings * (more * (rings - 1) + 2 * first) / 2 + 1));
  size_t start = 0;
  int copies = m_firstSample;
  for (int ring = 1; ring <= m_circleCount; ++ring, copies += m_sampleIncrement) {
    glm::vec2 radius = EffectDistance() / static_cast<float>(m_circleCount) * static_cast<float>(ring);
    // Odd rings are turned by half a step, so that copies on neighbouring rings do not all line
    // up. With 8 copies the first ring starts at 22.5 degrees.
    float step = kTurn / static_cast<float>(copies), angle = ring % 2 ? step / 2 : 0;
    for (int copy = 0; copy < copies; ++copy, start += count, angle += step) {
      ApplyShadow(vertices, start, start + count, radius * glm::vec2(std::cos(angle), std::sin(angle)));
    }
  }
}

}  // namespace VertexEffect

// --- Gold ------------------------------------------------------------------------------------------------------------

namespace {
constexpr glm::vec4 kGoldInk{0x8F / 255.0f, 0x3F / 255.0f, 0x06 / 255.0f, 1};
}

void Orvane_GoldName::SetName(const std::string& name) {
  // The material also marks that text_ is set, so both are made on the first name and kept for
  // later ones.
  if (!material_) {
    material_ = std::make_shared<engine::Material>(engine::Material{"Gold", {}, {}});
    text_ = &GetObject().GetOrAdd<engine::Text>();
    text_->SetOutline(text_->FontSize() / 5, kGoldInk);
  }
  text_->SetText(name);
  Refresh();
}

void Orvane_GoldName::Refresh() {
  engine::Rect& rect = *GetRect();
  rect.SetPivot({0, 0.5f});
  glm::vec2 low = rect.LocalMin(), high = rect.LocalMax();
  material_->Set(engine::PropertyId("_Border"), glm::vec4(low.x, high.x, low.y, high.y));
  // The share of the width that is written on, at most 1: a text of 120 in a rect of 300 gives
  // 0.4. The lower limit of 1 keeps an empty rect from dividing by zero.
  material_->Set(engine::PropertyId("_Range"), std::min(1.0f, text_->PreferredWidth() / std::max(rect.Width(), 1.0f)));
  material_->Set(engine::PropertyId("_ExtraRange"), 0.24f);
  text_->SetMaterial(material_);  // also has the text drawn anew
}

// --- Letters that pop in ---------------------------------------------------------------------------------------------

void TextPopInEffect::Update() {
  if (!running_ && engine::input::KeyWentDown("space")) PopIn();
}

void TextPopInEffect::PopIn() {
  auto* text = GetObject().Get<engine::Text>();
  if (!text || text->QuadLetters().empty()) return;
  // A copy, since sorting must not disturb the order by which Change matches letters to quads.
  std::vector<int> letters = text->QuadLetters();  // a letter may be drawn several times
  std::sort(letters.begin(), letters.end());
  letters.erase(std::unique(letters.begin(), letters.end()), letters.end());

  running_ = true;
  // Indexed by letter number, which may have gaps, hence the size from the largest one. Scale 0
  // hides each letter until its turn.
  scales_.assign(static_cast<size_t>(letters.back()) + 1, 0);
  engine::Sequence sequence;
  double at = 0;
  for (int letter : letters) {
    auto scale_to = [&](float from, float to, double seconds, engine::Ease ease) {
      return engine::FromTo(from, to, seconds,
                            [this, letter](float scale) {
                              scales_[static_cast<size_t>(letter)] = scale;
                              Again();
                            })
          .SetEase(ease)
          .SetTarget(this);
    };
    // Each letter takes 0.4 seconds and starts 0.05 after the one before, so five letters are done
    // at 0.6.
    sequence.Insert(at, scale_to(0, 1.5f, 0.1, engine::Ease::kOutCubic));
    sequence.Insert(at + 0.1, scale_to(1.5f, 0.8f, 0.2, engine::Ease::kInOutCubic));
    sequence.Insert(at + 0.3, scale_to(0.8f, 1, 0.1, engine::Ease::kInCubic));
    at += 0.05;
  }
  sequence.SetTarget(this).OnComplete([this] {
    running_ = false;
    // An empty list makes Change leave the text as it is.
    scales_.clear();
    Again();
  });
  Again();
}

void TextPopInEffect::Change(engine::DrawList& list) {
  auto* text = GetObject().Get<engine::Text>();
  if (scales_.empty() || !text) return;
  const std::vector<int>& letters = text->QuadLetters();
  for (size_t quad = 0; quad < letters.size() && 4 * quad + 3 < list.vertices.size(); ++quad) {
    auto letter = static_cast<size_t>(letters[quad]);
    // The text may have changed since PopIn; letters it did not know keep their full size.
    if (letter >= scales_.size()) continue;
    engine::FlatVertex* corners = &list.vertices[4 * quad];
    // Corners 0 and 2 are taken as opposite, so each quad scales about its own centre.
    glm::vec2 middle = (corners[0].position + corners[2].position) * 0.5f;
    for (int i = 0; i < 4; ++i) corners[i].position = middle + (corners[i].position - middle) * scales_[letter];
  }
}
