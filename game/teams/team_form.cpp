/*
 * Collects what a new team needs and asks the backend to found it. A badge comes from PickBadge at
 * random or from the player's choice in BrowseBadges; both end in ShowBadge, and the widget itself
 * holds the chosen id until Create reads it. Create checks the texts and the coins but takes no
 * fee: that is left to Pay, a separate call.
 */
#include "game/teams/team_form.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/typed_text.h"
#include "game/core/view_flow.h"
#include "game/mainscreen/main_view.h"
#include "game/state/economy.h"
#include "game/teams/select_badge_view.h"
#include "game/teams/team_rules.h"
#include "game/widgets/side_by_side.h"

void TeamForm::Attached() {
  TeamFormBinding::Attached();
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, bg_team_badge_rect_team_badge_pos_rect());
  status_.Init(m_UI_COMMON_HORIZON_SELECTOR, bg_team_create_status_pos_rect(), true);
  level_.Init(m_UI_COMMON_HORIZON_SELECTOR, bg_team_create_min_lv_pos_rect(), false);
  TypedText::Filter(bg_team_create_name_input());
  TypedText::Filter(bg_team_create_desc_input(), true);
  OnTap(bg_team_badge_rect_team_badget_browse_btn(), [this] { BrowseBadges(); });
  OnTap(team_create_btn(), [this] { RunTask(Create()); });
}

// Leaves the greeting and the badge as they are.
void TeamForm::Clear() {
  status_.SetValue(static_cast<int>(HaldorDefine::TeamType::Public));
  level_.SetValue(0);
  bg_team_create_name_input().input().SetText("");
}

void TeamForm::PickBadge() {
  // If there is no badge to pick from, the one shown stays.
  if (const BadgeInfo* badge = Orvane_ResMgr::GetInstance().GetRandomBadge()) ShowBadge(badge->Name);
}

void TeamForm::ShowBadge(const std::string& id) {
  badge_->SetBadgeId(id);
  // A tween still running from the last badge is stopped first, or two would scale the same
  // object. The new badge then grows from half size to full, a little beyond it on the way.
  drop_.Kill();
  badge_->GetObject().SetLocalScale(0.5f);
  drop_ = engine::ScaleTo(&badge_->GetObject(), 1, 0.26).SetEase(engine::Ease::kOutBack);
}

void TeamForm::BrowseBadges() {
  // The callback holds this form, so the form has to be there for as long as a badge can be
  // picked.
  const Orvane_SelectBadgeParam pick{badge_->BadgeId(), [this](const std::string& id) { ShowBadge(id); }};
  UIMgr::GetInstance().OpenView(dz_SelectBadge, {Value::Of(pick)});
}

// --- Founding --------------------------------------------------------------------------------------------------------

engine::Task TeamForm::Create() {
  engine::InputField &name = bg_team_create_name_input().input(), &greeting = bg_team_create_desc_input().input();
  const UIElement button = team_create_btn();
  // The checks run in this order and the first that fails ends the attempt, so one tap gives one
  // answer. The coins come last: nobody is sent to the shop over a name that would be refused
  // anyway.
  if (name.GetText().size() < TeamRules::kShortestName) {
    HintAt(button, "TeamNameTooShort");
  } else if (TypedText::HasListedWord(name.GetText(), button, "TeamNameHasBadWord")) {
    // Only the field with the listed word is emptied; the greeting keeps its text.
    name.SetText("");
  } else if (TypedText::HasListedWord(greeting.GetText(), button, "TeamDescHasBadWord")) {
    greeting.SetText("");
  } else if (ResourceMgr::GetCount(fr_Coin) < TeamRules::kFee) {
    // Exactly kFee coins are enough; with one less he is taken to the shop.
    UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main)->GoToPage(Orvane_UIMainView::kShop, false);
  } else {
    co_await Orvane_BackendMgr::Instance().CreateTeam(badge_->BadgeId(), name.GetText(), greeting.GetText(),
                                                      status_.GetValue(), level_.GetValue(), "");
  }
}

// Only once the backend has made it.
void TeamForm::Pay() { ResourceMgr::AddResource(fr_Coin, -TeamRules::kFee, "createTeam", fq_CreateTeam); }

// --- How it looks ----------------------------------------------------------------------------------------------------

void TeamForm::Localize() {
  status_.Show();
  team_create_btn_team_create_price_txt().text().SetText(std::to_string(TeamRules::kFee));
  // Placed after the price is written, so that the row is laid out for the final text.
  PlaceSideBySide({team_create_btn_team_create_txt(), team_create_btn_team_create_coin_rect(),
                   team_create_btn_team_create_price_txt()},
                  15, 200);
}
