// The team treasure on home. Won lollipops fly into it.
#pragma once

#include "game/teams/team_events/team_event_entry.h"
#include "game/teams/team_treasure/team_treasure_mgr.h"
#include "ui/team_treasure_entry_binding.h"

// Puts the treasure's state on its home button, by asking the manager anew at each call. View
// picks the page to open, and HasPrize says whether something waits there.
class TeamTreasureEntry final : public TeamTreasureEntryBinding, public TeamEventEntry {
 public:
  TeamTreasureEntry() : TeamEventEntry(Treasure(), 1) {}
  UIViewId View() const override {
    if (!Treasure().IsOpen()) return dz_None;
    const TeamJoinResult result = Treasure().QueryRank(false);
    const bool unknown = result == TeamJoinResult::NoTeam || result == TeamJoinResult::Unknown;
    // Without a team or an answer he sees the intro, but after the end the rank page, whatever the
    // result was.
    return unknown && !Treasure().IsEnded() ? dz_TeamTreasure : dz_TeamTreasureRank;
  }

 protected:
  void Attached() override {
    TeamTreasureEntryBinding::Attached();
    SetParts({bg_entry_desc_bg_team_treasure_txt(), bg_team_treasure_hint_go(),
              bg_team_treasure_img_team_treasure_drop_pos_rect()});
  }
  bool HasPrize() const override { return Treasure().IsEnded() || Treasure().HasTeamTreasureClaim(); }

 private:
  static Orvane_TeamTreasureMgr& Treasure() { return Orvane_TeamTreasureMgr::GetInstance(); }
};
