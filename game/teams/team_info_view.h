// dz_TeamInfo: one team with its members, and what one may do about it. Opened with the team's id.
#pragma once

#include "engine/motion/tween.h"
#include "game/core/row_list.h"
#include "game/core/ui_mgr.h"
#include "game/widgets/rank_row.h"
#include "ui/team_info_binding.h"

// One row of the member list: the key from the team's dictionary with the data read from its text.
// Both flags are worked out when the list is built and hold only for that state of the team.
struct TeamMember {
  std::string digest;
  HaldorData data;
  bool self = false, leader = false;
};

class Orvane_UITeamInfoNode final : public Orvane_UITeamInfoNodeBinding {
 public:
  void SetMember(int place, const TeamMember& member);

 protected:
  void Attached() override;

 private:
  RankRow row_;
};

class Orvane_UITeamInfoView final : public Orvane_UITeamInfoViewBinding {
 public:
  // Taken from the first opening argument, or empty without one. It must be in place when OnShow
  // starts Ask, which queries by it.
  std::string TeamId;

  void OnInit() override;
  void SetSize() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;
  void ShowFacts();
  void AskAgain();     // members came or went
  void CloseIfLost();  // he was sent away

 private:
  static void Close() { UIMgr::GetInstance().CloseView(dz_TeamInfo); }
  engine::Task Ask();
  engine::Task AskOnceMore();
  engine::Task Join();
  engine::Task Remove(std::string member);
  void ShowTeam();
  void ShowRemoveBubble(engine::Object& row);

  // In the order of the rows, so that a row's index is also the member's; ShowTeam replaces it as
  // a whole.
  std::vector<TeamMember> members_;
  bool leads_ = false;  // the player
  RowList rows_;
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
  engine::Tween slide_;
  engine::TaskHost tasks_;  // of this opening
};

class Orvane_UITeamInfoViewCtrl final : public UIViewCtrl<Orvane_UITeamInfoView> {
 public:
  Orvane_UITeamInfoViewCtrl() {
    // A departure needs the members fetched anew, while an edit is redrawn from the data the
    // backend already holds.
    Hear(bw_OnLeaveTeamSuccess, &Orvane_UITeamInfoView::AskAgain);
    Hear(bw_OnTeamEditSuccess, &Orvane_UITeamInfoView::ShowFacts);
    Hear(bw_OnTeamStateChange, &Orvane_UITeamInfoView::CloseIfLost);
  }
  void OnOpen(const Args& args) override { View->TeamId = args.empty() ? "" : args[0].ToText(); }
};
