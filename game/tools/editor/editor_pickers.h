// What the level editor opens: the choice of a toy, the sheet of all pictures, and its notices.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/core/popup_view.h"
#include "game/core/widget_list.h"
#include "game/state/level_config.h"
#include "ui/editor_pickers_binding.h"

class Orvane_UIEditorEntitySelectCategoryNode final : public Orvane_UIEditorEntitySelectCategoryNodeBinding {};
class Orvane_UIEditorEntitySelectNode final : public Orvane_UIEditorEntitySelectNodeBinding {};

// Tags above, below them the toys that have any of the chosen ones, after the placeholders that stand for any toy.
// Tells the chosen one when it has closed, "" when there is none. The tags stay chosen.
class Orvane_UIEditorEntitySelectView final : public Orvane_UIEditorEntitySelectViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void SetSize() override;
  void SetLevelData(const Orvane_LevelData* level) { level_ = level ? std::optional(*level) : std::nullopt; }

 private:
  void RefreshCategories();
  void RefreshEntities();
  void ToggleTag(const std::string& tag);
  bool IsEntityUsed(const std::string& id) const;

  std::string picked_;
  std::optional<Orvane_LevelData> level_;  // whose toys are marked
  std::vector<std::string> chosen_;        // "": all
  WidgetList<Orvane_UIEditorEntitySelectCategoryNode> tags_;
  WidgetList<Orvane_UIEditorEntitySelectNode> entities_;
};

class Orvane_UIEditorEntitySelectViewCtrl final : public UIViewCtrl<Orvane_UIEditorEntitySelectView> {
 public:
  void OnOpen(const Args& args) override { View->SetLevelData(args.Record<Orvane_LevelData>(0)); }
};

class Orvane_UIEditorNoticeView final : public PopupView<Orvane_UIEditorNoticeViewBinding, dz_EditorNotice> {
 public:
  void OnInit() override;
  void SetMessage(const std::string& text) { main_rect_notice_rect_desc_txt().text().SetText(text); }
};

class Orvane_UIEditorNoticeViewCtrl final : public UIViewCtrl<Orvane_UIEditorNoticeView> {
 public:
  void OnOpen(const Args& args) override { View->SetMessage(args.Text(0)); }
};

class Orvane_UIEditorAllEntitySpriteView final : public Orvane_UIEditorAllEntitySpriteViewBinding {
 public:
  void OnInit() override;
  void SetSize() override;
};
