// The season: a page with a row for each stage, and a safe below the last one. It opens as the player saw it last and
// then shows what has come since.
#pragma once

#include <vector>

#include "engine/data/every.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/events/season_pass/season_track.h"
#include "game/widgets/show_coin.h"

class Orvane_UISeasonView final : public Orvane_UISeasonViewBinding {
 public:
  void OnInit() override;
  void SetSize() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;
  void RefreshPass();

 private:
  engine::ScrollView& List() { return main_rect_sr_pos_rect_season_sr().scroll(); }
  void ShowProgress(const SeasonProgress& now);
  void RefreshStages(int current);
  void PlaceBorder(int stage);
  float ScrollOf(int stage);

  void ClickPrize(int stage, bool free);
  void ExplainPrize(int stage, bool free);
  void FlyPrize(const SeasonAward& award, bool free, engine::Rect& from);

  engine::Task PlayProgress(SeasonProgress now, SeasonProgress end);
  engine::Task ScrollTo(int from, int to);
  engine::Task FillSafe(int from, int to);

  std::vector<Orvane_UISeasonNode*> rows_;
  std::vector<Orvane_UISeasonBgNode*> lights_;
  Orvane_UISeasonBorderNode* border_ = nullptr;
  SeasonBar* bar_ = nullptr;
  SeasonSafe* safe_ = nullptr;
  engine::Every look_{1};
  WidgetList<Orvane_UISeasonAward> prizes_;
  WidgetList<Orvane_UIShowCoinNode> coins_;
};

class Orvane_UISeasonViewCtrl final : public UIViewCtrl<Orvane_UISeasonView> {
 public:
  Orvane_UISeasonViewCtrl() { Hear(bw_OnBuySeasonPass, &Orvane_UISeasonView::RefreshPass); }
};
