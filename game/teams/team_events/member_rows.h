// The members of a team in its event, by what they have brought. Lines part those who have brought nothing, and those
// who are not in it.
//
//   ShowMembers<Orvane_UITeamTreasureRankNode>(rows_, event, m_UI_TEAM_TREASURE_RANK_NODE);
//
// The row's widget has SetMember(const TeamMemberEntry&).
#pragma once

#include <algorithm>
#include <vector>

#include "game/core/row_list.h"
#include "game/teams/team_events/team_event.h"
#include "ui/team_battle_binding.h"

struct TeamMemberEntry {
  int place = 0;  // 0: a line
  HaldorDefine::TeamEventMemberData member;
  int points = 0;
  bool own = false;
  bool HasPrize() const { return points > 0 && !member.isBan; }
};

class Orvane_UITeamBattleRankSeperateNode final : public Orvane_UITeamBattleRankSeperateNodeBinding {
 public:
  void SetLine(const char* text, bool barred);
};

std::vector<TeamMemberEntry> ListMembers(const TeamEvent& event);

template <class Node>
void ShowMembers(RowList& rows, const TeamEvent& event, Orvane_PrefabName node) {
  std::vector<TeamMemberEntry> entries = ListMembers(event);
  auto own = std::ranges::find_if(entries, &TeamMemberEntry::own);
  const int own_row = own == entries.end() ? -1 : static_cast<int>(own - entries.begin());
  const RowKind member = RowAsLaidOut(node);
  const RowKind line = RowAsLaidOut(m_UI_TEAM_BATTLE_RANK_SEPERATE_NODE);
  rows.Show(
      static_cast<int>(entries.size()),
      [&](int i) { return entries[static_cast<size_t>(i)].place > 0 ? member : line; },
      [entries, barred_text = event.About().barred_text](int i, engine::Object& row) {
        const TeamMemberEntry& entry = entries[static_cast<size_t>(i)];
        if (entry.place > 0) return row.Get<Node>()->SetMember(entry);
        row.Get<Orvane_UITeamBattleRankSeperateNode>()->SetLine(
            entry.member.isBan ? barred_text : "TeamBattleNoContribution", entry.member.isBan);
      },
      own_row);
}
