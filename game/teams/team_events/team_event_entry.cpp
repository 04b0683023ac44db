/*
 * Ties a team event to home: opens it and queues its intro, settles on each tick one that ended
 * with nothing for the player, and lets newly won points fly to the entry.
 */
#include "game/teams/team_events/team_event_entry.h"

#include "game/widgets/time_left.h"

void AddTeamEventPop(Pops& pops, TeamEvent& event) {
  if (event.IsOpen()) return;
  event.TryStart();
  if (event.IsOpen()) pops.push_back(Pop(event.About().intro, {dz_Level, dz_BuyLives, dz_Shop, dz_CrownLv}));
}

void TeamEventEntry::Tick() {
  event_.EndUnlessJoined();
  ShowTimeLeft(parts_.time.text(), event_.GetTimeLeft());
  parts_.dot->SetActive(HasPrize());
}

ReturnFlight TeamEventEntry::Earned() {
  const TeamEvent::Facts& event = event_.About();
  // With a total of 12 and 7 shown before, 5 fly; asked again, it gives nothing, as last_total is
  // 12 by then.
  const int gain = event_.IsOpen() ? PrefsStore::GetInt(event.total) - *event.last_total : 0;
  if (gain <= 0) return {};
  *event.last_total += gain;
  return {.count = gain, .icon = event.icon, .scale = icon_scale_};
}
