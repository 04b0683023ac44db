/*
 * Keeps a whole number that two arrow buttons move between a least and a most value. Each press
 * goes through the virtual Step, which asks GetChoices for the bounds anew, so a cap that has
 * changed counts from the next press, and SetValue then stores and redraws. Init must come before
 * SetValue, as both Show overrides draw into the widget that it makes.
 */
#include "game/teams/value_selector.h"

#include <algorithm>

#include "game/backend/wrapper/team_data.h"
#include "game/core/localization.h"
#include "game/core/pop_param.h"
#include "game/teams/team_rules.h"

using HaldorDefine::TeamType;

void ValueSelector::Init(Orvane_PrefabName name, engine::Object* place, bool wraps) {
  wraps_ = wraps;
  widget_ = MakeWidget<Orvane_UIValueSelectorBase>(name, place);
  widget_->left_btn().button().OnClick = [this] { Step(-1); };
  widget_->right_btn().button().OnClick = [this] { Step(1); };
}

// Takes the value unclamped, so a level above the cap can be shown until the next Step pulls it
// within the bounds.
void ValueSelector::SetValue(int value) {
  value_ = value;
  Show();
}

bool ValueSelector::Step(int way) {
  const auto [least, most, step] = GetChoices();
  const int wanted = value_ + way * step, nearest = std::clamp(wanted, least, most);
  const bool there = wanted == nearest;
  // With choices 0 to 30 in steps of 10, a step right from 30 wants 40: it lands on 0 when wraps_
  // is set and stays at 30 otherwise.
  SetValue(there || !wraps_ ? nearest : wanted < least ? most : least);
  return there || wraps_;
}

const char* Orvane_UITeamStatusSelector::TextOf(int status) {
  return status >= static_cast<int>(TeamType::Private) ? "TeamStatusPrivate" : "TeamStatusPublic";
}

void Orvane_UITeamStatusSelector::Show() {
  LocalizationMgr::GetInstance().SetLocalizedText(&widget_->value_txt().text(), TextOf(value_),
                                                  LocalizationMgr::kTitle);
}

ValueSelector::Choices Orvane_UITeamStatusSelector::GetChoices() const {
  return {static_cast<int>(TeamType::Public), static_cast<int>(TeamType::Private), 1};
}

void Orvane_UITeamLevelSelector::Show() {
  auto show_arrow = [this](const UIElement& arrow, bool leads_on) {
    arrow.image().SetSprite(widget_->GetObject().Data(leads_on ? "Arrow" : "NoArrow"));
  };
  widget_->value_txt().text().SetText(std::to_string(value_));
  show_arrow(widget_->left_btn(), wraps_ || value_ > 0);
  show_arrow(widget_->right_btn(), wraps_ || value_ < TeamRules::LevelCap());
}

ValueSelector::Choices Orvane_UITeamLevelSelector::GetChoices() const {
  return {0, TeamRules::LevelCap(), TeamRules::kLevelStep};
}

bool Orvane_UITeamLevelSelector::Step(int way) {
  const bool there = ValueSelector::Step(way);
  // Step returns false only without wrapping, so the hint comes when the right arrow runs into the
  // cap; the level it names is one step above the cap.
  if (!there && way > 0) HintAt(nullptr, "TeamMinLevelReachMax", {TeamRules::LevelCap() + TeamRules::kLevelStep});
  return there;
}
