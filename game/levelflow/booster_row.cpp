/*
 * Keeps one node per entry of the pre-prop tables, and the taps on them. Refresh brings the ticks
 * in line with ResourceMgr, a tap writes the new choice back there, and Chosen reads the nodes
 * when a level is about to begin. Init appends to nodes_, so a second call would double the row.
 */
#include "game/levelflow/booster_row.h"

#include <algorithm>

#include "engine/ui/layout_group.h"
#include "game/core/localization.h"
#include "game/core/product_tables.h"
#include "game/core/reward_tables.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/state/economy.h"

void BoosterRow::Init(engine::Object* place) {
  for (size_t i = 0; i < RewardTables::PrePropKinds.size(); ++i) {
    auto* node = MakeWidget<Orvane_UIPrePropNode>(m_UI_PRE_PROP_NODE, place);
    node->Init(RewardTables::PrePropKinds[i], RewardTables::PrePropUnlockLevels[i]);
    OnTap(&node->GetObject(), [node] { OnClick(*node); });
    nodes_.push_back(node);
  }
  // A guide borrows one of them: the others stay where they are.
  auto* group = place->Get<engine::LayoutGroup>();
  // The group must lay the nodes out before it is switched off, as it is not to place them
  // afterwards.
  group->Place();
  group->SetEnabled(false);
}

void BoosterRow::Localize() {
  for (Orvane_UIPrePropNode* node : nodes_) node->Localize();
}

void BoosterRow::LocalizeHeading(const UIElement& heading) const {
  bool any = std::any_of(nodes_.begin(), nodes_.end(), [](auto* node) { return node->IsUnlocked(); });
  LocalizationMgr::GetInstance().SetLocalizedText(&heading.text(), any ? "SelectBoostersDesc" : "LockedBoostersDesc",
                                                  LocalizationMgr::kDescription);
}

void BoosterRow::Refresh() {
  for (Orvane_UIPrePropNode* node : nodes_) {
    node->Refresh();
    ResKind kind = node->GetKind();
    // A remembered choice is ticked only while the booster is unlocked and in stock. The stored
    // choice is left alone, so the tick comes back once there is stock again.
    bool owned = node->IsUnlocked() && ResourceMgr::GetCount(kind) > 0;
    node->SetSelected(owned && ResourceMgr::IsPrePropSelected(kind));
  }
}

std::vector<ResKind> BoosterRow::Chosen(ResKind extra) const {
  std::vector<ResKind> kinds;
  for (const Orvane_UIPrePropNode* node : nodes_) {
    // The extra kind goes along even when its node is not usable. One that is both usable and
    // extra is still listed once.
    if (node->IsUsable() || node->GetKind() == extra) kinds.push_back(node->GetKind());
  }
  return kinds;
}

engine::Rect* BoosterRow::Find(ResKind kind) const {
  auto found = std::find_if(nodes_.begin(), nodes_.end(), [=](auto* node) { return node->GetKind() == kind; });
  return found == nodes_.end() ? nullptr : (*found)->GetRect();
}

void BoosterRow::OnClick(Orvane_UIPrePropNode& node) {
  ResKind kind = node.GetKind();
  if (!node.IsUnlocked()) return;
  if (ResourceMgr::GetCount(kind) > 0) {
    // The node flips first, because the next line stores the state that it reads back from the
    // node.
    node.SetSelected(!node.IsSelected());
    ResourceMgr::SetPrePropSelected(kind, node.IsSelected());
  } else {
    UIMgr::GetInstance().OpenView(dz_BuyProp,
                                  {kind, CommonUtil::GetPropPackSize(kind), CommonUtil::GetPropPackPrice(kind)});
  }
}
