// A field of the tools. What code shows in it does not count as written, and never disturbs who writes in it.
#pragma once

#include <functional>
#include <string>

#include "engine/ui/controls.h"

class ToolField {
 public:
  using Written = std::function<void(const std::string&)>;

  // Calls when somebody leaves the field with another text than it showed; `at_once` with each letter too.
  void Init(engine::InputField& field, Written written, bool at_once = false) {
    field_ = &field;
    field.on_end_edit = [this, written](const std::string& text) {
      if (text == shown_) return;
      shown_ = text;
      written(text);
    };
    if (!at_once) return;
    field.on_changed = [this, written](const std::string& text) {
      if (!showing_) written(text);
    };
  }

  void Show(const std::string& text) {
    if (!field_ || field_->Focused()) return;
    shown_ = text;
    showing_ = true;
    field_->SetText(text);
    showing_ = false;
  }

  std::string Text() const { return field_ ? field_->GetText() : std::string(); }

 private:
  engine::Ref<engine::InputField> field_;
  std::string shown_;
  bool showing_ = false;
};
