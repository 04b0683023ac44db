/*
 * Presents a level or a round before it starts, and starts it. OnOpen stores mode and number
 * through SetLevel; Refresh derives title, colours and panel height from them, and OnShow adds
 * boosters, crowns, a race's banner and the choice of buttons. A tap on play goes through CanPlay
 * to Play, while a watched video comes back through OnVideoOver straight to Play. What OnShow
 * hides or starts, OnClose brings back or stops.
 */
#include "game/levelflow/level_view.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/reward_tables.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/level_videos.h"
#include "game/levelflow/next_level.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"
#include "game/state/online_params.h"

namespace {

constexpr float kHeight = 587, kCrownBar = 173;        // of the panel
constexpr float kTitle = 10.9f, kTitleWarned = 23.9f;  // how high it stands
constexpr float kAboveBanner = 15;

}  // namespace

void Orvane_UILevelView::OnInit() {
  PopupView::OnInit();
  boosters_.Init(main_rect_booster_inner_img_booster_rect());
  crowns_.Init(main_rect_crown_lv_rect_crown_lv_pos_rect(), main_rect_crown_lv_rect_crown_lv_pro_bg_crown_lv_pro(),
               main_rect_crown_lv_rect_crown_lv_pro_bg_crown_lv_pro_txt());
  banners_.Init(banner_rect());
  const ObjectTemplate* hints = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_MAIN_DOUBLE_COLLECT_HINT);
  // Both play buttons get the hint, as OnShow decides anew which of them is seen.
  hints->Make(main_rect_play_rect_play_btn_play_double_collect_hint_pos_rect());
  hints->Make(main_rect_ad_rect_ad_play_btn_ad_play_double_collect_hint_pos_rect());

  auto play = [this] {
    if (CanPlay()) Play(fr_None);
  };
  OnTap(main_rect_play_rect_play_btn(), play);
  OnTap(main_rect_ad_rect_ad_play_btn(), play);
  main_rect_ad_rect_ad_btn().button().OnClick = [this] {
    // The video is offered only for a level that could begin now, since lives and level data are
    // not checked again once it is over.
    if (CanPlay()) LevelVideos::Play(bpj_level_add_preprop);
  };
  main_rect_crown_lv_rect_crown_lv_info_btn().button().OnClick = [this] { OnCrownInfoClick(); };
  // Without a controller for dz_CrownLv there is nothing to open, so the button is hidden.
  main_rect_crown_lv_rect_crown_lv_info_btn()->SetActive(UIMgr::GetInstance().GetCtrl(dz_CrownLv));
}

// The banners keep this width for those that are made later as well.
void Orvane_UILevelView::SetSize() { banners_.SetWidth(GetRect()->Width()); }

// OnOpen calls this only for fm_Normal and fm_Round; with any other mode the view keeps the level
// it had.
void Orvane_UILevelView::SetLevel(GameMode mode, int number) {
  mode_ = mode;
  number_ = number;
}

// --- What it shows ---------------------------------------------------------------------------------------------------

void Orvane_UILevelView::Refresh() {
  Orvane_UILevelViewBinding::Refresh();
  Difficulty difficulty = CommonUtil::ShownDifficulty(mode_, number_);
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_normal_tittle_txt());
  main_rect_booster_inner_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetDifficultyInnerBg(difficulty)));
  main_rect_booster_inner_img_booster_desc_txt().text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
  ShowTitle(difficulty);
  boosters_.Localize();

  bool crowned = CommonUtil::IsCrownOpen(PrefsStore::GetInt(cv_Z4K9CurLevel), mode_);
  main_rect_crown_lv_rect()->SetActive(crowned);
  // The panel is 587 high, or 587 + 173 = 760 with the crown bar. ShowBanner reckons with this
  // height, so it has to be set by then.
  main_rect().rect().SetHeight(kHeight + (crowned ? kCrownBar : 0));
}

void Orvane_UILevelView::ShowTitle(Difficulty difficulty) {
  auto& texts = LocalizationMgr::GetInstance();
  engine::Text& title = main_rect_tittle_img_normal_tittle_txt().text();
  if (mode_ == fm_Round) {
    // Rounds count from 0 and are shown from 1, so round 0 reads as 1. Levels are shown by their
    // own number.
    texts.SetLocalizedFormat(&title, "GraduateRoundDesc", LocalizationMgr::kTitle, number_ + 1);
  } else {
    texts.SetLocalizedFormat(&title, "LevelTittle", LocalizationMgr::kTitle, number_);
  }
  bool warned = difficulty != fl_Normal;
  // The title moves up when a warning is shown with it, and back when there is none, since the
  // view may be used for another level.
  title.GetRect()->SetAnchoredPosition({0, warned ? kTitleWarned : kTitle});
  main_rect_tittle_img_warn_txt()->SetActive(warned);
  if (!warned) return;
  engine::Text& warning = main_rect_tittle_img_warn_txt().text();
  texts.SetLocalizedText(&warning, difficulty == fl_Hard ? "HardLevelDesc" : "SuperHardLevelDesc",
                         LocalizationMgr::kDescription);
  warning.SetOutlineColor(CommonUtil::GetDifficultyLabelOutlineColor(difficulty));
}

void Orvane_UILevelView::OnShow() {
  boosters_.Refresh();
  boosters_.LocalizeHeading(main_rect_booster_inner_img_booster_desc_txt());
  // Puts up the old count even when the bar is hidden; the move to the new one waits for
  // PlayOpenAnim.
  crowns_.Show();
  ShowBanner();
  PlatformMgr::ShowVideoEntry(bpj_level_add_preprop);
  bool video = PlatformMgr::HasVideoEntry(bpj_level_add_preprop);
  if (video) PlatformMgr::TrackVideoButton(bpj_level_add_preprop);
  // Just one of the two rows is active, so there is one play button at a time.
  main_rect_play_rect()->SetActive(!video);
  main_rect_ad_rect()->SetActive(video);
}

// A banner below lifts the panel, as far as it has to.
void Orvane_UILevelView::ShowBanner() {
  float banner = banners_.Show(), panel = main_rect().rect().Height();
  // A centred panel leaves half of the spare height below it, and only what the banner and the gap
  // need beyond that is lifted. With a screen of 1280 and a panel of 760, 260 are free: a banner
  // of 300 needs 315 and lifts by 55, while one of 200 needs 215, gives -45 and is cut to 0.
  float lift = banner + kAboveBanner + (panel - GetRect()->Height()) / 2;
  main_rect().rect().SetAnchoredPosition({0, std::max(0.0f, banner > 0 ? lift : 0)});
  // The ad banner gives way only when a race's banner is there.
  if (banner > 0) PlatformMgr::HideBanner();
}

engine::Task Orvane_UILevelView::PlayOpenAnim() {
  co_await PopupView::PlayOpenAnim();
  for (size_t i = 0; i < RewardTables::PrePropKinds.size(); ++i) {
    // A guide opens on exactly the level that unlocks its booster, and not in rounds. Nothing is
    // noted here, so it is asked for at each opening for that level. It waits for the opening
    // animation, when the panel is at rest.
    if (mode_ != fm_Normal || number_ != RewardTables::PrePropUnlockLevels[i]) continue;
    UIMgr::GetInstance().OpenView(dz_GuidePreProp, {RewardTables::PrePropKinds[i]});
  }
  if (main_rect_crown_lv_rect()->Active()) crowns_.CatchUp();
}

void Orvane_UILevelView::OnClose() {
  crowns_.Stop();
  banners_.Hide();
  PlatformMgr::BringBackBanner();
}

// --- What it does ----------------------------------------------------------------------------------------------------

bool Orvane_UILevelView::CanPlay() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  if (CommonUtil::SellLives(dz_Level, {mode_, number_})) return false;
  // Rounds and levels have separate data, so the number is looked up by mode, just as Play does
  // it.
  return mode_ == fm_Round ? game.HasRoundLevelData(number_) : game.HasLevelData(number_);
}

// The state switch closes the view.
bool Orvane_UILevelView::Play(ResKind extra) {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  // With fr_None only the usable boosters go along; after a video, fr_PreProp1 joins them.
  return mode_ == fm_Round ? game.StartRoundLevel(false, number_, boosters_.Chosen(extra))
                           : game.StartLevel(false, number_, boosters_.Chosen(extra));
}

void Orvane_UILevelView::OnVideoOver(AdPlacement place) {
  // If the level does not begin, the booster remains in the unseen goods for home to show.
  if (place == bpj_level_add_preprop && Play(fr_PreProp1)) LevelVideos::TakeBooster();
}

void Orvane_UILevelView::OnCrownInfoClick() {
  Close();
  // The mode and number go along with dz_Level, which is all that is needed to open this view
  // again for the same level.
  UIMgr::GetInstance().OpenView(dz_CrownLv, {dz_Level, mode_, number_});
}
