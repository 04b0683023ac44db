// The team battle on home. Won shields fly into it.
#pragma once

#include "game/teams/team_battle/team_battle_mgr.h"
#include "game/teams/team_events/team_event_entry.h"
#include "ui/team_battle_entry_binding.h"

class TeamBattleEntry final : public TeamBattleEntryBinding, public TeamEventEntry {
 public:
  TeamBattleEntry() : TeamEventEntry(Orvane_TeamBattleMgr::GetInstance(), 0.6f) {}
  UIViewId View() const override;
  void Click() override;

 protected:
  void Attached() override;
};
