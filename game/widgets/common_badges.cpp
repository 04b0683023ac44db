/*
 * Draws three marks from what the caller sets: a crown by its level, a row of factors with one
 * chosen, and a padlock that wiggles for a moment. Crown and factors pick their sprites by
 * building or choosing a key into their object's data. The row makes its nodes in SetMultipliers
 * and lays them out in SelectMultiplier, so the first has to come before the second.
 */
#include "game/widgets/common_badges.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/core/res_mgr.h"

// --- Crown -----------------------------------------------------------------------------------------------------------

void Orvane_UICommonCrownLvWidget::SetCrownLevel(int level) {
  // Level 0 is kept as 1 but drawn unlit, so a later SetLit(true) shows the first crown. A level
  // of 5 becomes 3.
  level_ = std::clamp(level, 1, 3);
  SetLit(level > 0);
}

void Orvane_UICommonCrownLvWidget::SetLit(bool lit) {
  const char* names[] = {"CrownLv0", "CrownLv1", "CorwnLv2", "CorwnLv3"};
  crown_lv_img().image().SetSprite(GetObject().Data(names[lit ? level_ : 0]));
  // Unlit, the light turns grey but stays opaque.
  light_img().image().SetColor(lit ? glm::vec4(1) : glm::vec4(glm::vec3(200 / 255.0f), 1));
}

// --- Factors ---------------------------------------------------------------------------------------------------------

void Orvane_UICommonCupRaceMultiperNode::Setup(int multiplier, std::optional<bool> leftEnd) {
  left_end_ = leftEnd;
  for (UIElement text : {normal_multiper_txt(), select_multiper_txt()}) {
    text.text().SetText("x" + std::to_string(multiplier));
  }
}

void Orvane_UICommonCupRaceMultiperNode::SetSelected(bool selected) {
  // The key is put together from state and side: a chosen first node takes "SelectLeftSp", an
  // unchosen one in between "NormalSp".
  std::string side = !left_end_ ? "" : *left_end_ ? "Left" : "Right";
  engine::Image& back = bg_img().image();
  back.SetSprite(GetObject().Data((selected ? "Select" : "Normal") + side + "Sp"));
  back.SetNativeSize();
  // The node takes the size of its background, so this has to follow SetNativeSize.
  GetRect()->SetSize(bg_img().rect().Size());
  normal_multiper_txt()->SetActive(!selected);
  select_multiper_txt()->SetActive(selected);
}

void Orvane_UICommonCupRaceMultiperWidget::SetMultipliers(const std::vector<int>& multipliers) {
  for (size_t i = 0; i < multipliers.size(); ++i) {
    nodes_.push_back(MakeWidget<Orvane_UICommonCupRaceMultiperNode>(m_UI_COMMON_CUP_RACE_MULTIPER_NODE, &GetObject()));
    bool first = i == 0, last = i + 1 == multipliers.size();
    // A single factor is first and last at once and counts as the left end.
    nodes_.back()->Setup(multipliers[i], first || last ? std::optional(first) : std::nullopt);
  }
}

void Orvane_UICommonCupRaceMultiperWidget::SelectMultiplier(int index) {
  if (nodes_.empty()) return;
  using Node = Orvane_UICommonCupRaceMultiperNode;
  int last = static_cast<int>(nodes_.size()) - 1, chosen = std::clamp(index, 0, last);
  // The row is centred on 0, with x as the left edge of the next node. Three nodes with the middle
  // one chosen are 113 + 140 + 113 = 366 wide, so x starts at -183 and the middles lie at -126.5,
  // -1 and 126.5; the -1 is SelectOffset.
  float all = static_cast<float>(last) * Node::NormalWidth + Node::SelectWidth, x = -all / 2;
  GetRect()->SetWidth(all);
  for (int i = 0; i <= last; ++i) {
    bool selected = i == chosen;
    float width = selected ? Node::SelectWidth : Node::NormalWidth;
    nodes_[i]->SetSelected(selected);
    nodes_[i]->GetRect()->SetAnchoredPosition({x + width / 2 + (selected ? Node::SelectOffset : 0), 0});
    x += width;
  }
}

// --- Padlock ---------------------------------------------------------------------------------------------------------

void Orvane_UICommonShakeLockWidget::Shake() {
  constexpr float kAngle = 5, kCycles = 2;
  StopShake();
  // One unit of t is a full swing: 5 degrees at 0.25, -5 at 0.75. As t ends on a whole number, the
  // lock stops upright.
  auto turn = [this](float t) {
    lock_rect()->SetLocalAngles({0, 0, std::sin(t * 2 * std::numbers::pi_v<float>) * kAngle});
  };
  shake_ = engine::FromTo(0, kCycles, 0.2, turn).SetEase(engine::Ease::kLinear);
}
