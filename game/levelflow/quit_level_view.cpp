#include "game/levelflow/quit_level_view.h"

#include "game/core/looks.h"
#include "game/core/res_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/level_ads.h"
#include "game/mainscreen/prop_widgets.h"
#include "game/match/game_mgr.h"
#include "game/state/feature_records.h"
#include "outside/publisher/publisher.h"

namespace {

void CloseQuitLevel() { UIMgr::GetInstance().CloseView(dz_QuitLevel); }
void ClickAndStay() {
  CommonUtil::PlayClickSound();
  CloseQuitLevel();
}

void GiveUpLevel() {
  if (!UIMgr::GetInstance().CloseView(dz_QuitLevel)) return;  // another finger was faster
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  game.TrackLevelEnd("level_exit");
  publisher::Tell("onLvQuit");
  ResourceMgr::AddLevelFailTime(game.Level);
  game.FinishLevel(false, true);
}

void QuitLevel() {
  CommonUtil::PlayClickSound();
  AfterLevelAd(go_pause, GiveUpLevel);
}

}  // namespace

void Orvane_UIQuitLevelView::OnInit() {
  Orvane_UIQuitLevelViewBinding::OnInit();
  bg_close_go().button().OnClick = CloseQuitLevel;
  main_rect_close_btn().button().OnClick = ClickAndStay;
  main_rect_stay_btn().button().OnClick = ClickAndStay;
  main_rect_quit_btn().button().OnClick = QuitLevel;
}

void Orvane_UIQuitLevelView::OnShow() {
  pause_.emplace();
  Difficulty difficulty = Orvane_GameMgr::GetInstance().Difficulty;
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_tittle_txt());
  main_rect_lose_rect_lose_desc_txt().text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
}

engine::Task Orvane_UIQuitLevelView::PlayOpenAnim() { return CommonUtil::OpenAnimation(&main_rect().rect()); }
engine::Task Orvane_UIQuitLevelView::PlayCloseAnim() { return CommonUtil::CloseAnimation(&main_rect().rect()); }

void Orvane_UIQuitLevelView::SetLostItems(const std::vector<Orvane_PropConfig>& items) {
  while (lost_.size() < items.size()) {
    const ObjectTemplate* widgets = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_PROP_QUAD_WIDGET);
    lost_.push_back(widgets->Make<Orvane_UIPropQuadWidget>(main_rect_lose_rect_lose_content_rect()));
  }
  for (size_t i = 0; i < lost_.size(); ++i) {
    lost_[i]->SetShow(i < items.size());
    if (i < items.size()) lost_[i]->SetProp(items[i]);
  }
}

void Orvane_UIQuitLevelViewCtrl::OnOpen(const Args& args) {
  if (const auto* items = args.Record<std::vector<Orvane_PropConfig>>(0)) View->SetLostItems(*items);
}
