/*
 * Supplies the shared leaderboard page with the lists of the month, the podiums of earlier months
 * and the time left. Players or teams decide what is asked; the scope only picks among the data
 * that the backend holds. Look extends the page's regular check with the countdown and asks again
 * once the month has run out.
 */
#include "game/teams/ranks/month_page.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/time_util.h"
#include "game/teams/ranks/rank_nodes.h"
#include "game/widgets/time_left.h"

using namespace HaldorDefine;

namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }
CycleRankType TypeOf(bool players) { return players ? CycleRankType::Player : CycleRankType::Team; }

// The first of next month, 08:00 UTC: for who has not heard from the backend yet.
DateTime NextMonth() {
  const DateTime day = TimeUtil::GetEventDay(TimeUtil::GetUtcNow());
  // December gives 12 / 12 = 1 year more and month 12 % 12 + 1 = 1; November adds no year and
  // gives month 12. The time of day is carried over from the event day.
  return DateTime::Of(day.Year() + day.Month() / 12, day.Month() % 12 + 1, 1) + day.TimeOfDay();
}

}  // namespace

Orvane_UIMainCycleRankPageWidget::Orvane_UIMainCycleRankPageWidget()
    : RankPage({RankScope::kWorld, RankScope::kCountry, RankScope::kChampions}, bw_OnCycleRankDataResponse) {}

void Orvane_UIMainCycleRankPageWidget::Ask() { Backend().QueryCycleRank(TypeOf(players_), false); }
// One answer for all three scopes, as the question is not divided by scope either.
bool Orvane_UIMainCycleRankPageWidget::KnowsNobody() { return Backend().IsCycleRankEmpty(TypeOf(players_)); }

void Orvane_UIMainCycleRankPageWidget::ShowChosen() {
  if (scope_ == RankScope::kChampions) {
    // One generic lambda fills both kinds of podium, since each has a SetMonth for its own type of
    // month.
    auto fill = [](auto& podium, int, const auto& month) { podium.SetMonth(month); };
    players_ ? ShowRows<Orvane_UIMainCycleRankMasterNode>(m_UI_MAIN_CYCLE_RANK_MASTER_NODE,
                                                          Backend().GetPlayerMasterData(), fill)
             : ShowRows<Orvane_UIMainCycleRankTeamMasterNode>(m_UI_MAIN_CYCLE_RANK_TEAM_MASTER_NODE,
                                                              Backend().GetTeamMasterData(), fill);
    return;
  }
  const bool world = scope_ == RankScope::kWorld;
  // These rows carry no mark of their own, so the player or his team is known by the index in the
  // list.
  const int own = Backend().GetCycleRankMeIndex(TypeOf(players_), world);
  const int ranked = Backend().GetCycleRankMax(TypeOf(players_), world);
  if (players_) {
    auto fill = [=](Orvane_UIMainCycleRankNodeWidget& row, int i, const CyclePlayerRankFiled& rank) {
      row.SetRank(i + 1, ranked, rank, i == own);
    };
    ShowRows<Orvane_UIMainCycleRankNodeWidget>(m_UI_MAIN_CYCLE_RANK_NODE, Backend().GetCyclePlayerRank(world), fill,
                                               own);
  } else {
    auto fill = [=](TeamRankNode& row, int i, const CycleTeamRankFiled& team) {
      row.SetRank(
          i + 1,
          {team.teamId, team.name, team.logo, team.curMemberCount, team.maxMemberCount, team.teamScore, i == own},
          ranked);
    };
    ShowRows<TeamRankNode>(m_UI_MAIN_CYCLE_TEAM_RANK_NODE, Backend().GetCycleTeamRank(world), fill, own);
  }
}

void Orvane_UIMainCycleRankPageWidget::Look() {
  RankPage::Look();
  const Ticks left = Backend().GetCycleEndTime().value_or(NextMonth()) - TimeUtil::GetUtcNow();
  // Floor rounds down on both sides of zero: 59.9 seconds show as 59, and 0.2 seconds past the end
  // become -1.
  ShowTimeLeft(top_rect_time_left_time_left_txt().text(), std::chrono::floor<std::chrono::seconds>(left));
  // The end stays past until the backend names a new one, so this line is reached again and again;
  // AskIfDue lets one question through in a minute.
  if (left <= Ticks(0) && InView()) AskIfDue();  // the next month has begun before his eyes
}
