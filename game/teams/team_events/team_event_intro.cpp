/*
 * Closes a view, waits until it is gone, and then turns an open main view to the team page.
 */
#include "game/teams/team_events/team_event_intro.h"

engine::Task CloseAndOpenTeamPage(UIViewId view) {
  auto& views = UIMgr::GetInstance();
  views.CloseView(view);
  co_await CommonUtil::WaitViewClosed(view);
  if (auto* main = views.GetOpenView<Orvane_UIMainView>(dz_Main)) main->GoToPage(Orvane_UIMainView::kTeam, false);
}
