/*
 * Raises the stored crown count by one for a won level, up to the maximum, and sets it back to 0
 * after a loss, each only while crowns are open for the level.
 */
#include "game/match/crown_level.h"

#include <algorithm>

#include "game/core/prefs_store.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"

EventGain CrownLevel::Gain(const WonLevel& level) const {
  constexpr Orvane_SpriteName icons[] = {q_None, q_UI_ICON_COMMON_CROWN_LV_1, q_UI_ICON_COMMON_CROWN_LV_2,
                                         q_UI_ICON_COMMON_CROWN_LV_3};
  if (!CommonUtil::IsCrownOpen(ResourceMgr::LastLevel, level.mode)) return {};
  // The crown count is the index, so it must stay within 0 to 3; 0 shows no icon.
  return {.count = 1, .icon = icons[ResourceMgr::GetCrowns()], .large = true, .counted = false};
}

void CrownLevel::LevelWon(const WonLevel& level) {
  if (CommonUtil::IsCrownOpen(PrefsStore::GetInt(cv_Z4K9CurLevel), level.mode))
    PrefsStore::SetInt(cv_Z4K9CrownLv, std::min(ResourceMgr::GetCrowns() + 1, ResourceMgr::kMostCrowns));
}

void CrownLevel::LevelLost() {
  if (CommonUtil::IsCrownOpen(PrefsStore::GetInt(cv_Z4K9CurLevel), fm_Normal)) PrefsStore::SetInt(cv_Z4K9CrownLv, 0);
}
