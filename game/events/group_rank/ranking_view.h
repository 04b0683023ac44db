// Pages around a ranking. While it runs, top and list:
//
//   class Orvane_UICupRankView final : public RankingView<Orvane_UICupRankViewBinding> { … };
//
// When it is over, also the player's place and prize, and one button, which ends the event:
//
//   class Orvane_UICupFinishView final : public RankResultView<Orvane_UICupFinishViewBinding, dz_CupFinish> {
//    public:
//     void OnShow() override {
//       RankResultView::OnShow();
//       RunTask(AskAndShow([] { return Orvane_BackendMgr::Instance().QueryGroupMember(Orvane_BackendMgr::kCupRace);
//       }));
//     }  // its controller passes on the answer, bw_OnGroupDataResponse for the own group, to Answered
//    protected:
//     void ShowResult() override { … ShowPlace(place_); ShowPrize(!rewards.empty()); }
//     engine::Task EnterList() override { … }
//     void Finish() override { … }
//   };
//
// A view that need not ask shows all with `PlayOpenAnim() override { return Show(); }`.
#pragma once

#include <functional>
#include <optional>

#include "engine/motion/tween.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/binding.h"
#include "game/core/pop_param.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"

// Below each other, over the whole view but for the banner. The waiting mark lies where the list does.
void PlaceRanking(const engine::Rect& view, const UIElement& top, const UIElement& list, const UIElement& foot,
                  const UIElement& waiting);

template <class Binding>
class RankingView : public Binding {
 public:
  void OnShow() override { SetSize(); }
  void SetSize() override {
    UIElement foot, waiting;
    if constexpr (requires { this->bottom_rect(); }) foot = this->bottom_rect();
    if constexpr (requires { this->sync_rect(); }) waiting = this->sync_rect();
    PlaceRanking(*this->GetRect(), this->top_rect(), this->rank_rect(), foot, waiting);
  }
};

template <class Binding, UIViewId id>
class RankResultView : public RankingView<Binding> {
 public:
  void OnInit() override {
    Binding::OnInit();
    for (const UIElement& button : {this->bottom_rect_claim_btn(), this->bottom_rect_continue_btn()}) {
      OnTap(button, [this] { Finish(); });
    }
  }
  void Answered(bool success) { answer_ = success; }

 protected:
  virtual void ShowResult() = 0;         // place and prize, as they are known now
  virtual engine::Task EnterList() = 0;  // the rows, as they are known now; nobody is in the list before
  virtual void Finish() = 0;             // ends the event and closes the view
  virtual const char* WhyNot() const { return "NoInternetPop"; }  // there are no last standings

  // Who has none comes after all that are ranked.
  void ShowPlace(int place, int ranked = 0) {
    this->top_rect_rank_rank_txt().text().SetText(place > 0 ? "#" + std::to_string(place)
                                                            : "#" + std::to_string(ranked) + "+");
  }
  void ShowPrize(bool prize) {
    this->top_rect_award_award_pos_rect()->SetActive(prize);
    this->top_rect_award_no_award_desc_txt()->SetActive(!prize);
    this->bottom_rect_claim_btn()->SetActive(prize);
    this->bottom_rect_continue_btn()->SetActive(!prize);
  }

  engine::Task Show() {
    ShowResult();
    UIElement place = this->top_rect_rank_rank_txt();
    place->SetLocalScale(1.4f);
    co_await engine::ScaleTo(place, 1, 0.3).SetEase(engine::Ease::kInCubic);
    co_await EnterList();
  }

  // The last standings count only when the clock is right. Without them the event waits for the next visit.
  engine::Task AskAndShow(std::function<engine::Task()> ask) {
    Wait(true);
    answer_.reset();
    co_await Orvane_BackendMgr::Instance().ValidateTime(false, [this](bool right) {
      if (!right) answer_ = false;
    });
    if (!answer_) co_await ask();
    if (!answer_.value_or(false)) {
      HintAt(nullptr, WhyNot());
      UIMgr::GetInstance().CloseView(id);
      co_return;
    }
    Wait(false);
    co_await Show();
  }

 private:
  void Wait(bool waits) {
    for (const UIElement& result : {this->top_rect_rank_rank_txt(), this->top_rect_award_award_pos_rect(),
                                    this->top_rect_award_no_award_desc_txt(), this->bottom_rect()}) {
      result->SetActive(!waits);
    }
    if constexpr (requires { this->sync_rect(); }) this->sync_rect()->SetActive(waits);
  }
  std::optional<bool> answer_;
};
