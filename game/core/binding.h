// What the bindings that assetkit writes for each layout stand on: its elements by path, each looked up once, and its
// keyed texts set in the player's language.
//
//   class Orvane_UIPauseView : public Orvane_UIPauseViewBinding   // #include "ui/pause_binding.h"
//   OnTap(main_rect_close_btn(), [this] { … });   // view_flow.h
//
// A view that overrides OnInit, Refresh or OnViewDestroyed calls the binding's first; so does a widget with Attached.
#pragma once

#include <array>

#include "engine/ui/element.h"
#include "game/core/ui_view_base.h"
#include "game/core/z_event_listener.h"

// An element of a layout, whose button() hears of fingers.
struct UIElement : engine::Element {
  using Element::Element;
  Orvane_ZEventListener& button() const { return *Orvane_ZEventListener::Get(*this); }
};

// Beside a text that follows something, such as a time: writes it whenever its view opens.
class TextWriter : public engine::Component {
 public:
  virtual void Write() = 0;
};

// Sets every text below that its layout gave a key, or that has a writer.
void LocalizeTexts(engine::Object& root);

template <class Base, size_t count>
class LayoutBinding : public Base {
 protected:
  UIElement At(size_t number, const char* path) {
    UIElement& element = elements_[number];
    if (!element) element = UIElement(this->GetObject().Find(path));
    return element;
  }
  void Forget() { elements_ = {}; }

 private:
  std::array<UIElement, count> elements_;
};

template <size_t count>
class ViewBinding : public LayoutBinding<UIViewBase, count> {
 public:
  void OnInit() override {}
  void OnViewDestroyed() override { this->Forget(); }
  void Refresh() override { LocalizeTexts(this->GetObject()); }
};

template <size_t count>
class WidgetBinding : public LayoutBinding<engine::Component, count> {
 protected:
  void Attached() override { LocalizeTexts(this->GetObject()); }
};
