// The level editor: two bars over the real board, where the level's things lie as they would in play.
//
// A level has variants; 0 is the level itself. Every edit is stored at once, under the number that the editor shows.
// The first level of all keeps its own id, 0, which stands for its fixed places.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "game/core/widget_list.h"
#include "game/match/game_hud.h"
#include "game/tools/editor/editor_nodes.h"

class Orvane_UIEditorView final : public Orvane_UIEditorViewBinding, public IGameHud {
 public:
  void OnInit() override;
  void OnViewDestroyed() override;
  void OnShow() override;
  void SetSize() override;

  float TopHeight() const override { return top_->Height(); }
  float BottomHeight() const override { return bottom_->Height(); }
  float TopInset() const override { return GetTopInset(); }
  float BottomInset() const override { return GetBottomInset(); }
  bool GoalsIdle() const override { return true; }

  void OnBoardReady();  // the board fits the bars
  void OnEntitySelected(const std::string& id);

 private:
  using Entities = std::vector<Orvane_LevelEntityInfo>;
  using List = Entities Orvane_LevelData::*;

  void InitButtons();
  void InitFields();
  void InitScaleRows();
  Orvane_LevelData* GetCurrentLevelData();
  void OpenLevel(int level);
  void SelectVariant(int index);
  void AddVariant();
  void SaveCurrentLevel();

  void LayoutTopBar();
  void RefreshAll();
  void RefreshHeader();
  void RefreshNumbers();
  void RefreshDifficulty();
  void RefreshTargets();
  void RefreshItems();
  void RefreshTotals();
  void RefreshVariantTabs();
  void RefreshVariantMarks();
  void RefreshScaleInputs();
  void RefreshScaleStats();
  void ShowEntity(Orvane_UIEditorEntityNode& node, List list, size_t index);

  void OnListChanged(List list);
  void OnEntitiesChanged();  // both lists may have
  void OnCountInput(List list, size_t index, const std::string& text);
  void PickEntity(std::function<void(const std::string&)> picked);
  void PickNew(List list);
  void OnNumberInput(int Orvane_LevelData::*field, int least, const std::string& text);
  void OnScaleInput();
  void CycleDifficulty();

  void DropEntities();
  void FixEntityIds();
  void GenerateLevel();
  void Play(bool lower);
  void ImportLevels();
  static void ExportLevels();
  static void ExportScales();

  engine::Ref<engine::Rect> top_, bottom_;
  int level_ = 0;  // 0: none is open yet
  std::vector<Orvane_LevelData> variants_;
  size_t selected_ = 0;
  std::function<void(const std::string&)> picked_;

  ToolField level_field_, time_field_, ease_field_, assist_field_;
  WidgetList<Orvane_UIEditorEntityNode> targets_, items_;
  WidgetList<Orvane_UIEditorLevelVarient> tabs_;
  std::array<Orvane_UIEditorModeScaleNode*, 4> scales_{};  // from top to bottom
  engine::Object *add_target_ = nullptr, *add_item_ = nullptr;
};

class Orvane_UIEditorViewCtrl final : public UIViewCtrl<Orvane_UIEditorView> {
 public:
  Orvane_UIEditorViewCtrl();
};
