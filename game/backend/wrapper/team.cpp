// The player's team.
#include "engine/data/store.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/platform/platform_mgr.h"

std::string Orvane_BackendMgr::TeamId() const { return engine::store::Text("Haldor_TeamId"); }
std::string Orvane_BackendMgr::TeamLogo() const { return engine::store::Text("Haldor_TeamLogo"); }
std::string Orvane_BackendMgr::TeamName() const { return engine::store::Text("Haldor_TeamName"); }

void Orvane_BackendMgr::LoseTeam() {
  for (const char* name : {"Haldor_TeamId", "Haldor_TeamLogo", "Haldor_TeamName"}) engine::store::SetText(name, "");
  ZEventSystem::Dispatch(bw_OnTeamStateChange);
  PlatformMgr::SetTa([](PlatformMgr::Props& values) { values["is_join_team"] = false; });
}
