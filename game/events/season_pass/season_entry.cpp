/*
 * Shows the season's state on home and brings in the stars won since the last visit. Refresh and
 * Tick only read the manager. Earned reports the waiting stars and hands over CreditStars, which
 * books them and then lets the ring run to its new fill.
 */
#include "game/events/season_pass/season_entry.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/tween.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_SeasonPassMgr& Season() { return Orvane_SeasonPassMgr::GetInstance(); }
// Progress 0 gives 0.09, 0.5 gives 0.5 and 1 gives 0.91.
float RingFill() { return 0.82f * Season().GetSeasonProgress() + 0.09f; }  // the time hides both of its ends

}  // namespace

UIViewId SeasonEntry::View() const { return Season().IsSeasonOpen() ? dz_Season : dz_None; }

void SeasonEntry::Refresh() {
  int waiting = Season().CountSeasonUnclaimed() + Season().GetSeasonNewBankUnits();
  bg_entry_desc_bg_season_hint_go()->SetActive(waiting > 0);
  bg_entry_desc_bg_season_hint_go_season_hint_txt().text().SetText(std::to_string(waiting));
  bg_season_pro_bg_season_pro().image().SetFillAmount(RingFill());
}

void SeasonEntry::Tick() { ShowTimeLeft(bg_entry_desc_bg_season_pro_txt().text(), Season().GetSeasonTimeLeft()); }

ReturnFlight SeasonEntry::Earned() {
  if (!Season().IsSeasonOpen()) return {};
  return {PrefsStore::GetInt(cv_Z4K9SeasonCollectTmp), q_UI_COMMON_ICON_SEASON_TICKET, 1, {-150, 0}, [this] {
            return CreditStars();
          }};
}

engine::Task SeasonEntry::CreditStars() {
  engine::Image& ring = bg_season_pro_bg_season_pro().image();
  float before = ring.FillAmount();
  // Read before the credit, which sets this count back to 0.
  bool any = PrefsStore::GetInt(cv_Z4K9SeasonCollectTmp) > 0;
  Season().CreditSeasonStars();
  if (!any) co_return;
  // A full ring per second, but at least half a second.
  double seconds = std::max(0.5f, std::abs(RingFill() - before));
  co_await engine::FillTo(&ring, RingFill(), seconds).SetEase(engine::Ease::kLinear);
  Refresh();
}
