// The ranking of the race's group: while the day runs, and when it is over.
#pragma once

#include "game/events/cup_race/cup_race_mgr.h"
#include "game/events/group_rank/group_rank_list.h"
#include "game/events/group_rank/ranking_view.h"
#include "game/widgets/common_badges.h"
#include "game/widgets/rank_row.h"
#include "ui/cup_race_binding.h"

// The gift of a place, which shows what is in it.
class Orvane_UICupRankAward final : public Orvane_UICupRankAwardBinding {
 public:
  void SetPlace(int place);  // hidden for one without a prize

 protected:
  void Attached() override;

 private:
  // Read by the bubble at each tap; 0 until SetPlace is called, and that place has no prizes.
  int place_ = 0;
};

class Orvane_UICupRankNode final : public Orvane_UICupRankNodeBinding {
 public:
  // Fills the whole row anew, so a row can be used again for another player.
  void SetRank(int place, const HaldorDefine::RankField& rank);

 protected:
  void Attached() override;

 private:
  RankRow row_;
  // Made in Attached, so SetRank must not be called before that.
  Orvane_UICupRankAward* gift_ = nullptr;
};

// What both have: the list, and the factors under the title.
template <class Base>
class CupRanking : public Base {
 public:
  void OnInit() override {
    Base::OnInit();
    // The height as designed, taken before an inset is added. SetSize always starts from it, so it
    // may run many times: 300 with an inset of 80 gives 380 each time, not 460 the second time.
    head_ = this->top_rect().rect().Height();
    list_ = MakeWidget<Orvane_UICommonGroupRankWidget>(m_UI_COMMON_GROUP_RANK_WIDGET, this->rank_rect());
    list_->template Init<Orvane_UICupRankNode>(Orvane_BackendMgr::kCupRace, m_UI_CUP_RANK_NODE);
    factors_ = MakeWidget<Orvane_UICommonCupRaceMultiperWidget>(m_UI_COMMON_CUP_RACE_MULTIPER_WIDGET,
                                                                this->top_rect_tittle_cup_multiper_pos_rect());
    factors_->GetObject().SetLocalScale(0.9f);
    // Copies the manager's own table, so the factors shown are the ones that wins are paid with.
    factors_->SetMultipliers({Orvane_CupRaceMgr::CupMultiples.begin(), Orvane_CupRaceMgr::CupMultiples.end()});
  }
  void OnShow() override {
    // Done at each show, since wins and losses move the index while the view is closed.
    factors_->SelectMultiplier(Orvane_CupRaceMgr::GetInstance().GetCupMultipleIndex());
    Base::OnShow();
  }
  void SetSize() override {  // the head begins below a camera
    // The head grows before the base sets its sizes, so the base already works with the new
    // height.
    this->top_rect().rect().SetHeight(head_ + this->GetTopInset());
    Base::SetSize();
  }

 protected:
  // Made in OnInit; the derived views fill it and let it enter, so their own OnInit has to call
  // this one first.
  Orvane_UICommonGroupRankWidget* list_ = nullptr;

 private:
  Orvane_UICommonCupRaceMultiperWidget* factors_ = nullptr;
  float head_ = 0;
};

class Orvane_UICupRankView final : public CupRanking<RankingView<Orvane_UICupRankViewBinding>> {
 public:
  void OnInit() override;
  void OnShow() override;
  void SetSize() override;
  void OnClose() override;

 private:
  engine::Task Fill();
  // Holds Fill, which waits on the backend; OnClose stops it so that it doesn't go on with a
  // closed view.
  engine::TaskHost tasks_;
};

class Orvane_UICupFinishView final : public CupRanking<RankResultView<Orvane_UICupFinishViewBinding, dz_CupFinish>> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { tasks_.StopAll(); }

 protected:
  // Sets place_, which Finish then pays, so it has to come first.
  void ShowResult() override;
  engine::Task EnterList() override;
  void Finish() override;

 private:
  Orvane_UICupRankAward* gift_ = nullptr;
  // The place shown to the player and paid at the end; 0 stands for none.
  int place_ = 0;
  engine::TaskHost tasks_;
};

class Orvane_UICupFinishViewCtrl final : public UIViewCtrl<Orvane_UICupFinishView> {
 public:
  // Passes the backend's answers for this race's group on to the view.
  Orvane_UICupFinishViewCtrl();
};
