/*
 * Holds the three windows of the team battle: what it is about, the standings while it runs, and
 * the result. The running page refreshes the team's flags, then the standings if they are missing
 * or due, and closes with a reason if the player may not see them. The result window asks for the
 * last battle, shows place and prize for the chosen tab and pays through EndTeamBattle. The last
 * two share the standings widget, which reads the managers itself, so it is refreshed after each
 * answer.
 */
#include "game/teams/team_battle/team_battle_view.h"

#include "game/core/localization.h"
#include "game/platform/platform_mgr.h"

namespace {

// Used for the texts alone. Whether a team is too small is told by the backend's flag, so a change
// here doesn't move the limit.
constexpr int kLeastMembers = 10;

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }
Orvane_TeamBattleMgr& Battle() { return Orvane_TeamBattleMgr::GetInstance(); }

// Why there are no standings for him.
const char* Refusal() {
  // Gives the key of a text, or null if he may see the standings. Results without a case of their
  // own count as a missing network.
  switch (Battle().QueryRank()) {
    case TeamJoinResult::OK:
      return nullptr;
    case TeamJoinResult::NoTeam:
      return "TeamBattleNoTeamDesc";
    case TeamJoinResult::MemberLack:
      return "TeamBattleMemberLackDesc";
    case TeamJoinResult::NotOpen:
      return "TeamBattleNotOpenDesc";
    default:
      return "NoInternetPop";
  }
}

}  // namespace

// --- What it is about ------------------------------------------------------------------------------------------------

void Orvane_UITeamBattleView::OnInit() {
  TeamEventIntro::OnInit();
  FollowTimeLeft(main_rect_battle_bg_time_left_time_left_txt(), [] { return Battle().GetTimeLeft(); });
}

void Orvane_UITeamBattleView::Refresh() {
  TeamEventIntro::Refresh();
  LocalizationMgr::GetInstance().SetLocalizedFormat(&main_rect_continue_desc_txt().text(), "TeamBattleMemberLackDesc",
                                                    LocalizationMgr::kDescription, kLeastMembers);
}

engine::Task Orvane_UITeamBattleView::PlayOpenAnim() {
  engine::Object *ours = main_rect_battle_bg_swords_rect_ours_img(),
                 *theirs = main_rect_battle_bg_swords_rect_theirs_img();
  // Turned apart before the window opens, so that the swords aren't seen upright first.
  ours->SetLocalAngles({0, 0, 60});
  theirs->SetLocalAngles({0, 0, -60});
  co_await TeamEventIntro::PlayOpenAnim();
  // Both start at 0 and so turn together; kOutBack swings them a little too far and back.
  co_await engine::Sequence()
      .Insert(0, engine::RotateTo(ours, {0, 0, 0}, 0.3).SetEase(engine::Ease::kOutBack))
      .Insert(0, engine::RotateTo(theirs, {0, 0, 0}, 0.3).SetEase(engine::Ease::kOutBack));
}

// --- While it runs ---------------------------------------------------------------------------------------------------

void Orvane_UITeamBattleRankView::OnInit() {
  TeamEventPage::OnInit();
  ranks_ = MakeWidget<Orvane_UITeamBattleRank>(m_UI_TEAM_BATTLE_RANK_WIDGET, rank_rect());
}

void Orvane_UITeamBattleRankView::SetSize() {
  TeamEventPage::SetSize();
  ranks_->SetBelow(GetBottomInset());
}

void Orvane_UITeamBattleRankView::OnShow() {
  // Comes first, so that whatever the base starts finds the list on the tab of the teams.
  ranks_->OpenRank();
  TeamEventPage::OnShow();
}

void Orvane_UITeamBattleRankView::Wait(bool on) {
  // Just one of the two is seen: the sign of waiting or the list.
  sync_rect()->SetActive(on);
  ranks_->GetObject().SetActive(!on);
}

engine::Task Orvane_UITeamBattleRankView::Ask() {
  // Kept for the whole run. Asked again after the refresh, it would be true, and the rows that
  // came late would miss their entrance.
  const bool known = Backend().GetBattleInfo();
  Wait(!known);
  if (known) co_await ranks_->Enter();
  co_await Backend().RefreshUserTeamData(false);
  // Judged after the refresh, so that the reason fits the team's present flags.
  if (const char* why = Refusal()) co_return CloseWith(why, {kLeastMembers});
  if (!known || IsDue()) {
    // Noted before the wait, so a request that fails counts as well.
    Asked();
    co_await Backend().RefreshTeamBattle(false);
  }
  if (const char* why = Refusal()) co_return CloseWith(why, {kLeastMembers});  // he may have been sent away
  // The request may have brought nothing, and then there is no list to show.
  if (!Backend().GetBattleInfo()) co_return CloseWith("NoInternetPop");
  Wait(false);
  ranks_->RefreshRank();
  // Standings known from the start have made their entrance above, so it plays once for each run.
  if (!known) co_await ranks_->Enter();
}

// --- When it is over -------------------------------------------------------------------------------------------------

void Orvane_UITeamBattleFinishView::OnInit() {
  RankResultView::OnInit();
  ranks_ = MakeWidget<Orvane_UITeamBattleRank>(m_UI_TEAM_BATTLE_RANK_WIDGET, rank_rect());
  coins_ = MakeWidget<Orvane_UICommonCoinGroup>(m_UI_COMMON_COIN_GROUP, top_rect_award_award_pos_rect());
}

void Orvane_UITeamBattleFinishView::SetSize() {
  RankResultView::SetSize();
  ranks_->SetBelow(GetBottomInset());
}

void Orvane_UITeamBattleFinishView::OnShow() {
  ranks_->OpenRank();
  // Hidden until EnterList, for the rows filled by OpenRank may be older than the answer.
  ranks_->GetObject().SetActive(false);
  RankResultView::OnShow();
  PlatformMgr::HideBanner();
  RunTask(AskAndShow([] { return Backend().QueryHistoryTeamBattle(Backend().TeamBattleId(), false); }));
}

void Orvane_UITeamBattleFinishView::OnClose() { PlatformMgr::BringBackBanner(); }

// Of the chosen tab; the button pays both.
void Orvane_UITeamBattleFinishView::ShowResult() {
  int ranked = 0;
  const int place = Battle().GetTeamBattlePlace(ranks_->IsMemberTab(), &ranked);
  ShowPlace(place, ranked);
  const Orvane_TeamBattleAward award = Orvane_TeamBattleMgr::GetTeamBattleReward(place, ranks_->IsMemberTab());
  // The same two conditions as in EndTeamBattle, so a prize is shown only where one is paid.
  const bool prize = award.Coins > 0 && Battle().HasTeamBattleContribution();
  if (prize) coins_->SetCoin(award.Icon, award.Coins);
  ShowPrize(prize);
}

engine::Task Orvane_UITeamBattleFinishView::EnterList() {
  // Filled again with the standings that have come since OnShow. As this is no coroutine, the list
  // is switched on and filled at the call itself, before the task is awaited.
  ranks_->GetObject().SetActive(true);
  ranks_->RefreshRank();
  return ranks_->Enter();
}

void Orvane_UITeamBattleFinishView::Finish() {
  // Pays before the window closes. If the battle isn't over it does nothing, and the window closes
  // all the same.
  Battle().EndTeamBattle();
  UIMgr::GetInstance().CloseView(dz_TeamBattleFinish);
}

const char* Orvane_UITeamBattleFinishView::WhyNot() const {
  return Backend().TeamId().empty() ? "TeamBattleNoTeamDesc" : "NoInternetPop";
}

Orvane_UITeamBattleFinishViewCtrl::Orvane_UITeamBattleFinishViewCtrl() {
  // The place and the prize belong to one tab, so they are worked out again at each change.
  Hear(bw_OnTeamBattleTabChange, &Orvane_UITeamBattleFinishView::ShowResult);
  Hear(bw_OnQueryTeamBattleResponse,
       [](Orvane_UITeamBattleFinishView& view, const Args& args) { view.Answered(args.Bool(0)); });
}
