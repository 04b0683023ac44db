/*
 * Names the space mission's views and widgets to the rest of the game and adds its popups, so that
 * callers of these two functions need none of its headers.
 */
#include "game/core/offer.h"

#include "game/events/space_mission/space_mission_banner.h"
#include "game/events/space_mission/space_mission_entry.h"
#include "game/events/space_mission/space_mission_gifts.h"
#include "game/events/space_mission/space_mission_info_view.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/events/space_mission/space_mission_rank_view.h"
#include "game/events/space_mission/space_mission_view.h"

// Each view pairs its identifier with its class and the class name as text; widgets go by that
// text alone. The text matches the class name letter for letter, so a renamed class needs both
// changed. The rank and awards views also name a controller class.
void OfferSpaceMission() {
  OfferView<Orvane_UISpaceMissionView>(dz_SpaceMission, "Orvane_UISpaceMissionView");
  OfferView<Orvane_UISpaceMissionInfoView>(dz_SpaceMIssionInfo, "Orvane_UISpaceMissionInfoView");
  OfferView<Orvane_UISpaceMissionStartView>(dz_SpaceMissionStart, "Orvane_UISpaceMissionStartView");
  OfferView<Orvane_UISpaceMissionRankView, Orvane_UISpaceMissionRankViewCtrl>(dz_SpaceMissionRank,
                                                                              "Orvane_UISpaceMissionRankView");
  OfferView<Orvane_UISpaceMissionAwardsView, Orvane_UISpaceMissionAwardsViewCtrl>(dz_SpaceMissionAwards,
                                                                                  "Orvane_UISpaceMissionAwardsView");
  OfferWidget<Orvane_UISpaceMissionStage>("Orvane_UISpaceMissionStage");
  OfferWidget<Orvane_UISpaceMissionStageAward>("Orvane_UISpaceMissionStageAward");
  OfferWidget<Orvane_UISpaceMissionBox>("Orvane_UISpaceMissionBox");
  OfferWidget<Orvane_UISpaceMissionRankNode>("Orvane_UISpaceMissionRankNode");
  OfferWidget<Orvane_UISpaceMissionBanner>("Orvane_UISpaceMissionBanner");
  OfferWidget<Orvane_UISpaceMissionBannerRankNode>("Orvane_UISpaceMissionBannerRankNode");
  OfferWidget<SpaceMissionEntry>("SpaceMissionEntry");
}

// Hands over the manager with the info view first and the start view second, both offered above
// under the same identifiers.
void AddSpaceMissionPop(Pops& pops) {
  AddRacePop(pops, Orvane_SpaceMissionMgr::GetInstance(), {dz_SpaceMIssionInfo, dz_SpaceMissionStart});
}
