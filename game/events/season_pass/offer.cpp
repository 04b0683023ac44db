/*
 * Registers the season's views and widgets, and adds its pop-ups to the list it is handed. Three
 * functions fill that list from the manager's state: a stage the player has not seen, the end of a
 * season with its prizes, and the greeting of a new one. AddSeasonEndPop also drives the season
 * itself, since it closes a season that is over and opens one when none runs.
 */
#include "game/core/offer.h"

#include "game/events/season_pass/season_entry.h"
#include "game/events/season_pass/season_popups.h"
#include "game/events/season_pass/season_view.h"
#include "game/mainscreen/home/pops.h"

namespace {

Orvane_SeasonPassMgr& Season() { return Orvane_SeasonPassMgr::GetInstance(); }
void Greeted() { PrefsStore::SetBool(cv_Z4K9SeasonPopState, true); }

}  // namespace

void OfferSeasonPass() {
  OfferView<Orvane_UISeasonView, Orvane_UISeasonViewCtrl>(dz_Season, "Orvane_UISeasonView");
  OfferView<Orvane_UIBuyPassView, Orvane_UIBuyPassViewCtrl>(dz_BuyPass, "Orvane_UIBuyPassView");
  OfferView<Orvane_UIPassIntroView>(dz_PassIntro, "Orvane_UIPassIntroView");
  OfferView<Orvane_UISeasonStartView>(dz_SeasonStart, "Orvane_UISeasonStartView");
  OfferView<Orvane_UISeasonEndView>(dz_SeasonEnd, "Orvane_UISeasonEndView");
  OfferWidget<SeasonEntry>("SeasonEntry");
  OfferWidget<Orvane_UISeasonAward>("Orvane_UISeasonAward");
  OfferWidget<Orvane_UISeasonNode>("Orvane_UISeasonNode");
  OfferWidget<Orvane_UISeasonBgNode>("Orvane_UISeasonBgNode");
  OfferWidget<Orvane_UISeasonBorderNode>("Orvane_UISeasonBorderNode");
  OfferWidget<SeasonBar>("SeasonBar");
  OfferWidget<SeasonSafe>("SeasonSafe");
}

// By its turn the season may have ended.
void AddSeasonStagePop(Pops& pops) {
  if (!Season().HasUnseenStage()) return;
  pops.push_back({dz_Season, [] {
                    if (Season().HasUnseenStage()) UIMgr::GetInstance().OpenView(dz_Season);
                  }});
}

// The next season begins when the player comes home again.
void AddSeasonEndPop(Pops& pops) {
  if (!Season().IsSeasonOpen()) return Season().TryOpenSeason();
  // EndSeason has already paid these prizes, so the pop-ups only show them. The list is empty
  // while the season still runs.
  std::vector<Orvane_PropConfig> awards = Season().EndSeason();
  if (awards.empty()) return;
  pops.push_back(Pop(dz_SeasonEnd));
  pops.push_back(Pop(dz_Awards, {}, {Value::Of(awards), "SeasonLegacyTittle", "SeasonLegacyDesc"}));
}

void AddSeasonStartPop(Pops& pops) {
  if (!Season().IsSeasonOpen() || PrefsStore::GetBool(cv_Z4K9SeasonPopState)) return;
  // TryOpenSeason clears the greeting flag for each new month. The news comes only to players who
  // were greeted in an earlier season; for a first season just dz_Season is added, and its
  // callback sets the flag that counts later.
  if (PrefsStore::GetBool(cv_Z4K9SeasonOldUser)) pops.push_back(Pop(dz_SeasonStart, {}, {}, Greeted));
  pops.push_back(Pop(dz_Season, {}, {}, [] {
    Greeted();
    PrefsStore::SetBool(cv_Z4K9SeasonOldUser, true);
  }));
}
