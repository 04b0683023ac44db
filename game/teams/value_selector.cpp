#include "game/teams/value_selector.h"

#include <algorithm>

#include "game/backend/wrapper/team_data.h"
#include "game/core/localization.h"
#include "game/core/pop_param.h"
#include "game/teams/team_rules.h"

using HaldorDefine::TeamType;

void ValueSelector::Init(Orvane_PrefabName name, engine::Object* place) {
  widget_ = MakeWidget<Orvane_UIValueSelectorBase>(name, place);
  widget_->left_btn().button().OnClick = [this] { Step(-1); };
  widget_->right_btn().button().OnClick = [this] { Step(1); };
}

void ValueSelector::SetValue(int value) {
  value_ = value;
  Show();
}

const char* Orvane_UITeamStatusSelector::TextOf(int status) {
  return status >= static_cast<int>(TeamType::Private) ? "TeamStatusPrivate" : "TeamStatusPublic";
}

void Orvane_UITeamStatusSelector::Show() {
  LocalizationMgr::GetInstance().SetLocalizedText(&widget_->value_txt().text(), TextOf(value_),
                                                  LocalizationMgr::kTitle);
}

void Orvane_UITeamStatusSelector::Step(int) {
  SetValue(static_cast<int>(value_ == static_cast<int>(TeamType::Public) ? TeamType::Private : TeamType::Public));
}

void Orvane_UITeamLevelSelector::Show() {
  auto show_arrow = [this](const UIElement& arrow, bool leads_on) {
    arrow.image().SetSprite(widget_->GetObject().Data(leads_on ? "Arrow" : "NoArrow"));
  };
  widget_->value_txt().text().SetText(std::to_string(value_));
  show_arrow(widget_->left_btn(), value_ > 0);
  show_arrow(widget_->right_btn(), value_ < TeamRules::LevelCap());
}

void Orvane_UITeamLevelSelector::Step(int way) {
  const int wanted = value_ + way * TeamRules::kLevelStep, cap = TeamRules::LevelCap();
  SetValue(std::clamp(wanted, 0, cap));
  if (way > 0 && wanted > cap) HintAt(nullptr, "TeamMinLevelReachMax", {cap + TeamRules::kLevelStep});
}
