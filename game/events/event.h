// What the start of the game, the clock and the levels tell an event, and ask of it.
//
// An event's manager fills in what concerns it, in its own folder. Every event is told, open or not: it looks for
// itself. What happens on home stands in game/mainscreen/home/home_entry.h and pops.h.
#pragma once

#include <functional>
#include <vector>

#include "game/ids/sprites.h"
#include "game/match/match_types.h"
#include "game/state/timed_activity.h"

// A level of the main line or a round, as events see it.
struct WonLevel {
  GameMode mode = fm_Normal;
  int worth = 1;                                    // 1, 3 or 5, by its difficulty
  std::vector<Orvane_CollectEntityData> collected;  // with what was carried over
};

struct EventGain {
  int count = 0;
  CollectEntityKind kind{};
  Orvane_SpriteName icon = q_None;  // none: the result screens do not list it
};

class GameEvent : public ITimedActivity {
 public:
  virtual void Start() {}         // once, before the first screen: settles the last run, tells the store what it sells
  virtual void Upload() const {}  // once, when the login is on its way
  void CheckExpire() override {}  // once a second, in levels too: only for what ends or begins by itself

  virtual EventGain Gain(const WonLevel& level) const { return {}; }  // what a win would bring now; changes nothing
  virtual void LevelWon(const WonLevel& level) {}
  virtual void LevelLost() {}  // given up, quit, or the game was closed in it
};

std::vector<GameEvent*>& AllEvents();                          // in the order in which their gains are listed
void TellEvents(const std::function<void(GameEvent&)>& tell);  // an error of one is told and costs only itself
void TellLevelLost(GameMode mode);                             // for a level that ended, and for one that was left
