/*
 * Shows three neighbouring packs of the chain in four reused nodes, the fourth of which waits out
 * of sight. A tap goes to ClickPack in the base, which calls PackTaken once the manager's stage
 * has moved on; a paid pack gets there through OnPaySuccess. PackTaken lets the awards fly, then
 * either changes the states in place, near the end of the chain, or runs ScrollToNext. The order
 * of nodes_ is the order on the screen, so scrolling rotates the array.
 */
#include "game/shop/endless_treasure/endless_treasure_view.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

using engine::Ease;
using engine::Move;
using engine::ScaleTo;

namespace {

constexpr int kWindow = 3;

// The last packs stay where they are.
int FirstSeen(int current) {
  // With 22 packs the window starts at 19 at most: stage 5 shows 5 to 7, while stages 19 to 22 all
  // show 19 to 21. The clamp needs at least kWindow packs.
  return std::clamp(current, 0, Orvane_EndlessTreasurePackTable::GetEndlessTreasurePackCount() - kWindow);
}

}  // namespace

// --- One pack --------------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasureNode::Attached() {
  Orvane_UIEndlessTreasureNodeBinding::Attached();
  awards_.Init(m_UI_ENDLESS_TREASURE_AWARD_NODE, awards_rect());
}

void Orvane_UIEndlessTreasureNode::SetPack(int stage, const EndlessTreasurePack& pack) {
  constexpr float kGap = 20;
  Stage = stage;
  bg_img().image().SetSprite(GetObject().Data("Bg" + std::to_string(stage % 3 + 1)));
  ShowPackButton(pay_btn_price_txt(), pay_btn_free_txt(), pack.Product);
  // Centres the row: three awards get the factors -1, 0 and 1, two get -0.5 and 0.5.
  auto middle = static_cast<float>(pack.Items.size() - 1) / 2;
  awards_.Show(pack.Items.size(), [&](Orvane_UIEndlessTreasureAwardNode& award, size_t i) {
    award.SetProp(pack.Items[i]);
    award.GetRect()->SetAnchoredPosition({(static_cast<float>(i) - middle) * (award.GetRect()->Width() + kGap), 0});
  });
}

// Needs Stage from SetPack. Button and tick are hidden by scale, not by SetActive, because
// ScrollToNext animates the same scales.
void Orvane_UIEndlessTreasureNode::ShowState(int current) {
  pay_btn_lock_go()->SetActive(Stage > current);
  ShowPackLocked(pay_btn_price_txt(), pay_btn_free_txt(), Stage > current);
  pay_btn()->SetLocalScale(Stage < current ? 0 : 1);
  check_rect()->SetLocalScale(Stage < current ? 1 : 0);
}

// --- The chain -------------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasureView::OnInit() {
  Orvane_UIEndlessTreasureViewBinding::OnInit();
  OnTap(close_btn(), Close);
  for (Orvane_UIEndlessTreasureNode*& node : nodes_) {
    node = MakeWidget<Orvane_UIEndlessTreasureNode>(m_UI_ENDLESS_TREASURE_NODE, treasures_rect());
    // Reads node->Stage at the tap, as a node gets other packs while the chain moves.
    node->pay_btn().button().OnClick = [this, node] { ClickPack(node->Stage, node->pay_btn()); };
  }
}

glm::vec2 Orvane_UIEndlessTreasureView::Place(size_t slot) const {
  // Puts the node's top edge slot times its height below the anchor: with a pivot of 0.5, slot 0
  // lies at -0.5 heights and slot 1 at -1.5.
  float height = nodes_[0]->GetRect()->Height(), pivot = 1 - nodes_[0]->GetRect()->Pivot().y;
  return {0, -(static_cast<float>(slot) + pivot) * height};
}

void Orvane_UIEndlessTreasureView::ShowPacks() {
  int current = Treasure().Stage();
  for (size_t i = 0; i < nodes_.size(); ++i) {
    Orvane_UIEndlessTreasureNode& node = *nodes_[i];
    node.GetObject().SetActive(i < kSeen);
    // ScrollToNext leaves the taken node at scale 0, so a rebuild has to restore it.
    node.GetObject().SetLocalScale(1);
    node.GetRect()->SetAnchoredPosition(Place(i));
    if (i == kSeen) continue;
    int stage = FirstSeen(current) + static_cast<int>(i);
    node.SetPack(stage, PackOf(stage));
    node.ShowState(current);
  }
}

void Orvane_UIEndlessTreasureView::ShowTimeLeft() {
  Treasure().ShowEndlessTreasureTimeLeft(time_left_time_left_txt().text());
}

// They slide in one after another, a little too far.
engine::Task Orvane_UIEndlessTreasureView::PlayOpenAnim() {
  engine::Sequence all;
  for (size_t i = 0; i < kSeen; ++i) {
    engine::Rect* node = nodes_[i]->GetRect();
    float width = node->Width(), y = Place(i).y;
    double start = 0.03 * static_cast<double>(i);
    node->SetAnchoredPosition({0.45f * width, y});
    all.Insert(start, Move(node, {-0.1f * width, y}, 0.25).SetEase(Ease::kOutQuad));
    all.Insert(start + 0.25, Move(node, {0, y}, 0.15).SetEase(Ease::kInQuad));
  }
  co_await all;
}

// --- A pack is taken -------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasureView::PackTaken(int stage) {
  for (size_t i = 0; i < kSeen; ++i) {
    // Comes before any scrolling, which moves the taken node to the spare slot that this loop
    // leaves out.
    if (nodes_[i]->Stage == stage) FlyAwards(*nodes_[i]);
  }
  // Taking 18 moves the window from 18 to 19 and scrolls; taking 19 leaves it at 19, so the states
  // change in place.
  if (FirstSeen(stage + 1) == FirstSeen(stage)) {
    for (size_t i = 0; i < kSeen; ++i) nodes_[i]->ShowState(stage + 1);
  } else {
    RunTask(ScrollToNext());
  }
}

// Copies rise from the pack, one after another. What they show is the player's already.
void Orvane_UIEndlessTreasureView::FlyAwards(const Orvane_UIEndlessTreasureNode& node) {
  const engine::Rect& sky = show_award_rect().rect();
  const std::vector<Orvane_PropConfig>& items = PackOf(node.Stage).Items;
  for (size_t i = 0; i < items.size(); ++i) {
    auto* copy = MakeWidget<Orvane_UIEndlessTreasureAwardNode>(m_UI_ENDLESS_TREASURE_AWARD_NODE, show_award_rect());
    copy->SetProp(items[i]);
    engine::Object* object = &copy->GetObject();
    glm::vec2 from = engine::canvases::ToLocal(sky, CommonUtil::GetScreenPoint(*node.Awards()[i]->GetRect()));
    copy->GetRect()->SetAnchoredPosition(from + glm::vec2(0, 100));
    object->SetLocalScale(0);

    engine::Sequence rise;
    double start = 0.2 * static_cast<double>(i);
    constexpr float kPulse[] = {1, 0.6f, 0.85f, 0.75f};
    for (int k = 0; k < 4; ++k) {
      // Counted from start, the four pulses end at 0.52 with scale 0.75; the climb runs from 0.68
      // to 1.48 and the fade fills its last 0.2, so the copy is invisible when it is destroyed.
      rise.Insert(start + 0.13 * k, ScaleTo(object, kPulse[k], 0.13).SetEase(k % 2 ? Ease::kInSine : Ease::kOutSine));
    }
    rise.Insert(start + 0.68, Move(copy->GetRect(), from + glm::vec2(0, 200), 0.8).SetEase(Ease::kOutSine));
    rise.Insert(start + 1.28, engine::Fade(&object->GetOrAdd<engine::CanvasGroup>(), 0, 0.2).SetEase(Ease::kLinear));
    rise.SetTarget(copy).OnComplete([object] { object->Destroy(); });
  }
}

// The taken pack gets its tick and shrinks away; the others move up, and the next one appears below them.
engine::Task Orvane_UIEndlessTreasureView::ScrollToNext() {
  InputLock lock;
  Orvane_UIEndlessTreasureNode* taken = nodes_[0];
  // A, B, C, D becomes B, C, D, A: the old spare D takes the lowest visible slot and the taken
  // node A becomes the spare.
  std::rotate(nodes_.begin(), nodes_.begin() + 1, nodes_.end());
  Orvane_UIEndlessTreasureNode* next = nodes_[kSeen - 1];

  // The new stage is stored already: after pack 4 is taken, current is 5 and the pack to add is 7.
  int current = Treasure().Stage(), last = FirstSeen(current) + kWindow - 1;
  next->SetPack(last, PackOf(last));
  next->ShowState(current);
  next->GetObject().SetActive(true);
  next->GetObject().SetLocalScale(0);
  next->GetRect()->SetAnchoredPosition(Place(kSeen));

  engine::Sequence all;
  all.Insert(0, ScaleTo(taken->pay_btn(), 0, 0.12).SetEase(Ease::kInSine));
  all.Insert(0.12, ScaleTo(taken->check_rect(), 1, 0.24).SetEase(Ease::kOutBack));
  // Just the new first pack changes, as those below it stay locked.
  all.InsertCallback(0.36, [first = nodes_[0], current] { first->ShowState(current); });
  all.Insert(0.56, ScaleTo(&taken->GetObject(), 0, 0.25).SetEase(Ease::kInSine));
  all.Insert(0.66, ScaleTo(&next->GetObject(), 1, 0.25).SetEase(Ease::kOutSine));
  for (size_t i = 0; i < kSeen; ++i) {
    all.Insert(0.66, Move(nodes_[i]->GetRect(), Place(i), 0.3).SetEase(Ease::kInOutQuad));
  }
  co_await all;
}
