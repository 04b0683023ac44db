#include "game/tools/editor/editor_pickers.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/match/hud_nodes.h"
#include "game/state/config_tools.h"
#include "game/state/entity_config.h"
#include "game/tools/editor/editor_nodes.h"
#include "game/tools/messages.h"
#include "game/tools/tool_grid.h"

// --- The choice of a toy ---------------------------------------------------------------------------------------------

void Orvane_UIEditorEntitySelectView::OnInit() {
  Orvane_UIEditorEntitySelectViewBinding::OnInit();
  CloseOnTap(top_rect_close_btn(), dz_EditorEntitySelect);
  top_rect_export_category_btn().button().OnClick = [] {
    std::string error = EntityConfigMgr::ExportEntitySheet();
    error.empty() ? ShowToast("导出成功") : ShowFailure(error);
  };
  top_rect_import_category_btn().button().OnClick = [] {
    std::string error = EntityConfigMgr::ImportEntitySheet();
    error.empty() ? ShowToast("导入成功") : ShowFailure("导入失败\n" + error);
  };
  tags_.Init(m_UI_EDITOR_ENTITY_SELECT_CATEGORY_NODE, category_sr_viewport_category_rect());
  entities_.Init(m_UI_EDITOR_ENTITY_SELECT_NODE, items_sr_viewport_items_rect());
}

void Orvane_UIEditorEntitySelectView::OnShow() {
  picked_.clear();
  const auto& tags = EntityConfigMgr::GetEntityList().Tags;
  chosen_ = PrefsStore::LoadStringList(cv_Z4K9EditorSelectTag);
  std::erase_if(chosen_, [&](auto& tag) { return !tag.empty() && std::ranges::find(tags, tag) == tags.end(); });
  if (chosen_.empty()) chosen_ = {""};
  RefreshCategories();
  RefreshEntities();
}

void Orvane_UIEditorEntitySelectView::OnClose() { ZEventSystem::Dispatch(bw_OnEditorSelectEntity, {picked_}); }

void Orvane_UIEditorEntitySelectView::SetSize() {
  if (chosen_.empty()) return;  // never open yet
  RefreshCategories();
  RefreshEntities();
}

void Orvane_UIEditorEntitySelectView::RefreshCategories() {
  std::vector<std::string> tags = EntityConfigMgr::GetEntityList().Tags;
  tags.insert(tags.begin(), "");
  const ToolGrid grid{category_sr().rect().Width(), {100, 50}};
  category_sr_viewport_category_rect().rect().SetSize(grid.Size(tags.size()));
  tags_.Show(tags.size(), [&](Orvane_UIEditorEntitySelectCategoryNode& node, size_t i) {
    node.category_name_txt().text().SetText(tags[i].empty() ? "All" : tags[i]);
    node.select_go()->SetActive(std::ranges::find(chosen_, tags[i]) != chosen_.end());
    node.GetRect()->SetAnchoredPosition(grid.Top(i));
    Orvane_ZEventListener::Get(&node.GetObject())->OnClick = [this, tag = tags[i]] { ToggleTag(tag); };
  });
}

void Orvane_UIEditorEntitySelectView::ToggleTag(const std::string& tag) {
  if (tag.empty()) {
    chosen_.clear();
  } else if (std::erase(chosen_, tag) == 0) {
    std::erase(chosen_, "");
    chosen_.push_back(tag);
  }
  if (chosen_.empty()) chosen_ = {""};
  PrefsStore::SaveStringList(cv_Z4K9EditorSelectTag, chosen_);
  RefreshCategories();
  RefreshEntities();
}

void Orvane_UIEditorEntitySelectView::RefreshEntities() {
  std::vector<std::string> ids = {"?"};
  for (const std::string& tag : chosen_) {
    if (!tag.empty()) ids.push_back("!" + tag);
  }
  for (std::string& id : EntityConfigMgr::GetIdsWithTags(chosen_)) ids.push_back(std::move(id));

  const ToolGrid grid{items_sr().rect().Width(), {80, 80}};
  items_sr_viewport_items_rect().rect().SetSize(grid.Size(ids.size()));
  entities_.Show(ids.size(), [&](Orvane_UIEditorEntitySelectNode& node, size_t i) {
    const std::string& id = ids[i];
    bool used = !EntityConfigMgr::IsPlaceholder(id) && IsEntityUsed(id);
    ShowEntityPicture(id, node.entity_img(), node.entity_name_txt(), 70);
    node.select_go()->SetActive(used);
    node.GetRect()->SetAnchoredPosition(grid.Top(i));
    Orvane_ZEventListener::Get(&node.GetObject())->OnClick = [this, id, used] {
      if (used) return;
      picked_ = id;
      UIMgr::GetInstance().CloseView(dz_EditorEntitySelect);
    };
  });
}

bool Orvane_UIEditorEntitySelectView::IsEntityUsed(const std::string& id) const {
  auto holds = [&](const std::vector<Orvane_LevelEntityInfo>& list) {
    return std::ranges::find(list, id, &Orvane_LevelEntityInfo::Id) != list.end();
  };
  return level_ && (holds(level_->Targets) || holds(level_->Items));
}

// --- Notices ---------------------------------------------------------------------------------------------------------

void Orvane_UIEditorNoticeView::OnInit() {
  PopupView::OnInit();
  bg_close_go().button().OnClick = nullptr;  // read it first
  CloseOnTap(main_rect_ok_btn(), dz_EditorNotice);
  main_rect_tittle_tittle_txt().text().SetText("提示");
  main_rect_ok_btn_ok_txt().text().SetText("好");
}

// --- All pictures ----------------------------------------------------------------------------------------------------

void Orvane_UIEditorAllEntitySpriteView::OnInit() {
  Orvane_UIEditorAllEntitySpriteViewBinding::OnInit();
  top_rect_close_btn().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_EditorAllEntitySprite); };
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  for (const std::string& id : resources.AllEntityIds()) {
    const engine::Sprite* sprite = resources.GetEntitySprite(id);
    if (!sprite) GameLog::LogErrorFormat("Invalid sprite {0}", id);
    auto* node = MakeWidget<Orvane_UIGameGoalNode>(m_UI_GAME_GOAL_NODE, main_rect_entity_sr_viewport_content_rect());
    node->GetRect()->SetAnchors({0.5f, 1}, {0.5f, 1});
    node->front_go_entity_img().image().SetSprite(sprite);
    node->SetGoalCount(99);
  }
}

void Orvane_UIEditorAllEntitySpriteView::SetSize() {
  constexpr float kGap = 10;
  UIElement content = main_rect_entity_sr_viewport_content_rect();
  glm::vec2 cell = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_GAME_GOAL_NODE)->Size();
  float width = main_rect_entity_sr_viewport().rect().Width();
  int columns = std::max(1, static_cast<int>(width / (cell.x + kGap))),
      count = static_cast<int>(content->Children().size());
  int rows = (count + columns - 1) / columns;
  content.rect().SetSize({width, cell.y * static_cast<float>(rows) + kGap * static_cast<float>(rows + 1)});
  float left = (cell.x - cell.x * static_cast<float>(columns) - kGap * static_cast<float>(columns - 1)) / 2;
  for (int i = 0; i < count; ++i) {
    content->Children()[static_cast<size_t>(i)]->GetRect()->SetAnchoredPosition(
        {left + (cell.x + kGap) * static_cast<float>(i % columns),
         -(cell.y + kGap) * static_cast<float>(i / columns) - cell.y / 2});
  }
}
