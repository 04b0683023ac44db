/*
 * Shows the way to the next level chest on home and opens it when it is due. Nothing is kept here:
 * Click and Tick read the progress anew from ResourceMgr.
 */
#include "game/events/level_chest/level_chest_entry.h"

#include "game/core/ui_mgr.h"
#include "game/events/star_chest/chests.h"
#include "game/events/star_chest/star_chest_entry.h"
#include "game/state/economy.h"

void LevelChestEntry::Click() {
  UIMgr& views = UIMgr::GetInstance();
  bool reached = ResourceMgr::LastLevel >= ResourceMgr::NextChestLevel();
  reached ? views.OpenView(dz_OpenBox, {BoxKind::kLevel}) : views.OpenView(dz_LevelChest);
}

void LevelChestEntry::Tick() {
  int won = 0, cost = 0;
  ResourceMgr::GetChestProgress(&won, &cost);
  ShowChestProgress(bg_level_chest_sg(), bg_level_chest_pro_bg_level_chest_pro(),
                    bg_level_chest_entry_desc_rect_level_chest_pro_txt(), won, cost);
  // Bar text and claim button exclude each other: 7 of 10 shows the text, 10 of 10 the button.
  bg_level_chest_entry_desc_rect()->SetActive(won < cost);
  bg_level_chest_claim_btn()->SetActive(won >= cost);
}
