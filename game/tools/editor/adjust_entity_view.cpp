#include "game/tools/editor/adjust_entity_view.h"

#include <algorithm>

#include "engine/data/words.h"
#include "engine/ui/pointer.h"
#include "game/core/format.h"
#include "game/state/config_tools.h"
#include "game/tools/editor/entity_tool.h"
#include "game/tools/messages.h"

namespace tool = Orvane_EditorEntityTool;

void Orvane_UIAdjustEntityNodeWidget::SetName(const std::string& name) {
  EntityName = name;
  entity_name_txt().text().SetText(name);
}

// --- Numbers ---------------------------------------------------------------------------------------------------------

void Orvane_UIAdjustEntityView::InitNumber(Number& number, UIElement input, UIElement slider) {
  auto set = [this, &number](float value) {
    number.set(std::clamp(value, number.low, number.high));
    RefreshAllFields();
  };
  number.field.Init(
      input.input(), [set](const std::string& text) { set(engine::ReadNumber<float>(text).value_or(0)); }, true);
  number.slider = &slider.slider();
  number.slider->on_changed = [&number, set](float share) { set(number.low + share * (number.high - number.low)); };
}

void Orvane_UIAdjustEntityView::RefreshAllFields() {
  for (Number& number : numbers_) {
    float value = number.get();
    number.field.Show(FormatText("{0:F2}", {value}));
    number.slider->SetValue((value - number.low) / (number.high - number.low));
  }
  func_rect_options_rect_show_bound_btn_show_bound_flag_go()->SetActive(tool::ShowBounds());
}

// --- The view's life -------------------------------------------------------------------------------------------------

void Orvane_UIAdjustEntityView::OnInit() {
  Orvane_UIAdjustEntityViewBinding::OnInit();
  rows_.Init(m_UI_ADJUST_ENTITY_NODE, entities_sr_rect_entities_sr_viewport_entities_rect());
  picture_ = engine::Texture::Target({512, 512}, true);
  monitor_rect_monitor_raw().raw().SetTexture(picture_);
  search_.Init(
      entities_sr_rect_search_input().input(), [this](const std::string& text) { SearchEntity(text); }, true);
  InitNumbers();
  InitButtons();
  auto& listener = monitor_rect_monitor_raw().button();
  listener.OnStartDrag = [this](const engine::PointerEvent& event) { last_pointer_ = event.position; };
  listener.OnDraging = [this](const engine::PointerEvent& event) { RotateByDrag(event.position); };
}

void Orvane_UIAdjustEntityView::InitNumbers() {
  size_t next = 0;
  auto add = [&](float low, float high, auto get, auto set, std::initializer_list<std::array<UIElement, 2>> axes) {
    int axis = 0;
    for (const auto& [input, slider] : axes) {
      Number& number = numbers_[next++];
      number.low = low, number.high = high;
      number.get = [=] { return get()[axis]; };
      number.set = [=](float value) {
        glm::vec3 all = get();
        all[axis] = value;
        set(all);
      };
      InitNumber(number, input, slider);
      ++axis;
    }
  };
  add(-1, 1, tool::GetPosition, tool::SetPosition,
      {{func_rect_pos_rect_pos_x_rect_pos_x_input(), func_rect_pos_rect_pos_x_rect_pos_x_slider()},
       {func_rect_pos_rect_pos_y_rect_pos_y_input(), func_rect_pos_rect_pos_y_rect_pos_y_slider()},
       {func_rect_pos_rect_pos_z_rect_pos_z_input(), func_rect_pos_rect_pos_z_rect_pos_z_slider()}});
  add(0, 360, tool::GetRotation, tool::SetRotation,
      {{func_rect_rotate_rect_rotate_x_rect_rotate_x_input(), func_rect_rotate_rect_rotate_x_rect_rotate_x_slider()},
       {func_rect_rotate_rect_rotate_y_rect_rotate_y_input(), func_rect_rotate_rect_rotate_y_rect_rotate_y_slider()},
       {func_rect_rotate_rect_rotate_z_rect_rotate_z_input(), func_rect_rotate_rect_rotate_z_rect_rotate_z_slider()}});
  add(0, 360, tool::GetLightRotation, tool::SetLightRotation,
      {{func_rect_light_rotate_rect_light_rotate_x_rect_light_rotate_x_input(),
        func_rect_light_rotate_rect_light_rotate_x_rect_light_rotate_x_slider()},
       {func_rect_light_rotate_rect_light_rotate_y_rect_light_rotate_y_input(),
        func_rect_light_rotate_rect_light_rotate_y_rect_light_rotate_y_slider()},
       {func_rect_light_rotate_rect_light_rotate_z_rect_light_rotate_z_input(),
        func_rect_light_rotate_rect_light_rotate_z_rect_light_rotate_z_slider()}});
  add(
      0, 1, [] { return glm::vec3(tool::GetScale()); }, [](glm::vec3 scale) { tool::SetScale(scale.x); },
      {{func_rect_scale_rect_scale_entity_rect_scale_entity_input(),
        func_rect_scale_rect_scale_entity_rect_scale_entity_slider()}});
}

void Orvane_UIAdjustEntityView::InitButtons() {
  func_rect_options_rect_show_bound_btn().button().OnClick = [this] {
    tool::SetShowBounds(!tool::ShowBounds());
    RefreshAllFields();
  };
  func_rect_btns_rect_save_btn().button().OnClick = tool::SaveAdjust;
  func_rect_btns_rect_save_default_btn().button().OnClick = tool::SaveAsDefault;
  func_rect_btns_rect_capture_btn().button().OnClick = tool::Capture;
  func_rect_btns_rect_reset_btn().button().OnClick = [this] {
    tool::ReloadEntity();
    RefreshAllFields();
  };
  func_rect_btns_rect_exit_btn().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_AdjustEntity); };
  func_rect_btns_rect_export_btn().button().OnClick = [] {
    std::string error = EntityConfigMgr::ExportAdjustSheet();
    error.empty() ? ShowToast("导出成功") : ShowFailure(error);
  };
  func_rect_btns_rect_import_btn().button().OnClick = [this] {
    std::string error = EntityConfigMgr::ImportAdjustSheet();
    if (!error.empty()) return ShowFailure(error);
    RebuildEntityList();
    tool::ReloadEntity();
    RefreshAllFields();
  };
}

// The picture is a square beside the list. The numbers fill what is left: below it, on a wide screen to its right.
void Orvane_UIAdjustEntityView::SetSize() {
  constexpr float kNumbersHeight = 500, kNumbersWidth = 460;  // at least
  const glm::vec2 all = GetRect()->Size();
  const float list = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_ADJUST_ENTITY_NODE)->Size().x, rest = all.x - list;
  const bool wide = all.y - rest < kNumbersHeight;
  const float side = wide ? std::min(all.y, rest - kNumbersWidth) : rest;
  entities_sr_rect().rect().SetSize({list, all.y});
  monitor_rect().rect().SetSize({side, side});
  monitor_rect().rect().SetAnchoredPosition({wide ? side - rest : 0, 0});
  func_rect().rect().SetSize(wide ? glm::vec2(rest - side, all.y) : glm::vec2(side, all.y - side));
  func_rect().rect().SetAnchoredPosition({0, wide ? 0 : -side});
}

void Orvane_UIAdjustEntityView::OnShow() {
  tool::OpenScene(0.378f, picture_);
  selected_.clear();
  alt_ = false;
  search_.Show("");
  RebuildEntityList();
  SelectFirstIncomplete();
}

void Orvane_UIAdjustEntityView::OnClose() { tool::CloseScene(); }

void Orvane_UIAdjustEntityView::OnUpdate() {
  if (engine::input::KeyWentDown("left alt")) alt_ = true;
  if (engine::input::KeyWentUp("left alt")) alt_ = false;
}

// --- The list --------------------------------------------------------------------------------------------------------

void Orvane_UIAdjustEntityView::RebuildEntityList() {
  std::vector<std::string> names = Orvane_ResMgr::GetInstance().AllEntityIds();
  const std::vector<std::string> deleted = EntityConfigMgr::GetDeleteList();
  std::erase_if(names, [&](const std::string& name) { return std::ranges::find(deleted, name) != deleted.end(); });
  std::ranges::sort(names);
  glm::vec2 size = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_ADJUST_ENTITY_NODE)->Size();
  entities_sr_rect_entities_sr_viewport_entities_rect().rect().SetSize(
      {size.x, size.y * static_cast<float>(names.size())});
  rows_.Show(names.size(), [&](Row& row, size_t i) {
    const std::string& name = names[i];
    row.SetName(name);
    row.SetSelected(name == selected_);
    row.SetComplete(tool::HasScreenshot(name));
    row.GetRect()->SetAnchoredPosition({0, -size.y * static_cast<float>(i)});
    Orvane_ZEventListener::Get(&row.GetObject())->OnClick = [this, name] { SelectEntity(name); };
    row.delete_btn().button().OnClick = [this, name] { DeleteEntity(name); };
  });
}

void Orvane_UIAdjustEntityView::SelectEntity(const std::string& name) {
  selected_ = name;
  for (Row* row : rows_.Shown()) row->SetSelected(row->EntityName == name);
  tool::LoadEntity(name);
  RefreshAllFields();
}

void Orvane_UIAdjustEntityView::SelectFirstIncomplete() {
  const auto& rows = rows_.Shown();
  if (rows.empty()) return;
  auto row = std::ranges::find(rows, false, &Row::IsComplete);
  const Row& chosen = row == rows.end() ? *rows.front() : **row;
  ScrollTo(chosen);
  SelectEntity(chosen.EntityName);
}

void Orvane_UIAdjustEntityView::ScrollTo(const Row& row) {
  engine::ScrollView& list = entities_sr_rect_entities_sr().scroll();
  float most = std::max(0.0f, list.Content()->Height() - list.Viewport()->Height());
  list.StopMovement();
  list.SetPosition({0, std::clamp(-row.GetRect()->AnchoredPosition().y, 0.0f, most)});
}

void Orvane_UIAdjustEntityView::SearchEntity(const std::string& text) {
  const auto& rows = rows_.Shown();
  auto row = std::ranges::find(rows, text, &Row::EntityName);
  if (row == rows.end())
    row = std::ranges::find_if(rows, [&](Row* r) { return r->EntityName.find(text) != std::string::npos; });
  if (row == rows.end()) return;
  ScrollTo(**row);
  SelectEntity((*row)->EntityName);
}

void Orvane_UIAdjustEntityView::RefreshCompleteMarks(const std::string& name) {
  for (Row* row : rows_.Shown()) {
    if (name.empty() || row->EntityName == name) row->SetComplete(tool::HasScreenshot(row->EntityName));
  }
}

void Orvane_UIAdjustEntityView::DeleteEntity(const std::string& name) {
  if (!EntityConfigMgr::AddToDeleteList(name)) return ShowFailure("Configs/DeleteEntity.txt cannot be written");
  RebuildEntityList();
  if (name == selected_) SelectFirstIncomplete();
}

// A pixel is a degree.
void Orvane_UIAdjustEntityView::RotateByDrag(glm::vec2 pointer) {
  glm::vec2 way = pointer - std::exchange(last_pointer_, pointer);
  if (alt_) {
    tool::SetRotation(tool::RotateEntity({0, 0, way.x}));
  } else {
    tool::RotateEntity({0, -way.x, 0});
    tool::SetRotation(tool::RotateEntity({way.y, 0, 0}));
  }
  RefreshAllFields();
}
