/*
 * Turns a team's members into list entries in one pass, keeping the order in which they come. The
 * lines therefore part the groups only if that order puts those without points, and those barred,
 * behind the others.
 */
#include "game/teams/team_events/member_rows.h"

#include <utility>

#include "game/core/localization.h"
#include "game/core/looks.h"

void Orvane_UITeamBattleRankSeperateNode::SetLine(const char* text, bool barred) {
  bg_img().image().SetSprite(GetObject().Data(barred ? "NotParticipateSp" : "NormalSp"));
  notice_txt().text().SetColor(CommonUtil::ColorFromRgb(barred ? 0xFEECBE : 0x1F4868));
  LocalizationMgr::GetInstance().SetLocalizedText(&notice_txt().text(), text, LocalizationMgr::kDescription);
}

std::vector<TeamMemberEntry> ListMembers(const TeamEvent& event) {
  std::vector<TeamMemberEntry> entries;
  if (!event.GetMembers()) return entries;
  const int own = event.GetMemberPlace();
  bool idle = false, barred = false;
  int place = 0;
  for (const auto& member : *event.GetMembers()) {
    const int points = member.userData.*event.About().own;
    // exchange lets the line in once, and a line takes no place: points of 30, 0, 0 give entries
    // with the places 1, 0, 2, 3.
    if (points <= 0 && !std::exchange(idle, true)) entries.push_back({});
    if (member.isBan && !std::exchange(barred, true)) entries.push_back({.member = {.isBan = true}});
    ++place;
    entries.push_back({place, member, points, place == own});
  }
  return entries;
}
