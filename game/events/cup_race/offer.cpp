/*
 * Registers the cup race's views and widgets under their ids and names, and queues its pop-ups:
 * the result once a race has ended, the race or its start view while one is open.
 */
#include "game/core/offer.h"

#include "game/core/view_flow.h"
#include "game/events/cup_race/cup_race_entry.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/events/cup_race/cup_race_views.h"
#include "game/events/cup_race/cup_rank_views.h"
#include "game/mainscreen/home/pops.h"

void OfferCupRace() {
  OfferView<Orvane_UICupRaceView, ReturningPopupCtrl<Orvane_UICupRaceView>>(dz_CupRace, "Orvane_UICupRaceView");
  OfferView<Orvane_UICupStartView>(dz_CupRaceStart, "Orvane_UICupStartView");
  OfferView<Orvane_UICupRankView>(dz_CupRank, "Orvane_UICupRankView");
  OfferView<Orvane_UICupFinishView, Orvane_UICupFinishViewCtrl>(dz_CupFinish, "Orvane_UICupFinishView");
  OfferWidget<Orvane_UICupRankNode>("Orvane_UICupRankNode");
  OfferWidget<Orvane_UICupRankAward>("Orvane_UICupRankAward");
  OfferWidget<CupRaceEntry>("CupRaceEntry");
}

// Without a network its result cannot be shown, and it waits.
void AddCupFinishPop(Pops& pops) {
  if (Orvane_CupRaceMgr::GetInstance().IsCupRaceEnded() && CommonUtil::IsNetworkReachable()) {
    pops.push_back(Pop(dz_CupFinish, {dz_Awards}));
  }
}

// When a day begins, and when it has brought its first cups.
void AddCupRacePop(Pops& pops) {
  auto& race = Orvane_CupRaceMgr::GetInstance();
  // Has to be read before TryOpenCupRace: only the state before and after together tell a race
  // that opened in this call, which shows dz_CupRace, from one that was running.
  bool ran = race.IsCupRaceOpen();
  race.TryOpenCupRace();
  if (!race.IsCupRaceOpen() || race.IsCupRaceEnded()) return;
  std::vector<UIViewId> follow = {dz_Level, dz_BuyLives, dz_Shop, dz_CrownLv, dz_CupRaceStart};
  if (!ran) return pops.push_back(Pop(dz_CupRace, follow));
  // A race that was already running gets its start view only when the cup count is above 0 and the
  // join flag is still unset.
  if (PrefsStore::GetInt(cv_Z4K9CupCnt) <= 0 || PrefsStore::GetBool(cv_Z4K9HasTryJoinCupRace)) return;
  follow.insert(follow.end(), {dz_CupRank, dz_CupRace});
  pops.push_back(Pop(dz_CupRaceStart, follow));
}
