/*
 * Draws the pieces of the season's track: a prize, a stage with its two prizes, the border, the
 * bar on top and the safe. They keep no progress of their own; it is passed in or asked of the
 * manager, and taps on a stage leave through on_prize and on_stage. Methods that return a tween,
 * and PopClaimButtons, which adds to a sequence, leave it to the caller when things move.
 */
#include "game/events/season_pass/season_track.h"

#include <algorithm>

#include "game/core/format.h"
#include "game/core/looks.h"
#include "game/core/res_mgr.h"
#include "game/core/view_flow.h"
#include "game/state/feature_records.h"
#include "game/widgets/box_bubble.h"
#include "game/widgets/prop_widgets.h"

using CommonUtil::ColorFromRgb;

void Orvane_UISeasonAward::SetAward(const SeasonAward& award, bool free) {
  // Indexed by BoxStyle, so the empty first place lets styles 1 to 6 be used as they are. A new
  // style needs a picture here, or the index runs past the end.
  static constexpr Orvane_SpriteName kBoxes[] = {q_None,
                                                 q_UI_ICON_COMMON_BOX_1,
                                                 q_UI_ICON_COMMON_BOX_2,
                                                 q_UI_ICON_COMMON_BOX_3,
                                                 q_UI_ICON_COMMON_BOX_4,
                                                 q_UI_ICON_COMMON_BOX_5,
                                                 q_UI_ICON_COMMON_BOX_6};
  engine::Text& count = count_txt().text();
  count.SetOutlineColor(ColorFromRgb(free ? 0x36108A : 0x522C17));
  // Only a Prop writes a text below, so one left from an earlier award has to go first.
  count.SetText("");
  Orvane_SpriteName icon = q_UI_ICON_COMMON_PRIVILEGE;
  if (award.Kind == SeasonAwardKind::Box) icon = kBoxes[award.BoxStyle];
  if (award.Kind == SeasonAwardKind::Prop) {
    // A Prop must have its one item; front() on an empty list is undefined.
    const Orvane_PropConfig& item = award.Items.front();
    // Pieces that are counted have their number in the corner; coins and the kinds HasItemKind
    // names have it centred.
    bool counted = item.type != fr_Coin && !ObjectUtil::HasItemKind(item.type);
    icon = CommonUtil::GetResourceIcon(item.type);
    count.SetText(RewardText(item));
    count.SetAlignment(counted ? engine::AlignX::kRight : engine::AlignX::kCenter, engine::AlignY::kBottom);
  }
  icon_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));
  icon_img().image().SetNativeSize();
}

// --- A stage ---------------------------------------------------------------------------------------------------------

void Orvane_UISeasonNode::Attached() {
  Orvane_UISeasonNodeBinding::Attached();
  free_ =
      MakeWidget<Orvane_UISeasonAward>(m_UI_SEASON_AWARD, season_node_free_award_go_season_node_free_award_pos_rect());
  paid_ =
      MakeWidget<Orvane_UISeasonAward>(m_UI_SEASON_AWARD, season_node_pay_award_go_season_node_pay_award_pos_rect());
  lock_ = MakeWidget<Orvane_UICommonShakeLockWidget>(m_UI_COMMON_SHAKE_LOCK_WIDGET,
                                                     season_node_pay_award_go_season_node_pay_lock_pos_rect());
  // The prize and its claim button do the same, so a tap beside the button counts too. The flag
  // passed on is `free`. The handlers are called only on a tap and must be set by then.
  for (const UIElement& taps : {season_node_free_award_go(), season_node_free_award_go_season_node_free_claim_btn()}) {
    taps.button().OnClick = [this] { on_prize(true); };
  }
  for (const UIElement& taps : {season_node_pay_award_go(), season_node_pay_award_go_season_node_pay_claim_btn()}) {
    taps.button().OnClick = [this] { on_prize(false); };
  }
  season_node_pro_bg_stage_normal_img().button().OnClick = [this] { on_stage(); };
}

void Orvane_UISeasonNode::SetStage(int stage) {
  const SeasonStage& row = Orvane_SeasonPassMgr::Stages()[static_cast<size_t>(stage)];
  UIElement number = season_node_pro_bg_stage_normal_img_stage_txt();
  number.text().SetText(std::to_string(stage));
  // Stage 0 shows a star in place of its number.
  number->SetActive(stage > 0);
  season_node_pro_bg_stage_normal_img_star_go()->SetActive(stage == 0);
  free_->SetAward(row.FreeAward, true);
  paid_->SetAward(row.PassAward, false);
}

// `reached` is the caller's word, not the manager's. With false the claim buttons stay hidden even
// where CanClaim agrees, so a stage can look locked until the track arrives there and
// PopClaimButtons brings them in.
void Orvane_UISeasonNode::SetState(int stage, bool reached) {
  auto& season = Orvane_SeasonPassMgr::GetInstance();
  SetLine(reached);
  SetReachedLook(reached);
  season_node_free_award_go_season_node_free_claim_btn()->SetActive(reached && season.CanClaim(stage, true));
  season_node_pay_award_go_season_node_pay_claim_btn()->SetActive(reached && season.CanClaim(stage, false));
  season_node_free_award_go_season_node_free_complete_go()->SetActive(ResourceMgr::IsSeasonRewardClaimed(stage, true));
  season_node_pay_award_go_season_node_pay_complete_go()->SetActive(ResourceMgr::IsSeasonRewardClaimed(stage, false));
  lock_->GetObject().SetActive(!season.HasPass());
}

void Orvane_UISeasonNode::SetReachedLook(bool reached) {
  season_node_pro_bg_stage_normal_img().image().SetSprite(GetObject().Data(reached ? "UnlockStageBg" : "LockStageBg"));
  season_node_pro_bg_stage_normal_img_stage_txt().text().SetOutlineColor(ColorFromRgb(reached ? 0x337F12 : 0x1B46A4));
}

// Lets the claim buttons grow in, `at` seconds into the sequence. It does not ask CanClaim, so it
// is meant for a stage whose prizes are still unclaimed; the paid one joins only with the pass.
void Orvane_UISeasonNode::PopClaimButtons(engine::Sequence& all, double at) {
  std::vector<UIElement> buttons = {season_node_free_award_go_season_node_free_claim_btn()};
  if (Orvane_SeasonPassMgr::GetInstance().HasPass()) {
    buttons.push_back(season_node_pay_award_go_season_node_pay_claim_btn());
  }
  for (const UIElement& button : buttons) {
    // Done when the sequence gets there, not now, so the buttons stay hidden until then. Each
    // callback holds its own copy of the element, as the list is gone by that time.
    all.InsertCallback(at, [button] { button->SetActive(true), button->SetLocalScale(0); });
    all.Insert(at, engine::ScaleTo(button, 1, 0.4).SetEase(engine::Ease::kOutBack));
  }
}

// --- Round and around it ---------------------------------------------------------------------------------------------

void Orvane_UISeasonBorderNode::SetFill(float share) {
  top_pro().image().SetFillAmount(share);
  bottom_pro().image().SetFillAmount(share);
}

engine::Tween Orvane_UISeasonBorderNode::Draw(bool on) {
  auto draw = [this](float share) { SetFill(share); };
  // The flags serve as numbers: on runs from 0 to 1, off from 1 to 0.
  return engine::FromTo(!on, on, 0.45, draw).SetTarget(this).SetEase(engine::Ease::kInOutSine);
}

// --- The bar on top --------------------------------------------------------------------------------------------------

void SeasonBar::Show(const SeasonProgress& now) {
  const auto& stages = Orvane_SeasonPassMgr::Stages();
  // Past the last row there is no target to look up, and the bar shows the bank instead.
  bool track = now.stage < static_cast<int>(stages.size());
  stage_rect()->SetActive(track);
  extra_go()->SetActive(!track);
  stage_rect_season_stage_txt().text().SetText(std::to_string(now.stage));
  int full = track ? stages[static_cast<size_t>(now.stage)].Target : Orvane_SeasonPassMgr::kBankUnit;
  // The bank shows only the unit being filled: 250 points read 50/100.
  ShowCount(track ? now.stars : now.bank % full, full);
}

void SeasonBar::ShowCount(float count, int full) {
  constexpr float kEnds = 0.01f, kMiddle = 0.94f;  // the badge and the star hide both ends
  // 4 of 8 fill 0.94 * 0.5 + 0.01 = 0.48 of the picture; none gives 0.01 and all 0.95.
  season_pro().image().SetFillAmount(kMiddle * count / static_cast<float>(full) + kEnds);
  // Fill passes fractions on the way; the text drops them, so 3.7 of 8 reads 3/8.
  season_pro_txt().text().SetText(FormatText("{0}/{1}", {static_cast<int>(count), full}));
}

engine::Tween SeasonBar::Fill(int from, int to, int full) {
  // The speed is the same for each `full`, 0.4 seconds for a whole bar: from 2 to 6 of 8 takes
  // 0.2. `from` must not be above `to`, or the time is negative.
  double seconds = 0.4 * (to - from) / full;
  auto show = [this, full](float count) { ShowCount(count, full); };
  return engine::FromTo(from, to, seconds, show).SetTarget(this).SetEase(engine::Ease::kLinear);
}

engine::Tween SeasonBar::Pulse() {
  return engine::Sequence()
      .Append(engine::ScaleX(stage_rect(), 0.8f, 0.07).SetEase(engine::Ease::kOutSine))
      .Append(engine::ScaleX(stage_rect(), 1, 0.13).SetEase(engine::Ease::kOutSine));
}

// --- The safe --------------------------------------------------------------------------------------------------------

void SeasonSafe::Attached() {
  SeasonSafeBinding::Attached();
  lock_ = MakeWidget<Orvane_UICommonShakeLockWidget>(m_UI_COMMON_SHAKE_LOCK_WIDGET, box_bg_go_box_lock_pos_rect());
  OnTap(box_bg_go(), [this] {
    // Looked up at the tap, so the last Show decides. Only a locked safe explains itself and
    // shakes its lock.
    if (open_) return;
    ShowBubbleAt(box_bg_go_bank_show_bubble_pos_rect().rect(), {.textKey = "SeasonBankLockBubble", .width = 500});
    lock_->Shake();
  });
}

void SeasonSafe::Show(bool open, int points) {
  open_ = open;
  box_bg_go_safe_box_lock_desc_txt()->SetActive(!open);
  box_bg_go_safe_box_unlock_desc_txt()->SetActive(open);
  box_bg_go_bank_pro_go()->SetActive(open);
  lock_->GetObject().SetActive(!open);
  engine::Rect& safe = box_bg_go_safe_box_rect().rect();
  safe.SetAnchoredPosition({safe.AnchoredPosition().x, open ? -12.6f : -23.9f});
  using Season = Orvane_SeasonPassMgr;
  // Dividing first drops the unit that is not full: 250 points show 200 coins, and 10,300 show
  // 10,000. EndSeason pays by the same rule; change both together, or the safe shows another sum
  // than the player gets.
  int coins = std::min(points / Season::kBankUnit * Season::kBankUnit, Season::kBankLimit);
  box_bg_go_bank_pro_go_bank_pro().image().SetFillAmount(static_cast<float>(coins) / Season::kBankLimit);
  box_bg_go_bank_pro_go_bank_pro_txt().text().SetText(FormatText("{0}/{1}", {coins, Season::kBankLimit}));
}
