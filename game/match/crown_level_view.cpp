/*
 * Shows three crowns and a bar that fills up to the current count, then lets the reached crown
 * swell briefly. Both buttons close the view and open the one named in BackTo, with its arguments,
 * if there is one.
 */
#include "game/match/crown_level_view.h"

#include "game/core/res_mgr.h"
#include "game/state/economy.h"

using ResourceMgr::kMostCrowns;

void Orvane_UICrownLvView::OnInit() {
  Orvane_UICrownLvViewBinding::OnInit();
  for (const UIElement& place :
       {main_rect_award1_pos_rect(), main_rect_award2_pos_rect(), main_rect_award3_pos_rect()}) {
    auto* crown = MakeWidget<Orvane_UICommonCrownLvWidget>(m_UI_COMMON_CROWN_LV_WIDGET, place);
    crown->Init(false);
    crowns_.push_back(crown);
    crown->SetCrownLevel(static_cast<int>(crowns_.size()));
  }
  for (const UIElement& button : {main_rect_close_btn(), main_rect_continue_btn()}) {
    OnTap(button, [this] { GoBack(); });
  }
}

void Orvane_UICrownLvView::OnShow() {
  int crowns = ResourceMgr::GetCrowns();
  engine::Image& fill = main_rect_pro_bg_crown_lv_pro().image();
  fill.SetFillAmount(0);
  engine::Sequence all;
  all.Append(
      engine::FillTo(&fill, static_cast<float>(crowns) / kMostCrowns, 0.2 * crowns).SetEase(engine::Ease::kOutSine));
  if (crowns > 0) {
    engine::Object* reached = &crowns_[static_cast<size_t>(crowns - 1)]->GetObject();
    all.Append(engine::ScaleTo(reached, 1.2f, 0.12)).Append(engine::ScaleTo(reached, 1, 0.2));
  }
  main_rect_pro_bg_crown_lv_txt().text().SetText(std::to_string(crowns) + "/" + std::to_string(kMostCrowns));
}

void Orvane_UICrownLvView::GoBack() {
  // Held until the end of the method, so that it spans both the closing and the opening.
  KeptBackground kept;
  UIMgr::GetInstance().CloseView(dz_CrownLv);
  if (BackTo != dz_None) UIMgr::GetInstance().OpenView(BackTo, BackArgs);
}
