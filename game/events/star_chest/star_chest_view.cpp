/*
 * Draws the star count on display against the price of one chest; the continue button closes the
 * view for the next level.
 */
#include "game/events/star_chest/star_chest_view.h"

#include <algorithm>

#include "game/core/task_runner.h"
#include "game/events/star_chest/chests.h"
#include "game/levelflow/next_level.h"
#include "game/state/economy.h"

void Orvane_UIStarChestView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_continue_btn(), [] { RunTask(CommonUtil::CloseAndOpenNextLevel(dz_StarChest)); });
}

// The fill begins and ends under the star at the bar's end.
void Orvane_UIStarChestView::OnShow() {
  constexpr float kEmpty = 0.074f, kWhole = 0.784f;
  int stars = ResourceMgr::LastStar;
  // Beyond 20 stars the bar stays full while the text goes on counting. Ten stars fill 0.074 +
  // 0.784 * 0.5 = 0.466.
  float share = std::clamp(static_cast<float>(stars) / Chests::kStars, 0.0f, 1.0f);
  main_rect_star_pro_bg_star_pro().image().SetFillAmount(kEmpty + kWhole * share);
  main_rect_star_pro_bg_star_pro_txt().text().SetText(std::to_string(stars) + "/" + std::to_string(Chests::kStars));
}
