/*
 * Draws six packs of the chain along a path and animates the step from one to the next. ShowPacks
 * chooses the stages to show from the manager's current one, and ShowPack fills and places each
 * node. When a pack is taken, PackTaken starts MoveOn, which gathers every movement in one
 * sequence, waits for it with input locked, and then builds the view again.
 */
#include "game/shop/endless_treasure/endless_treasure2_view.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

using engine::Ease;
using engine::Move;
using engine::ScaleTo;

// --- One pack --------------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasure2Node::Attached() {
  Orvane_UIEndlessTreasure2NodeBinding::Attached();
  awards_.Init(m_UI_ENDLESS_TREASURE2_NODE_AWARD, awards_rect());
}

// Its awards stand in centred rows: four as two by two, else up to three in a row.
void Orvane_UIEndlessTreasure2Node::SetPack(int stage, const EndlessTreasurePack& pack) {
  constexpr float kGap = 10;
  Stage = stage;
  // Five awards give three columns and two rows, four give two by two. A pack needs at least one
  // award, or the rows below would be divided by zero.
  size_t count = pack.Items.size(), columns = count == 4 ? 2 : std::min<size_t>(count, 3);
  float scale = count == 4 || count == 5 ? 0.6f : 0.7f;
  size_t rows = (count + columns - 1) / columns;
  awards_.Show(count, [&](Orvane_UIEndlessTreasure2NodeAward& award, size_t i) {
    award.SetProp(pack.Items[i]);
    award.GetObject().SetLocalScale(scale);
    glm::vec2 step = scale * award.GetRect()->Size() + kGap;
    // A short last row is centred by its own length: of five awards the first row stands at x -1,
    // 0 and 1, the second at -0.5 and 0.5, with the rows at y 0.5 and -0.5.
    size_t row = i / columns, in_row = std::min(columns, count - row * columns);
    float x = static_cast<float>(i % columns) - static_cast<float>(in_row - 1) / 2;
    float y = static_cast<float>(rows - 1) / 2 - static_cast<float>(row);
    award.GetRect()->SetAnchoredPosition({x * step.x, y * step.y});
  });
  ShowPackButton(pay_btn_pay_txt(), pay_btn_free_txt(), pack.Product);
}

// Stages after the current one are locked, earlier ones complete, and the current one can be
// taken. It also resets the scales and the alpha that the animations change, because a node may be
// shown again after one.
void Orvane_UIEndlessTreasure2Node::ShowState(int current) {
  GetObject().SetLocalScale(1);
  lock_go()->SetActive(Stage > current);
  lock_go()->SetLocalScale(0.6f);
  pay_btn_locked_img()->SetActive(Stage > current);
  ShowPackLocked(pay_btn_pay_txt(), pay_btn_free_txt(), Stage > current);
  unlock_bg_img().image().SetAlpha(Stage > current ? 0 : 1);
  complete_go()->SetActive(Stage < current);
  complete_go()->SetLocalScale(1);
  pay_btn()->SetActive(Stage >= current);
  pay_btn()->SetLocalScale(1);
}

void Orvane_UIEndlessTreasure2Node::PlayClaim(engine::Sequence& with) {
  // The mark starts to grow at once but stays inactive until 0.1, when the button has shrunk to
  // the same 0.4 and makes way for it.
  complete_go()->SetLocalScale(0.4f);
  with.Insert(0, ScaleTo(pay_btn(), 0.4f, 0.1).SetEase(Ease::kOutSine));
  with.InsertCallback(0.1, [this] {
    pay_btn()->SetActive(false);
    complete_go()->SetActive(true);
  });
  with.Insert(0, ScaleTo(complete_go(), 1, 0.4).SetEase(Ease::kOutBounce));
}

void Orvane_UIEndlessTreasure2Node::PlayUnlock(engine::Sequence& with, double at) {
  // The lock is only scaled to 0, not deactivated; ShowState sets its scale back.
  with.Insert(at, ScaleTo(lock_go(), 0, 0.15).SetEase(Ease::kInBack));
  with.InsertCallback(at, [this] {
    pay_btn_locked_img()->SetActive(false);
    ShowPackLocked(pay_btn_pay_txt(), pay_btn_free_txt(), false);
  });
}

// --- The path --------------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasure2View::OnInit() {
  Orvane_UIEndlessTreasure2ViewBinding::OnInit();
  OnTap(bg_close_go_main_rect_close_btn(), Close);
  nodes_.Init(m_UI_ENDLESS_TREASURE2_NODE, bg_close_go_main_rect_awards_rect());
  const UIElement places[] = {
      bg_close_go_main_rect_awards_rect_node1_pos_rect(), bg_close_go_main_rect_awards_rect_node2_pos_rect(),
      bg_close_go_main_rect_awards_rect_node3_pos_rect(), bg_close_go_main_rect_awards_rect_node4_pos_rect(),
      bg_close_go_main_rect_awards_rect_node5_pos_rect(), bg_close_go_main_rect_awards_rect_node6_pos_rect(),
      bg_close_go_main_rect_awards_rect_node7_pos_rect()};
  // Positions are read once from the layout's seven markers. The last is where the coming pack
  // waits, out of the six that are seen.
  std::ranges::transform(places, places_.begin(),
                         [](const UIElement& place) { return place.rect().AnchoredPosition(); });
}

void Orvane_UIEndlessTreasure2View::ShowPack(Orvane_UIEndlessTreasure2Node& node, int stage, size_t place) {
  node.SetPack(stage, PackOf(stage));
  node.ShowState(Treasure().Stage());
  node.GetRect()->SetAnchoredPosition(places_[place]);
  // Reads Stage at the moment of the tap, so it holds for whatever pack the node shows by then.
  node.pay_btn().button().OnClick = [this, &node] {
    if (node.Stage != Treasure().Stage()) CommonUtil::PlayClickSound();  // a locked one clicks here as well
    ClickPack(node.Stage, node.pay_btn());
  };
}

void Orvane_UIEndlessTreasure2View::ShowPacks() {
  bg_close_go_main_rect_arrows_rect()->SetActive(true);
  // Near the end the window stops moving. With 22 packs it starts at 16 at the latest, so at stage
  // 18 it shows 16 to 21, the first two as complete.
  int last = Orvane_EndlessTreasurePackTable::GetEndlessTreasurePackCount() - kSeen;
  int first = std::clamp(Treasure().Stage(), 0, last);
  nodes_.Show(kSeen,
              [&](Orvane_UIEndlessTreasure2Node& node, size_t i) { ShowPack(node, first + static_cast<int>(i), i); });
}

void Orvane_UIEndlessTreasure2View::ShowTimeLeft() {
  Treasure().ShowEndlessTreasureTimeLeft(bg_close_go_main_rect_time_left_time_left_txt().text());
}

// --- A pack is taken -------------------------------------------------------------------------------------------------

void Orvane_UIEndlessTreasure2View::PackTaken(int stage) { RunTask(MoveOn(stage)); }

engine::Task Orvane_UIEndlessTreasure2View::MoveOn(int stage) {
  InputLock lock;
  engine::Sequence all;
  // A copy of the list, so taking another node from nodes_ below does not change the ones being
  // moved.
  std::vector<Orvane_UIEndlessTreasure2Node*> nodes = nodes_.Shown();
  auto found = std::ranges::find(nodes, stage, &Orvane_UIEndlessTreasure2Node::Stage);
  if (found != nodes.end()) RaiseAwards(all, **found);

  int coming = stage + kSeen;
  // The path moves only if the taken pack was the first one seen and another is still to come.
  // Stage 15 of 22 brings in pack 21; from stage 16 on only the awards rise, and the nodes stay
  // where they are.
  if (found == nodes.begin() && coming < Orvane_EndlessTreasurePackTable::GetEndlessTreasurePackCount()) {
    bg_close_go_main_rect_arrows_rect()->SetActive(false);
    Orvane_UIEndlessTreasure2Node& taken = *nodes.front();
    taken.PlayClaim(all);
    all.Insert(0.3, ScaleTo(&taken.GetObject(), 0, 0.2).SetEase(Ease::kOutQuad));

    double at = 0.35;
    // Each pack sets off 0.2 after the one before it: the five start at 0.35, 0.55, 0.75, 0.95 and
    // 1.15.
    for (size_t i = 1; i < nodes.size(); ++i, at += 0.2) {
      all.Insert(at, Move(nodes[i]->GetRect(), places_[i - 1], 0.6).SetEase(Ease::kOutQuad));
    }
    all.Insert(0.35, engine::Fade(&nodes[1]->unlock_bg_img().image(), 1, 0.6).SetEase(Ease::kLinear));
    // Undoes the loop's last addition, so the unlocking and the coming pack start together with
    // the last mover, at 1.15.
    at -= 0.2;
    nodes[1]->PlayUnlock(all, at);

    Orvane_UIEndlessTreasure2Node& next = nodes_.Take();
    ShowPack(next, coming, kSeen);
    // Has to follow ShowPack, which sets the scale to 1.
    next.GetObject().SetLocalScale(0);
    all.Insert(at, Move(next.GetRect(), places_[kSeen - 1], 0.6).SetEase(Ease::kLinear));
    all.Insert(at, ScaleTo(&next.GetObject(), 1, 0.6).SetEase(Ease::kOutQuad));
  }
  // Waits for the whole sequence, so that Build does not touch nodes that are still moving.
  co_await all;
  Build();
}

// Copies pop up over the pack and rise. What they show is the player's already.
void Orvane_UIEndlessTreasure2View::RaiseAwards(engine::Sequence& with, const Orvane_UIEndlessTreasure2Node& node) {
  const engine::Rect& sky = show_awards_rect().rect();
  const std::vector<Orvane_PropConfig>& items = PackOf(node.Stage).Items;
  for (size_t i = 0; i < items.size(); ++i) {
    auto* copy = MakeWidget<Orvane_UIEndlessTreasure2NodeAward>(m_UI_ENDLESS_TREASURE2_NODE_AWARD, show_awards_rect());
    copy->SetProp(items[i]);
    engine::Object* object = &copy->GetObject();
    // SetPack shows one widget for each item in the same order, so the index fits both lists.
    const engine::Rect& source = *node.Awards()[i]->GetRect();
    // The pack and the copies have different parents, so the position goes through screen
    // coordinates into those of the new parent, and 100 higher.
    glm::vec2 from = engine::canvases::ToLocal(sky, CommonUtil::GetScreenPoint(source)) + glm::vec2(0, 100);
    copy->GetRect()->SetAnchoredPosition(from);
    object->SetLocalScale(0);

    // Each copy starts 0.05 after the last, pops up for 0.3, rises for 0.7, fades from 0.8 and is
    // destroyed at 1.1. The third therefore starts at 0.1 and is gone at 1.2.
    double at = 0.05 * static_cast<double>(i);
    with.Insert(at, ScaleTo(object, source.GetObject().LocalScale(), 0.3).SetEase(Ease::kOutBounce));
    with.Insert(at + 0.3, Move(copy->GetRect(), from + glm::vec2(0, 200), 0.7).SetEase(Ease::kLinear));
    with.Insert(at + 0.8, engine::Fade(&object->GetOrAdd<engine::CanvasGroup>(), 0, 0.3));
    with.InsertCallback(at + 1.1, [object] { object->Destroy(); });
  }
}
