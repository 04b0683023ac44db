/*
 * Supplies the shared leaderboard page with the lists of all time. The page's choice of players or
 * teams and of world or country picks one of four lists, which KnowsNobody and ShowChosen both
 * look up through TypeOf. Ask needs only the first half of that choice.
 */
#include "game/teams/ranks/all_time_page.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/level_config.h"
#include "game/teams/ranks/rank_nodes.h"

using namespace HaldorDefine;

namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

RankType TypeOf(bool players, RankScope scope) {
  const bool world = scope == RankScope::kWorld;
  // Teams with kCountry give TeamLocal; any scope but kWorld counts as the country.
  return players ? (world ? RankType::Global : RankType::Local) : world ? RankType::Team : RankType::TeamLocal;
}

template <class Row>
int Find(const std::vector<Row>& rows, bool Row::*mine) {
  // The member pointer serves as the projection: the first row whose flag is set wins, and -1
  // means that none is his.
  auto found = std::ranges::find_if(rows, mine);
  return found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
}

// From which level on rounds are shown: where the first one has finished every level and goes round again.
int FirstLevelWithRounds() {
  const std::vector<RankField>& world = Backend().GetRank(RankType::Global);
  const bool again =
      !world.empty() && world[0].Data.RoundCompCnt > 0 && world[0].Data.CurLevel > LevelConfigLoader::GetLevelMax();
  // If the last level is 3000 and the first player stands at 3005 with a round behind him, rows
  // from 3005 on show rounds. INT_MAX keeps them hidden otherwise.
  return again ? world[0].Data.CurLevel : INT_MAX;
}

}  // namespace

void Orvane_UIMainRankPageWidget::Ask() { Backend().QueryRank(players_, false); }
bool Orvane_UIMainRankPageWidget::KnowsNobody() { return Backend().IsRankEmpty(TypeOf(players_, scope_)); }

void Orvane_UIMainRankPageWidget::ShowChosen() {
  const RankType type = TypeOf(players_, scope_);
  if (players_) {
    const std::vector<RankField>& ranks = Backend().GetRank(type);
    // Both values are worked out once, not for every row; the threshold comes from the world list
    // even when the country is shown.
    auto fill = [ranked = Backend().GetRankMax(type), rounds = FirstLevelWithRounds()](Orvane_UIMainRankNodeWidget& row,
                                                                                       int i, const RankField& rank) {
      row.SetRank(i + 1, ranked, rank, rank.Data.CurLevel >= rounds);
    };
    ShowRows<Orvane_UIMainRankNodeWidget>(m_UI_MAIN_RANK_NODE, ranks, fill, Find(ranks, &RankField::IsMe));
  } else {
    const std::vector<TeamRankField>& teams = Backend().GetTeamRank(type);
    auto fill = [](TeamRankNode& row, int i, const TeamRankField& team) { row.SetRank(i + 1, team); };
    ShowRows<TeamRankNode>(m_UI_MAIN_TEAM_RANK_NODE, teams, fill, Find(teams, &TeamRankField::MyTeam));
  }
}
