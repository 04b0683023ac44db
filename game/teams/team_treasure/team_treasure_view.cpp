/*
 * Draws the treasure's intro and its rank page, with score bar, boxes and members. Ask leads the
 * page: it shows standings that are known already, checks time and team with the backend,
 * refreshes when that is due, and then counts the bar up from the old score. Claim opens a box
 * through the manager and draws the boxes again. Both share last_standings_, which is true just
 * after a refresh that brought current standings of an ended event, and lets a claim pay the place
 * too.
 */
#include "game/teams/team_treasure/team_treasure_view.h"

#include "game/widgets/box_bubble.h"

using enum TeamTreasureBoxState;

namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

}  // namespace

void Orvane_UITeamTreasureView::OnInit() {
  TeamEventIntro::OnInit();
  FollowTimeLeft(main_rect_treasure_bg_time_left_time_left_txt(),
                 [] { return Orvane_TeamTreasureMgr::GetInstance().GetTimeLeft(); });
}

// --- A box -----------------------------------------------------------------------------------------------------------

void Orvane_UITeamTreasureBox::InitBox(int number, bool valid) {
  // Kept as text because it becomes part of the picture's name: box 2 uses Box2 and Box2Open.
  number_ = std::to_string(number);
  valid_go()->SetActive(valid);
  invalid_go()->SetActive(!valid);
}

void Orvane_UITeamTreasureBox::SetTarget(int target) {
  for (const UIElement& text :
       {valid_go_valid_count_go_valid_count_txt(), invalid_go_invalid_count_go_invalid_count_txt()}) {
    text.text().SetText(std::to_string(target));
  }
}

void Orvane_UITeamTreasureBox::SetState(TeamTreasureBoxState state) {
  state_ = state;
  // The valid look opens a box when the player took it. The invalid one has no claim button and
  // opens it as soon as the team reached it, so kClaim is drawn closed in one and open in the
  // other.
  const bool taken = state == kTaken || state == kAllTaken, reached = state == kClaim || state == kTaken;
  auto picture = [this](bool open) { return GetObject().Data("Box" + number_ + (open ? "Open" : "")); };
  valid_go_box_img().image().SetSprite(picture(taken));
  valid_go_complete_go()->SetActive(state == kTaken);
  valid_go_claim_btn()->SetActive(state == kClaim);
  valid_go_valid_count_go()->SetActive(state == kAhead);
  invalid_go_invalid_box_img().image().SetSprite(picture(reached));
  invalid_go_invalid_complete_go()->SetActive(reached);
  invalid_go_invalid_count_go()->SetActive(state == kAhead);
}

engine::Tween Orvane_UITeamTreasureBox::Hop() {
  engine::Rect* box = &valid_go_box_img().rect();
  engine::Object* button = valid_go_claim_btn();
  // Starts from nothing, as the button only begins to grow at 0.1, while the box is still rising.
  // The box lands at 0.36 and the button is done at 0.45.
  button->SetLocalScale(0);
  return engine::Sequence()
      .Insert(0, engine::MoveY(box, 34, 0.16).SetEase(engine::Ease::kOutCubic))
      .Insert(0.16, engine::MoveY(box, 0, 0.2).SetEase(engine::Ease::kInCubic))
      .Insert(0.1, engine::ScaleTo(button, 1, 0.35).SetEase(engine::Ease::kOutBack));
}

// --- A member --------------------------------------------------------------------------------------------------------

void Orvane_UITeamTreasureRankAward::SetAward(const Orvane_PropConfig& award) {
  const bool coins = award.type == fr_Coin;
  prop_rect()->SetActive(!coins);
  coin_rect()->SetActive(coins);
  coins ? coin_rect_coin_txt().text().SetText(award.GetCountText())
        : ShowReward(prop_rect_award_img(), prop_rect_award_cnt_txt(), award);
}

void Orvane_UITeamTreasureRankNode::Attached() {
  Orvane_UITeamTreasureRankNodeBinding::Attached();
  static const RankRow::Look kLook{"lollipop_rect_img",
                                   {{"name_txt", 0x1E4A67, 0x9F5C0D},
                                    {"rank_txt", 0x5B301D, 0x925004},
                                    {"lollipop_rect_img/lollipop_txt", 0x914F2C, 0x92502E}}};
  row_.Init(GetObject(), kLook);
  award_ = MakeWidget<Orvane_UITeamTreasureRankAward>(m_UI_TEAM_TREASURE_RANK_AWARD, award_pos_rect());
}

void Orvane_UITeamTreasureRankNode::SetMember(const TeamMemberEntry& entry) {
  row_.ShowPlayer(entry.place, entry.member.userData, entry.member.userIdMd5, entry.own);
  lollipop_rect_img_lollipop_txt().text().SetText(std::to_string(entry.points));
  // An entry without a prize is asked for as place 0, which gives fr_None and hides the award.
  const Orvane_PropConfig award = Orvane_TeamTreasureMgr::GetTeamTreasureRankAward(entry.HasPrize() ? entry.place : 0);
  award_->GetObject().SetActive(award.type != fr_None);
  if (award.type != fr_None) award_->SetAward(award);
}

// --- The page --------------------------------------------------------------------------------------------------------

void Orvane_UITeamTreasureRankView::OnInit() {
  TeamEventPage::OnInit();
  rows_.Init(rank_rect_rank_sr().scroll(), {.gap_after_last = true, .mask_ends_higher = true});
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, team_rect_logo_rect());
  for (size_t i = 0; i < boxes_.size(); ++i) {
    // The taps come long after this loop, so they hold a copy of the number. The helper below may
    // hold references, as it is called within the same round.
    const int number = static_cast<int>(i);
    auto make = [&](const UIElement& row, bool valid) {
      auto* box = MakeWidget<Orvane_UITeamTreasureBox>(m_UI_TEAM_TREASURE_BOX, row);
      box->InitBox(number + 1, valid);
      return box;
    };
    boxes_[i] = {make(team_rect_lollipop_pro_valid_rect(), true), make(team_rect_lollipop_pro_invalid_rect(), false)};
    BubbleOnTap(boxes_[i].valid->valid_go(), [number] {
      const auto* treasure = Backend().GetTreasureInfo();
      // Until there are standings, the bubble shows what level 1 would bring.
      return Orvane_TeamTreasureMgr::GetTeamTreasureStageAwards(number, treasure ? treasure->Level : 1);
    });
    OnTap(boxes_[i].valid->valid_go_claim_btn(), [this, number] { Claim(number); });
  }
  engine::Object* bar = team_rect_lollipop_pro_invalid_rect_invalid_lollipop_pro();
  // The bar itself has to take taps, or the listener on it would not hear any.
  bar->Get<engine::Graphic>()->SetTakesTaps(true);
  Orvane_ZEventListener::Get(bar)->OnClick = [] { HintAt(nullptr, "TeamTreasureNotParticipate"); };
}

void Orvane_UITeamTreasureRankView::SetSize() {
  TeamEventPage::SetSize();
  const float below = GetBottomInset();
  // A negative offset pushes the lower edge down: an inset of 34 makes the list reach 34 further,
  // and the rows are told the same measure.
  rank_rect_rank_sr().rect().SetOffsetMin({0, -below});
  rows_.SetBelow(below);
  // The boxes stand at shares of the bar's width, so a new size means placing them again.
  ShowTeam();
  ShowRows();
}

void Orvane_UITeamTreasureRankView::OnClose() {
  TeamEventPage::OnClose();
  // Brings a running count to its end, so that it does not go on drawing on a closed page.
  motions_.Complete();
}

void Orvane_UITeamTreasureRankView::Wait(bool on) {
  sync_rect()->SetActive(on);
  team_rect()->SetActive(!on);
  rank_rect()->SetActive(!on);
}

engine::Task Orvane_UITeamTreasureRankView::Ask() {
  const auto* treasure = Backend().GetTreasureInfo();
  const bool known = treasure;
  // Taken as a number before the waits, since the refresh may bring a new score and the count
  // starts from the old one.
  const int before = known ? treasure->Score : 0;
  // Known standings stay visible during the questions below; the waiting sign is for a page that
  // has nothing to show.
  Wait(!known);
  rows_.JumpTo(false);
  if (known) co_await rows_.Enter();
  bool right = false;
  co_await Backend().ValidateTime(false, [&right](bool valid) { right = valid; });
  if (right) co_await Backend().RefreshUserTeamData(false);
  // A time that was not confirmed counts as Unknown, and the page closes with the hint about the
  // connection.
  const TeamJoinResult result = right ? Event().QueryRank(false) : TeamJoinResult::Unknown;
  if (result == TeamJoinResult::NoTeam) co_return CloseWith("TeamTreasureNoTeamDesc");
  // One that is over is closed to others, not to who has its id.
  if (result == TeamJoinResult::NotOpen && !Event().HasId()) co_return CloseWith("TeamTreasureNotOpenDesc");
  if (result == TeamJoinResult::Unknown) co_return CloseWith("NoInternetPop");
  if (!known || IsDue()) {
    Asked();
    // Asked before the refresh: if the event ends during the wait, the standings may date from
    // before the end and must not count as the last ones.
    const bool over = Event().IsEnded();
    // A box tapped during the refresh is thus claimed as with old standings.
    last_standings_ = false;
    co_await Backend().RefreshTeamTreasure(false);
    if (Backend().TeamId().empty()) co_return CloseWith("TeamTreasureNoTeamDesc");  // he has just been sent away
    last_standings_ = over && Backend().IsTreasureCurrent();
    // With standings that are not current, a box reached since would go unseen, and settling would
    // close the event over it.
    if (Backend().IsTreasureCurrent()) Event().Settle();
  }
  if (!Backend().GetTreasureInfo()) co_return CloseWith("NoInternetPop");
  Wait(false);
  ShowTeam();
  ShowRows();
  if (!known) co_await rows_.Enter();
  // The page was drawn with the new score just above; this sets it back to the old one and lets it
  // climb.
  if (known) CountUp(before, Backend().GetTreasureInfo()->Score);
}

void Orvane_UITeamTreasureRankView::ShowRows() {
  ShowMembers<Orvane_UITeamTreasureRankNode>(rows_, Event(), m_UI_TEAM_TREASURE_RANK_NODE);
}

void Orvane_UITeamTreasureRankView::ShowTeam() {
  const auto* treasure = Backend().GetTreasureInfo();
  if (!treasure) return;
  team_rect_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  team_rect_team_name_txt().text().SetText(Backend().TeamName());
  badge_->SetBadgeId(Backend().TeamLogo());
  team_rect_lollipop_pro_valid_rect()->SetActive(!Event().IsLockedOut());
  team_rect_lollipop_pro_invalid_rect()->SetActive(Event().IsLockedOut());
  // Must come before ShowScore and ShowBoxes, which both read these targets.
  targets_ = Orvane_TeamTreasureMgr::GetTeamTreasureStageTargets(treasure->Level);
  const float width = team_rect_lollipop_pro_valid_rect().rect().Width();
  for (size_t i = 0; i < boxes_.size(); ++i) {
    const bool there = i < targets_.size();
    for (auto* box : {boxes_[i].valid.Get(), boxes_[i].invalid.Get()}) {
      box->GetObject().SetActive(there);
      if (!there) continue;
      // A box stands where the bar will be at its target. With targets 100, 300 and 500 and a
      // width of 400, the second has share 0.6 and lies at 0.1 * 400 - 20 = 20 from the middle.
      // The 1 prevents a division by zero.
      const float share = static_cast<float>(targets_[i]) / static_cast<float>(std::max(targets_.back(), 1));
      box->GetRect()->SetAnchoredPosition({(share - 0.5f) * width - 20, 0});
      box->SetTarget(targets_[i]);
    }
  }
  ShowScore(treasure->Score);
  ShowBoxes(treasure->Score);
}

void Orvane_UITeamTreasureRankView::ShowScore(int score) {
  const int last = targets_.empty() ? 1 : std::max(targets_.back(), 1);
  team_rect_score_bg_lollipop_pro_txt().text().SetText(std::to_string(score) + "/" + std::to_string(last));
  // The bar is never quite empty: score 0 fills 0.045, 250 of 500 fills 0.5225, and the last
  // target fills it whole.
  const float fill = static_cast<float>(score) / static_cast<float>(last) * 0.955f + 0.045f;
  for (const UIElement& bar :
       {team_rect_lollipop_pro_valid_rect_lollipop_pro(), team_rect_lollipop_pro_invalid_rect_invalid_lollipop_pro()}) {
    bar.image().SetFillAmount(fill);
  }
}

void Orvane_UITeamTreasureRankView::ShowBoxes(int score) {
  const bool all = Event().AllBoxesOpen();
  team_rect_all_complete_txt()->SetActive(all);
  for (size_t i = 0; i < targets_.size(); ++i) {
    auto state = [&](bool open) {
      // Comes first, so that no box shows its own tick or button once all are open.
      if (all) return kAllTaken;
      if (Event().IsBoxOpen(static_cast<int>(i))) return kTaken;
      return open && score >= targets_[i] ? kClaim : kAhead;
    };
    // A closed event turns a reached box that he did not take back to kAhead, without a button.
    boxes_[i].valid->SetState(state(Event().IsOpen()));  // what he missed cannot be opened any more
    // Passing true leaves the event's state out: here kClaim just means that the team got that
    // far.
    boxes_[i].invalid->SetState(state(true));
  }
}

// Boxes that the bar passes on its way can be opened.
void Orvane_UITeamTreasureRankView::CountUp(int from, int to) {
  // Without new lollipops the page stays as ShowTeam drew it.
  if (from >= to) return;
  ShowScore(from);
  ShowBoxes(from);
  motions_.Keep(engine::FromTo(static_cast<float>(from), static_cast<float>(to), 1, [this](float value) {
    const int score = static_cast<int>(value);
    ShowScore(score);
    for (size_t i = 0; i < targets_.size(); ++i) {
      // Each box hops once: from 80 to 120 with a target of 100, ShowBoxes turns it to kClaim at
      // 100, and later steps skip it because it is no longer kAhead.
      if (score < targets_[i] || boxes_[i].valid->State() != kAhead) continue;
      ShowBoxes(score);
      if (boxes_[i].valid->State() == kClaim) motions_.Keep(boxes_[i].valid->Hop());
    }
  }));
}

void Orvane_UITeamTreasureRankView::Claim(int box) {
  using Result = Orvane_TeamTreasureMgr::Claim;
  if (Event().ClaimBox(box, !last_standings_) == Result::kNothingAdded) HintAt(nullptr, "TeamBattleNoContribution");
  // Ends a count that is still running, so that no later step draws a lower score over the boxes
  // drawn below.
  motions_.Complete();
  // Drawn from the manager's state whatever the claim returned, so a refused box also shows how it
  // really stands.
  if (const auto* treasure = Backend().GetTreasureInfo()) ShowBoxes(treasure->Score);
}
