/*
 * Shows a team's badge by its id and opens the bubble whose button leads to that team. A badge
 * lets taps through from the moment it is attached until TakeTaps gives it a handler.
 */
#include "game/widgets/team_badge.h"

#include "game/core/res_mgr.h"
#include "game/core/view_flow.h"
#include "game/widgets/bubbles.h"

void Orvane_UICommonTeamBadge::Attached() {
  Orvane_UICommonTeamBadgeBinding::Attached();
  GetObject().Get<engine::Graphic>()->SetTakesTaps(false);
}

void Orvane_UICommonTeamBadge::SetBadgeId(const std::string& id) {
  id_ = id;
  const engine::Sprite* picture = Orvane_ResMgr::GetInstance().GetBadge(id);
  // An id without a picture hides the image instead of leaving the previous badge in view.
  bg_img_badge_img()->SetActive(picture);
  bg_img_badge_img().image().SetSprite(picture);
}

void Orvane_UICommonTeamBadge::TakeTaps(std::function<void()> tapped) {
  GetObject().Get<engine::Graphic>()->SetTakesTaps(true);
  Orvane_ZEventListener::Get(&GetObject())->OnClick = std::move(tapped);
}

void ShowTeamBubble(engine::Rect& target, const std::string& team) {
  if (team.empty()) return;
  // The id is copied, because the button is tapped after this function has returned.
  auto open = [team] { UIMgr::GetInstance().OpenView(dz_TeamInfo, {team}); };
  ShowFuncBubbleParam bubble{&target, {{2, "ViewTeamBtn", open}}, CommonUtil::IsInUpperHalf(target), {0, 40}};
  UIMgr::GetInstance().OpenView(dz_ShowFuncBubble, {Value::Of(bubble)});
}
