// The team battle: what it is about, its standings while it runs, and the last ones with the prize.
#pragma once

#include "game/events/group_rank/ranking_view.h"
#include "game/teams/team_battle/team_battle_rank.h"
#include "game/teams/team_events/team_event_intro.h"
#include "game/teams/team_events/team_event_page.h"

// The introduction, with the time left and the least number of members in its text.
class Orvane_UITeamBattleView final : public TeamEventIntro<Orvane_UITeamBattleViewBinding, dz_TeamBattle> {
 public:
  void OnInit() override;
  void Refresh() override;
  engine::Task PlayOpenAnim() override;  // the swords cross once
};

// The standings while the battle runs. Ask shows the known ones at once and closes the page if the
// player is refused.
class Orvane_UITeamBattleRankView final
    : public TeamEventPage<Orvane_UITeamBattleRankViewBinding, dz_TeamBattleRank, Orvane_TeamBattleMgr> {
 public:
  void OnInit() override;
  void SetSize() override;
  void OnShow() override;

 protected:
  engine::Task Ask() override;

 private:
  void Wait(bool on);
  // Made in OnInit; SetSize, OnShow and Ask use it unchecked, so OnInit has to come first.
  engine::Ref<Orvane_UITeamBattleRank> ranks_;
};

// The last standings with the prize. Closing the window otherwise than by Finish pays nothing
// here.
class Orvane_UITeamBattleFinishView final
    : public RankResultView<Orvane_UITeamBattleFinishViewBinding, dz_TeamBattleFinish> {
 public:
  void OnInit() override;
  void SetSize() override;
  void OnShow() override;
  void OnClose() override;
  // Public, as the controller calls it when the tab changes.
  void ShowResult() override;

 protected:
  engine::Task EnterList() override;
  void Finish() override;
  const char* WhyNot() const override;

 private:
  engine::Ref<Orvane_UITeamBattleRank> ranks_;
  // The coins of the chosen tab, not the sum of both.
  engine::Ref<Orvane_UICommonCoinGroup> coins_;
};

class Orvane_UITeamBattleFinishViewCtrl final : public UIViewCtrl<Orvane_UITeamBattleFinishView> {
 public:
  Orvane_UITeamBattleFinishViewCtrl();
};
