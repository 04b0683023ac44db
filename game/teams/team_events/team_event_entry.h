// A team's event on home: its place there, and when it greets the player.
#pragma once

#include "game/core/binding.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/mainscreen/home/pops.h"
#include "game/teams/team_events/team_event.h"

// Begins the event, if it is time, and explains it.
void AddTeamEventPop(Pops& pops, TeamEvent& event);

class TeamEventEntry : public HomeEntry {
 public:
  void Refresh() override {}
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {event_.About().changed}; }
  engine::Rect* Drop() override { return &parts_.drop.rect(); }
  ReturnFlight Earned() override;

 protected:
  explicit TeamEventEntry(TeamEvent& event, float icon_scale) : event_(event), icon_scale_(icon_scale) {}
  ~TeamEventEntry() = default;
  struct Parts {
    UIElement time, dot, drop;
  };
  void SetParts(const Parts& parts) { parts_ = parts; }
  virtual bool HasPrize() const { return event_.IsEnded(); }

 private:
  TeamEvent& event_;
  const float icon_scale_;
  Parts parts_;
};
