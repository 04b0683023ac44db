// dz_SelectBadge: all badges that a team can have.
#pragma once

#include <functional>
#include <string>

#include "game/core/popup_view.h"
#include "game/core/widget_list.h"
#include "game/widgets/team_badge.h"
#include "ui/team_popups_binding.h"

struct Orvane_SelectBadgeParam {
  std::string BadgeId;  // the present one
  // May be empty; Choose checks it before the call.
  std::function<void(const std::string& id)> OnSelect;
};

class Orvane_UIBadgeSelectNode final : public Orvane_UIBadgeSelectNodeBinding {
 public:
  void SetBadgeId(const std::string& id) { badge_->SetBadgeId(id); }
  void SetSelected(bool selected) { select_go()->SetActive(selected); }

 protected:
  void Attached() override;

 private:
  // Made in Attached. SetBadgeId uses it unchecked, so a cell has to be attached before it gets an
  // id.
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
};

class Orvane_UISelectBadgetView final : public PopupView<Orvane_UISelectBadgetViewBinding, dz_SelectBadge> {
 public:
  // OnShow takes the mark and the scroll position from its BadgeId, and Choose calls its OnSelect.
  Orvane_SelectBadgeParam Param;

  void OnInit() override;
  void OnShow() override;

 private:
  void Choose(Orvane_UIBadgeSelectNode& chosen, const std::string& id);
  WidgetList<Orvane_UIBadgeSelectNode> cells_;
};

class Orvane_UISelectBadgetViewCtrl final : public UIViewCtrl<Orvane_UISelectBadgetView> {
 public:
  void OnOpen(const Args& args) override {
    const auto* param = args.Record<Orvane_SelectBadgeParam>(0);
    // Opened without a record, the view gets an empty parameter, so that the badge and callback of
    // an earlier opening don't stay in force.
    View->Param = param ? *param : Orvane_SelectBadgeParam();
  }
};
