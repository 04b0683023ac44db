/*
 * Asks whether the player really wants to leave the level, and shows what that costs. The
 * controller fills the list when the view opens, and the level stands still until it closes.
 * Staying just closes it; quitting goes through AfterLevelAd to GiveUpLevel, which ends the level.
 */
#include "game/levelflow/quit_level_view.h"

#include "game/core/looks.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/level_ads.h"
#include "game/match/game_mgr.h"
#include "game/state/feature_records.h"
#include "outside/publisher/publisher.h"

namespace {

// The result of CloseView is the gate: a second call finds nothing to close and stops, so one exit
// is tracked and one failure counted.
void GiveUpLevel() {
  if (!UIMgr::GetInstance().CloseView(dz_QuitLevel)) return;  // another finger was faster
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  game.TrackLevelEnd("level_exit");
  publisher::Tell("onLvQuit");
  ResourceMgr::AddLevelFailTime(game.Level);
  // Not won, and left by choice: a level lost at a revive offer passes false as the second
  // argument.
  game.FinishLevel(false, true);
}

}  // namespace

void Orvane_UIQuitLevelView::OnInit() {
  PopupView::OnInit();
  lost_.Init(m_UI_PROP_QUAD_WIDGET, main_rect_lose_rect_lose_content_rect());
  CloseOnTap(main_rect_stay_btn(), dz_QuitLevel);
  OnTap(main_rect_quit_btn(), [] { AfterLevelAd(go_pause, GiveUpLevel); });
}

void Orvane_UIQuitLevelView::OnShow() {
  pause_.emplace();
  Difficulty difficulty = Orvane_GameMgr::GetInstance().Difficulty;
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_tittle_txt());
  main_rect_lose_rect_lose_desc_txt().text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
}

void Orvane_UIQuitLevelViewCtrl::OnOpen(const Args& args) {
  if (const auto* items = args.Record<std::vector<Orvane_PropConfig>>(0)) View->SetLostItems(*items);
}
