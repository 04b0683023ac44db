// How each toy lies in a slot of the bar: a list of all toys, the one that is chosen in its slot, and its numbers.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/texture.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/tools/tool_field.h"
#include "ui/adjust_entity_binding.h"

class Orvane_UIAdjustEntityNodeWidget final : public Orvane_UIAdjustEntityNodeWidgetBinding {
 public:
  bool IsComplete = false;  // there is a picture of it
  std::string EntityName;
  void SetName(const std::string& name);
  void SetSelected(bool on) { select_go()->SetActive(on); }
  void SetComplete(bool on) { complete_go()->SetActive(IsComplete = on); }
};

class Orvane_UIAdjustEntityView final : public Orvane_UIAdjustEntityViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnUpdate() override;
  void SetSize() override;
  void RefreshCompleteMarks(const std::string& name);  // "": of all

 private:
  using Row = Orvane_UIAdjustEntityNodeWidget;

  // A field and a slider for the same number.
  struct Number {
    float low, high;
    std::function<float()> get;
    std::function<void(float)> set;
    ToolField field;
    engine::Ref<engine::Slider> slider;
  };
  void InitNumbers();
  void InitNumber(Number& number, UIElement input, UIElement slider);
  void InitButtons();
  void RefreshAllFields();

  void RebuildEntityList();
  void SelectEntity(const std::string& name);
  void SelectFirstIncomplete();
  void ScrollTo(const Row& row);
  void SearchEntity(const std::string& text);
  void DeleteEntity(const std::string& name);
  void RotateByDrag(glm::vec2 pointer);

  std::shared_ptr<engine::Texture> picture_;
  WidgetList<Row> rows_;
  std::array<Number, 10> numbers_;
  ToolField search_;
  std::string selected_;
  glm::vec2 last_pointer_{0};
  bool alt_ = false;
};

class Orvane_UIAdjustEntityViewCtrl final : public UIViewCtrl<Orvane_UIAdjustEntityView> {
 public:
  Orvane_UIAdjustEntityViewCtrl() {
    Hear(bw_OnCaptureEntityOver,
         [](Orvane_UIAdjustEntityView& view, const Args& args) { view.RefreshCompleteMarks(args.Text(0)); });
  }
};
