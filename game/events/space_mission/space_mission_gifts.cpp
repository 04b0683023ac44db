#include "game/events/space_mission/space_mission_gifts.h"

#include "game/core/prop_config.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/widgets/joining.h"

void Orvane_UISpaceMissionStartView::OnInit() {
  Orvane_UISpaceMissionStartViewBinding::OnInit();
  continue_go().button().OnClick = [] {
    bool races = Orvane_SpaceMissionMgr::GetInstance().HasGroup();
    OpenNext(dz_SpaceMissionStart, races ? dz_SpaceMissionRank : dz_None);
  };
}

void Orvane_UISpaceMissionStartView::OnShow() {
  Orvane_PropConfig gift{fr_InfinityLife, Orvane_SpaceMissionMgr::kStartLifeSeconds};
  heart_rect_life_count_txt().text().SetText(gift.GetCountText());
  Orvane_SpaceMissionMgr::GetInstance().ClaimStartAward();
}

void Orvane_UISpaceMissionAwardsView::OnInit() {
  Orvane_UISpaceMissionAwardsViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_SpaceMissionAwards); };
}
