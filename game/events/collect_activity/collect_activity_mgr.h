// The key hunt: a thing to collect lies among the toys of each level, and what was found fills stage after stage, each
// with its prize. One hunt follows the other, three days each.
//
// Found things wait until the player comes home and sees them counted. A full stage's prize is owed until he taps it,
// also over a restart and after the hunt's end.
#pragma once

#include <string>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

struct Orvane_CollectActivityTaskData {
  int Target = 0;  // things, counted from 0 in each stage
  Orvane_PropConfig Award;
};

struct Orvane_CollectActivityData {
  std::string NameKey, DescKey;  // the second one takes the present stage's target
  std::string ItemKey;           // the toy
  std::vector<Orvane_CollectActivityTaskData> Tasks;
};

// What one stage took of the things that were counted.
struct CollectCredit {
  int stage = 0, from = 0, to = 0, target = 0;
  bool Full() const { return to >= target; }
};

class Orvane_CollectActivityMgr final : public Singleton<Orvane_CollectActivityMgr>, public GameEvent {
 public:
  static constexpr int kFirstLevel = 13;

  HiddenToy Hides() const override;
  void LevelWon(const WonLevel& level) override;

  const Orvane_CollectActivityData& GetCurrentCollectActivity() const;
  bool HasCollectStageLeft() const;  // levels hold the thing only while there is a stage to win
  const Orvane_CollectActivityTaskData* CurrentTask() const;  // none: no hunt, or all its stages are won
  int Found() const;                                          // things in the present stage
  Ticks GetCollectTimeLeft() const;

  bool CheckCollectOpen();                       // ends a hunt that is over and begins the next: true when it did
  std::vector<CollectCredit> CreditCollected();  // all that was found and not counted yet

  std::vector<Orvane_PropConfig> OwedAwards() const;  // of full stages, not claimed yet
  void PayOwedAwards();

 private:
  void EndCollectCycle();
};
