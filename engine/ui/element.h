// One element of a screen, as code meets it: a small value that finds the components on its object. What the layout did
// not give is added; a text, a list or a switch that has to be added is a mistake and complained of. Empty once the
// object is gone; only then must it not be asked for components.
#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/graphic.h"
#include "engine/ui/text.h"

namespace engine {

class Element {
 public:
  Element() = default;
  explicit Element(Object* object) : object_(object) {}

  explicit operator bool() const { return static_cast<bool>(object_); }
  operator Object*() const { return object_.Get(); }
  Object* operator->() const { return object_.Get(); }

  Rect& rect() const { return part<Rect>(); }
  Image& image() const { return part<Image>(); }
  RawImage& raw() const { return part<RawImage>(); }
  Text& text() const { return made<Text>("text"); }
  CanvasGroup& group() const { return part<CanvasGroup>(); }
  ScrollView& scroll() const { return made<ScrollView>("scroll"); }
  InputField& input() const { return made<InputField>("input"); }
  Toggle& toggle() const { return made<Toggle>("toggle"); }
  Slider& slider() const { return made<Slider>("slider"); }
  template <class T>
  T& part() const {
    return object_->GetOrAdd<T>();
  }

 private:
  // What only its own tag in the layout makes whole.
  template <class T>
  T& made(const char* tag) const {
    T* found = object_->Get<T>();
    return found ? *found : (ComplainOfKind(tag), part<T>());
  }
  void ComplainOfKind(const char* tag) const;
  Ref<Object> object_;
};

}  // namespace engine
