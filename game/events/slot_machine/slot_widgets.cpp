/*
 * Fills the small widgets of the slot machine's screen. The two kinds of node for multiples share
 * ShowMultiple, while the widgets that own them set their places: the bubble by a table, the bet
 * selector by counting round from the last bet. The award widgets put an icon and a text on
 * themselves.
 */
#include "game/events/slot_machine/slot_widgets.h"

#include "game/core/looks.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/widgets/prop_widgets.h"

namespace {

struct Look {
  UIElement part, text;
};

void ShowMultiple(int multiple, bool selected, const Look& chosen, const Look& plain) {
  for (const Look& look : {chosen, plain}) look.text.text().SetText("x" + std::to_string(multiple));
  chosen.part->SetActive(selected);
  plain.part->SetActive(!selected);
}

}  // namespace

void Orvane_UISlotActivitySlotBubbleNode::Show(int multiple, bool selected) {
  ShowMultiple(multiple, selected, {select_go(), select_go_select_txt()}, {normal_go(), normal_go_normal_txt()});
}

void Orvane_UISlotActivityMultipleSelectNode::Show(int multiple, bool selected) {
  ShowMultiple(multiple, selected, {select_txt(), select_txt()}, {normal_txt(), normal_txt()});
}

// The one that counts now is larger; the others make room for it.
void Orvane_UISlotActivitySlotBubble::Refresh() {
  // Picked by the current multiple, then by node, so now must be 0 to 2 and there can be no more
  // than three multiples. With the first one larger, the gap beside it is 2 + 112 = 114, against
  // 103 for the other.
  constexpr float kPlaces[3][3] = {{-112, 2, 105}, {-108, 0, 108}, {-105, -2, 112}};
  const auto& multiples = Orvane_SlotMachineMgr::SlotWinStreakMultiples;
  int now = Orvane_SlotMachineMgr::GetInstance().GetSlotWinStreak(PrefsStore::GetInt(cv_Z4K9SlotActWinSteak));
  if (nodes_.Shown().empty()) {
    nodes_.Init(m_UI_SLOT_ACTIVITY_SLOT_BUBBLE_NODE, coin_slot_bubble_content_rect_nodes_rect());
  }
  nodes_.Show(multiples.size(), [&](Orvane_UISlotActivitySlotBubbleNode& node, size_t i) {
    node.Show(multiples[i], static_cast<int>(i) == now);
    node.GetRect()->SetAnchoredPosition({kPlaces[now][i], 0});
  });
}

void Orvane_UISlotActivityMultipleSelect::Attached() {
  Orvane_UISlotActivityMultipleSelectBinding::Attached();
  nodes_.Init(m_UI_SLOT_ACTIVITY_MULTIPLE_SELECT_NODE, multiple_select_node_pos_rect());
}

// The last bet stands in the middle, the one before it to the left, all others to the right in their order.
void Orvane_UISlotActivityMultipleSelect::Slide(int from, int to) {
  const auto& multiples = Orvane_SlotMachineMgr::SlotMultiples;
  int count = static_cast<int>(multiples.size());
  // The old slide would go on moving the nodes that are placed anew below.
  slide_.Kill();
  engine::Sequence slide;
  nodes_.Show(multiples.size(), [&](Orvane_UISlotActivityMultipleSelectNode& node, size_t i) {
    // With four bets and from = 3, bet 3 gets (0 + 1 + 4) % 4 - 1 = 0, bet 2 gets -1, bet 0 gets 1
    // and bet 1 gets 2. The slide then moves them one width left, which puts bet 0 in the middle;
    // to only picks the highlight, so it should be the one after from.
    int bet = static_cast<int>(i), place = (bet - from + 1 + count) % count - 1;
    float width = node.GetRect()->Width(), x = width * static_cast<float>(place);
    node.Show(multiples[i], bet == to);
    node.GetRect()->SetAnchoredPosition({x, 0});
    slide.Insert(0, engine::MoveX(node.GetRect(), x - width, 0.5).SetEase(engine::Ease::kOutSine));
  });
  slide_ = slide;
}

void Orvane_UISlotActivityFloatAward::SetAward(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(icon_img(), award.type);
  count_txt().text().SetText(award.GetAmountText());
}

void Orvane_UISlotActivityAward::SetAward(const Orvane_PropConfig& award) {
  ShowReward(icon_img(), count_txt(), award, true);
}

void Orvane_UISlotActivityAward::SetBox() {
  icon_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(q_UI_ICON_COMMON_SLOT_ACT_BOX));
  // A reused widget may still hold the count of an award.
  count_txt().text().SetText("");
}
