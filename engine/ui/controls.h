// Elements that answer fingers: scroll view, input field, toggle, slider, and the springy look of a button.
#pragma once

#include <cmath>
#include <functional>

#include "engine/ui/pointer.h"
#include "engine/ui/text.h"

namespace engine {

// Shrinks to 95 % while pressed, and comes back with a small bounce. Disabled, it leaves the scale alone.
class ButtonPress : public PointerTarget {
 public:
  void PointerDown(const PointerEvent&) override;
  void PointerUp(const PointerEvent&) override;

 protected:
  void BecameInactive() override;
  void Update() override;

 private:
  void Show(float factor);
  float shown_ = 1, speed_ = 0;  // a factor on the scale that others give the object
  glm::vec3 plain_{1}, set_{1};
  bool pressed_ = false;
};

// Shows a part of its content, which a finger moves with weight and a soft end. The viewport, whose mask clips the
// content, is the own rectangle unless another one is given.
class ScrollView : public PointerTarget {
 public:
  Rect* Content() const { return content_.Get(); }
  void SetContent(Rect* content) { content_ = content; }
  Rect* Viewport() const { return viewport_ ? viewport_.Get() : GetRect(); }
  void SetViewport(Rect* viewport) { viewport_ = viewport; }
  void SetAxes(bool horizontal, bool vertical);
  void SetVelocity(glm::vec2 velocity) { velocity_ = velocity; }
  void StopMovement() { velocity_ = glm::vec2(0); }
  void GlideUp(float units);  // from where it is now
  void SetElastic(bool on) { elastic_ = on; }
  glm::vec2 Position() const;            // the content's anchored position
  void SetPosition(glm::vec2 position);  // a finger that drags goes on from there
  bool Dragging() const { return dragging_; }
  std::function<void()> on_moved;  // after every change of the position, from code too

  bool HandlesDrags() const override { return true; }
  bool MovesAlong(glm::vec2 way) const override { return std::abs(way.y) >= std::abs(way.x) ? vertical_ : horizontal_; }
  void MayDrag(const PointerEvent&) override { StopMovement(); }
  void BeginDrag(const PointerEvent& event) override;
  void Drag(const PointerEvent& event) override;
  void EndDrag(const PointerEvent& event) override;

 protected:
  void Attached() override;
  void BecameInactive() override;
  void Update() override;

 private:
  glm::vec2 Overshoot() const;  // what brings the content back into its range
  void MoveTo(glm::vec2 position);
  Ref<Rect> content_, viewport_;
  bool horizontal_ = false, vertical_ = true, elastic_ = true, dragging_ = false;
  int finger_ = 0;
  glm::vec2 velocity_{0}, grab_{0}, held_{0}, start_{0}, told_{0}, last_{0};
};

class InputField : public PointerTarget {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);  // fires on_changed when the text really changes
  void SetLimit(int characters) { limit_ = characters; }
  void SetParts(Text* written, Object* placeholder, bool several_lines = false);
  bool Focused() const { return Writing() == this; }
  void Focus();
  void Blur();                   // fires on_end_edit; a field that vanishes while it is written in does not
  static InputField* Writing();  // the one with the focus, if any
  std::function<void(const std::string&)> on_changed, on_end_edit;

  void PointerClick(const PointerEvent&) override;
  // From the input layer.
  void Type(const std::string& utf8);
  void Backspace();

 protected:
  void BecameInactive() override;
  void Update() override;

 private:
  void Show();
  void ShowCaret();
  void Leave();
  void ShowLine(Text::OneLine shown);
  std::string text_;
  int limit_ = 0;  // 0 = none
  bool several_lines_ = false;
  Ref<Text> written_;
  Ref<Object> placeholder_, caret_;
};

class Toggle : public PointerTarget {
 public:
  bool On() const { return on_; }
  void SetOn(bool on);  // silent
  void SetParts(Object* on, Object* off);
  std::function<void(bool)> on_changed;
  void PointerClick(const PointerEvent&) override;

 private:
  bool on_ = false;
  Ref<Object> on_part_, off_part_;
};

class Slider : public PointerTarget {
 public:
  float Value() const { return value_; }
  void SetValue(float value);  // silent; 0 to 1
  void SetParts(class Image* fill, Rect* handle);
  std::function<void(float)> on_changed;
  void PointerDown(const PointerEvent& event) override;
  bool HandlesDrags() const override { return true; }
  void Drag(const PointerEvent& event) override;

 private:
  void Follow(const PointerEvent& event);
  float value_ = 0;
  Ref<Image> fill_;
  Ref<Rect> handle_;
};

}  // namespace engine
