/*
 * Fills the rules from two settings files and the list of badges; each lookup but that of the
 * latest version passes the rule's present value as its fallback.
 */
#include "outside/server/rules.h"

#include <sstream>

#include "engine/data/paths.h"
#include "engine/data/settings.h"

namespace server {

Rules ReadRules() {
  namespace settings = engine::settings;
  settings::Read(engine::paths::Assets() + "/settings.json");
  settings::Read(engine::paths::Home() + "/settings.json");
  Rules rules;
  rules.project = settings::Text("backend.projectId", rules.project);
  // Only the lowest 8 bits of the setting are kept: 257 would become 1.
  rules.scrambling_key = static_cast<uint8_t>(settings::Int("backend.scramblingKey", rules.scrambling_key));
  rules.seed = static_cast<uint64_t>(settings::Int("server.seed", static_cast<int>(rules.seed)));
  rules.levels = settings::Int("server.levels", rules.levels);
  rules.latest_version = settings::Text("server.latestVersion");
  std::string badges;
  engine::paths::ReadFile(engine::paths::Assets() + "/data/badges", &badges);
  std::istringstream lines(badges);
  // Words are taken in pairs and the kind is dropped; a last name without a kind is not added.
  for (std::string name, kind; lines >> name >> kind;) rules.badges.push_back(name);
  return rules;
}

}  // namespace server
