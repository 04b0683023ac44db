#include "game/tools/editor/editor_view.h"

#include <algorithm>
#include <limits>

#include "engine/data/words.h"
#include "game/core/common_texts.h"
#include "game/core/prefs_store.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/start/game_state.h"
#include "game/tools/editor/level_rules.h"
#include "game/tools/messages.h"
#include "game/tools/tool_grid.h"

namespace {
Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }
}  // namespace

Orvane_UIEditorViewCtrl::Orvane_UIEditorViewCtrl() {
  Hear(bw_OnCreateGridAndSlotOver, &Orvane_UIEditorView::OnBoardReady);
  Hear(bw_OnEditorSelectEntity,
       [](Orvane_UIEditorView& view, const Args& args) { view.OnEntitySelected(args.Text(0)); });
}

void Orvane_UIEditorView::OnInit() {
  Orvane_UIEditorViewBinding::OnInit();
  top_ = &top_rect().rect();
  bottom_ = &bottom_rect().rect();
  InitButtons();
  InitFields();
  InitScaleRows();

  targets_.Init(m_UI_EDITOR_ENTITY_NODE, top_rect_goals_rect());
  items_.Init(m_UI_EDITOR_ENTITY_NODE, bottom_rect_items_sr_viewroot_items_rect());
  tabs_.Init(m_UI_EDITOR_LEVEL_VARIENT, bottom_rect_bottom_info_rect_level_varient_rect());
  const ObjectTemplate* add = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_EDITOR_ENTITY_ADD_NODE);
  add_target_ = add->Make(top_rect_goals_rect());
  add_item_ = add->Make(bottom_rect_items_sr_viewroot_items_rect());
  Orvane_ZEventListener::Get(add_target_)->OnClick = [this] { PickNew(&Orvane_LevelData::Targets); };
  Orvane_ZEventListener::Get(add_item_)->OnClick = [this] { PickNew(&Orvane_LevelData::Items); };
}

void Orvane_UIEditorView::InitButtons() {
  auto click = [](UIElement button, std::function<void()> call, bool sound = false) {
    button.button().OnClick = [call = std::move(call), sound] {
      if (sound) CommonUtil::PlayClickSound();
      call();
    };
  };
  click(
      top_rect_top_info_rect_close_btn(), [] { GameStateMgr::SwitchState(gv_Main); }, true);
  click(top_rect_top_info_rect_adjust_entity_btn(), [] { UIMgr::GetInstance().OpenView(dz_AdjustEntity); });
  click(top_rect_top_info_rect_all_entity_sprite_btn(),
        [] { UIMgr::GetInstance().OpenView(dz_EditorAllEntitySprite); });
  click(
      bottom_rect_bottom_info_rect_pre_lv_btn(), [this] { OpenLevel(level_ - 1); }, true);
  click(bottom_rect_bottom_info_rect_next_lv_btn(), [this] { OpenLevel(level_ + 1); });
  click(bottom_rect_bottom_info_rect_difficulty_btn(), [this] { CycleDifficulty(); });
  click(bottom_rect_bottom_info_rect_fix_btn(), [this] { FixEntityIds(); });
  click(bottom_rect_bottom_info_rect_generate_btn(), [this] { GenerateLevel(); });
  click(bottom_rect_bottom_info_rect_drop_btn(), [this] { DropEntities(); });
  click(
      bottom_rect_bottom_info_rect_play_btn(), [this] { Play(false); }, true);
  click(
      bottom_rect_bottom_info_rect_lower_play_btn(), [this] { Play(true); }, true);
  click(bottom_rect_bottom_info_rect_import_btn(), [this] { ImportLevels(); });
  click(bottom_rect_bottom_info_rect_export_btn(), ExportLevels);
  click(bottom_rect_bottom_info_rect_export_mode_scale_btn(), ExportScales);
}

void Orvane_UIEditorView::InitFields() {
  level_field_.Init(bottom_rect_bottom_info_rect_level_input().input(), [this](const std::string& text) {
    if (auto level = engine::ReadNumber<int>(text)) OpenLevel(*level);
  });
  auto number = [this](ToolField& field, UIElement input, int Orvane_LevelData::*value, int least) {
    field.Init(input.input(), [=, this](const std::string& text) { OnNumberInput(value, least, text); });
  };
  constexpr int kAny = std::numeric_limits<int>::min();
  number(time_field_, bottom_rect_bottom_info_rect_time_input(), &Orvane_LevelData::Duration, 0);
  number(ease_field_, bottom_rect_bottom_info_rect_ease_input(), &Orvane_LevelData::Ease, kAny);
  number(assist_field_, bottom_rect_bottom_info_rect_assist_input(), &Orvane_LevelData::Assist, kAny);
}

void Orvane_UIEditorView::InitScaleRows() {
  UIElement rows = bottom_rect_bottom_info_rect_mode_scale_pos_rect();
  float y = 0;
  for (size_t slot = scales_.size(); slot-- > 0;) {
    auto* row = MakeWidget<Orvane_UIEditorModeScaleNode>(m_UI_EDITOR_MODE_SCALE_NODE, rows);
    scales_[slot] = row;
    row->Scale.Init(row->mode_scale_input().input(), [this](const std::string&) { OnScaleInput(); });
    row->GetRect()->SetAnchoredPosition({0, y});
    y += row->GetRect()->Height();
  }
  bottom_rect_bottom_info_rect_mode_scale_pos_rect_mode_scale_desc_rect().rect().SetAnchoredPosition({0, y});
}

void Orvane_UIEditorView::OnViewDestroyed() {
  if (Game().Hud == this) Game().Hud = nullptr;
  Orvane_UIEditorViewBinding::OnViewDestroyed();
}

void Orvane_UIEditorView::OnShow() {
  Game().Hud = this;
  level_ = 0;
  LayoutTopBar();
}

void Orvane_UIEditorView::SetSize() {
  if (level_ == 0) return;
  LayoutTopBar();
  RefreshItems();
}

// Over the notch; its picture is centred on the screen and covers it.
void Orvane_UIEditorView::LayoutTopBar() {
  float inset = GetTopInset();
  engine::Rect &back = top_rect_top_bg_rect().rect(), &picture = top_rect_top_bg_rect_top_bg_pic_rect().rect();
  back.SetAnchoredPosition({0, inset / 2});
  back.SetSize({top_->Width(), inset + top_->Height()});
  glm::vec2 screen = Orvane_UIViewRoot::Instance()->GetMiddleCanvasSize();
  constexpr float kDesign = 16 / 9.0f;
  float ratio = screen.y / screen.x;
  picture.SetSize(glm::vec2(720, 1280) * (ratio >= kDesign ? ratio / kDesign : kDesign / ratio));
  glm::vec3 place = picture.GetObject().Position();
  picture.GetObject().SetPosition({0, 0, place.z});
}

// --- Levels and variants ---------------------------------------------------------------------------------------------

Orvane_LevelData* Orvane_UIEditorView::GetCurrentLevelData() {
  return selected_ < variants_.size() ? &variants_[selected_] : nullptr;
}

void Orvane_UIEditorView::OnBoardReady() {
  level_ > 0 ? DropEntities() : OpenLevel(PrefsStore::GetInt(cv_Z4K9EditorLevel));
}

void Orvane_UIEditorView::OpenLevel(int level) {
  level_ = std::max(1, level);
  PrefsStore::SetInt(cv_Z4K9EditorLevel, level_);
  variants_.clear();
  selected_ = 0;
  while (auto variant = LevelConfigLoader::LoadLevelData(level_, static_cast<int>(variants_.size()))) {
    variants_.push_back(std::move(*variant));
  }
  if (variants_.empty()) {
    Orvane_LevelData& blank = variants_.emplace_back();
    blank.LevelID = level_;
    blank.Duration = 60;
    SaveCurrentLevel();
  }
  RefreshVariantTabs();
  SelectVariant(0);
}

void Orvane_UIEditorView::SelectVariant(int index) {
  selected_ = static_cast<size_t>(index);
  RefreshVariantMarks();
  Orvane_LevelData* level = GetCurrentLevelData();
  if (level && level->LevelID != level_ && level->LevelID != 0) {
    level->LevelID = level_;
    SaveCurrentLevel();
    UIMgr::GetInstance().OpenView(dz_EditorNotice, {FormatText("关卡{0}修复ID完成", {level_})});
  }
  RefreshAll();
  std::string unknown = level ? EditorRules::FindUnknown(*level) : "";
  if (!unknown.empty()) ShowToast(FormatText("没有这些元素：{0}", {unknown}));
}

// A copy of the last one.
void Orvane_UIEditorView::AddVariant() {
  if (variants_.empty()) return;
  int index = static_cast<int>(variants_.size());
  std::string reason;
  bool saved = LevelConfigLoader::SaveLevelData(variants_.back(), index, level_, &reason);
  auto copy = saved ? LevelConfigLoader::LoadLevelData(level_, index) : std::nullopt;
  if (!copy) return ShowFailure(FormatText("关卡{0}保存失败\n{1}", {level_, reason}));
  variants_.push_back(std::move(*copy));
  RefreshVariantTabs();
  RefreshVariantMarks();
}

void Orvane_UIEditorView::SaveCurrentLevel() {
  Orvane_LevelData* level = GetCurrentLevelData();
  std::string reason;
  if (level && !LevelConfigLoader::SaveLevelData(*level, static_cast<int>(selected_), level_, &reason)) {
    ShowFailure(FormatText("关卡{0}保存失败\n{1}", {level_, reason}));
  }
}

// --- What the bars show ----------------------------------------------------------------------------------------------

void Orvane_UIEditorView::RefreshAll() {
  RefreshHeader();
  RefreshNumbers();
  RefreshScaleStats();
  DropEntities();
  RefreshTargets();
  RefreshItems();
  RefreshDifficulty();
  RefreshTotals();
  RefreshScaleInputs();
}

void Orvane_UIEditorView::RefreshHeader() {
  std::string number = std::to_string(level_);
  level_field_.Show(number);
  if (selected_ > 0) number += "_" + std::to_string(selected_);
  top_rect_top_info_rect_level_txt().text().SetText("Level " + number);
}

void Orvane_UIEditorView::RefreshNumbers() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  int seconds = level ? level->Duration : 0;
  top_rect_top_info_rect_time_txt().text().SetText(CommonUtil::FormatMinutesSeconds(seconds));
  time_field_.Show(std::to_string(seconds));
  ease_field_.Show(std::to_string(level ? level->Ease : 0));
  assist_field_.Show(std::to_string(level ? level->Assist : 0));
}

void Orvane_UIEditorView::RefreshDifficulty() {
  static constexpr const char* kNames[] = {"普通", "困难", "非常困难"};
  static_assert(fl_Normal == 0 && fl_ExtremeHard == 2);
  const Orvane_LevelData* level = GetCurrentLevelData();
  size_t index = level ? static_cast<size_t>(level->Difficulty) : std::size(kNames);
  bottom_rect_bottom_info_rect_difficulty_btn_difficulty_txt().text().SetText(index < std::size(kNames) ? kNames[index]
                                                                                                        : "");
}

void Orvane_UIEditorView::ShowEntity(Orvane_UIEditorEntityNode& node, List list, size_t index) {
  node.Count.Init(node.count_input().input(), [=, this](const std::string& text) { OnCountInput(list, index, text); });
  node.SetInfo((GetCurrentLevelData()->*list)[index]);
  node.entity_go().button().OnClick = [=, this] {
    PickEntity([=, this](const std::string& id) {
      Orvane_LevelData* level = GetCurrentLevelData();
      if (!level || index >= (level->*list).size() || (level->*list)[index].Id == id) return;
      (level->*list)[index].Id = id;
      OnListChanged(list);
    });
  };
  node.delete_btn().button().OnClick = [=, this] {
    Entities& entities = GetCurrentLevelData()->*list;
    entities.erase(entities.begin() + static_cast<ptrdiff_t>(index));
    OnListChanged(list);
  };
}

void Orvane_UIEditorView::RefreshTargets() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  targets_.Show(level->Targets.size(),
                [this](Orvane_UIEditorEntityNode& node, size_t i) { ShowEntity(node, &Orvane_LevelData::Targets, i); });
  add_target_->SetLast();
}

void Orvane_UIEditorView::RefreshItems() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  const ToolGrid grid{bottom_rect_items_sr().rect().Width(), {70, 100}};
  auto place = [&](engine::Object& cell, size_t i) {
    cell.GetRect()->SetAnchoredPosition(grid.Top(i) - glm::vec2(0, grid.cell.y / 2));
  };
  bottom_rect_items_sr_viewroot_items_rect().rect().SetSize(grid.Size(level->Items.size() + 1));
  items_.Show(level->Items.size(), [&](Orvane_UIEditorEntityNode& node, size_t i) {
    ShowEntity(node, &Orvane_LevelData::Items, i);
    place(node.GetObject(), i);
  });
  place(*add_item_, level->Items.size());
}

void Orvane_UIEditorView::RefreshTotals() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  int total = 0;
  double average = 0;
  if (level) {
    for (const auto* list : {&level->Targets, &level->Items}) {
      for (const auto& entity : *list) total += entity.Count;
    }
    average = total > 0 ? static_cast<double>(level->Duration) / total : std::numeric_limits<float>::max();
  }
  bottom_rect_bottom_info_rect_total_txt().text().SetText(std::to_string(total));
  bottom_rect_bottom_info_rect_avg_time_txt().text().SetText(FormatText("{0:F2}", {average}));
}

void Orvane_UIEditorView::RefreshVariantTabs() {
  tabs_.Show(variants_.size() + 1, [this](Orvane_UIEditorLevelVarient& tab, size_t i) {
    int index = static_cast<int>(i) - 1;
    tab.SetVariant(index);
    Orvane_ZEventListener::Get(&tab.GetObject())->OnClick = [=, this] {
      index < 0 ? AddVariant() : SelectVariant(index);
    };
  });
}

void Orvane_UIEditorView::RefreshVariantMarks() {
  for (auto* tab : tabs_.Shown()) tab->SetSelected(tab->VariantIndex == static_cast<int>(selected_));
}

// --- Edits -----------------------------------------------------------------------------------------------------------

void Orvane_UIEditorView::OnListChanged(List list) {
  SaveCurrentLevel();
  list == &Orvane_LevelData::Targets ? RefreshTargets() : RefreshItems();
  RefreshTotals();
  RefreshScaleStats();
  DropEntities();
}

void Orvane_UIEditorView::OnEntitiesChanged() {
  RefreshTargets();
  OnListChanged(&Orvane_LevelData::Items);
}

void Orvane_UIEditorView::OnCountInput(List list, size_t index, const std::string& text) {
  Orvane_LevelData* level = GetCurrentLevelData();
  auto count = engine::ReadNumber<int>(text);
  if (!count || !level || index >= (level->*list).size() || *count == (level->*list)[index].Count) return;
  constexpr int kMost = 999;  // one key too many would stop the game for minutes, at each opening anew
  if (*count % 3 == 0 && *count <= kMost) {
    (level->*list)[index].Count = *count;
    return OnListChanged(list);
  }
  ShowToast(*count > kMost ? FormatText("最多{0}个", {kMost}) : "必须是3的倍数");
  list == &Orvane_LevelData::Targets ? RefreshTargets() : RefreshItems();
}

void Orvane_UIEditorView::PickEntity(std::function<void(const std::string&)> picked) {
  const Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  picked_ = std::move(picked);
  UIMgr::GetInstance().OpenView(dz_EditorEntitySelect, {Value::Of(*level)});
}

void Orvane_UIEditorView::OnEntitySelected(const std::string& id) {
  auto picked = std::exchange(picked_, nullptr);
  if (picked && !id.empty()) picked(id);
}

void Orvane_UIEditorView::PickNew(List list) {
  PickEntity([=, this](const std::string& id) {
    (GetCurrentLevelData()->*list).push_back({id, 3});
    OnListChanged(list);
  });
}

void Orvane_UIEditorView::OnNumberInput(int Orvane_LevelData::*field, int least, const std::string& text) {
  Orvane_LevelData* level = GetCurrentLevelData();
  auto number = engine::ReadNumber<int>(text);
  if (!number || !level) return;
  level->*field = std::max(least, *number);
  SaveCurrentLevel();
  RefreshNumbers();
  RefreshTotals();
}

void Orvane_UIEditorView::CycleDifficulty() {
  Orvane_LevelData* level = GetCurrentLevelData();
  if (!level || level->Difficulty < fl_Normal || level->Difficulty > fl_ExtremeHard) return;
  level->Difficulty = static_cast<Difficulty>((level->Difficulty + 1) % (fl_ExtremeHard + 1));
  SaveCurrentLevel();
  RefreshDifficulty();
}

// Empty fields and what is no number leave no gap.
void Orvane_UIEditorView::OnScaleInput() {
  Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  level->ModeScales.clear();
  for (const auto* row : scales_) {
    if (auto scale = engine::ReadNumber<float>(row->Scale.Text())) level->ModeScales.push_back(std::max(0.0f, *scale));
  }
  SaveCurrentLevel();
  RefreshScaleInputs();
  RefreshScaleStats();
}

void Orvane_UIEditorView::RefreshScaleInputs() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  for (size_t i = 0; i < scales_.size(); ++i) {
    bool set = level && i < level->ModeScales.size();
    scales_[i]->Scale.Show(set ? FormatText("{0}", {level->ModeScales[i]}) : "");
  }
}

void Orvane_UIEditorView::RefreshScaleStats() {
  const Orvane_LevelData* level = GetCurrentLevelData();
  for (size_t i = 0; level && i < scales_.size(); ++i) {
    scales_[i]->SetStats(EditorRules::CountLevelMesh(*level, i < level->ModeScales.size() ? level->ModeScales[i] : 1));
  }
}

// --- The whole level -------------------------------------------------------------------------------------------------

// As at a level's start, but all of them: no share is held back, none is added.
void Orvane_UIEditorView::DropEntities() {
  Game().ItemsScale = Game().PadItemScale = 1;
  if (const Orvane_LevelData* level = GetCurrentLevelData()) Game().BuildEntities(level, 0, 0, nullptr);
}

void Orvane_UIEditorView::FixEntityIds() {
  Orvane_LevelData* level = GetCurrentLevelData();
  if (level && EntityConfigMgr::RepairLevelIds(*level).replaced > 0) OnEntitiesChanged();
}

void Orvane_UIEditorView::GenerateLevel() {
  Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  EditorRules::SwapGoals(*level);
  OnEntitiesChanged();
}

void Orvane_UIEditorView::Play(bool lower) {
  const Orvane_LevelData* level = GetCurrentLevelData();
  if (!level) return;
  UIMgr::GetInstance().CloseView(dz_Editor);
  Game().StartTryLevel(*level, lower);
}

// --- Spreadsheets ----------------------------------------------------------------------------------------------------

void Orvane_UIEditorView::ImportLevels() {
  std::string error = LevelConfigLoader::ImportLevelSheet();
  if (!error.empty()) return ShowFailure("导入关卡失败，详细信息看日志\n" + error, "导入关卡出错," + error);
  ShowToast("导入关卡成功");
  OpenLevel(level_);
}

void Orvane_UIEditorView::ExportLevels() {
  std::string error = LevelConfigLoader::ExportLevelSheet();
  if (!error.empty()) return ShowFailure("导出关卡失败，详细信息看日志\n" + error, "导出关卡出错," + error);
  ShowToast("导出关卡成功");
}

void Orvane_UIEditorView::ExportScales() {
  std::string error = EditorRules::ExportScaleSheet();
  error.empty() ? ShowToast("导出系数成功") : ShowFailure(error);
}
