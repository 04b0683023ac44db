// Solid things: meshes, what they look like, and the component that draws one.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/renderer.h"

namespace engine {

class Texture;

class Mesh {
 public:
  virtual ~Mesh() = default;
  struct Bounds {
    glm::vec3 min, max;
  };
  virtual Bounds GetBounds() const = 0;
  // Convex hulls around the parts of a toy, for its colliders; a mesh from code has none.
  virtual const std::vector<std::vector<glm::vec3>>& Hulls() const = 0;

  static std::shared_ptr<Mesh> Toy(const std::string& id);  // shared; none, and a complaint, for an unknown id
  // Front faces run clockwise; texture origin bottom left.
  static std::shared_ptr<Mesh> FromCode(std::vector<glm::vec3> positions, std::vector<glm::vec2> uvs,
                                        std::vector<uint32_t> triangles);
};

// Properties by number: PropertyId("_MainTex") once, then the number.
int PropertyId(const std::string& name);

// What a surface looks like. Of the textures only "_MainTex" counts, and only on meshes from code; "_Color" tints.
//   Toy                               the lit plastic of all toys
//   Custom/MatchEntityNormalTrans     its see-through parts
//   Custom/TestNewOutLine[Trans]      the same two with a bright line around them, "_OutlineWidth" units wide
//   Floor                             a picture that lies flat and takes shadows. Such pictures lie over each other by
//                                     sorting order, whatever their height, and under everything that stands on them
struct Material {
  std::string shader = "Toy";
  std::map<int, glm::vec4> values;
  std::map<int, std::shared_ptr<Texture>> textures;

  void Set(int property, glm::vec4 value) { values[property] = value; }
  void Set(int property, float value) { values[property] = glm::vec4(value, 0, 0, 0); }
  void Set(int property, std::shared_ptr<Texture> texture) { textures[property] = std::move(texture); }
};
using Materials = std::vector<std::shared_ptr<Material>>;

class MeshRenderer : public Renderer {
 public:
  const std::shared_ptr<Mesh>& GetMesh() const { return mesh_; }
  void SetMesh(std::shared_ptr<Mesh> mesh);
  // One for the solid parts, one for the see-through ones; swapped whole, shared until somebody copies one. A renderer
  // without any takes those of its first mesh.
  const Materials& GetMaterials() const { return materials_; }
  void SetMaterials(Materials materials) { materials_ = std::move(materials); }
  // Scales and moves the picture only, in the world; the physics and the children stay as they are.
  float PictureScale() const { return picture_scale_; }
  void SetPictureScale(float scale) { picture_scale_ = scale; }
  glm::vec3 PictureOffset() const { return picture_offset_; }
  void SetPictureOffset(glm::vec3 offset) { picture_offset_ = offset; }
  // A share of the picture's size. Less of it for what flies high above the others, or it would darken them all.
  float ShadowSize() const { return shadow_size_; }
  void SetShadowSize(float share) { shadow_size_ = share; }

 protected:
  void BecameActive() override;
  void BecameInactive() override;

 private:
  std::shared_ptr<Mesh> mesh_;
  Materials materials_;
  float picture_scale_ = 1, shadow_size_ = 1;
  glm::vec3 picture_offset_{0};
};

}  // namespace engine
