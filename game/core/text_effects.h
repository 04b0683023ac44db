// Outlines of interface elements, and names that shine.
//
// A text draws its own outline, a stroke under the fill; an outline effect on it only says the colour. All other
// graphics are outlined by coloured copies that lie under the graphic itself.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/draw_list.h"
#include "engine/ui/graphic.h"

namespace engine {
struct Material;
class Text;
}  // namespace engine

namespace VertexEffect {

using Vertices = std::vector<engine::FlatVertex>;  // of triangles

class ModifiedShadow : public engine::GraphicEffect {
 public:
  glm::vec4 EffectColor() const { return color_; }
  void SetEffectColor(glm::vec4 color);
  glm::vec2 EffectDistance() const { return distance_; }
  void SetEffectDistance(glm::vec2 distance);
  bool UseGraphicAlpha() const { return use_graphic_alpha_; }
  void SetUseGraphicAlpha(bool on);

  void Change(engine::DrawList& list) override;
  virtual void ModifyVertices(Vertices& vertices) = 0;

 protected:
  void BecameActive() override;
  void BecameInactive() override;
  // Moves and colours the vertices from start to end, and puts what they were behind all others: the copies lie below.
  void ApplyShadow(Vertices& vertices, size_t start, size_t end, glm::vec2 offset) const;
  // Copies in a grid around the graphic, so many steps to each side.
  void ApplyGrid(Vertices& vertices, int half_x, int half_y) const;
  void SetCount(int& field, int value, int least, int most);

 private:
  glm::vec4 color_{0, 0, 0, 0.5f};
  glm::vec2 distance_{1, -1};
  bool use_graphic_alpha_ = true;
};

// Rings of copies around a shadow.
class CircleOutline : public ModifiedShadow {
 public:
  int CircleCount() const { return m_circleCount; }
  void SetCircleCount(int count) { SetCount(m_circleCount, count, 1, 1 << 16); }
  int FirstSample() const { return m_firstSample; }
  void SetFirstSample(int copies) { SetCount(m_firstSample, copies, 2, 1 << 16); }
  int SampleIncrement() const { return m_sampleIncrement; }
  void SetSampleIncrement(int copies) { SetCount(m_sampleIncrement, copies, 1, 1 << 16); }
  glm::vec2 ShadowDistance() const { return m_shadowDistance; }
  void SetShadowDistance(glm::vec2 distance);

  void ModifyVertices(Vertices& vertices) override;

 private:
  int m_circleCount = 1;      // rings
  int m_firstSample = 8;      // copies on the first one
  int m_sampleIncrement = 1;  // more on each further one
  glm::vec2 m_shadowDistance{1, -1};
};

// Copies in the eight directions.
class Outline8 : public ModifiedShadow {
 public:
  void ModifyVertices(Vertices& vertices) override { ApplyGrid(vertices, 1, 1); }
};

// Copies in a grid.
class BoxOutline : public ModifiedShadow {
 public:
  int HalfSampleCountX() const { return m_halfSampleCountX; }
  void SetHalfSampleCountX(int count) { SetCount(m_halfSampleCountX, count, 1, 20); }
  int HalfSampleCountY() const { return m_halfSampleCountY; }
  void SetHalfSampleCountY(int count) { SetCount(m_halfSampleCountY, count, 1, 20); }

  void ModifyVertices(Vertices& vertices) override { ApplyGrid(vertices, m_halfSampleCountX, m_halfSampleCountY); }

 private:
  int m_halfSampleCountX = 1, m_halfSampleCountY = 1;
};

}  // namespace VertexEffect

// A player's name in gold: a shine runs over its written part.
class Orvane_GoldName : public engine::Component {
 public:
  void SetName(const std::string& name);

 private:
  void Refresh();
  engine::Ref<engine::Text> text_;
  std::shared_ptr<engine::Material> material_;
};

// Pops the letters of the text beside it in, one after another, when the space key is pressed.
class TextPopInEffect : public engine::GraphicEffect {
 public:
  void Change(engine::DrawList& list) override;

 protected:
  void Attached() override { WantUpdates(true); }
  void Update() override;

 private:
  void PopIn();
  std::vector<float> scales_;  // by letter; empty: at rest
  bool running_ = false;
};
