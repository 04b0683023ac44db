/*
 * Puts the space mission's race into the banner shown with a level. The shared RaceBanner gets its
 * race from the constructor and its layout parts from Attached, where the box is made before Init
 * is called. ShowTexts reads the stage from the manager, names it and draws its shut box.
 */
#include "game/events/space_mission/space_mission_banner.h"

#include "game/core/localization.h"
#include "game/events/space_mission/space_mission_mgr.h"

Orvane_UISpaceMissionBanner::Orvane_UISpaceMissionBanner() : RaceBanner(Orvane_SpaceMissionMgr::GetInstance()) {}

void Orvane_UISpaceMissionBanner::Attached() {
  Orvane_UISpaceMissionBannerBinding::Attached();
  box_ = MakeWidget<Orvane_UISpaceMissionBox>(m_UI_SPACE_MISSION_BOX, claim_rect_claim_box_pos_rect());
  box_->SetBoxClickable(false);
  Init({.start = start_rect(),
        .start_btn = start_rect_start_btn(),
        .waiting = start_rect_sync_rect(),
        .rank = rank_rect(),
        .racers = rank_rect_nodes_rect(),
        .finish = {},
        .claim = claim_rect(),
        .claim_area = claim_rect_claim_click_go(),
        .claim_btn = claim_rect_claim_btn()},
       m_UI_SPACE_MISSION_BANNER_RANK_NODE);
}

void Orvane_UISpaceMissionBanner::ShowTexts() {
  int stage = Orvane_SpaceMissionMgr::GetInstance().GetSpaceMissionStage();
  // The manager counts stages from 0 and the player from 1, so stage 0 is shown as 1.
  LocalizationMgr::GetInstance().SetLocalizedFormat(&planet_txt().text(), "SpaceMissionStage",
                                                    LocalizationMgr::kDescription, stage + 1);
  box_->SetBox(stage, false);
}
