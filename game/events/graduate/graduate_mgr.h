// The event for players who have won every level: rounds of known levels, ranked in a group by how many were won. A
// cycle lasts 14 days; who enters one joins a group, and the first ten get a prize at its end.
#pragma once

#include <optional>

#include "engine/app/task.h"
#include "game/core/prop_config.h"
#include "game/core/shared_task.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_GraduateMgr final : public Singleton<Orvane_GraduateMgr>, public GameEvent {
 public:
  void Start() override;
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  bool IsGraduateOpen() const { return IsActivityOpen(cv_Z4K9GraduateActivityState); }
  bool IsGraduateEnded() const { return IsGraduateOpen() && GetGraduateTimeLeft() <= Ticks(0); }
  Ticks GetGraduateTimeLeft() const;
  bool CanOpenGraduate() const;  // it is open, or may be entered now
  engine::Task OpenGraduate();   // joins a group; without one it stays closed
  void EndGraduate(int place);   // pays the place; below 0: that of the last standings

  int GetGraduateRank() const;                           // 0: in no group
  Orvane_PropConfig GetGraduateReward(int place) const;  // fr_None: none

 private:
  static DateTime CycleEnd();
  static DateTime CycleStart();
  engine::Task Open();
  SharedTask opening_;
};
