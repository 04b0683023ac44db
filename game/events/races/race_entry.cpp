/*
 * Ties a race to the home screen. AddRacePop ends or starts the race as needed and picks the view
 * that greets the player, while the join button runs the race's task and then asks the race what
 * came of it. RaceEntry keeps no standings itself but asks the race anew whenever it draws.
 */
#include "game/events/races/race_entry.h"

#include "game/core/pop_param.h"
#include "game/widgets/time_left.h"

void AddRacePop(Pops& pops, GroupRace& race, std::vector<UIViewId> also) {
  const GroupRace::Facts& facts = race.Race();
  also.insert(also.end(), {facts.intro, facts.ranking, facts.awards});
  if (race.IsOpen()) {
    // The return skips TryStart, so a new race can begin only at a later call.
    if (!race.HasGroup()) return race.End();
    if (race.IsEnded() || race.IsResultReady()) pops.push_back(Pop(facts.ranking, also));
    return;
  }
  race.TryStart();
  if (race.CanJoin()) pops.push_back(Pop(facts.intro, also));
}

void InitJoinButton(JoinButton& join, const UIElement& button, const UIElement& waiting, GroupRace& race,
                    std::function<void()> joined) {
  join.Init(
      button, waiting, [&race] { return race.Join(); },
      [&race, joined = std::move(joined)] {
        // The task's end does not tell whether he got in; only having a group does. Without one,
        // time left on the race picks the connection hint, else the one that it is over.
        if (race.HasGroup()) return joined();
        HintAt(nullptr, race.GetTimeLeft() > Ticks(0) ? "NoInternetPop" : "ActivityFinishDesc");
      });
}

UIViewId RaceEntry::View() const {
  if (!race_.CanJoin()) return dz_None;
  return race_.HasGroup() ? race_.Race().ranking : race_.Race().intro;
}

void RaceEntry::Opened() {
  if (race_.IsOpen()) race_.BuildRankList();
}

void RaceEntry::Refresh() {
  int rank = race_.GetRank();
  parts_.rank->SetActive(rank > 0);
  parts_.rank_txt.text().SetText(std::to_string(rank));
}

void RaceEntry::Tick() {
  bool prize = race_.HasUnclaimed();
  parts_.disc->SetActive(!prize);
  parts_.gold_disc->SetActive(prize);
  parts_.foot->SetActive(!prize);
  parts_.claim->SetActive(prize);
  // Also lit without a prize of his own, once the others have taken them all.
  parts_.dot->SetActive(race_.IsResultReady());
  ShowTimeLeft(parts_.time.text(), race_.GetTimeLeft());
}

ReturnFlight RaceEntry::Earned() { return {.count = race_.TakeNewWins(), .icon = icon_, .scale = 0.8f}; }

EntryHint RaceEntry::Hint() const {
  int wins = 0;
  if (!race_.GetWinsLeft(&wins)) return {};
  return {race_.Race().field + std::string("EntryHint"), wins};
}
