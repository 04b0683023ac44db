// References to things that may die: a Ref names its object as long as it lives and is empty afterwards.
// Main thread only.
#pragma once

#include <type_traits>
#include <utility>

namespace engine {

class Handled {
 public:
  Handled() = default;
  Handled(const Handled&) = delete;
  Handled& operator=(const Handled&) = delete;
  virtual ~Handled() { Forget(); }

 protected:
  // Empties all references at once; what is about to die calls it before its last hook returns.
  void Forget() {
    if (!anchor_) return;
    anchor_->target = nullptr;
    Drop(anchor_);
    anchor_ = nullptr;
  }

 private:
  template <class T>
  friend class Ref;
  struct Anchor {
    Handled* target;
    int users;
  };
  static void Drop(Anchor* anchor) {
    if (anchor && --anchor->users == 0) delete anchor;
  }
  mutable Anchor* anchor_ = nullptr;
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) {
    if (!object) return;
    const Handled* handled = object;
    if (!handled->anchor_) handled->anchor_ = new Handled::Anchor{const_cast<Handled*>(handled), 1};
    anchor_ = handled->anchor_;
    ++anchor_->users;
  }
  Ref(const Ref& other) : anchor_(other.anchor_) {
    if (anchor_) ++anchor_->users;
  }
  Ref(Ref&& other) noexcept : anchor_(std::exchange(other.anchor_, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(anchor_, other.anchor_);
    return *this;
  }
  ~Ref() { Handled::Drop(anchor_); }

  T* Get() const { return anchor_ && anchor_->target ? static_cast<T*>(anchor_->target) : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

 private:
  Handled::Anchor* anchor_ = nullptr;
};

}  // namespace engine
