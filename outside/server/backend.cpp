#include "outside/server/backend.h"

#include <filesystem>

namespace server {
namespace {

Keys MakeKeys(const std::string& folder, std::optional<uint64_t> seed) {
  if (seed) return Keys(*seed);
  std::string file = folder + "/server.key";
  if (!std::filesystem::exists(file) && std::filesystem::exists(folder + "/server.sqlite")) {
    throw std::runtime_error(file + " is missing: without it no player is known");
  }
  return Keys(file);
}

}  // namespace

Backend::Backend(const std::string& folder, Rules rules, std::optional<uint64_t> seed)
    : world_{rules, MakeKeys(folder, seed), Store(folder + "/server.sqlite"), People(0, 0, 0), {}, 0} {
  World& world = world_;
  world.clock.Restore(world.Remembered("clock shift"), world.Remembered("clock stopped"));
  int64_t born = world.Remembered("born");
  if (!born) world.Remember("born", born = world.clock.Now());
  world.people = People(rules.seed, born, rules.levels);
}

void Backend::Begin() {
  world_.now = world_.clock.Now();
  world_.store.Begin();
}

List Backend::Answer(const Entry& entry, std::string_view body) {
  return Change([&](World& world) { return server::Answer(world, entry, body); });
}

}  // namespace server
