// A race on home: its place there, when it greets the player, and how he joins.
#pragma once

#include "game/core/binding.h"
#include "game/events/races/group_race.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/mainscreen/home/pops.h"
#include "game/widgets/joining.h"

// It begins, or his last one has a result; without a race it ends here. `also`: what its views open besides each other.
void AddRacePop(Pops& pops, GroupRace& race, std::vector<UIViewId> also = {});

// Says why when nothing came of it.
void InitJoinButton(JoinButton& join, const UIElement& button, const UIElement& waiting, GroupRace& race,
                    std::function<void()> joined);

// A tap opens the ranking, or says what the race is about to who is in none.
class RaceEntry : public HomeEntry {
 public:
  UIViewId View() const override;
  void Opened() override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {race_.Race().changed}; }
  engine::Rect* Drop() override { return &parts_.drop.rect(); }
  ReturnFlight Earned() override;
  EntryHint Hint() const override;

 protected:
  RaceEntry(GroupRace& race, Orvane_SpriteName icon) : race_(race), icon_(icon) {}
  ~RaceEntry() = default;
  struct Parts {
    UIElement disc, gold_disc, drop, rank, rank_txt, dot, foot, time, claim;
  };
  void SetParts(const Parts& parts) { parts_ = parts; }

 private:
  GroupRace& race_;
  const Orvane_SpriteName icon_;
  Parts parts_;
};
