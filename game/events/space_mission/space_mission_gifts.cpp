/*
 * Runs the two pop-ups that show what the mission gives. The start view grants its gift through
 * the manager as it is shown, then leads on to the ranking; the awards view shows coins and
 * closes.
 */
#include "game/events/space_mission/space_mission_gifts.h"

#include "game/core/prop_config.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/widgets/joining.h"
#include "game/widgets/pop_in_turn.h"

void Orvane_UISpaceMissionStartView::OnInit() {
  Orvane_UISpaceMissionStartViewBinding::OnInit();
  continue_go().button().OnClick = [] {
    // Asked at the tap and not at the opening. Without a group dz_None is passed in place of the
    // ranking.
    bool races = Orvane_SpaceMissionMgr::GetInstance().HasGroup();
    OpenNext(dz_SpaceMissionStart, races ? dz_SpaceMissionRank : dz_None);
  };
}

void Orvane_UISpaceMissionStartView::OnShow() {
  // Built just to turn the 900 seconds into text.
  Orvane_PropConfig gift{fr_InfinityLife, Orvane_SpaceMissionMgr::kStartLifeSeconds};
  heart_rect_life_count_txt().text().SetText(gift.GetCountText());
  // Claimed on showing, so the gift doesn't hang on the button. Showing the view again grants
  // nothing, as the manager checks its flag first.
  Orvane_SpaceMissionMgr::GetInstance().ClaimStartAward();
}

engine::Task Orvane_UISpaceMissionStartView::PlayOpenAnim() {
  co_await PopInTurn({{tittle_rect(), 0, PopKind::kTitle}, {heart_rect(), 0.3}});
}

void Orvane_UISpaceMissionAwardsView::OnInit() {
  Orvane_UISpaceMissionAwardsViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_SpaceMissionAwards); };
}

engine::Task Orvane_UISpaceMissionAwardsView::PlayOpenAnim() {
  co_await PopInTurn({{tittle_img(), 0, PopKind::kTitle}, {tittle_txt(), 0, PopKind::kTitle}, {awards(), 0.3}});
}
