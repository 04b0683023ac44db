/*
 * Fits the sky race into the common race banner. Attached hands over the elements by their roles,
 * and ShowTexts adds the box and the words that depend on the player's place.
 */
#include "game/events/sky_race/sky_race_banner.h"

#include "game/core/localization.h"
#include "game/events/sky_race/sky_race_mgr.h"

Orvane_UISkyRaceBanner::Orvane_UISkyRaceBanner() : RaceBanner(Orvane_SkyRaceMgr::GetInstance()) {}

void Orvane_UISkyRaceBanner::Attached() {
  // The binding goes first, as Init is given its elements.
  Orvane_UISkyRaceBannerBinding::Attached();
  Init({.start = start_rect(),
        .start_btn = start_rect_start_btn(),
        .waiting = start_rect_sync_rect(),
        .rank = rank_rect(),
        .racers = rank_rect_nodes_rect(),
        .finish = rank_rect_end_line_rect(),
        .claim = claim_rect(),
        .claim_area = claim_rect_claim_click_go(),
        .claim_btn = claim_rect_claim_btn()},
       m_UI_SKY_RACE_BANNER_RANK_NODE);
}

void Orvane_UISkyRaceBanner::ShowTexts() {
  auto& race = Orvane_SkyRaceMgr::GetInstance();
  // Box and words belong to the claim part alone, so without an unclaimed prize they are left as
  // they are.
  if (!race.HasUnclaimed()) return;
  claim_rect_claim_box_pos_rect_box_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(race.GetSkyRaceBoxSprite(race.GetRank())));
  LocalizationMgr::GetInstance().SetLocalizedText(&claim_rect_claim_desc_txt().text(), race.GetSkyRaceFinishDesc(),
                                                  LocalizationMgr::kDescription);
}
