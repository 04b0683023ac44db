// The player's team.
#include "engine/data/store.h"
#include "game/backend/wrapper/backend_mgr.h"

std::string Orvane_BackendMgr::TeamId() const { return engine::store::Text("Haldor_TeamId"); }
std::string Orvane_BackendMgr::TeamLogo() const { return engine::store::Text("Haldor_TeamLogo"); }
std::string Orvane_BackendMgr::TeamName() const { return engine::store::Text("Haldor_TeamName"); }
