/*
 * Fills the popup from the backend's team data on each showing and sends it back when the save
 * button is tapped. Save reads the fields, compares them with what the backend holds at that
 * moment and hands them to Send, which waits for EditTeam before it closes the view. Badge and
 * name are only shown here: the badge goes back as it came, the name is not sent.
 */
#include "game/teams/team_edit_view.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/typed_text.h"

void Orvane_UITeamEditView::OnInit() {
  PopupView::OnInit();
  status_.Init(m_UI_COMMON_HORIZON_SELECTOR_DARK, main_rect_inner_team_status_pos_rect(), true);
  level_.Init(m_UI_COMMON_HORIZON_SELECTOR_DARK, main_rect_inner_team_min_lv_pos_rect(), false);
  TypedText::Filter(main_rect_inner_desc_input(), true);
  main_rect_inner_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  OnTap(main_rect_save_btn(), [this] { Save(); });
}

void Orvane_UITeamEditView::OnShow() {
  const auto team = Orvane_BackendMgr::Instance().GetMyTeamData();
  if (!team) return;
  main_rect_inner_badget_pos_rect_ui_common_team_badge()->Get<Orvane_UICommonTeamBadge>()->SetBadgeId(
      team->logo.value_or(""));
  main_rect_inner_team_name_txt().text().SetText(team->name.value_or(""));
  main_rect_inner_desc_input().input().SetText(team->description.value_or(""));
  status_.SetValue(team->status);
  level_.SetValue(team->minJoinLevel);
}

void Orvane_UITeamEditView::Save() {
  engine::InputField& field = main_rect_inner_desc_input().input();
  const std::string greeting = field.GetText();
  // The popup stays open with an empty field, so another text can be typed.
  if (TypedText::HasListedWord(greeting, main_rect_save_btn(), "TeamDescHasBadWord")) return field.SetText("");
  const auto team = Orvane_BackendMgr::Instance().GetMyTeamData();
  if (!team) return Close();  // he was sent away
  // A missing description counts as "", so an empty field that nobody touched is no change and
  // costs no request.
  const bool changed = greeting != team->description.value_or("") || status_.GetValue() != team->status ||
                       level_.GetValue() != team->minJoinLevel;
  changed ? void(RunTask(Send(team->logo.value_or(""), greeting, status_.GetValue(), level_.GetValue()))) : Close();
}

// Takes its strings by value: Save returns while the request is under way, and its greeting is
// gone by then.
engine::Task Orvane_UITeamEditView::Send(std::string badge, std::string greeting, int status, int level) {
  co_await Orvane_BackendMgr::Instance().EditTeam(badge, greeting, status, level, true);
  Close();
}
