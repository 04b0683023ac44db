/*
 * Runs the pop-up of a lost level and leads from there to another try, home or a video. A retry
 * passes CanRetry, then Leave, which may put an ad in between, then Retry, which closes the view
 * and starts the level with the chosen boosters. OnShow reads into ad_on_click_ whether the ad
 * comes on leaving or right after the opening. A finished video arrives in OnVideoOver and goes to
 * Retry without passing Leave.
 */
#include "game/levelflow/fail_view.h"

#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/core/view_flow.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/level_ads.h"
#include "game/levelflow/level_videos.h"
#include "game/levelflow/next_level.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"
#include "game/start/game_state.h"
#include "game/state/online_params.h"

namespace {

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

}  // namespace

void Orvane_UIFailView::OnInit() {
  Orvane_UIFailViewBinding::OnInit();
  boosters_.Init(main_rect_pre_prop_rect());
  crowns_.Init(crown_lv_rect_crown_pos_rect(), crown_lv_rect_crown_lv_pro_bg_crown_lv_pro(),
               crown_lv_rect_crown_lv_pro_bg_crown_lv_pro_txt());
  OnTap(main_rect_close_btn(), [this] { Leave([] { GameStateMgr::SwitchState(gv_Main); }); });
  auto retry = [this] {
    if (CanRetry()) Leave([this] { Retry(fr_None); });
  };
  OnTap(main_rect_retry_btn(), retry);
  OnTap(main_rect_ad_rect_ad_retry_btn(), retry);
  OnTap(main_rect_ad_rect_ad_btn(), [] {
    // Checked before the video too, so that nobody watches one for a level that cannot begin.
    if (CanRetry()) LevelVideos::Play(bpj_level_add_preprop);
  });
}

void Orvane_UIFailView::Refresh() {
  Orvane_UIFailViewBinding::Refresh();
  boosters_.Localize();
}

void Orvane_UIFailView::OnShow() {
  ad_on_click_ = GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"play_interstitial_on_click"}).GetBool();
  Difficulty difficulty = Game().Difficulty;
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_normal_tittle_txt());
  main_rect_pre_prop_desc_txt().text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
  crown_lv_rect_crown_lv_desc_txt().text().SetOutlineColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
  crown_lv_rect_crown_lv_bg_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetDifficultyCrownBg(difficulty)));
  boosters_.Refresh();
  boosters_.LocalizeHeading(main_rect_pre_prop_desc_txt());

  bool video = PlatformMgr::HasVideoEntry(bpj_level_add_preprop);
  // Either the plain retry button or the row with the video is shown, not both.
  main_rect_retry_btn()->SetActive(!video);
  main_rect_ad_rect()->SetActive(video);
  if (video) PlatformMgr::TrackVideoButton(bpj_level_add_preprop);
  bool crowned = CommonUtil::IsCrownOpen(PrefsStore::GetInt(cv_Z4K9CurLevel), Game().Mode);
  crown_lv_rect()->SetActive(crowned);
  if (!crowned) return;
  crowns_.Show();
  // Only the crown bar makes the banner go; without crowns the method has returned above.
  PlatformMgr::HideBanner();
}

engine::Task Orvane_UIFailView::PlayOpenAnim() {
  co_await PopInView::PlayOpenAnim();
  // Left out while the bar is hidden, because CatchUp would mark the new count as seen.
  if (crown_lv_rect()->Active()) crowns_.CatchUp();
  // Started without co_await, so the opening does not wait for the ad to end.
  if (!ad_on_click_) RunTask(PlayLevelAd(go_fail));
}

void Orvane_UIFailView::OnClose() {
  crowns_.Stop();
  PlatformMgr::BringBackBanner();
}

bool Orvane_UIFailView::CanRetry() {
  if (CommonUtil::SellLives(dz_Fail)) return false;
  // The number -1 is also what Retry passes on, so the data asked for here is that of the level to
  // be started.
  return Game().Mode == fm_Round ? Game().HasRoundLevelData(-1) : Game().HasLevelData(-1);
}

void Orvane_UIFailView::Leave(std::function<void()> go) { ad_on_click_ ? AfterLevelAd(go_fail, std::move(go)) : go(); }

bool Orvane_UIFailView::Retry(ResKind extra) {
  // An ad may have run since the tap, so the state is asked again here: only a game that stands
  // still in gv_Game may restart.
  if (GameStateMgr::IsSwitching() || GameStateMgr::CurrentState() != gv_Game) return false;
  if (!UIMgr::GetInstance().CloseView(dz_Fail)) return false;  // it is on its way already
  std::vector<ResKind> boosters = boosters_.Chosen(extra);
  if (Game().Mode == fm_Normal) return Game().StartLevel(true, -1, boosters);
  if (Game().Mode == fm_Round) return Game().StartRoundLevel(true, -1, boosters);
  // This mode loads its level without boosters and still answers false, so OnVideoOver does not
  // call TakeBooster for it.
  if (Game().Mode == fm_Try) Game().LoadLevel(Game().ForceAssist);
  return false;
}

void Orvane_UIFailView::OnVideoOver(AdPlacement place) {
  // The extra kind puts the booster into the list even when its node is not ticked. If no level
  // begins, it stays among the unseen goods.
  if (place == bpj_level_add_preprop && CanRetry() && Retry(fr_PreProp1)) LevelVideos::TakeBooster();
}
