#include "game/teams/team_board/team_board.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/res_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/mainscreen/main_page.h"

void TeamBoard::Setup(const engine::Canvas& page) {
  DrawAbove(*team_chat_sr(), page, -8);  // name and bar cover its ends
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, team_info_go_my_team_badge_pos_rect());
  team_info_go_my_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  team_info_go_my_team_info_btn().button().OnClick = [] {
    CommonUtil::PlayClickSound();
    UIMgr::GetInstance().OpenView(dz_TeamInfo, {Orvane_BackendMgr::Instance().TeamId()});
  };
}

void TeamBoard::Layout(glm::vec2 page) {
  engine::Rect& board = team_chat_sr().rect();
  board.SetSize(page + glm::vec2(0, board.AnchoredPosition().y));
}

void TeamBoard::ShowTeam() {
  const auto& backend = Orvane_BackendMgr::Instance();
  badge_->SetBadgeId(backend.TeamLogo());
  team_info_go_my_team_name_txt().text().SetText(backend.TeamName());
}
