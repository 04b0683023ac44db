/*
 * Offers the widgets and views of the team screens under their names, grouped as the shared badge,
 * the team page, the views for badge, info and editing, and the questions about joining, changing
 * and leaving. The names are plain strings, which the compiler does not compare with the classes
 * beside them.
 */
#include "game/core/offer.h"

#include "game/teams/select_badge_view.h"
#include "game/teams/team_edit_view.h"
#include "game/teams/team_info_view.h"
#include "game/teams/team_page.h"
#include "game/teams/team_questions.h"

void OfferTeams() {
  OfferWidget<Orvane_UICommonTeamBadge>("Orvane_UICommonTeamBadge");

  OfferWidget<Orvane_UIMainTeamPageWidget>("Orvane_UIMainTeamPageWidget");
  OfferWidget<TeamSearch>("TeamSearch");
  OfferWidget<TeamForm>("TeamForm");
  OfferWidget<Orvane_UIMainTeamNodeWidget>("Orvane_UIMainTeamNodeWidget");
  OfferWidget<Orvane_UIValueSelectorBase>("Orvane_UIValueSelectorBase");

  // A view is offered with its dz_ id besides the name; where a second class is given, it is the
  // view's controller.
  OfferView<Orvane_UISelectBadgetView, Orvane_UISelectBadgetViewCtrl>(dz_SelectBadge, "Orvane_UISelectBadgetView");
  OfferWidget<Orvane_UIBadgeSelectNode>("Orvane_UIBadgeSelectNode");
  OfferView<Orvane_UITeamInfoView, Orvane_UITeamInfoViewCtrl>(dz_TeamInfo, "Orvane_UITeamInfoView");
  OfferWidget<Orvane_UITeamInfoNode>("Orvane_UITeamInfoNode");
  OfferView<Orvane_UITeamEditView>(dz_TeamEdit, "Orvane_UITeamEditView");

  OfferView<Orvane_UIJoinTeamHintView>(dz_JoinTeamHint, "Orvane_UIJoinTeamHintView");
  OfferView<Orvane_UIChangeTeamConfirmView, Orvane_UIChangeTeamConfirmViewCtrl>(dz_ChangeTeamConfirm,
                                                                                "Orvane_UIChangeTeamConfirmView");
  OfferView<Orvane_UILeaveTeamConfirmView>(dz_LeaveTeamConfirm, "Orvane_UILeaveTeamConfirmView");
}
