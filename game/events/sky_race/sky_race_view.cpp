/*
 * Sets up the popup that leads into a race: the time left is followed, and the join button leads
 * on from this view to the ranking.
 */
#include "game/events/sky_race/sky_race_view.h"

#include "game/events/races/race_entry.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/widgets/time_left.h"

void Orvane_UISkyRaceView::OnInit() {
  PopupView::OnInit();
  auto& race = Orvane_SkyRaceMgr::GetInstance();
  FollowTimeLeft(main_rect_cup_bg_time_left_time_left_txt(), [&race] { return race.GetTimeLeft(); });
  InitJoinButton(join_, main_rect_start_btn(), main_rect_async_go(), race,
                 [] { OpenNext(dz_SkyRace, dz_SkyRaceRank); });
}
