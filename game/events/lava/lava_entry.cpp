/*
 * Picks the view that home's lava entry opens, and shows progress and countdown from the stored
 * run.
 */
#include "game/events/lava/lava_entry.h"

#include "game/events/lava/lava_mgr.h"

namespace {

Orvane_LavaMgr& Lava() { return Orvane_LavaMgr::GetInstance(); }

}  // namespace

UIViewId LavaEntry::View() const {
  if (!Lava().IsLavaUnlocked()) return dz_None;
  if (Lava().IsLavaOpen()) return dz_LavaActivity;
  // Once opened, a finished run is not offered again until this flag is cleared.
  return PrefsStore::GetBool(cv_Z4K9LavaActivityHasOpened) ? dz_None : dz_Lava;
}

// The time hides both ends of the ring.
void LavaEntry::Refresh() {
  // No win fills 0.13 of the ring, all wins 0.9.
  float share = static_cast<float>(PrefsStore::GetInt(cv_Z4K9LavaActivityStage)) / Orvane_LavaMgr::kWins;
  bg_lava_pro_bg_lava_pro().image().SetFillAmount(Lava().IsLavaOpen() ? share * 0.77f + 0.13f : 0);
}

void LavaEntry::Tick() { Lava().ShowLavaTimeLeft(bg_entry_desc_bg_lava_desc_txt().text()); }
