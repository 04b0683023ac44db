/*
 * Turns ticks into mail queries at least a minute apart, and skips them offline.
 */
#include "game/teams/team_mail_poller.h"

#include "engine/data/clock.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/view_flow.h"

void Orvane_TeamMailPoller::OnTick() {
  constexpr double kSeconds = 60;
  const double now = engine::TheClock().Now();
  if (now < next_poll_ || !CommonUtil::IsNetworkReachable()) return;
  auto& backend = Orvane_BackendMgr::Instance();
  const bool waits = PrefsStore::GetBool(cv_Z4K9HasJoinedTeam) &&
                     (!backend.TeamId().empty() || backend.GetMailCount(HaldorDefine::EmailType::TeamGiveLife) > 0);
  if (!first_poll_ && !waits) return;
  backend.QueryEmail(false);
  // Both change only after a query, so a tick that was turned away leaves the poll due for the
  // next one that qualifies.
  first_poll_ = false;
  next_poll_ = now + kSeconds;
}
