// The rounds of those who have won every level: the way in, the ranking of a cycle, its end.
#pragma once

#include "game/events/group_rank/group_rank_list.h"
#include "game/events/group_rank/ranking_view.h"
#include "game/platform/platform_mgr.h"
#include "game/widgets/rank_row.h"
#include "ui/graduate_binding.h"

// A declaration is enough, as this header names the type only in a reference parameter.
struct Orvane_PropConfig;

class Orvane_UIGraduateView final : public Orvane_UIGraduateViewBinding {
 public:
  void OnInit() override;
};

class Orvane_UIGraduateRankAward final : public Orvane_UIGraduateRankAwardBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);  // hidden for none
};

class Orvane_UIGraduateRankNode final : public Orvane_UIGraduateRankNodeBinding {
 public:
  void SetRank(int place, const HaldorDefine::RankField& rank);

 protected:
  void Attached() override;

 private:
  RankRow row_;
  // Made in Attached, and SetRank uses it without a check, so the row must be attached before it
  // is filled.
  Orvane_UIGraduateRankAward* award_ = nullptr;
};

// What both rankings have. They show what home has heard.
template <class Base>
class GraduateRanking : public Base {
 public:
  void OnInit() override {
    Base::OnInit();
    list_ = MakeWidget<Orvane_UICommonGroupRankWidget>(m_UI_COMMON_GROUP_RANK_WIDGET, this->rank_rect());
    list_->template Init<Orvane_UIGraduateRankNode>(Orvane_BackendMgr::kGraduates, m_UI_GRADUATE_RANK_NODE);
  }
  void OnShow() override {
    // OnClose is the counterpart: a subclass that overrides it has to call this class's version,
    // or the banner is not brought back.
    PlatformMgr::HideBanner();
    Base::OnShow();
    // Reads the backend's standings anew on each show, without asking the backend for newer ones.
    list_->RefreshRows();
  }
  void OnClose() override { PlatformMgr::BringBackBanner(); }

 protected:
  // Null until OnInit has run; the opening animations of both subclasses go through it.
  Orvane_UICommonGroupRankWidget* list_ = nullptr;
};

class Orvane_UIGraduateRankView final : public GraduateRanking<RankingView<Orvane_UIGraduateRankViewBinding>> {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override { return list_->Enter(); }
};

class Orvane_UIGraduateFinishView final
    : public GraduateRanking<RankResultView<Orvane_UIGraduateFinishViewBinding, dz_GraduateFinish>> {
 public:
  void OnInit() override;
  // Show comes from the base; the three overrides below supply this event's part of the result.
  engine::Task PlayOpenAnim() override { return Show(); }

 protected:
  void ShowResult() override;
  engine::Task EnterList() override { return list_->Enter(); }
  void Finish() override;

 private:
  Orvane_UIGraduateRankAward* award_ = nullptr;
  // Set by ShowResult and read by Finish, so the result must be shown first: a place still at 0
  // would close the cycle without a prize.
  int place_ = 0;
};
