/*
 * Setup builds the page once: it gathers the entries, gives them and the strip a callback that
 * fits the columns again, and connects the buttons. Each visit then runs through OpenPage, which
 * listens, refreshes and starts EnterMainPopQueue as a task; ClosePage undoes the listening. In
 * that queue flights, goods and pop-ups follow each other, each waiting for the one before.
 * TickPage brings late goods and a new day's greeting, but holds both back while greeting_ still
 * runs.
 */
#include "game/mainscreen/home/home_page.h"

#include <algorithm>

#include "engine/data/complain.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/time_util.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/event.h"
#include "game/levelflow/next_level.h"
#include "game/mainscreen/main_view.h"
#include "game/platform/store.h"
#include "game/platform/video_entries.h"
#include "game/start/game_state.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"
#include "game/widgets/bubbles.h"

using CommonUtil::ColorFromRgb;

namespace {

Orvane_UIMainView* MainView() { return UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main); }

bool IsAlone() {
  return !GameStateMgr::IsSwitching() && UIMgr::GetInstance().OnlyViewsOpen({dz_Main, dz_ShowFly, dz_DebugInfo});
}

// Events begin by either: who leaves the game open overnight is greeted by a new day all the same.
std::pair<DateTime, DateTime> Today() {
  // Compared as a pair, so one half is enough: when the local date moves on while the event day
  // from UTC stays the same, the pair differs from greeted_ and the player is greeted again.
  return {TimeUtil::GetEventDay(TimeUtil::GetUtcNow()), TimeUtil::GetDate(TimeUtil::GetLocalNow())};
}

void Localize(const UIElement& text, const char* key, const Args& args = {}) {
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetText(&text.text(), FormatText(texts.GetText(key), args), LocalizationMgr::kTitle, true);
}

}  // namespace

// --- Built once ------------------------------------------------------------------------------------------------------

void Orvane_UIMainHomePageWidget::Setup() {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  const engine::Canvas& own = *GetObject().Get<engine::Canvas>();
  // Read before RefreshLevelButton first moves the button to 0; afterwards its place beside the
  // graduate button could no longer be read from it.
  play_x_ = home_main_rect_home_play_rect_play_btn_go().rect().AnchoredPosition().x;
  DrawAbove(*home_main_rect_collect_activity_bg_img(), own, 1);
  DrawAbove(*show_rect(), own, 2);
  flights_.Init(show_rect().rect());

  top_ = MakeWidget<Orvane_UITopWidget>(m_UI_TOP_WIDGET, home_top_rect());
  top_->ShowPortrait(true);
  DrawAbove(*top_->life_rect_life_full_cg(), own, 3);
  resources.GetPrefab(m_UI_MAIN_DOUBLE_COLLECT_HINT)
      ->Make(home_main_rect_home_play_rect_play_btn_go_play_btn_bg_double_collect_hint_pos_rect());

  entries_.AddColumn(*home_main_rect_home_entry_rect_home_left_rect());
  entries_.AddColumn(*home_main_rect_home_entry_rect_home_right_rect());
  entries_.Add(*home_main_rect_home_play_rect_graduate_btn_go());
  entries_.Add(*home_main_rect_home_play_rect_star_chest_btn_go());
  // The graduate button is one of these entries. When it comes or goes, the level button has to
  // move aside or back, so fitting the columns alone would not do.
  entries_.Setup([this] {
    FitEntries();
    RefreshLevelButton();
  });
  strip_ = home_main_rect_collect_activity_bg_img()->Get<HomeStrip>();
  strip_->Setup([this] { FitEntries(); }, home_main_rect_home_play_rect_play_btn_go().rect());
  ListenToButtons();
}

void Orvane_UIMainHomePageWidget::ListenToButtons() {
  OnTap(home_main_rect_home_play_rect_play_btn_go_play_btn(), [] { CommonUtil::OpenNextLevelView(); });
  top_->life_rect().button().OnClick = [this] { OnLifeClick(); };
  top_->coin_rect().button().OnClick = [] { MainView()->GoToPage(Orvane_UIMainView::kShop, false); };
  Orvane_ZEventListener::Get(&top_->GetPortraitNode()->GetObject())->OnClick = [] {
    UIMgr::GetInstance().OpenView(dz_SelectPortrait);
  };
  OnTap(home_top_rect_setting_btn(), [] { UIMgr::GetInstance().OpenView(dz_Setting); });  // a tab has taken its place
  home_main_rect_editor_btn()->SetActive(UIMgr::GetInstance().GetCtrl(dz_Editor));        // in builds for developers
  OnTap(home_main_rect_editor_btn(), [] { GameStateMgr::SwitchState(gv_Game, {true}); });
}

void Orvane_UIMainHomePageWidget::OnLifeClick() {
  // Missing lives come first, even when gifts wait in the mail. With a maximum of 5, a player with
  // 4 is sent to dz_BuyLives, one with 5 and a gift to dz_FreeLives, and one with 5 and no gift
  // sees the hint.
  if (ResourceMgr::GetCount(fr_Life) < CommonUtil::GetMaxLives()) {
    UIMgr::GetInstance().OpenView(dz_BuyLives);
  } else if (Orvane_BackendMgr::Instance().GetMailCount(HaldorDefine::EmailType::TeamGiveLife) > 0) {
    UIMgr::GetInstance().OpenView(dz_FreeLives);
  } else {
    top_->ShowLifeFullHint();
  }
}

// --- Opened, closed, and once a second -------------------------------------------------------------------------------

void Orvane_UIMainHomePageWidget::OpenPage() {
  RegisterEvents();
  entries_.Open();
  RefreshPage();
  Greet();
}

void Orvane_UIMainHomePageWidget::Greet() {
  // The day is stored when the greeting starts, not when it ends. If midnight passes while pop-ups
  // are still open, the pair no longer matches and TickPage can greet once more after the queue
  // has finished.
  greeted_ = Today();
  greeting_ = StateTaskHost::GetInstance().tasks.Start(EnterMainPopQueue());
}

void Orvane_UIMainHomePageWidget::ClosePage() {
  ZEventSystem::UnregisterAll(this);
  entries_.Close();
  top_->Unbind();
}

void Orvane_UIMainHomePageWidget::RefreshPage() {
  top_->Bind();
  strip_->Refresh();
  entries_.Refresh();
}

void Orvane_UIMainHomePageWidget::TickPage() {
  top_->TickLifeTimer();
  if (!look_.Due()) return;
  strip_->Tick();
  entries_.Tick();
  AskTheTime();
  // Nothing may cut into a running queue. Goods just put on the screen also keep a new day's
  // greeting waiting, since IsAlone stays false while dz_Awards is open.
  if (greeting_.Running() || ShowUnseenGoods()) return;
  if (greeted_ == Today() || !GetObject().Get<engine::Canvas>()->Enabled()) return;
  // The bubble is a view too and would keep IsAlone false for as long as it hangs there. If some
  // other view is open, greeted_ keeps the old day and the next second tries again.
  if (UIMgr::GetInstance().IsUIOpen(dz_ShowEntryBubble)) UIMgr::GetInstance().CloseView(dz_ShowEntryBubble);
  if (IsAlone()) Greet();
}

// Until the backend has said it: the start may have had no network.
void Orvane_UIMainHomePageWidget::AskTheTime() {
  Orvane_BackendMgr& backend = Orvane_BackendMgr::Instance();
  if (backend.GetServerTime() || !CommonUtil::IsNetworkReachable() || !ask_.Due()) return;
  RunTask(backend.QueryServerTime(false), true);
}

// Paid when the view that sold it had gone, or while another order showed its goods.
bool Orvane_UIMainHomePageWidget::ShowUnseenGoods() {
  UIMgr& views = UIMgr::GetInstance();
  auto& goods = PlatformMgr::UnseenGoods;
  if (goods.empty() || !IsAlone()) return false;
  // An order leaves the list only after dz_Awards has opened for it; if the view refuses, the
  // goods stay for a later try. One call shows one order, which is why EnterMainPopQueue calls
  // this in a loop.
  if (!views.OpenView(dz_Awards, {Value::Of(goods.front())})) return false;
  goods.erase(goods.begin());
  return true;
}

void Orvane_UIMainHomePageWidget::RegisterEvents() {
  auto hear = [this](ZEventType event, std::function<void(const Args&)> call) {
    ZEventSystem::Register(event, this, std::move(call));
  };
  hear(bw_OnLevelChange, [this](const Args&) { RefreshLevelButton(); });
  hear(bw_OnLevelBtnShake, [this](const Args&) { PunchPlayButton(); });
  hear(bw_OnDebugCollect, [this](const Args&) {
    MainView()->GoToPage(Orvane_UIMainView::kHome, true);
    RunTask(EnterMainPopQueue());
  });
}

// --- The screen's shape ----------------------------------------------------------------------------------------------

void Orvane_UIMainHomePageWidget::Relayout() {
  MainPage::Relayout();
  FitBackgrounds();
  FitEntries();
}

void Orvane_UIMainHomePageWidget::SetPagePosition(glm::vec2 anchored) {
  MainPage::SetPagePosition(anchored);
  FitBackgrounds();
}

// What moves in the island's picture keeps its place there, also while the page turns: both grow alike, about the
// middle of the whole screen.
void Orvane_UIMainHomePageWidget::FitBackgrounds() {
  glm::vec2 screen = Orvane_UIViewRoot::Instance()->GetRootSize();
  const engine::Rect& root = *Orvane_UIViewRoot::Instance()->RootTransform();
  glm::vec2 middle = engine::canvases::ToLocal(*GetRect(), engine::canvases::ToPixel(root));
  for (const UIElement& picture : {home_bg_go_home_bg_rect(), cloth_bg_go_cloth_bg_rect()}) {
    glm::vec2 size = picture.rect().Size();
    // The larger ratio covers the screen without a gap. A picture of 1200 by 1600 on a screen of
    // 1080 by 2160 gives 0.9 and 1.35; with 1.35 it becomes 1620 by 2160 and runs over at the
    // sides.
    picture->SetLocalScale(std::max(screen.x / size.x, screen.y / size.y));
    picture.rect().SetAnchoredPosition(middle);
  }
  bool tall = screen.y / screen.x > 1.5f;
  home_bg_go_home_top_bg_rect()->SetActive(tall);
  home_bg_go_home_top_light_rect()->SetActive(tall);
  home_bg_go_home_top_bg_rect()->SetLocalScale(page_size_.x / home_bg_go_home_top_bg_rect().rect().Width());
  home_main_rect_logo_img()->SetActive(screen.x < screen.y);  // in a wide window the lighthouse stands there
}

void Orvane_UIMainHomePageWidget::FitEntries() {
  constexpr float kBelowLogo = -20, kBelowStrip = -140;
  engine::Rect& room = home_main_rect_home_entry_rect().rect();
  room.SetAnchoredPosition({0, home_main_rect_collect_activity_bg_img()->ActiveSelf() ? kBelowStrip : kBelowLogo});
  glm::vec2 all = home_main_rect().rect().Size();
  // The position is negative and so shortens the room. With 1600 in all and 300 for the play area,
  // 1280 is left below the logo and 1160 below the strip.
  float height = all.y - home_main_rect_home_play_rect().rect().Height() + room.AnchoredPosition().y;
  room.SetSize({all.x, height});
  entries_.Fit(height);
}

// --- The level button ------------------------------------------------------------------------------------------------

void Orvane_UIMainHomePageWidget::Localize() {
  top_->RefreshTexts();
  RefreshLevelButton();
  entries_.Refresh();
}

void Orvane_UIMainHomePageWidget::RefreshLevelButton() {
  // rounds says that the graduate button is shown beside the level button, open that the next
  // level is a round. The first picks label, sprite and position, the second the background and
  // the words, so one cannot stand in for the other.
  bool rounds = home_main_rect_home_play_rect_graduate_btn_go()->ActiveSelf();
  const Args next = CommonUtil::NextLevel();  // none: he has won them all
  const bool open = next.Int(0) == fm_Round;
  home_bg_go()->SetActive(open);
  cloth_bg_go()->SetActive(!open);
  home_main_rect_graduate_show_pos_rect()->SetActive(open);

  home_main_rect_home_level_go_home_level_txt().text().SetText(std::to_string(PrefsStore::GetInt(cv_Z4K9CurLevel)));
  UIElement play = home_main_rect_home_play_rect_play_btn_go_play_btn_bg_play_txt();
  UIElement again = home_main_rect_home_play_rect_play_btn_go_play_btn_bg_round_txt();
  play->SetActive(!rounds);
  again->SetActive(rounds);
  UIElement label = rounds ? again : play;
  // open adds 1 to the number, as a true bool counts 1: round 4 is shown as 5, while level 12
  // stays 12.
  if (next.empty()) {
    ::Localize(label, "CommingSoon");
  } else {
    ::Localize(label, open ? "GraduateRoundDesc" : "LevelTittle", {next.Int(1) + open});
  }
  ShowDifficulty(label, CommonUtil::ShownDifficulty(next.Enum(0, fm_Normal), next.Int(1)), rounds);

  engine::Rect& button = home_main_rect_home_play_rect_play_btn_go().rect();
  button.SetAnchoredPosition({rounds ? play_x_ : 0, button.AnchoredPosition().y});
}

void Orvane_UIMainHomePageWidget::ShowDifficulty(UIElement label, int difficulty, bool rounds) {
  // Rows go by rounds, columns by difficulty, which must lie between 0 and 2 for this and both
  // colour tables. With rounds set and difficulty 1 the button gets HardRoundSp and the outline
  // 0x700DA6.
  constexpr const char* sprites[2][3] = {{"NormalPlaySp", "HardPlaySp", "SuperHardPlaySp"},
                                         {"NormalRoundSp", "HardRoundSp", "SuperHardRoundSp"}};
  constexpr int outlines[] = {0x048B0B, 0x700DA6, 0x181437}, warnings[] = {0x048B0B, 0x9B4E06, 0x9C4D08};
  engine::Object* background = home_main_rect_home_play_rect_play_btn_go_play_btn()->Find("bg");
  background->Get<engine::Image>()->SetSprite(GetObject().Data(sprites[rounds][difficulty]));
  bool hard = difficulty != fl_Normal;
  label.rect().SetAnchoredPosition({0, hard ? 29.4f : 9.4f});
  label.text().SetOutlineColor(ColorFromRgb(outlines[difficulty]));
  label.text().SetBestFit(true, 30, hard ? 45 : 60);
  UIElement warning = home_main_rect_home_play_rect_play_btn_go_play_btn_bg_warn_txt();
  warning->SetActive(hard);
  if (hard) ::Localize(warning, difficulty == fl_Hard ? "HardLevelDesc" : "SuperHardLevelDesc");
  warning.text().SetOutlineColor(ColorFromRgb(warnings[difficulty]));
}

void Orvane_UIMainHomePageWidget::PunchPlayButton() {
  // Finishes a punch still under way, so that the next one does not start from a button that is
  // still out of shape.
  punch_.Complete();
  punch_ = HomeEntries::Punch(home_main_rect_home_play_rect_play_btn_go_play_btn());
}

// --- What happens each time it is entered ----------------------------------------------------------------------------

engine::Task Orvane_UIMainHomePageWidget::EnterMainPopQueue() {
  SettleUnfinishedLevel();
  {
    InputLock lock;
    co_await CommonUtil::GetWait(500);
  }
  Pops news;
  co_await strip_->Greet(&news);
  co_await ShowPops(std::move(news));
  co_await flights_.Play(entries_);
  while (ShowUnseenGoods()) co_await CommonUtil::WaitViewClosed(dz_Awards);
  // What is due is worked out only now, after flights and goods, because the rows may start or end
  // events. A ShowPops that stops early ends just its own list; the lines below still run.
  co_await ShowPops(BuildPops());
  if (!UIMgr::GetInstance().IsUIOpen(dz_Level)) ShowEntryBubble();
  PlatformMgr::TriggerAdLoad();
}

// A level that was left without an end, or in which the game was closed, is lost.
void Orvane_UIMainHomePageWidget::SettleUnfinishedLevel() {
  if (!PrefsStore::GetBool(cv_Z4K9IsInGame)) return;
  TellLevelLost(static_cast<GameMode>(PrefsStore::GetInt(cv_Z4K9GameType)));
  // Read after the loss is told, so that crowns it may have cost are missing from both numbers.
  // The entries are refreshed again because OpenPage filled them before the loss.
  ResourceMgr::LastCrownLv = ResourceMgr::GetCrowns();  // nothing falls before the player's eyes
  entries_.Refresh();
}

// Until the player goes on to a level.
engine::Task Orvane_UIMainHomePageWidget::ShowPops(Pops pops) {
  for (const MainPopEntry& pop : pops) {
    if (pop.open) engine::Guard("a pop-up", pop.open);
    co_await CommonUtil::WaitViewsClosed(pop.view, pop.extra_views);
    while (QueueHold::Any()) co_await engine::NextFrame{};
    // Whatever held the queue may have opened one of these views meanwhile, so they are waited for
    // a second time.
    co_await CommonUtil::WaitViewsClosed(pop.view, pop.extra_views);
    if (pop.stop_after || UIMgr::GetInstance().IsUIOpen(dz_Level)) co_return;
  }
}

// The first entry with something to say says it, if it is seen.
void Orvane_UIMainHomePageWidget::ShowEntryBubble() {
  const HomeEntries::Place* place = entries_.FirstWithHint();
  // If the first entry with a hint is hidden, no bubble shows at all; the search does not go on to
  // the next one.
  if (!place || !place->object->ActiveSelf()) return;
  EntryHint hint = place->entry->Hint();
  engine::Rect* drop = place->entry->Drop();
  Orvane_ShowEntryBubbleParam param;
  param.target = drop ? drop : place->object->GetRect();
  param.textKey = hint.key;
  param.textArgs = {hint.number};
  param.offset = {70, 0};
  UIMgr::GetInstance().OpenView(dz_ShowEntryBubble, {Value::Of(param)});
}
