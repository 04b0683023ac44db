/*
 * Fills the event's three views and their rows from the manager. The first view enters a cycle and
 * closes once a group was joined. The ranking follows the time left, and the finish view shows the
 * player's place and prize, then settles the cycle. Rows and the finish view share one award
 * widget, which shows either coins or a prop.
 */
#include "game/events/graduate/graduate_views.h"

#include "game/core/looks.h"
#include "game/core/ui_view_root.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/state/online_params.h"
#include "game/widgets/prop_widgets.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_GraduateMgr& Graduates() { return Orvane_GraduateMgr::GetInstance(); }

const RankRow::Look kLook{"round_rect_img", {{"name_txt", 0x7D411D, 0x605817}}};

engine::Task Enter() {
  // Lives in the coroutine's frame, so it holds across the co_await and ends on either way out.
  InputLock lock;
  co_await Graduates().OpenGraduate();
  // OpenGraduate returns no result, so a failed join shows only in the state. The view then stays
  // open for another try.
  if (!Graduates().IsGraduateOpen()) co_return HintAt(nullptr, "NoInternetPop");
  UIMgr::GetInstance().CloseView(dz_Graduate);
}

}  // namespace

void Orvane_UIGraduateView::OnInit() {
  Orvane_UIGraduateViewBinding::OnInit();
  CloseOnTap(close_btn(), dz_Graduate);
  OnTap(enter_btn(), [] {
    bool forced = false,
         checks = GlobalConfigTable::GetInstance().GetConfig(gl_version, {"graduate_check_update"}).GetBool();
    // The version is checked only when the config asks for it. If an update is called for, its
    // view opens instead and no group is joined.
    if (checks && CommonUtil::CheckVersion(&forced)) {
      UIMgr::GetInstance().OpenView(dz_Update, {forced});
    } else {
      RunTask(Enter());
    }
  });
}

// --- Rows ------------------------------------------------------------------------------------------------------------

void Orvane_UIGraduateRankAward::SetAward(const Orvane_PropConfig& award) {
  GetObject().SetActive(award.type != fr_None);
  bool coins = award.type == fr_Coin;
  // Both halves are set on each call, so a widget that showed coins can show a prop next.
  coin_rect()->SetActive(coins);
  prop_rect()->SetActive(!coins);
  coins ? ShowReward(coin_rect_coin_img(), coin_rect_coin_txt(), award)
        : ShowReward(prop_rect_award_img(), prop_rect_award_cnt_txt(), award);
}

void Orvane_UIGraduateRankNode::Attached() {
  Orvane_UIGraduateRankNodeBinding::Attached();
  row_.Init(GetObject(), kLook);
  round_rect_img_round_txt().text().SetColor(CommonUtil::ColorFromRgb(0xA34F14));
  award_ = MakeWidget<Orvane_UIGraduateRankAward>(m_UI_GRADUATE_RANK_AWARD, award_pos_rect());
}

void Orvane_UIGraduateRankNode::SetRank(int place, const HaldorDefine::RankField& rank) {
  row_.ShowPlayer(place, rank.Data, rank.EncryptUserId, rank.IsMe);
  round_rect_img_round_txt().text().SetText(std::to_string(rank.Data.RoundCompCnt));
  // Rows pass places from 1 on; a negative one would bring the prize of the player's own rank.
  award_->SetAward(Graduates().GetGraduateReward(place));
}

// --- Rankings --------------------------------------------------------------------------------------------------------

void Orvane_UIGraduateRankView::OnInit() {
  GraduateRanking::OnInit();
  FollowTimeLeft(top_rect_time_left_time_left_txt(), [] { return Graduates().GetGraduateTimeLeft(); });
  CloseOnTap(top_rect_tittle_close_btn(), dz_GraduateRank);
}

void Orvane_UIGraduateFinishView::OnInit() {
  GraduateRanking::OnInit();
  award_ = MakeWidget<Orvane_UIGraduateRankAward>(m_UI_GRADUATE_RANK_AWARD, top_rect_award_award_pos_rect());
}

void Orvane_UIGraduateFinishView::ShowResult() {
  // Kept for Finish, so that the place shown is the one paid, even if newer standings arrive in
  // between.
  place_ = Graduates().GetGraduateRank();
  Orvane_PropConfig award = Graduates().GetGraduateReward(place_);
  ShowPlace(place_);
  ShowPrize(award.type != fr_None);
  award_->SetAward(award);
}

void Orvane_UIGraduateFinishView::Finish() {
  // Closes the cycle as well as paying, after which AddGraduateFinishPop no longer queues this
  // view.
  Graduates().EndGraduate(place_);
  UIMgr::GetInstance().CloseView(dz_GraduateFinish);
}
