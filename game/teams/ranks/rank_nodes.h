// Rows of the leaderboards, and the podiums of past months.
#pragma once

#include <array>

#include "game/backend/wrapper/rank_data.h"
#include "game/widgets/rank_row.h"
#include "ui/ranks_all_time_binding.h"
#include "ui/ranks_month_binding.h"

// A player with his team, to which a tap leads.
class Orvane_UIMainCycleRankNodeWidget final : public Orvane_UIMainCycleRankNodeWidgetBinding {
 public:
  void SetRank(int place, int ranked, const HaldorDefine::CyclePlayerRankFiled& rank, bool own);

 protected:
  void Attached() override;

 private:
  RankRow row_;
};

class Orvane_UIMainRankNodeWidget final : public Orvane_UIMainRankNodeWidgetBinding {
 public:
  void SetRank(int place, int ranked, const HaldorDefine::RankField& rank, bool rounds);

 protected:
  void Attached() override;

 private:
  RankRow row_;
};

// A team: the same row in both leaderboards.
class TeamRankNode final : public Orvane_UIMainCycleTeamRankNodeBinding {
 public:
  void SetRank(int place, const HaldorDefine::TeamRankField& team, int ranked = 0);  // 0: all places are

 protected:
  void Attached() override;

 private:
  RankRow row_;
};

// The best three of a past month; a step may be empty.
class Orvane_UIMainCycleRankMasterNode final : public Orvane_UIMainCycleRankMasterNodeBinding {
 public:
  void SetMonth(const HaldorDefine::CycleMasterData<HaldorDefine::CyclePlayerRankFiled>& month);

 protected:
  void Attached() override;

 private:
  std::array<engine::Ref<Orvane_UIPortraitNode>, 3> portraits_;
  std::array<engine::Ref<Orvane_UICommonTeamBadge>, 3> badges_;
};

class Orvane_UIMainCycleRankTeamMasterNode final : public Orvane_UIMainCycleRankTeamMasterNodeBinding {
 public:
  void SetMonth(const HaldorDefine::CycleMasterData<HaldorDefine::CycleTeamRankFiled>& month);

 protected:
  void Attached() override;

 private:
  std::array<engine::Ref<Orvane_UICommonTeamBadge>, 3> badges_;
};
