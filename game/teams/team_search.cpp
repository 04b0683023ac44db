/*
 * Fills one list with teams, recommended or found by name, and puts a panel with a way back in its
 * place when a request brings none. Requests run as tasks in asking_; starting one stops the one
 * before. The flag searched_ says that the list belongs to a search: it moves the list up, keeps
 * the cross visible and holds off recommendations until GiveUp or Stop clears it.
 */
#include "game/teams/team_search.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/format.h"
#include "game/core/pop_param.h"
#include "game/core/res_mgr.h"
#include "game/core/typed_text.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/teams/team_rules.h"

// --- A row -----------------------------------------------------------------------------------------------------------

void Orvane_UIMainTeamNodeWidget::Attached() {
  Orvane_UIMainTeamNodeWidgetBinding::Attached();
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, badge_pos_rect());
  name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);  // others have names of any length
  // Reads team_ at the moment of the tap, so the row opens the team that SetTeam stored last.
  OnTap(view_btn(), [this] { UIMgr::GetInstance().OpenView(dz_TeamInfo, {team_}); });
}

void Orvane_UIMainTeamNodeWidget::SetTeam(const TeamBaseInfo& team) {
  team_ = team.id.value_or("");
  badge_->SetBadgeId(team.logo.value_or(""));
  name_txt().text().SetText(team.name.value_or(""));
  capacity_rect_capacity_txt().text().SetText(FormatText("{0}/{1}", {team.curMemberCount, team.maxMemberCount}));
}

// --- What is asked for -----------------------------------------------------------------------------------------------

void TeamSearch::Attached() {
  TeamSearchBinding::Attached();
  TypedText::Filter(team_search_rect_team_search_input());
  OnTap(team_search_rect_team_search_btn(), [this] { Search(); });
  team_search_rect_team_search_cancel_go().button().OnClick = [this] {
    team_search_rect_team_search_input().input().SetText("");
    GiveUp(nullptr);
  };
  OnTap(team_cancel_search_rect_show_recommend_team_btn(), [this] { ShowRecommended(true); });
  rows_.Init(team_recommend_rect_recommend_team_sr().scroll(), {});
  WantUpdates(true);
}

// The cross is the only way back from results.
void TeamSearch::Update() {
  const bool written = !team_search_rect_team_search_input().input().GetText().empty();
  team_search_rect_team_search_cancel_go()->SetActive(written || searched_);
}

void TeamSearch::ShowRecommended(bool tapped) {
  if (searched_ || !Orvane_BackendMgr::Instance().TeamId().empty()) return;
  asking_.StopAll();
  asking_.Start(Ask("", tapped));
}

void TeamSearch::Search() {
  const UIElement field = team_search_rect_team_search_input();
  const std::string name = field.input().GetText();
  if (name.size() < TeamRules::kShortestName) return HintAt(nullptr, "TeamNameTooShort");
  // A listed word empties the field and ends here; searched_ and a running request stay as they
  // were.
  if (TypedText::HasListedWord(name, field, "TeamNameHasBadWord")) return field.input().SetText("");
  // Must be set before Ask starts, because Show calls Layout there, and that hides the heading by
  // this flag.
  searched_ = true;
  asking_.StopAll();
  asking_.Start(Ask(name, true));
}

engine::Task TeamSearch::Ask(std::string name, bool tapped) {
  const UIElement waits = team_recommend_rect_recommend_team_sr_recommend_team_show_sync_go();
  auto& backend = Orvane_BackendMgr::Instance();
  waits->SetActive(true);
  Show({});
  ShowWayBack(false);
  co_await (name.empty() ? backend.QueryTeam(false) : backend.SearchTeam(name, false));
  waits->SetActive(false);
  // An empty list counts as a failure, whatever the cause. If the panel is up already, GiveUp ran
  // during the wait and is not repeated, so he gets no second hint.
  if (backend.GetTeamList().empty() && !team_cancel_search_rect()->ActiveSelf()) {
    GiveUp(tapped ? "NoInternetPop" : nullptr);
  }
  // Also runs after GiveUp: searched_ is false by then, and Layout brings the heading back.
  Show(backend.GetTeamList());
  co_await rows_.Enter();
}

void TeamSearch::GiveUp(const char* hint) {
  if (hint) HintAt(nullptr, hint);
  // Without this, ShowRecommended would return at its first line and the way back would do
  // nothing.
  searched_ = false;
  ShowWayBack(true);
}

void TeamSearch::Stop() {
  // A search cut off in the middle has no results to keep. This has to be asked before StopAll
  // ends the tasks.
  if (asking_.Count() > 0) searched_ = false;
  asking_.StopAll();
}

// --- How it looks ----------------------------------------------------------------------------------------------------

void TeamSearch::Show(std::vector<TeamBaseInfo> teams) {
  Layout();  // while the rows still have their teams
  // The callback below reads teams_ by index, so the new teams must be in place before the rows
  // are filled.
  teams_ = std::move(teams);
  rows_.Show(static_cast<int>(teams_.size()), m_UI_MAIN_TEAM_NODE, [this](int i, engine::Object& row) {
    row.Get<Orvane_UIMainTeamNodeWidget>()->SetTeam(teams_[static_cast<size_t>(i)]);
  });
  rows_.JumpTo(false);
}

// Results have no heading: the list moves up.
void TeamSearch::Layout() {
  const UIElement heading = team_recommend_rect_team_recommend_desc_txt();
  const UIElement line = team_recommend_rect_recommend_team_line_go();
  heading->SetActive(!searched_);
  line->SetActive(!searched_);
  // With a heading of 60 and a line of 4, the list starts 64 lower and is 64 shorter; results get
  // the whole room.
  const float above = searched_ ? 0 : heading.rect().Height() + line.rect().Height();
  const glm::vec2 room = team_recommend_rect().rect().Size();
  engine::Rect& list = team_recommend_rect_recommend_team_sr().rect();
  list.SetAnchoredPosition({0, -above});
  list.SetSize({room.x, room.y - above});
  rows_.Place();
}

void TeamSearch::ShowWayBack(bool shown) {
  team_recommend_rect()->SetActive(!shown);
  team_cancel_search_rect()->SetActive(shown);
}
