/*
 * Draws a crown count on a badge and a bar, with ResourceMgr::LastCrownLv as the memory of what
 * was shown last. Show puts up that old count at once; CatchUp is meant to follow it, since it
 * starts from the same number.
 */
#include "game/levelflow/crown_bar.h"

#include <cmath>
#include <string>

#include "game/core/res_mgr.h"
#include "game/state/economy.h"

using engine::Ease;
using ResourceMgr::kMostCrowns;

void CrownBar::Init(UIElement badge_place, UIElement fill, UIElement count) {
  badge_ = MakeWidget<Orvane_UICommonCrownLvWidget>(m_UI_COMMON_CROWN_LV_WIDGET, badge_place);
  badge_->Init(false);
  fill_ = fill;
  count_ = count;
}

void CrownBar::ShowCount(int crowns) {
  count_.text().SetText(std::to_string(crowns) + "/" + std::to_string(kMostCrowns));
}

void CrownBar::Show() {
  int crowns = ResourceMgr::LastCrownLv;
  badge_->SetCrownLevel(crowns);
  badge_->GetObject().SetLocalScale(1);
  fill_.image().SetFillAmount(static_cast<float>(crowns) / kMostCrowns);
  ShowCount(crowns);
}

void CrownBar::CatchUp() {
  int from = ResourceMgr::LastCrownLv, to = ResourceMgr::GetCrowns();
  if (from == to) return;
  // Stored before the motion starts, so a view closed halfway does not play the same change again.
  ResourceMgr::LastCrownLv = to;
  motion_.Complete();
  engine::Object* badge = &badge_->GetObject();
  engine::Sequence moves;
  moves.Append(
      engine::FromTo(static_cast<float>(from), static_cast<float>(to), 0.5, [this, rising = to > from](float crowns) {
        fill_.image().SetFillAmount(crowns / kMostCrowns);
        // Rounds back towards the old count, so a number appears only when it is reached: going
        // from 1 to 3, 2.7 reads 2; going from 3 to 0, 0.4 reads 1.
        ShowCount(static_cast<int>(rising ? std::floor(crowns) : std::ceil(crowns)));
      }).SetEase(Ease::kInSine));
  moves.Join(engine::ScaleTo(badge, 0, 0.5).SetEase(Ease::kInBack));
  // The badge changes at scale 0, between shrinking and growing, so the swap is not seen.
  moves.AppendCallback([this, to] { badge_->SetCrownLevel(to); });
  moves.Append(engine::ScaleTo(badge, 1, 0.5).SetEase(Ease::kOutBack));
  moves.SetTarget(badge_);
  motion_ = moves;
}
