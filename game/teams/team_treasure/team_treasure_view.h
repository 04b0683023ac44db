// The team treasure: what it is about, and the page with the bar that the team fills, the boxes along it, and the
// members.
#pragma once

#include <array>

#include "game/core/motions.h"
#include "game/core/row_list.h"
#include "game/teams/team_events/member_rows.h"
#include "game/teams/team_events/team_event_intro.h"
#include "game/teams/team_events/team_event_page.h"
#include "game/teams/team_treasure/team_treasure_mgr.h"
#include "game/widgets/rank_row.h"
#include "ui/team_treasure_binding.h"

class Orvane_UITeamTreasureView final : public TeamEventIntro<Orvane_UITeamTreasureViewBinding, dz_TeamTreasure> {
 public:
  void OnInit() override;
};

enum class TeamTreasureBoxState { kAhead, kClaim, kTaken, kAllTaken };

// It is tapped open, or only shown to who opened boxes with another team.
class Orvane_UITeamTreasureBox final : public Orvane_UITeamTreasureBoxBinding {
 public:
  void InitBox(int number, bool valid);
  void SetTarget(int target);
  void SetState(TeamTreasureBoxState state);
  TeamTreasureBoxState State() const { return state_; }
  engine::Tween Hop();  // the bar has just reached it

 private:
  std::string number_;
  TeamTreasureBoxState state_ = TeamTreasureBoxState::kAhead;
};

class Orvane_UITeamTreasureRankAward final : public Orvane_UITeamTreasureRankAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
};

class Orvane_UITeamTreasureRankNode final : public Orvane_UITeamTreasureRankNodeBinding {
 public:
  void SetMember(const TeamMemberEntry& entry);

 protected:
  void Attached() override;

 private:
  RankRow row_;
  engine::Ref<Orvane_UITeamTreasureRankAward> award_;
};

class Orvane_UITeamTreasureRankView final
    : public TeamEventPage<Orvane_UITeamTreasureRankViewBinding, dz_TeamTreasureRank, Orvane_TeamTreasureMgr> {
 public:
  void OnInit() override;
  void SetSize() override;
  void OnClose() override;

 protected:
  engine::Task Ask() override;

 private:
  void Wait(bool on);
  void ShowTeam();
  void ShowScore(int score);
  void ShowBoxes(int score);
  void CountUp(int from, int to);
  void ShowRows();
  void Claim(int box);

  struct BoxPair {
    engine::Ref<Orvane_UITeamTreasureBox> valid, invalid;
  };
  std::array<BoxPair, Orvane_TeamTreasureMgr::kBoxes> boxes_;
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
  std::vector<int> targets_;
  bool last_standings_ = false;  // they were asked for after the end
  RowList rows_;
  Motions motions_;
};
