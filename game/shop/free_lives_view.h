// dz_FreeLives: lives that team mates sent, one row each. Who takes one has it at once; the heart that flies only shows
// it.
#pragma once

#include "game/backend/wrapper/mail_data.h"
#include "game/core/popup_view.h"
#include "game/core/widget_list.h"
#include "ui/lives_binding.h"
#include "ui/widgets_rewards_binding.h"

class Orvane_UIFreeLifeNode final : public Orvane_UIFreeLifeNodeBinding {};

class Orvane_UIFreeLivesView final : public PopupView<Orvane_UIFreeLivesViewBinding, dz_FreeLives> {
 public:
  void OnInit() override;
  void OnShow() override { ShowGifts(); }

 private:
  void ShowGifts();
  void OnAddClick(const HaldorDefine::EmailData& gift, Orvane_UIFreeLifeNode& row);
  engine::Task FlyHeart(glm::vec2 from);

  WidgetList<Orvane_UIFreeLifeNode> rows_;
};
