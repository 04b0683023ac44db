/*
 * Runs what the leaderboard pages share: tabs, list, scroll buttons, and the signs for waiting,
 * login and no network. A subclass says how to ask, whether anything is known and how to show it.
 * OpenPage first shows what the backend already holds; AskIfDue sends a question, and the event
 * named by answer_ brings the rows up to date. The fields players_ and scope_ hold the choice that
 * all these steps read, so they must be set before any of them runs.
 */
#include "game/teams/ranks/rank_page.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/device_services.h"

// --- World, country, champions ---------------------------------------------------------------------------------------

void Orvane_UIMainRankingTabNode::Localize() {
  // Indexed by the scope's number, so the order must follow that of RankScope.
  constexpr const char* kKeys[] = {"RankGlobalDesc", "RankLocalDesc", "RankMasterDesc"};
  LocalizationMgr::GetInstance().SetLocalizedText(&show_txt().text(), kKeys[static_cast<int>(Scope)],
                                                  LocalizationMgr::kTitle);
}

void Orvane_UIMainRankingTabNode::SetSelectedScope(RankScope selected) {
  const bool on = selected == Scope;
  select_go()->SetActive(on);
  normal_go()->SetActive(!on);
  show_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(on ? 0x6A04D2 : 0x394464));
}

// --- Built once ------------------------------------------------------------------------------------------------------

void RankPage::Setup() {
  rows_.Init(ranking_sr().scroll(), {});
  constexpr float kGap = 8;
  // The last tab has no gap after it, hence one gap is added before the division. At a width of
  // 616, three tabs get 624 / 3 - 8 = 200 each, and 600 plus two gaps fill it again.
  const float tab_width = (ranking_btn_rect().rect().Width() + kGap) / static_cast<float>(scopes_.size()) - kGap;
  for (RankScope scope : scopes_) {
    auto* tab =
        MakeWidget<Orvane_UIMainRankingTabNode>(m_UI_MAIN_RANKING_TAB_NODE, ranking_btn_rect_ranking_tab_rect());
    tab->Scope = scope;
    tab->GetRect()->SetWidth(tab_width);
    // The scope is fixed for the tab, but players_ is read at the tap, so changing scope keeps to
    // players or teams as last chosen.
    Orvane_ZEventListener::Get(&tab->GetObject())->OnClick = [this, scope] { Choose(players_, scope); };
    tabs_.push_back(tab);
  }
  rank_category_rect_tabs_bg_player_rank_tab_btn().button().OnClick = [this] { Choose(true, scope_); };
  rank_category_rect_tabs_bg_team_rank_tab_btn().button().OnClick = [this] { Choose(false, scope_); };
  ranking_sr_rank_top_control_go().button().OnClick = [this] { GlideTo(false); };
  ranking_sr_rank_bottom_control_go().button().OnClick = [this] { GlideTo(true); };
  OnTap(login_go_login_btn(), [] {
    UIMgr::GetInstance().OpenView(dz_Fb, {!PlatformMgr::IsFacebookLoggedIn(), !PlatformMgr::IsAppleLoggedIn()});
  });
}

void RankPage::Localize() {
  LocalizeTexts(GetObject());
  for (Orvane_UIMainRankingTabNode* tab : tabs_) tab->Localize();
  rows_.Refill();
}

void RankPage::Resize(glm::vec2 page, glm::vec2 cover) {
  MainPage::Resize(page, cover);
  rank_bg_rect().rect().SetSize(cover);
}

void RankPage::Relayout() {
  MainPage::Relayout();
  rows_.Place();
}

// --- Opened and looked at --------------------------------------------------------------------------------------------

void RankPage::OpenPage() {
  // Drops the handlers of an earlier opening, so that no event is handled twice.
  ClosePage();
  ZEventSystem::Register(answer_, this, [this](const Args&) {
    async_go()->SetActive(false);
    RefreshRows();
  });
  ZEventSystem::Register(bw_OnFbStateChange, this, [this](const Args&) {
    login_go()->SetActive(!PlatformMgr::IsFacebookLoggedIn() && !PlatformMgr::IsAppleLoggedIn());
  });
  ZEventSystem::Register(bw_OnTeamStateChange, this, [this](const Args&) { AskAnew(); });  // the lists mark his own
  RefreshTabs();
  RefreshRows();
  rows_.JumpTo(false);
  Look();
}

void RankPage::ClosePage() {
  ZEventSystem::UnregisterAll(this);
  async_go()->SetActive(false);
}

void RankPage::SetPageVisible(bool visible) {
  // Looked at before the base class is told, so only a page that was out of view asks on becoming
  // visible.
  if (visible && !InView()) AskIfDue();
  MainPage::SetPageVisible(visible);
}

void RankPage::OnPageSettled(bool) { RunTask(AskForName()); }

// Once, before others see him.
engine::Task RankPage::AskForName() {
  if (PrefsStore::GetBool(cv_Z4K9HasInputName)) co_return;
  // Stored before the view opens: the page may settle again while the coroutine waits, and must
  // not open a second one.
  PrefsStore::SetBool(cv_Z4K9HasInputName, true);
  if (PrefsStore::GetInt(cv_Z4K9ChangeNameCount) != 0) co_return;
  UIMgr::GetInstance().OpenView(dz_ChangeName, {true});
  co_await CommonUtil::WaitViewClosed(dz_ChangeName);
  // Until the flag was set, AskIfDue turned every call away, so the lists are asked for here.
  AskIfDue();
  RefreshRows();
}

void RankPage::TickPage() {
  if (look_.Due()) Look();
  if (ranking_sr().scroll().Dragging()) {
    MarkListDragged();
  } else if (engine::TheClock().Now() - moved_ >= 3) {
    ranking_sr_rank_top_control_go()->SetActive(false);
    ranking_sr_rank_bottom_control_go()->SetActive(false);
  }
}

void RankPage::MarkListDragged() {
  moved_ = engine::TheClock().Now();
  const engine::ScrollView& list = ranking_sr().scroll();
  // Content of 1000 in a window of 600 gives an end of 400: at 5 only the bottom button comes up,
  // at 200 both, at 395 only the top one. Content that fits gives 0, and neither appears.
  const float end = std::max(0.0f, list.Content()->Height() - list.GetRect()->Height());
  const float y = std::clamp(list.Position().y, 0.0f, end);  // a finger pulls it beyond its ends, too
  if (y >= 10) ranking_sr_rank_top_control_go()->SetActive(true);
  if (y <= end - 10) ranking_sr_rank_bottom_control_go()->SetActive(true);
}

// Whoever was offline when he first came gets his lists as soon as there is a connection.
void RankPage::Look() {
  // The sign itself remembers the last look, so it is read before it is set. It is up only while
  // there is nothing to show, and a list already known stays visible offline.
  const bool was_offline = no_internet_go()->ActiveSelf();
  const bool online = Orvane_BackendMgr::Instance().HasLogin() && CommonUtil::IsNetworkReachable();
  no_internet_go()->SetActive(!online && KnowsNobody());
  if (was_offline && online) AskAnew();
}

void RankPage::GlideTo(bool end) {
  (end ? ranking_sr_rank_bottom_control_go() : ranking_sr_rank_top_control_go())->SetActive(false);
  RunTask(rows_.GlideTo(end));
}

// --- What is shown ---------------------------------------------------------------------------------------------------

void RankPage::Choose(bool players, RankScope scope) {
  // A tap on the tab already chosen makes no sound and leaves the list where it was scrolled to.
  if (players == players_ && scope == scope_) return;
  CommonUtil::PlayClickSound();
  players_ = players;
  scope_ = scope;
  AskIfDue();
  RefreshTabs();
  RefreshRows();
  Look();
  rows_.JumpTo(false);
  ranking_sr_rank_top_control_go()->SetActive(false);
  ranking_sr_rank_bottom_control_go()->SetActive(false);
}

void RankPage::RefreshTabs() {
  for (Orvane_UIMainRankingTabNode* tab : tabs_) tab->SetSelectedScope(scope_);
  rank_category_rect_tabs_bg_player_rank_tab_btn_player_rank_tab_select_go()->SetActive(players_);
  rank_category_rect_tabs_bg_team_rank_tab_btn_team_rank_tab_select_go()->SetActive(!players_);
  const glm::vec4 on = CommonUtil::ColorFromRgb(0x0C68BB), off = CommonUtil::ColorFromRgb(0x394366);
  rank_category_rect_tabs_bg_player_rank_tab_btn_player_rank_tab_txt().text().SetOutlineColor(players_ ? on : off);
  rank_category_rect_tabs_bg_team_rank_tab_btn_team_rank_tab_txt().text().SetOutlineColor(players_ ? off : on);
}

void RankPage::RefreshRows() {
  // Known rows end the waiting at once; if nobody is known, the sign is left to the answer's
  // handler.
  if (!KnowsNobody()) async_go()->SetActive(false);
  ShowChosen();
}

void RankPage::AskAnew() {
  // Forgets the waiting times of players and teams alike. Out of view nothing is sent, but the
  // next showing may then ask without delay.
  ask_again_ = {};
  if (InView()) AskIfDue();
}

void RankPage::AskIfDue() {
  // Turned away before the minute is booked, so the first question after the name is not held
  // back.
  if (!PrefsStore::GetBool(cv_Z4K9HasInputName)) return;  // he is asked first
  const int64_t now = engine::TheClock().RunningTicks();
  // The bool is the index: 0 for teams, 1 for players. World, country and champions share a slot,
  // so moving between them within the minute sends nothing new.
  int64_t& again = ask_again_[players_];
  if (now < again) return;
  // Booked even if the missing login stops the question below; AskAnew clears it when the
  // connection is back.
  again = now + 60 * engine::Clock::kTicksPerSecond;
  if (!Orvane_BackendMgr::Instance().HasLogin()) return;
  async_go()->SetActive(KnowsNobody());  // first: without a network the answer comes at once
  Ask();
}
