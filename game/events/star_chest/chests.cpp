/*
 * Draws weighted prizes from a box and grants them. Open first lets Pay settle the stars or the
 * chest's level, then goes on to OpenExtra, which touches neither. The kind of box decides both
 * what Pay changes and which table is drawn from.
 */
#include "game/events/star_chest/chests.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/random_picks.h"
#include "game/core/reward_tables.h"
#include "game/state/economy.h"

namespace Chests {
namespace {

void Pay(BoxKind kind) {
  if (kind == BoxKind::kStar) {
    int stars = PrefsStore::GetInt(cv_Z4K9CurStar);
    if (stars < kStars) return;
    PrefsStore::SetInt(cv_Z4K9CurStar, stars - kStars);
    ResourceMgr::LastStar = stars - kStars;
  } else if (int level = ResourceMgr::NextChestLevel(); PrefsStore::GetInt(cv_Z4K9CurLevel) >= level) {
    // The chest's own level is stored, not the player's, which may already be higher. The backend
    // gets the same number.
    PrefsStore::SetInt(cv_Z4K9LvChestClaimLv, level);
    Orvane_BackendMgr::Instance().SaveData({HaldorDefine::IntDataField("LvChestClaim", level)});
  }
}

}  // namespace

std::vector<Orvane_PropConfig> Open(BoxKind kind) {
  Pay(kind);
  return OpenExtra(kind);
}

std::vector<Orvane_PropConfig> OpenExtra(BoxKind kind) {
  std::vector<Orvane_PropConfig> found = CommonUtil::PickWeightedRewards(
      kind == BoxKind::kStar ? RewardTables::OpenBoxWeights0() : RewardTables::OpenBoxWeights1());
  // The prizes are granted here, so the returned list is for showing and must not be added again.
  ResourceMgr::AddPrizes(found, bi_boxLevelRewards, fq_OpenBox);
  return found;
}

}  // namespace Chests
