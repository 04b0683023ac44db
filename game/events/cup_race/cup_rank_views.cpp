/*
 * Shows the cup race's group in two views, one for the running race and one for its result. Both
 * draw rows from the backend's group data, each with place, cups and the gift of that place. The
 * running view joins a group first if there is none, then shows the known standings and asks for
 * newer ones. The result view fixes the player's place when the result is shown, and pays that
 * place on Finish.
 */
#include "game/events/cup_race/cup_rank_views.h"

#include "game/platform/platform_mgr.h"
#include "game/widgets/box_bubble.h"
#include "game/widgets/joining.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_CupRaceMgr& Race() { return Orvane_CupRaceMgr::GetInstance(); }
constexpr auto kGroup = Orvane_BackendMgr::kCupRace;

const RankRow::Look kLook{
    "cup_rect_img",
    {{"name_txt", 0x204969, 0x1F692E}, {"rank_txt", 0x5C2E1E, 0x1F692E}, {"cup_rect_img/cup_txt", 0x935131, 0x036A17}}};

}  // namespace

// --- Rows ------------------------------------------------------------------------------------------------------------

void Orvane_UICupRankAward::Attached() {
  Orvane_UICupRankAwardBinding::Attached();
  // Reads place_ at the tap, so a row that was given another place shows the prizes of the new
  // one.
  BubbleOnTap(award_img(), [this] { return Race().GetCupReward(place_); });
}

void Orvane_UICupRankAward::SetPlace(int place) {
  place_ = place;
  // The icon alone can't tell that a place wins nothing, so the prize list decides whether the
  // gift shows.
  GetObject().SetActive(!Race().GetCupReward(place).empty());
  award_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(Race().GetCupAwardIcon(place)));
  award_img().image().SetNativeSize();
}

void Orvane_UICupRankNode::Attached() {
  Orvane_UICupRankNodeBinding::Attached();
  row_.Init(GetObject(), kLook);
  // Made once with the row; SetRank relies on it and only changes its place.
  gift_ = MakeWidget<Orvane_UICupRankAward>(m_UI_CUP_RANK_AWARD, award_pos_rect());
}

void Orvane_UICupRankNode::SetRank(int place, const HaldorDefine::RankField& rank) {
  row_.ShowPlayer(place, rank.Data, rank.EncryptUserId, rank.IsMe);
  cup_rect_img_cup_txt().text().SetText(std::to_string(rank.Data.CupCnt));
  gift_->SetPlace(place);
}

// --- While it runs ---------------------------------------------------------------------------------------------------

void Orvane_UICupRankView::OnInit() {
  CupRanking::OnInit();
  FollowTimeLeft(top_rect_time_left_time_left_txt(), [] { return Race().GetCupRaceTimeLeft(); });
  CloseOnTap(top_rect_top_content_rect_close_btn(), dz_CupRank);
  OnTap(top_rect_top_content_rect_info_btn(), [] { OpenNext(dz_CupRank, dz_CupRace, {dz_CupRank}); });
}

void Orvane_UICupRankView::OnShow() {
  // OnClose brings the banner back, so the two calls have to stay a pair.
  PlatformMgr::HideBanner();
  CupRanking::OnShow();
  tasks_.Start(Fill());
}

void Orvane_UICupRankView::SetSize() {
  CupRanking::SetSize();
  // The base has made the head taller by the same inset; moving the content down by it keeps title
  // and buttons clear of the top.
  top_rect_top_content_rect().rect().SetAnchoredPosition({0, -GetTopInset()});
  list_->SetBelow(GetBottomInset());
}

void Orvane_UICupRankView::OnClose() {
  tasks_.StopAll();
  PlatformMgr::BringBackBanner();
}

// The group as it was known shows at once; who is in none joins one first.
engine::Task Orvane_UICupRankView::Fill() {
  // Remembered before the join, because afterwards the group exists and the sync mark would not be
  // shown.
  bool joins = !Race().HasCupRaceGroup();
  sync_rect()->SetActive(joins);
  if (joins) {
    list_->RefreshRows(false);
    co_await Race().JoinCupRace();
    // The join returns no result, so the group id tells whether it worked. Without a group there
    // is no ranking to show, and the view closes with a hint.
    if (!Race().HasCupRaceGroup()) {
      HintAt(nullptr, "NoInternetPop");
      UIMgr::GetInstance().CloseView(dz_CupRank);
      co_return;
    }
    sync_rect()->SetActive(false);
  }
  list_->RefreshRows();
  co_await list_->Enter();
  // Asked only after the list has entered, so new standings don't change rows in the middle of the
  // entrance; the refresh after it draws them.
  co_await Orvane_BackendMgr::Instance().QueryGroupMember(kGroup);
  list_->RefreshRows();
}

// --- When it is over -------------------------------------------------------------------------------------------------

Orvane_UICupFinishViewCtrl::Orvane_UICupFinishViewCtrl() {
  Hear(bw_OnGroupDataResponse, [](Orvane_UICupFinishView& view, const Args& args) {
    // The event names the group it is about, and answers for other events' groups are passed over.
    // A missing success flag counts as failure.
    if (args.Int(0, -1) == kGroup) view.Answered(args.Bool(1, false));
  });
}

void Orvane_UICupFinishView::OnInit() {
  CupRanking::OnInit();
  gift_ = MakeWidget<Orvane_UICupRankAward>(m_UI_CUP_RANK_AWARD, top_rect_award_award_pos_rect());
}

void Orvane_UICupFinishView::OnShow() {
  CupRanking::OnShow();
  list_->RefreshRows(false);
  tasks_.Start(AskAndShow([] { return Orvane_BackendMgr::Instance().QueryGroupMember(kGroup); }));
}

void Orvane_UICupFinishView::ShowResult() {
  // Kept for Finish, so the player is paid for the place he saw even if newer standings arrive.
  place_ = Race().GetCupRaceRank();
  ShowPlace(place_);
  ShowPrize(!Race().GetCupReward(place_).empty());
  gift_->SetPlace(place_);
}

engine::Task Orvane_UICupFinishView::EnterList() {
  list_->RefreshRows();
  co_await list_->Enter();
}

void Orvane_UICupFinishView::Finish() {
  // Ends the race and pays first, then closes; place 0 pays no prize but still ends the race.
  Race().EndCupRace(place_);
  UIMgr::GetInstance().CloseView(dz_CupFinish);
}
