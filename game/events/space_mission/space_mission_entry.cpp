/*
 * Sets up the mission's entry on the shared RaceEntry: the constructor gives it the race and the
 * icon, and Attached names the parts of the layout it works on. View alone departs from the shared
 * way.
 */
#include "game/events/space_mission/space_mission_entry.h"

#include "game/events/space_mission/space_mission_mgr.h"

SpaceMissionEntry::SpaceMissionEntry()
    : RaceEntry(Orvane_SpaceMissionMgr::GetInstance(), q_UI_ICON_COMMON_SPACE_MISSION) {}

void SpaceMissionEntry::Attached() {
  SpaceMissionEntryBinding::Attached();
  SetParts({.disc = bg_space_mission_normal_bg_go(),
            .gold_disc = bg_space_mission_claim_bg_go(),
            .drop = bg_space_mission_drop_pos_rect(),
            .rank = bg_space_mission_rank_rect(),
            .rank_txt = bg_space_mission_rank_rect_space_mission_rank_txt(),
            .dot = bg_space_mission_hint_go(),
            .foot = bg_space_mission_entry_desc_rect(),
            .time = bg_space_mission_entry_desc_rect_space_mission_txt(),
            .claim = bg_space_mission_claim_btn()});
}

UIViewId SpaceMissionEntry::View() const {
  auto& mission = Orvane_SpaceMissionMgr::GetInstance();
  // HasStartAward needs stage 0 and an unclaimed gift, so from the second stage on, or once the
  // gift is taken, the shared entry picks the view.
  return mission.CanJoin() && mission.HasGroup() && mission.HasStartAward() ? dz_SpaceMissionStart : RaceEntry::View();
}
