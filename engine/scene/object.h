// Objects: the tree that everything seen, heard or touched hangs in. An object has a name, a place relative to its
// parent and components.
//
// Axes: x right, y up, z away from the viewer (left-handed). Angles in degrees, about the parent's fixed axes: z, then
// x, then y. Destroy takes effect at the end of the frame, after the hooks; until then the object can be used. Objects
// belong to the scene that was loaded when their root was made; a scene load destroys them unless they survive loads.
// Main thread only. Keep Ref<Object>, never Object*, over the end of a frame.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/handle.h"

namespace engine {

class Object;
class Rect;

class Component : public Handled {
 public:
  Component() = default;
  Object& GetObject() const { return *object_; }
  Rect* GetRect() const;

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool ActiveAndEnabled() const;
  uint8_t Mark() const { return mark_; }  // tells kinds apart for those who walk whole trees often; mostly 0

 protected:
  explicit Component(uint8_t mark) : mark_(mark) {}
  // Hooks. Update runs every frame, PhysicsStepped after every physics step, both only while active and enabled, and
  // only for components that asked for them.
  virtual void Attached() {}        // right after it was added
  virtual void BecameActive() {}    // active in the tree and enabled, also right after Attached
  virtual void BecameInactive() {}  // the opposite, also before Destroyed
  virtual void Update() {}
  virtual void PhysicsStepped() {}
  virtual void Destroyed() {}  // the object still stands
  void WantUpdates(bool want);
  void WantPhysicsSteps(bool want);

 private:
  friend class Object;
  friend class SceneLists;
  void Settle();  // calls BecameActive or BecameInactive when that changed

  Object* object_ = nullptr;
  bool enabled_ = true;
  bool settled_active_ = false;
  bool wants_updates_ = false, wants_steps_ = false;
  uint8_t mark_ = 0;
};

class Object final : public Handled {
 public:
  static Object& Create(std::string name, Object* parent = nullptr);
  // The first active object of that name, in tree order; "a/b" starts at a root named a.
  static Object* FindByName(std::string_view path);

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }

  // Tree. Reparenting keeps the place in the world, or the local place.
  Object* Parent() const { return parent_; }
  std::span<Object* const> Children() const { return children_; }
  void SetParent(Object* parent, bool keep_world_place);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped
  void SetLast() { SetSiblingIndex(1 << 30); }
  Object* Find(std::string_view path) const;  // children by slash path; "" is the object itself
  bool IsBelow(const Object& other) const;    // a child, grandchild … of other

  bool ActiveSelf() const { return active_self_; }
  bool Active() const { return active_; }  // with all its parents
  void SetActive(bool active);

  int Layer() const { return layer_; }
  void SetLayer(int layer) { layer_ = layer; }
  void SetLayerOfTree(int layer);

  void SurviveLoads();  // moves up to the root
  void Destroy();
  bool IsDestroyed() const { return destroyed_; }

  // Place. For objects with a Rect the local x and y follow from its anchors.
  glm::vec3 LocalPosition() const;
  void SetLocalPosition(glm::vec3 position);
  glm::quat LocalRotation() const { return rotation_; }
  void SetLocalRotation(glm::quat rotation);
  glm::vec3 LocalAngles() const;  // degrees in [0, 360)
  void SetLocalAngles(glm::vec3 degrees);
  glm::vec3 LocalScale() const { return scale_; }
  void SetLocalScale(glm::vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(glm::vec3(scale)); }

  glm::vec3 Position() const;
  void SetPosition(glm::vec3 world);
  glm::quat Rotation() const;
  void SetRotation(glm::quat world);
  glm::vec3 Forward() const { return Rotation() * glm::vec3(0, 0, 1); }
  const glm::mat4& WorldMatrix() const;
  glm::vec3 ToWorld(glm::vec3 local) const;
  glm::vec3 ToLocal(glm::vec3 world) const;
  uint32_t PlaceVersion() const;  // grows whenever the world matrix changes
  // Where pictures show the object: the world matrix, but for moving bodies, which are shown between two steps.
  glm::mat4 PictureMatrix() const;
  void ShowAs(const glm::mat4* world) { shown_ = world; }  // null: as it stands; the matrix stays the caller's

  // Components.
  template <class T, class... A>
  T& Add(A&&... a) {
    auto owned = std::make_unique<T>(std::forward<A>(a)...);
    T& component = *owned;
    Attach(std::move(owned));
    return component;
  }
  Component& Attach(std::unique_ptr<Component> component);
  void Remove(Component& component);
  template <class T>
  T* Get() const {
    for (const auto& component : components_) {
      if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* GetInParents() const {  // the object itself first
    for (const Object* o = this; o; o = o->parent_) {
      if (T* found = o->Get<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow() const {  // the object itself first, then its tree in order
    std::vector<T*> found;
    CollectBelow(found);
    return found;
  }
  std::span<const std::unique_ptr<Component>> Components() const { return components_; }
  Rect* GetRect() const { return rect_; }

  // What the template's author wrote beside the object and only its user understands: sprites of states, colours,
  // sizes.
  const std::string& Data(const std::string& name) const;  // "" when missing
  void SetData(std::string name, std::string value) { data_[std::move(name)] = std::move(value); }
  const std::map<std::string, std::string>& AllData() const { return data_; }

  // For the owner of the frame loop and for Rect.
  void PlaceChanged();

  ~Object() override;

 private:
  friend class SceneLists;
  friend class Rect;
  explicit Object(std::string name) : name_(std::move(name)) {}
  template <class T>
  void CollectBelow(std::vector<T*>& found) const {
    for (const auto& component : components_) {
      if (auto* c = dynamic_cast<T*>(component.get())) found.push_back(c);
    }
    for (const Object* child : children_) child->CollectBelow(found);
  }
  void SettleActive();
  void RunDestroyed();
  std::vector<Object*>& Siblings();

  std::string name_;
  Object* parent_ = nullptr;
  std::vector<Object*> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Rect* rect_ = nullptr;
  std::map<std::string, std::string> data_;
  int scene_ = 0;
  int layer_ = 0;
  bool active_self_ = true, active_ = true, destroyed_ = false, told_destroyed_ = false;

  glm::vec3 position_{0}, scale_{1};
  glm::quat rotation_{1, 0, 0, 0};
  mutable glm::mat4 world_{1};
  mutable bool world_valid_ = false;
  mutable uint32_t version_ = 1;
  const glm::mat4* shown_ = nullptr;
};

inline bool Component::ActiveAndEnabled() const { return enabled_ && object_ && object_->Active(); }
inline Rect* Component::GetRect() const { return object_->GetRect(); }

// Numbers of the named layers that objects, casts and cameras are sorted by: "Default", "UI", "MiddleUI", "BackUI",
// "Wall", "Entity". An unknown name is 0, the layer "Default".
int LayerByName(std::string_view name);

}  // namespace engine
