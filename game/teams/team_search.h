// The way into a team: those that the backend recommends, and those of a name.
#pragma once

#include "engine/app/task.h"
#include "game/backend/client/teams.h"
#include "game/core/row_list.h"
#include "game/widgets/team_badge.h"
#include "ui/team_search_binding.h"

class Orvane_UIMainTeamNodeWidget final : public Orvane_UIMainTeamNodeWidgetBinding {
 public:
  void SetTeam(const TeamBaseInfo& team);

 protected:
  void Attached() override;

 private:
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
  std::string team_;
};

class TeamSearch final : public TeamSearchBinding {
 public:
  void Layout();
  // Not to somebody in a team, nor while the results of a search are shown. Who tapped for them hears it when none
  // come.
  void ShowRecommended(bool tapped = false);
  void GiveUp(const char* hint);  // offers the way back to them; null: without a hint
  void Stop();                    // nobody looks any more

 protected:
  void Attached() override;
  void Update() override;

 private:
  void Search();
  engine::Task Ask(std::string name, bool tapped);  // "": recommended ones
  void Show(std::vector<TeamBaseInfo> teams);
  void ShowWayBack(bool shown);

  RowList rows_;
  std::vector<TeamBaseInfo> teams_;
  bool searched_ = false;  // these are results
  engine::TaskHost asking_;
};
