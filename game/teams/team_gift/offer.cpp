/*
 * Registers the team gift's view and widgets by name, and puts its popup among those of home. The
 * popup is queued only by the call that opens the gift, and only for a player with a team.
 */
#include "game/core/offer.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/mainscreen/home/pops.h"
#include "game/teams/team_gift/team_gift_entry.h"
#include "game/teams/team_gift/team_gift_view.h"

void OfferTeamGift() {
  OfferView<Orvane_UITeamGiftView, OfferPopupCtrl<Orvane_UITeamGiftView>>(dz_TeamGift, "Orvane_UITeamGiftView");
  OfferWidget<Orvane_UITeamGiftNode>("Orvane_UITeamGiftNode");
  OfferWidget<Orvane_UITeamGiftAwardNode>("Orvane_UITeamGiftAwardNode");
  OfferWidget<TeamGiftEntry>("TeamGiftEntry");
}

// Shows itself when the weekend begins.
void AddTeamGiftPop(Pops& pops) {
  auto& gift = Orvane_TeamGiftMgr::GetInstance();
  if (gift.IsTeamGiftOpen() || Orvane_BackendMgr::Instance().TeamId().empty()) return;
  gift.TryStartTeamGift();
  // TryStartTeamGift returns nothing, so the state is read again. Open now means opened just now,
  // as one already open has returned above.
  if (gift.IsTeamGiftOpen()) pops.push_back(Pop(dz_TeamGift, {dz_Awards}));
}
