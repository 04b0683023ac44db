/*
 * Switches the team page between its faces and passes the page's life cycle on to the search, the
 * form and the board. Setup makes the parts once; OpenPage registers the events and fills them,
 * TickPage keeps them current, and ClosePage undoes the registration. RefreshPage picks the face
 * from the network, the player's team id and the unlock flag. The top bar and the title share one
 * place and are faded against each other by a count of requests.
 */
#include "game/teams/team_page.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/view_flow.h"
#include "game/teams/team_rules.h"

void Orvane_UIMainTeamPageWidget::Setup() {
  // What lies below the page still has to lie above the main view, whose fingers turn the pages.
  DrawAbove(GetObject(), *GetObject().Parent()->GetInParents<engine::Canvas>(), 30);
  const engine::Canvas& own = *GetObject().Get<engine::Canvas>();
  // Relative to the page's own canvas, which lies 30 above the main view: 30 - 9 leaves the
  // background 21 above it.
  DrawAbove(*team_bg_rect(), own, -9);
  top_ = MakeWidget<Orvane_UITopWidget>(m_UI_TOP_WIDGET, top_rect_top_widget_pos_rect());
  top_->ShowPortrait(false);
  search_ = has_internet_go_no_team_go_team_join_go()->Get<TeamSearch>();
  form_ = has_internet_go_no_team_go_team_create_go()->Get<TeamForm>();
  board_ = has_internet_go_team_go()->Get<TeamBoard>();
  // The board is given the top widget itself, so top_ has to be made before this line.
  board_->Setup(own, show_rect(), *top_);
  OnTap(has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_join_tab_btn(), [this] { ChooseTab(false); });
  OnTap(has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_create_tab_btn(), [this] { ChooseTab(true); });
  has_internet_go_team_not_open_go_padlock_img().button().OnClick = [this] {
    engine::Shake(&has_internet_go_team_not_open_go_padlock_img().rect(), 0.3, 8, 10);
  };
}

void Orvane_UIMainTeamPageWidget::OpenPage() {
  // Closing first makes a second opening harmless: no handler is registered twice and the top
  // widget isn't bound twice.
  ClosePage();
  ZEventSystem::Register(bw_OnTeamStateChange, this, [this](const Args&) {
    RefreshPage();
    search_->ShowRecommended();
  });
  ZEventSystem::Register(bw_OnSearchTeamEmpty, this, [this](const Args&) { search_->GiveUp("SearchTeamEmpty"); });
  ZEventSystem::Register(bw_OnTeamCreateSuccess, this, [](const Args&) { TeamForm::Pay(); });
  ZEventSystem::Register(bw_OnRequestShowTeamTopWidget, this, [this](const Args& args) {
    // A count and not a flag, because several may want the bar at once: after two requests and one
    // release it is 1 and the bar stays. The lower bound of 0 swallows a release that had no
    // request, which would otherwise cancel the next one.
    top_wanted_ = std::max(0, top_wanted_ + (args.Bool(0) ? 1 : -1));
  });
  top_->Bind();
  board_->Open();
  form_->Clear();
  if (create_) form_->PickBadge();
  ShowTab();
  RefreshPage();
  search_->ShowRecommended();
}

void Orvane_UIMainTeamPageWidget::ClosePage() {
  board_->Close();
  ZEventSystem::UnregisterAll(this);
  search_->Stop();
  top_->Unbind();
}

void Orvane_UIMainTeamPageWidget::RefreshPage() {
  const bool online = CommonUtil::IsNetworkReachable(), in_team = !Orvane_BackendMgr::Instance().TeamId().empty();
  const bool open = PrefsStore::GetBool(cv_Z4K9UnlockTeam);
  no_internet_go()->SetActive(!online);
  has_internet_go()->SetActive(online);
  // Of the three faces under has_internet_go exactly one is active. The team goes before the
  // unlock flag, so a member sees his team even while the flag is unset.
  has_internet_go_team_go()->SetActive(in_team);
  has_internet_go_no_team_go()->SetActive(!in_team && open);
  has_internet_go_team_not_open_go()->SetActive(!in_team && !open);
  board_->ShowTeam();
}

void Orvane_UIMainTeamPageWidget::TickPage() {
  FadeTopBar();
  // None of the events registered in OpenPage tells of the network coming or going, so the face is
  // chosen again whenever look_ is due.
  if (look_.Due()) RefreshPage();
  // The board is told whether the page is really in view: nothing covers it and it rests at x 0.
  // While the pages are being turned, x differs from 0.
  board_->Tick(!covered_ && GetRect()->AnchoredPosition().x == 0);
}

void Orvane_UIMainTeamPageWidget::SetPageVisible(bool visible) {
  // The canvas has to be asked before the base class applies the new state, or the step from
  // hidden to visible could no longer be told. A page already visible keeps its place on the
  // board.
  if (visible && !GetObject().Get<engine::Canvas>()->Enabled()) board_->GoToEnd();
  MainPage::SetPageVisible(visible);
}

void Orvane_UIMainTeamPageWidget::OnPageSettled(bool reselected) {
  if (!reselected) board_->Arrive();
}

// Coins and lives take the title's place while some are won.
void Orvane_UIMainTeamPageWidget::FadeTopBar() {
  // A full fade takes 0.2 seconds: a frame of 0.02 seconds moves it by 0.1, so ten frames do it.
  // The clamp stops it at either end, and a change of mind halfway turns back from the present
  // value.
  const float step = static_cast<float>(engine::TheClock().Delta()) / 0.2f;
  top_shown_ = std::clamp(top_shown_ + (top_wanted_ > 0 ? step : -step), 0.0f, 1.0f);
  top_->GetObject().GetOrAdd<engine::CanvasGroup>().SetAlpha(top_shown_);
  top_rect_team_tittle_txt().group().SetAlpha(1 - top_shown_);
  top_->TickLifeTimer();
}

void Orvane_UIMainTeamPageWidget::Localize() {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&has_internet_go_team_not_open_go_team_not_open_desc_txt().text(),
                                                    "TeamOpenLevelDesc", LocalizationMgr::kTitle,
                                                    TeamRules::OpenLevel());
  top_->RefreshTexts();
  form_->Localize();
  board_->Localize();
}

void Orvane_UIMainTeamPageWidget::Resize(glm::vec2 page, glm::vec2 cover) {
  MainPage::Resize(page, cover);
  team_bg_rect().rect().SetSize(cover);
}

void Orvane_UIMainTeamPageWidget::Relayout() {
  MainPage::Relayout();
  board_->Layout(GetRect()->Size());
  search_->Layout();
}

void Orvane_UIMainTeamPageWidget::ChooseTab(bool create) {
  // A tap on the tab already chosen ends here, so it doesn't pick another badge or load the
  // recommended teams again.
  if (create == create_) return;
  create_ = create;
  ShowTab();
  create ? form_->PickBadge() : search_->ShowRecommended();
}

void Orvane_UIMainTeamPageWidget::ShowTab() {
  auto show = [](const UIElement& content, const UIElement& mark, const UIElement& label, bool chosen) {
    content->SetActive(chosen);
    mark->SetActive(chosen);
    label.text().SetOutlineColor(CommonUtil::ColorFromRgb(chosen ? 0x004D74 : 0x5B301D));
  };
  show(has_internet_go_no_team_go_team_join_go(),
       has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_join_tab_btn_no_team_join_tab_select_go(),
       has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_join_tab_btn_no_team_join_tab_txt(), !create_);
  show(has_internet_go_no_team_go_team_create_go(),
       has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_create_tab_btn_no_team_create_tab_select_go(),
       has_internet_go_no_team_go_no_team_tabs_rect_tabs_bg_no_team_create_tab_btn_no_team_create_tab_txt(), create_);
}
