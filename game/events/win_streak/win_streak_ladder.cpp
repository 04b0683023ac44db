/*
 * Lays out the ladder, puts the player's portrait on a step and moves it up or down. Build must
 * run first: it sets the top step and the sizes that HeightOf and Place read, so even a move is
 * measured on the ladder that Build laid out. Travel then drives each frame through Place, and
 * calls ShowPassed whenever another step has been passed. MoveClimber ends with a new Build, which
 * settles what the motion left open.
 */
#include "game/events/win_streak/win_streak_ladder.h"

#include <algorithm>
#include <cmath>

#include "game/core/looks.h"
#include "game/state/feature_records.h"
#include "game/state/timed_privilege.h"
#include "game/widgets/box_bubble.h"

using engine::Ease;

namespace {

constexpr int kSteps = 8;
constexpr float kCycle = 1280;  // of so many steps
constexpr float kAboveLastStep = 100, kAboveTop = 150;
constexpr float kLean = 10;  // degrees

Orvane_WinStreakMgr& Streak() { return Orvane_WinStreakMgr::GetInstance(); }

void ShowBox(const UIElement& picture, Orvane_SpriteName icon) {
  picture.image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));
  picture.image().SetNativeSize();
}

}  // namespace

// --- A box -----------------------------------------------------------------------------------------------------------

void Orvane_UIWinStreakBox::SetBox(const WinStreakLadderRow& box) {
  rewards_ = box.Rewards;
  ShowBox(box_img(), box.Icon);
  ShowBox(box_complete_go_claimed_img(), box.Icon);
}

void Orvane_UIWinStreakBox::SetClaimed(bool claimed) {
  box_img()->SetActive(!claimed);
  box_complete_go()->SetActive(claimed);
}

void Orvane_UIWinStreakBox::Attached() {
  Orvane_UIWinStreakBoxBinding::Attached();
  // The rewards are read at the tap, so the bubble follows a later SetBox.
  BubbleOnTap(box_img(), [this] { return rewards_; });
}

// --- A step ----------------------------------------------------------------------------------------------------------

void Orvane_UIWinStreakNode::SetStage(int stage) {
  bg_img_stage_txt().text().SetText(std::to_string(stage));
  const WinStreakLadderRow* box = Streak().FindWinStreakStage(stage);
  box_go()->SetActive(box);
  if (!box) return;
  // The box is made once and kept. If the node later gets a stage without a box, box_ stays set
  // and only its parent is hidden.
  if (!box_) box_ = MakeWidget<Orvane_UIWinStreakBox>(m_UI_WIN_STREAK_BOX, box_go_box_pos_rect());
  box_->SetBox(*box);
}

void Orvane_UIWinStreakNode::SetReached(bool reached) {
  bg_img().image().SetSprite(GetObject().Data(reached ? "CompleteSp" : "NormalSp"));
  bg_img_stage_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(reached ? 0x148F10 : 0xC35B1C));
}

// --- The ladder ------------------------------------------------------------------------------------------------------

void Orvane_UIWinStreakLadder::Attached() {
  Orvane_UIWinStreakLadderBinding::Attached();
  UIElement steps[] = {lander_rect_pos0_rect(), lander_rect_pos1_rect(), lander_rect_pos2_rect(),
                       lander_rect_pos3_rect(), lander_rect_pos4_rect(), lander_rect_pos5_rect(),
                       lander_rect_pos6_rect(), lander_rect_pos7_rect(), lander_rect_pos8_rect()};
  // Heights of the ground and of one cycle of eight steps, taken from the layout; HeightOf repeats
  // the cycle for longer ladders.
  std::ranges::transform(steps, steps_.begin(), [](const UIElement& step) { return step.rect().AnchoredPosition().y; });
  nodes_.Init(m_UI_WIN_STREAK_NODE, lander_rect_nodes_rect());
  top_box_ = MakeWidget<Orvane_UIWinStreakBox>(m_UI_WIN_STREAK_BOX, top_rect_top_box_pos_rect());
  portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, portrait_rect());
  portrait_->SetRaycast(false);
}

void Orvane_UIWinStreakLadder::Build(int step) {
  const auto& ladder = Streak().GetWinStreakLadder();
  top_ = ladder.back().Stage;
  float foot = lander_rect().rect().AnchoredPosition().y;
  // The top step has no node, as top_box_ stands for it: a ladder of 70 steps gets 69 nodes, and
  // node i is stage i + 1.
  nodes_.Show(static_cast<size_t>(top_ - 1), [&](Orvane_UIWinStreakNode& node, size_t i) {
    int stage = static_cast<int>(i) + 1;
    node.SetStage(stage);
    node.SetClaimed(ResourceMgr::IsWinStreakClaimed(stage));
    // Nodes hang inside the ladder's rect, so its foot, which HeightOf includes, is taken off
    // again.
    node.GetRect()->SetAnchoredPosition({0, HeightOf(stage) - foot});
  });
  top_box_->SetBox(ladder.back());
  top_box_->SetClaimed(ResourceMgr::IsWinStreakClaimed(top_));

  // Measured from the step below the top, because HeightOf(top_) reads the position of top_rect,
  // which is only set from this value.
  float end = HeightOf(top_ - 1) + kAboveLastStep;
  lander_rect().rect().SetHeight(end - foot);
  top_rect().rect().SetAnchoredPosition({0, end});
  GetRect()->SetHeight(end + top_rect().rect().Height() + kAboveTop);
  view_->Content()->SetHeight(GetRect()->Height());

  portrait_->SetPortrait(PrefsStore::GetInt(cv_Z4K9PortraitId));
  portrait_->SetGoldFrame(Orvane_GoldPortraitPrivilege::GetInstance().IsActive());
  ShowPassed(step);
  // Comes last: the top's position and the content's height must be final before the portrait and
  // the list are placed.
  Place(HeightOf(step));
}

// Steps at or above the top share the top box's portrait place, and steps at or below zero are the
// ground.
float Orvane_UIWinStreakLadder::HeightOf(int step) {
  if (step >= top_) {
    return top_rect().rect().AnchoredPosition().y + top_rect_top_box_portrait_pos_rect().rect().AnchoredPosition().y;
  }
  float foot = lander_rect().rect().AnchoredPosition().y;
  if (step <= 0) return foot + steps_[0];
  // Step 8 gives index 8 in cycle 0, step 9 gives index 1 one cycle higher, and step 69 gives
  // index 5 plus 8 * 1280. Index 0, the ground, is never repeated.
  return foot + steps_[static_cast<size_t>((step - 1) % kSteps + 1)] + kCycle * static_cast<float>((step - 1) / kSteps);
}

void Orvane_UIWinStreakLadder::Place(float height) {
  portrait_rect().rect().SetAnchoredPosition({0, height});
  light_rect().rect().SetAnchoredPosition({0, height});
  float all = GetRect()->Height(), seen = view_->Viewport()->Height();
  // Heights count from the bottom and the scroll position from the top. With a content of 3000 and
  // a window of 1000, height 1500 scrolls to 1000, while height 100 would give 2400 and is held at
  // 2000. The inner max keeps the upper bound from going below zero when the content is shorter
  // than the window.
  view_->SetPosition({0, std::clamp(all - height - seen / 2, 0.0f, std::max(0.0f, all - seen))});
}

void Orvane_UIWinStreakLadder::ShowPassed(int step) {
  passed_ = step;
  for (int stage = 1; stage < top_; ++stage) {
    Orvane_UIWinStreakNode& node = *nodes_.Shown()[static_cast<size_t>(stage - 1)];
    node.SetReached(stage <= step);
    // Boxes above the step keep the look they have, so a box that is already paid changes only
    // when he passes it.
    if (stage <= step) node.SetClaimed(ResourceMgr::IsWinStreakClaimed(stage));
  }
  if (step >= top_) top_box_->SetClaimed(ResourceMgr::IsWinStreakClaimed(top_));
}

// --- Motion ----------------------------------------------------------------------------------------------------------

engine::Task Orvane_UIWinStreakLadder::ShowWay() {
  float bottom = std::max(0.0f, GetRect()->Height() - view_->Viewport()->Height());
  view_->SetPosition({0, 0});
  co_await engine::MoveY(view_->Content(), bottom, 1.5).SetDelay(0.5).SetEase(Ease::kInOutQuad);
}

engine::Task Orvane_UIWinStreakLadder::MoveClimber(int from, int to) {
  if (from < to) {
    co_await ClimbUp(from, to);
  } else if (from > to) {
    co_await Fall(from, to);
  } else {
    // The pause leaves the old look on screen for a moment before Build shows the boxes paid
    // since.
    co_await engine::Seconds{0.5};  // up and down again, and nobody looked
  }
  Build(to);  // with the boxes above him, which he fell from
}

// He leans to one side while he moves.
engine::Sequence Orvane_UIWinStreakLadder::ClimbUp(int from, int to) {
  // 500 units a second, but between one and two seconds: 750 units take 1.5.
  double seconds = std::clamp((HeightOf(to) - HeightOf(from)) / 500, 1.0f, 2.0f);
  engine::Sequence all;
  all.Insert(0, engine::RotateTo(portrait_rect(), {0, 0, kLean}, 0.1).SetEase(Ease::kOutSine));
  all.Insert(0, Travel(from, to, seconds).SetEase(Ease::kInOutQuad));
  // Starts a tenth of a second early, so he stands straight just as he arrives.
  all.Insert(seconds - 0.1, engine::RotateTo(portrait_rect(), {0, 0, 0}, 0.1).SetEase(Ease::kInSine));
  return all;
}

engine::Sequence Orvane_UIWinStreakLadder::Fall(int from, int to) {
  constexpr float kGravity = 980, kBounce = 30;
  // Time of a free fall, sqrt(2h / g), at most two seconds: 490 units take one second.
  double seconds = std::min(std::sqrt((HeightOf(from) - HeightOf(to)) * 2 / kGravity), 2.0f);
  engine::Rect* climber = &portrait_rect().rect();
  engine::Sequence all;
  all.Insert(0, engine::RotateTo(portrait_rect(), {0, 0, kLean}, 0.1));
  all.Insert(0, Travel(from, to, seconds).SetEase(Ease::kInCubic));
  all.Insert(seconds, engine::RotateTo(portrait_rect(), {0, 0, 0}, 0.05));
  // The bounce follows the landing: up by kBounce and back down, 0.1 seconds in all.
  all.Insert(seconds + 0.05, engine::MoveY(climber, HeightOf(to) + kBounce, 0.05).SetEase(Ease::kOutCubic));
  all.Insert(seconds + 0.1, engine::MoveY(climber, HeightOf(to), 0.05).SetEase(Ease::kInCubic));
  return all;
}

engine::Tween Orvane_UIWinStreakLadder::Travel(int from, int to, double seconds) {
  auto move = [this, from, to](float height) {
    Place(height);
    // Counts again from the start in each frame, so a frame that skips several steps still passes
    // them all. A step counts only when he is strictly beyond its height; the last one is
    // therefore left to the Build in MoveClimber.
    int passed = from, way = from < to ? 1 : -1;
    while (passed != to && static_cast<float>(way) * (height - HeightOf(passed + way)) > 0) passed += way;
    if (passed != passed_) ShowPassed(passed);
  };
  return engine::FromTo(HeightOf(from), HeightOf(to), seconds, move).SetTarget(this);
}
