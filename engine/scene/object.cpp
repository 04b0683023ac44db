/*
 * Keeps a tree in which every object owns its children and components, and works out where each
 * one stands in the world. Moving an object only marks its matrix and those below it as stale;
 * WorldMatrix rebuilds them when somebody asks. A change of activity is pushed down the tree at
 * once, and each component's Settle turns it into a hook. Destroy merely queues: SceneLists::Free
 * later runs the hooks while the object still hangs in the tree, then unlinks and deletes it.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/rect.h"
#include "engine/scene/scene_lists.h"

namespace engine {

// --- Component -------------------------------------------------------------------------------------------------------

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  // Without an object only the flag is kept; Attach settles the component later.
  if (object_) Settle();
}

void Component::Settle() {
  bool now = ActiveAndEnabled();
  if (now == settled_active_) return;
  // Stored before the hook runs, so a hook that switches its own component off comes back here,
  // sees the difference and gets its BecameInactive.
  settled_active_ = now;
  ++SceneLists::tree_version;
  now ? BecameActive() : BecameInactive();
}

void Component::WantUpdates(bool want) {
  // The flag keeps a component in the list at most once, which matters because Leave clears just
  // the first entry it finds.
  if (want == wants_updates_) return;
  wants_updates_ = want;
  want ? SceneLists::Join(SceneLists::updates, *this) : SceneLists::Leave(SceneLists::updates, *this);
}

void Component::WantPhysicsSteps(bool want) {
  if (want == wants_steps_) return;
  wants_steps_ = want;
  want ? SceneLists::Join(SceneLists::steps, *this) : SceneLists::Leave(SceneLists::steps, *this);
}

// --- Making and freeing ----------------------------------------------------------------------------------------------

Object& Object::Create(std::string name, Object* parent) {
  Object* object = new Object(std::move(name));
  ++SceneLists::objects;
  ++SceneLists::tree_version;
  object->parent_ = parent;
  object->scene_ = SceneLists::current;
  if (parent) {
    // Copied without any hook, since a new object has no components to tell.
    object->active_ = parent->active_;
    object->layer_ = parent->layer_;
  }
  // Siblings goes by parent_, so the parent has to be set by now. This entry is what owns the
  // object.
  object->Siblings().push_back(object);
  return *object;
}

Object::~Object() {
  // Comes first so that no Ref reaches an object that is already half taken apart.
  Forget();
  while (!children_.empty()) {
    Object* child = children_.back();
    children_.pop_back();
    delete child;
  }
  // The lists hold bare pointers, so all components leave them before the first one is freed.
  for (auto& component : components_) {
    component->WantUpdates(false);
    component->WantPhysicsSteps(false);
  }
  while (!components_.empty()) components_.pop_back();
  --SceneLists::objects;
  ++SceneLists::tree_version;
}

void Object::Destroy() {
  if (destroyed_) return;
  destroyed_ = true;
  ++SceneLists::tree_version;
  // The queue holds a Ref: if a parent is freed first, the entry is empty and FreeDestroyed passes
  // over it.
  SceneLists::condemned.emplace_back(this);
}

void Object::RunDestroyed() {
  // Needs its own flag, because Destroy has already set destroyed_ on the object it was called
  // for, but not on the children.
  if (told_destroyed_) return;
  told_destroyed_ = destroyed_ = true;
  // Children hear of it before the own components. Counting by index against the current size also
  // reaches what a hook adds meanwhile.
  for (size_t i = 0; i < children_.size(); ++i) children_[i]->RunDestroyed();
  for (size_t i = 0; i < components_.size(); ++i) {
    Component& component = *components_[i];
    if (component.settled_active_) {
      // Cleared by hand: the object may still be active, so Settle would see no change here.
      component.settled_active_ = false;
      component.BecameInactive();
    }
    component.Destroyed();
  }
}

void SceneLists::Free(Object& object) {
  object.RunDestroyed();
  // Looked up after the hooks, as these may have moved the object or its siblings.
  auto& siblings = object.Siblings();
  siblings.erase(std::find(siblings.begin(), siblings.end(), &object));
  delete &object;
}

// --- Tree ------------------------------------------------------------------------------------------------------------

std::vector<Object*>& Object::Siblings() { return parent_ ? parent_->children_ : SceneLists::roots; }

void Object::SetParent(Object* parent, bool keep_world_place) {
  // Hanging an object below itself would close a ring, and every walk up the parents would run
  // forever.
  if (parent == parent_ || parent == this || (parent && parent->IsBelow(*this))) return;
  glm::vec3 position{}, scale{1};
  glm::quat rotation{1, 0, 0, 0};
  // Multiplies the scales axis by axis up the chain, leaving rotations out of account.
  auto world_scale = [](const Object* o) {
    glm::vec3 s(1);
    for (; o; o = o->parent_) s *= o->scale_;
    return s;
  };
  if (keep_world_place) {
    position = Position();
    rotation = Rotation();
    scale = world_scale(this);
  }
  auto& siblings = Siblings();
  siblings.erase(std::find(siblings.begin(), siblings.end(), this));
  parent_ = parent;
  Siblings().push_back(this);
  ++SceneLists::tree_version;
  PlaceChanged();
  if (keep_world_place) {
    glm::vec3 outer = world_scale(parent_);
    // A scale of 2 below a parent of 3 is 6 in the world; below a new parent of 4 it becomes 1.5.
    // An outer scale of 0 cannot be divided by, so the world scale is taken as it is.
    for (int i = 0; i < 3; ++i) scale_[i] = outer[i] != 0 ? scale[i] / outer[i] : scale[i];
    SetRotation(rotation);
    SetPosition(position);
  }
  // Comes last, so that hooks find the object at its final place.
  SettleActive();
}

int Object::SiblingIndex() const {
  auto& siblings = const_cast<Object*>(this)->Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  siblings.erase(std::find(siblings.begin(), siblings.end(), this));
  // The size is taken after the object has left: of four siblings three remain, and the huge index
  // of SetLast is clamped to 3, the end.
  siblings.insert(siblings.begin() + std::clamp<int>(index, 0, static_cast<int>(siblings.size())), this);
  ++SceneLists::tree_version;
}

Object* Object::Find(std::string_view path) const {
  const Object* at = this;
  while (!path.empty()) {
    size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    // Follows the first child of that name, active or not, and does not go back to try a namesake
    // when a later part is missing.
    auto child = std::find_if(at->children_.begin(), at->children_.end(), [&](Object* o) { return o->name_ == name; });
    if (child == at->children_.end()) return nullptr;
    at = *child;
  }
  return const_cast<Object*>(at);
}

Object* Object::FindByName(std::string_view path) {
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  std::string_view rest = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
  // A stack walked depth first; filling it in reverse makes the first sibling come off first.
  std::vector<Object*> open(SceneLists::roots.rbegin(), SceneLists::roots.rend());
  while (!open.empty()) {
    Object* object = open.back();
    open.pop_back();
    if (!object->active_ || object->destroyed_) continue;
    if (object->name_ == name) {
      // The first part may match at any depth. If the rest is missing below this object, the
      // search goes on, also among its children.
      if (Object* found = object->Find(rest)) return found;
    }
    open.insert(open.end(), object->children_.rbegin(), object->children_.rend());
  }
  return nullptr;
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* o = parent_; o; o = o->parent_) {
    if (o == &other) return true;
  }
  return false;
}

void Object::SetActive(bool active) {
  active_self_ = active;
  SettleActive();
}

void Object::SettleActive() {
  bool active = active_self_ && (!parent_ || parent_->active_);
  // Children depend on this flag alone from above, so when it stays, nothing below can change. A
  // child switched off itself stops the walk in the same way.
  if (active == active_) return;
  active_ = active;
  ++SceneLists::tree_version;
  for (size_t i = 0; i < components_.size(); ++i) components_[i]->Settle();
  for (size_t i = 0; i < children_.size(); ++i) children_[i]->SettleActive();
}

void Object::SetLayerOfTree(int layer) {
  layer_ = layer;
  for (Object* child : children_) child->SetLayerOfTree(layer);
}

void Object::SurviveLoads() {
  // Has to become a root, because loads read the scene number of roots only.
  SetParent(nullptr, true);
  SceneLists::SetSurvives(*this);
}

Component& Object::Attach(std::unique_ptr<Component> owned) {
  Component& component = *owned;
  component.object_ = this;
  if (auto* rect = dynamic_cast<Rect*>(&component)) {
    rect_ = rect;
    // From now on the local x and y come from the anchors, so a matrix built before is stale.
    PlaceChanged();
  }
  // Added before the hooks, so that these can already find the component through Get.
  components_.push_back(std::move(owned));
  ++SceneLists::tree_version;
  component.Attached();
  component.Settle();
  return component;
}

void Object::Remove(Component& component) {
  auto it = std::find_if(components_.begin(), components_.end(), [&](auto& c) { return c.get() == &component; });
  if (it == components_.end()) return;
  if (component.settled_active_) {
    component.settled_active_ = false;
    component.BecameInactive();
  }
  component.Destroyed();
  // Done after the hooks, which might have asked for updates once more.
  component.WantUpdates(false);
  component.WantPhysicsSteps(false);
  if (&component == rect_) rect_ = nullptr;
  // Searched again, because the hooks may have added or removed components and so spoiled the
  // iterator.
  it = std::find_if(components_.begin(), components_.end(), [&](auto& c) { return c.get() == &component; });
  components_.erase(it);
  ++SceneLists::tree_version;
}

const std::string& Object::Data(const std::string& name) const {
  static const std::string none;
  auto it = data_.find(name);
  return it == data_.end() ? none : it->second;
}

// --- Place -----------------------------------------------------------------------------------------------------------

// A valid matrix has valid parents, so below an invalid one there is nothing left to do.
void Object::PlaceChanged() {
  if (!world_valid_) return;
  world_valid_ = false;
  for (Object* child : children_) child->PlaceChanged();
}

glm::vec3 Object::LocalPosition() const { return rect_ ? glm::vec3(rect_->LocalPlace(), position_.z) : position_; }

void Object::SetLocalPosition(glm::vec3 position) {
  position_ = position;
  // The anchored position is one summand of LocalPlace, so adding the difference lands exactly on
  // the target: at place 30 with anchored 10, moving to 50 makes anchored 30.
  if (rect_) rect_->anchored_ += glm::vec2(position) - rect_->LocalPlace();
  PlaceChanged();
}

void Object::SetLocalRotation(glm::quat rotation) {
  rotation_ = glm::normalize(rotation);
  PlaceChanged();
}

glm::vec3 Object::LocalAngles() const {
  glm::mat3 m = glm::mat3_cast(rotation_);
  // Undoes the order of SetLocalAngles. The clamp keeps rounding from pushing the sine past 1,
  // where asin has no answer.
  glm::vec3 a = glm::degrees(glm::vec3(std::asin(glm::clamp(-m[2][1], -1.0f, 1.0f)), std::atan2(m[2][0], m[2][2]),
                                       std::atan2(m[0][1], m[1][1])));
  // Within about a quarter degree of straight up or down, y and z turn about the same axis and
  // cannot be told apart. All of it goes to y: angles of 90, 30, 10 read back as 90, 20, 0.
  if (std::abs(m[2][1]) > 0.99999f) a = glm::vec3(a.x, glm::degrees(std::atan2(-m[0][2], m[0][0])), 0);
  for (int i = 0; i < 3; ++i) {
    if (a[i] < 0) a[i] += 360;
    // Adding 360 to a tiny negative angle can round to 360 itself, which is outside the range.
    if (a[i] >= 360) a[i] -= 360;
  }
  return a;
}

void Object::SetLocalAngles(glm::vec3 degrees) {
  glm::vec3 a = glm::radians(degrees);
  SetLocalRotation(glm::angleAxis(a.y, glm::vec3(0, 1, 0)) * glm::angleAxis(a.x, glm::vec3(1, 0, 0)) *
                   glm::angleAxis(a.z, glm::vec3(0, 0, 1)));
}

void Object::SetLocalScale(glm::vec3 scale) {
  scale_ = scale;
  PlaceChanged();
}

const glm::mat4& Object::WorldMatrix() const {
  if (!world_valid_) {
    glm::mat4 local = glm::mat4_cast(rotation_);
    for (int i = 0; i < 3; ++i) local[i] *= scale_[i];
    local[3] = glm::vec4(LocalPosition(), 1);
    // Asking the parent makes its matrix valid first, which is the rule PlaceChanged relies on
    // when it stops early.
    world_ = parent_ ? parent_->WorldMatrix() * local : local;
    world_valid_ = true;
    // Counts rebuilds, so several moves between two reads raise it once.
    ++version_;
  }
  return world_;
}

uint32_t Object::PlaceVersion() const {
  WorldMatrix();
  return version_;
}

glm::mat4 Object::PictureMatrix() const {
  if (shown_) return *shown_;
  for (const Object* o = parent_; o; o = o->parent_) {
    // Hangs the place relative to the nearest shown ancestor onto its shown matrix: a child at 12
    // of a body at 10 that is shown at 9.5 appears at 11.5.
    if (o->shown_) return *o->shown_ * (glm::inverse(o->WorldMatrix()) * WorldMatrix());
  }
  return WorldMatrix();
}

glm::vec3 Object::Position() const { return glm::vec3(WorldMatrix()[3]); }

void Object::SetPosition(glm::vec3 world) { SetLocalPosition(parent_ ? parent_->ToLocal(world) : world); }

// Multiplied from the rotations rather than read off the matrix, whose columns also carry the
// scale.
glm::quat Object::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }

void Object::SetRotation(glm::quat world) {
  SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * world : world);
}

glm::vec3 Object::ToWorld(glm::vec3 local) const { return glm::vec3(WorldMatrix() * glm::vec4(local, 1)); }

// A side that is scaled to nothing (flat pictures have no depth) leaves the others to be found.
glm::vec3 Object::ToLocal(glm::vec3 world) const {
  glm::mat4 matrix = WorldMatrix();
  for (int i = 0; i < 3; ++i) {
    if (glm::vec3(matrix[i]) != glm::vec3(0)) continue;
    // With scale 2, 2, 0 the third column becomes 0, 0, 4, so the matrix can be inverted and x and
    // y come out right. With two sides at nothing the product is zero too, and the origin is
    // returned below.
    matrix[i] = glm::vec4(glm::cross(glm::vec3(matrix[(i + 1) % 3]), glm::vec3(matrix[(i + 2) % 3])), 0);
  }
  if (glm::determinant(matrix) == 0) return glm::vec3(0);
  return glm::vec3(glm::inverse(matrix) * glm::vec4(world, 1));
}

int LayerByName(std::string_view name) {
  // The position is the layer's number, so "Wall" is 4, and inserting a name earlier would shift
  // those after it.
  static constexpr std::array<std::string_view, 6> names = {"Default", "UI", "MiddleUI", "BackUI", "Wall", "Entity"};
  auto it = std::find(names.begin(), names.end(), name);
  return it == names.end() ? 0 : static_cast<int>(it - names.begin());
}

}  // namespace engine
