/*
 * Puts the team gift on home while it is open, a pack is left to buy and the player has a team;
 * otherwise View gives dz_None. Refresh follows changes of the badge, Tick those of the time left.
 */
#include "game/teams/team_gift/team_gift_entry.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/res_mgr.h"
#include "game/teams/team_gift/team_gift_mgr.h"
#include "game/widgets/time_left.h"

UIViewId TeamGiftEntry::View() const {
  const auto& gift = Orvane_TeamGiftMgr::GetInstance();
  const bool sold = gift.IsTeamGiftOpen() && !gift.IsAllTeamGiftBought();
  return sold && !Orvane_BackendMgr::Instance().TeamId().empty() ? dz_TeamGift : dz_None;
}

void TeamGiftEntry::Refresh() {
  const UIElement place = bg_team_gift_img_team_gift_badge_pos_rect();
  // Made at the first refresh and kept, so later ones only change its id and do not stack badges.
  if (!badge_) badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, place);
  badge_->SetBadgeId(Orvane_BackendMgr::Instance().TeamLogo());
}

void TeamGiftEntry::Tick() {
  ShowTimeLeft(bg_entry_desc_bg_team_gift_desc_txt().text(), Orvane_TeamGiftMgr::GetInstance().GetTeamGiftTimeLeft());
}
