// What the start of the game, the clock and the levels tell an event, and ask of it.
//
// An event's manager fills in what concerns it, in its own folder. Every event is told, open or not: it looks for
// itself. What happens on home stands in game/mainscreen/home/home_entry.h and pops.h.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/ids/sprites.h"
#include "game/ids/templates.h"
#include "game/ids/views.h"
#include "game/match/match_types.h"
#include "game/state/timed_activity.h"

// A level of the main line or a round, as events see it.
struct WonLevel {
  GameMode mode = fm_Normal;
  int worth = 1;                                    // 1, 3 or 5, by its difficulty
  std::vector<Orvane_CollectEntityData> collected;  // with what was carried over
};

struct HiddenToy {
  std::string id;
  int count = 0, carried = 0;  // in the heap; found in earlier levels, and not counted yet
};

struct EventGain {
  int count = 0;
  Orvane_SpriteName icon = q_None;  // none: the result screens do not list it
  bool large = false;
  bool counted = true;  // else its icon stands without a number, and only where it may be lost
};

class GameEvent : public ITimedActivity {
 public:
  virtual void Start() {}         // once, before the first screen: settles the last run, tells the store what it sells
  virtual void Upload() const {}  // what others see of it: when the login is on its way, and when the player looks new
  void CheckExpire() override {}  // once a second, in levels too: only for what ends or begins by itself
  virtual void DayBegan() {}      // 08:00 UTC

  virtual HiddenToy Hides() const { return {}; }  // among the toys of a level that begins
  virtual void LevelBegan() {}                    // which waits for nobody

  virtual EventGain Gain(const WonLevel& level) const { return {}; }  // what a win would bring now; changes nothing
  virtual void LevelWon(const WonLevel& level) {}
  virtual void LevelLost() {}  // given up, quit, or the game was closed in it
  // Asked before either: the view that shows what the level's end does to it, opened with one of these.
  enum End { kWon = 1, kLost };
  virtual UIViewId Scene() const { return dz_None; }
  // Stands under a level's start now (game/levelflow/limit_time_banner.h). The first event that has one shows it.
  virtual Orvane_PrefabName Banner() const { return m_None; }
};

std::vector<GameEvent*>& AllEvents();                          // in the order in which their gains are listed
void TellEvents(const std::function<void(GameEvent&)>& tell);  // an error of one is told and costs only itself
HiddenToy ToyOfEvents();                                       // one of them hides something at most
void TellLevelLost(GameMode mode);                             // for a level that ended, and for one that was left
