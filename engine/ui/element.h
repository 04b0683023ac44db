// One element of a screen, as code meets it: a small value that finds the components on its object. What the layout did
// not give is added. Empty once the object is gone; only then must it not be asked for components.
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
  Text& text() const { return part<Text>(); }
  CanvasGroup& group() const { return part<CanvasGroup>(); }
  ScrollView& scroll() const { return part<ScrollView>(); }
  InputField& input() const { return part<InputField>(); }
  Toggle& toggle() const { return part<Toggle>(); }
  Slider& slider() const { return part<Slider>(); }
  template <class T>
  T& part() const {
    return object_->GetOrAdd<T>();
  }

 private:
  Ref<Object> object_;
};

}  // namespace engine
