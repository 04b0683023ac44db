#include "game/backend/wrapper/backend_mgr.h"

#include "engine/data/store.h"

Orvane_BackendMgr& Orvane_BackendMgr::Instance() {
  static Orvane_BackendMgr instance;
  return instance;
}

std::string Orvane_BackendMgr::GroupId(int kind) const {
  return engine::store::Text("Haldor_GroupId_" + std::to_string(kind));
}
std::string Orvane_BackendMgr::TeamId() const { return engine::store::Text("Haldor_TeamId"); }
