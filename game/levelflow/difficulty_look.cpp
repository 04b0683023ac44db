/*
 * Dresses a pop-up for a difficulty: CommonUtil names the two sprites and the outline colour, and
 * the caller passes the elements, so views of different layout can share it.
 */
#include "game/levelflow/difficulty_look.h"

#include "game/core/looks.h"
#include "game/core/res_mgr.h"

void ShowDifficulty(Difficulty difficulty, const UIElement& panel, const UIElement& plate, const UIElement& title) {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  panel.image().SetSprite(resources.GetSprite(CommonUtil::GetDifficultyBg(difficulty)));
  plate.image().SetSprite(resources.GetSprite(CommonUtil::GetDifficultyTitle(difficulty)));
  title.text().SetOutlineColor(CommonUtil::GetDifficultyTitleOutlineColor(difficulty));
}
