/*
 * Runs the view of a won level from its opening to the next level, an event's view or home. OnShow
 * offers either the plate with a video or the result, and PlayOpenAnim then brings the stars. The
 * level ad has two possible moments, after the opening or after the player's tap, and ad_on_click_
 * picks one for each showing. The buttons that lead away go through Leave, and a watched video
 * goes through ShowBonus; both claim leaving_ first, so that one choice is carried out and later
 * ones are dropped.
 */
#include "game/levelflow/victory_view.h"

#include "game/core/common_texts.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/view_flow.h"
#include "game/events/event.h"
#include "game/events/win_streak/win_streak_mgr.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/level_ads.h"
#include "game/levelflow/level_videos.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/store.h"
#include "game/platform/video_entries.h"
#include "game/start/game_state.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"

using engine::Ease;

namespace {

constexpr float kCardGap = 30, kRoomBelow = 50;  // the panel ends above its own lower edge
constexpr glm::vec2 kTimeAlone = {20, 0}, kTimeAboveGains = {20, 53.24f};

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

Orvane_GlboalConfigData Misc(std::string_view key) {
  return GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {key});
}

}  // namespace

void AddNoAdsCard(std::vector<IHorizonScrollItem*>&, engine::Object*);  // in the folder of what it offers

// --- Stars -----------------------------------------------------------------------------------------------------------

engine::Tween Orvane_UIVictoryStarWidget::Play(double delay, Orvane_AudioName sound) {
  // The star begins 10 too high and at 1.3 times its size, still transparent from Hide(), then
  // fades in while it settles into its place.
  GetRect()->SetAnchoredPosition({0, 10});
  GetObject().SetLocalScale(1.3f);
  engine::Sequence star;
  star.Insert(delay, engine::ScaleTo(&GetObject(), 1, 0.3).SetEase(Ease::kOutBack));
  star.Insert(delay, engine::Fade(&star_img().image(), 1, 0.1).SetEase(Ease::kLinear));
  star.Insert(delay, engine::Move(GetRect(), {0, 0}, 0.2).SetEase(Ease::kOutSine));
  star.InsertCallback(delay, [sound] { SoundMgr::GetInstance().PlaySound(sound, 0.01f, 1); });
  // This happens at once, outside the sequence: the effect stays off until 0.1 seconds after the
  // star begins to land.
  land_fx()->SetActive(false);
  star.InsertCallback(delay + 0.1, [this] { land_fx()->SetActive(true); });
  return star;
}

// The stars overlap: each takes 0.3 seconds and starts 0.2 after the one before. Three stars start
// at 0, 0.2 and 0.4, so the fanfare comes at 0.7. The number of sounds also caps the index into
// stars_.
void Orvane_UIVictoryView::ShowStars() {
  constexpr Orvane_AudioName sounds[] = {o_SOUND_MAP_STAR_1, o_SOUND_MAP_STAR_2, o_SOUND_MAP_STAR_3};
  engine::Sequence all;
  for (int i = 0; i < std::min<int>(Game().Stars, std::size(sounds)); ++i)
    all.Insert(0, stars_[i]->Play(i * 0.2, sounds[i]));
  // The music has gone with the level; the fanfare takes its place.
  star_motion_ = all.OnComplete([] { SoundMgr::GetInstance().PlaySound(o_SOUND_WIN, 0.01f, 1); });
}

// --- Coming and going ------------------------------------------------------------------------------------------------

Orvane_UIVictoryViewCtrl::Orvane_UIVictoryViewCtrl() {
  Hear(bw_OnVideoAdOver,
       [](Orvane_UIVictoryView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
  Hear(bw_OnVideoAdCancel,
       [](Orvane_UIVictoryView& view, const Args& args) { view.OnVideoCancel(args.Enum(0, bpj_None)); });
  Hear(bw_OnPaySuccess, [](Orvane_UIVictoryView& view, const Args& args) { view.OnPaySuccess(args.Enum(0, fp_None)); });
  Hear(bw_OnHorizonScrollEmpty, [](Orvane_UIVictoryView& view, const Args& args) {
    if (auto* cards = args.Record<Orvane_UIHorizonScrollWidget*>(0)) view.OnCardsEmpty(*cards);
  });
  Hear(bw_OnVictoryShowCoin, [](Orvane_UIVictoryView& view, const Args& args) { view.ShowCoins(args.Int(0)); });
}

void Orvane_UIVictoryView::OnInit() {
  Orvane_UIVictoryViewBinding::OnInit();
  cards_ = MakeWidget<Orvane_UIHorizonScrollWidget>(m_UI_HORIZON_SCROLL_WIDGET, main_rect());
  cards_->Init(*GetRect());
  cards_->GetRect()->SetAnchoredPosition({0, -kCardGap});
  bar_ = MakeWidget<Orvane_UITopWidget>(m_UI_TOP_WIDGET, top_rect());
  bar_->ShowCoinsOnly();
  // The coins are given the bar, so the bar has to be made before them.
  coins_ = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, &GetObject());
  coins_->Init(bar_);
  UIElement places[] = {main_rect_stars_bg_star1_pos_rect(), main_rect_stars_bg_star2_pos_rect(),
                        main_rect_stars_bg_star3_pos_rect()};
  for (size_t i = 0; i < std::size(places); ++i) {
    stars_[i] = MakeWidget<Orvane_UIVictoryStarWidget>(m_UI_VICTORY_STAR, places[i]);
  }
  gained_.Init(m_UI_GAME_LOSE_NODE, main_rect_awards_and_time_rect_awards_rect());
  plate_.Init(*this);

  OnTap(main_rect_close_btn(), [this] { Leave(&Orvane_UIVictoryView::GoHome); });
  OnTap(main_rect_awards_and_time_rect_continue_btn(), [this] { Leave(&Orvane_UIVictoryView::GoOn); });
  OnTap(main_rect_plate_rect_img_plate_continue_btn(), [this] {
    plate_.Stop();
    Leave(&Orvane_UIVictoryView::GoOn);
  });
  OnTap(main_rect_plate_rect_img_ad_btn(), [this] {
    // Once a way out is chosen, no video may start. Otherwise the plate pauses until OnVideoCancel
    // resumes it, and asked_ lets OnVideoOver accept the video's end.
    if (leaving_) return;
    plate_.Pause();
    asked_ = true;
    LevelVideos::Play(bpj_victory_award, plate_.Coins());
  });
}

void Orvane_UIVictoryView::Refresh() {
  Orvane_UIVictoryViewBinding::Refresh();
  cards_->LocalizeItems();
  bar_->RefreshTexts();
}

void Orvane_UIVictoryView::OnShow() {
  leaving_ = false;
  asked_ = false;
  // Read once for each showing, so that PlayOpenAnim and Leave agree on who plays the ad even if
  // the setting changes in between.
  ad_on_click_ = Misc("play_interstitial_on_click").GetBool();
  bar_->Bind();
  // The bar stays hidden until ShowCoins needs it.
  bar_->GetObject().SetActive(false);

  auto& resources = Orvane_ResMgr::GetInstance();
  Difficulty difficulty = Game().Difficulty;
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_normal_tittle_txt());
  for (UIElement place : {main_rect_stars_bg_star1_pos_rect(), main_rect_stars_bg_star2_pos_rect(),
                          main_rect_stars_bg_star3_pos_rect()}) {
    place.image().SetSprite(resources.GetSprite(CommonUtil::GetDifficultyStarBg(difficulty)));
  }
  main_rect_plate_rect_img().image().SetSprite(resources.GetSprite(CommonUtil::GetDifficultyInnerBg(difficulty)));
  for (Orvane_UIVictoryStarWidget* star : stars_) star->Hide();

  PlatformMgr::ShowVideoEntry(bpj_victory_award);
  // The plate and the result exclude each other; a game in fm_Round shows the result even when a
  // video is there.
  bool plate = Game().Mode != fm_Round && PlatformMgr::HasVideoEntry(bpj_victory_award);
  main_rect_awards_and_time_rect()->SetActive(!plate);
  main_rect_plate_rect_img()->SetActive(plate);
  // ShowBonus hides this button, so it has to be brought back for the next level.
  main_rect_plate_rect_img_ad_btn()->SetActive(plate);
  if (plate) {
    PlatformMgr::TrackVideoButton(bpj_victory_award);
    plate_.Start();
  } else {
    ShowResult();
  }
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  win_streak_stage_go()->SetActive(streak.IsWinStreakOpen() && !streak.IsWinStreakEnded());
  win_streak_stage_go_win_streak_stage_txt().text().SetText(std::to_string(PrefsStore::GetInt(cv_Z4K9WinStreakStage)));
  ShowCards();
}

void Orvane_UIVictoryView::ShowCards() {
  std::vector<IHorizonScrollItem*> cards;
  AddNoAdsCard(cards, main_rect());
  // The strip is switched before MakeRoom, which reads from its active state whether the panel
  // must move.
  cards_->GetObject().SetActive(!cards.empty());
  cards_->SetItems(cards);
  MakeRoom();
  if (!cards.empty()) PlatformMgr::HideBanner();
}

void Orvane_UIVictoryView::OnCardsEmpty(const Orvane_UIHorizonScrollWidget* cards) {
  // The event names the strip that ran empty, which may belong to another view.
  if (cards != cards_) return;
  cards_->GetObject().SetActive(false);
  MakeRoom();
}

void Orvane_UIVictoryView::MakeRoom() {
  // The panel rises by half of what the strip and its gap take, less the room it leaves below
  // itself. A strip 230 high gives (230 + 30) / 2 - 50 = 80. Without a visible strip it returns to
  // 0.
  float lift = (cards_->GetRect()->Height() + kCardGap) / 2 - kRoomBelow;
  main_rect().rect().SetAnchoredPosition({0, cards_->GetObject().Active() ? lift : 0});
}

void Orvane_UIVictoryView::ShowResult() {
  auto gains = Game().GetCollectShowData(true);
  gained_.Show(gains.size(), [&](Orvane_UIGameLoseNode& node, size_t i) { node.SetData(gains[i]); });
  // Up to three gains are drawn large; from the fourth on they shrink to fit the row.
  main_rect_awards_and_time_rect_awards_rect()->SetLocalScale(gains.size() > 3 ? 0.8f : 1.3f);
  UIElement time = main_rect_awards_and_time_rect_time_left_rect();
  // With nothing gained, the time left moves to the middle and grows to fill the space. Both
  // values are set in either case, since the view may still have those of an earlier level.
  time.rect().SetAnchoredPosition(gains.empty() ? kTimeAlone : kTimeAboveGains);
  time->SetLocalScale(gains.empty() ? 1.4f : 1);
  main_rect_awards_and_time_rect_time_left_rect_time_left_txt().text().SetText(
      CommonUtil::FormatMinutesSeconds(Game().TimeLeft));
}

engine::Task Orvane_UIVictoryView::PlayOpenAnim() {
  co_await PopInView::PlayOpenAnim();
  // The ad is started but not awaited, so the stars do not wait for its end.
  if (!ad_on_click_) RunTask(PlayLevelAd(go_success));
  ShowStars();
}

void Orvane_UIVictoryView::OnClose() {
  cards_->CloseItems();
  bar_->Unbind();
  coins_->CompleteAll();
  // The callbacks of this motion hold the star widgets and end in the fanfare, so it is stopped
  // before the win sound fades out.
  star_motion_.Kill();
  SoundMgr::GetInstance().FadeOutSound(o_SOUND_WIN);
  plate_.Stop();
  PlatformMgr::BringBackBanner();
}

// --- Where to --------------------------------------------------------------------------------------------------------

void Orvane_UIVictoryView::Leave(void (Orvane_UIVictoryView::*go)()) {
  // The first caller finds false and passes; a second tap, even during the ad, finds true and is
  // dropped. The flag stays set until the next OnShow, unless GoOn clears it.
  if (std::exchange(leaving_, true)) return;
  // The destination comes as a method pointer, so the same step can run now or after the ad.
  ad_on_click_ ? void(RunTask(LeaveAfterAd(go))) : (this->*go)();
}

engine::Task Orvane_UIVictoryView::LeaveAfterAd(void (Orvane_UIVictoryView::*go)()) {
  co_await PlayLevelAd(go_success);
  while (coins_->IsPlaying()) co_await engine::NextFrame{};  // what it paid is seen
  (this->*go)();
}

// The first levels follow each other without home in between.
void Orvane_UIVictoryView::GoOn() {
  // If victory_quit_lv is 10, a LastLevel of 9 still leads straight on, and 10 leads home.
  bool at_once = Game().Mode == fm_Normal && ResourceMgr::LastLevel < Misc("victory_quit_lv").GetInt();
  if (!at_once) return GoHome();
  if (!Orvane_GameMgr::HasLife() && UIMgr::GetInstance().OpenView(dz_BuyLives)) {
    // The view stays open beneath the offer of lives, so its buttons must work again when the
    // player comes back.
    leaving_ = false;
    return;
  }
  if (!Game().HasLevelData(-1)) return GoHome();
  UIMgr::GetInstance().CloseView(dz_Victory);
  Game().StartLevel(true, -1, {});
}

void Orvane_UIVictoryView::GoHome() {
  // An event's view goes before home. Home follows when no scene was given or when that view does
  // not open.
  if (scene_ != dz_None && UIMgr::GetInstance().OpenView(scene_, {GameEvent::kWon})) return;
  GameStateMgr::SwitchState(gv_Main);
}

// --- Videos and coins ------------------------------------------------------------------------------------------------

void Orvane_UIVictoryView::OnVideoOver(AdPlacement place) {
  // The cards hear of each finished video, whatever its placement; the checks below concern the
  // plate alone.
  cards_->NotifyVideoOver(place);
  // The order matters: leaving_ is claimed last, so a video from another placement, or one not
  // asked for here, leaves the buttons usable.
  if (place != bpj_victory_award || !asked_ || std::exchange(leaving_, true)) return;
  RunTask(ShowBonus());
}

void Orvane_UIVictoryView::OnVideoCancel(AdPlacement place) {
  if (place == bpj_victory_award) plate_.Resume();
}

engine::Task Orvane_UIVictoryView::ShowBonus() {
  main_rect_plate_rect_img_ad_btn()->SetActive(false);  // once for each level
  UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(PlatformMgr::UnseenGoods.back())});
  PlatformMgr::UnseenGoods.pop_back();
  co_await CommonUtil::WaitViewClosed(dz_Awards);
  // Called directly and not through Leave, which would refuse because OnVideoOver has already set
  // leaving_. A bonus therefore brings no level ad on this way out.
  GoOn();
}

void Orvane_UIVictoryView::ShowCoins(int coins) {
  // The bar shows for as long as the coins fly; the callback given to Play hides it again. The
  // coins are drawn one step above this view.
  bar_->GetObject().SetActive(true);
  coins_->Play(
      GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1, CommonUtil::GetScreenPoint(main_rect().rect()), coins,
      false, [this] { bar_->GetObject().SetActive(false); }, false);
}
