/*
 * Opens the world of a folder and runs requests in it one at a time. The constructor restores the
 * clock first, because the steps after it go by the time, and then settles a new world once; the
 * remembered "born" tells later starts to skip that. Settling and requests go through Change,
 * which calls Begin and then commits or rolls back the whole. Answer calls LiveOn before the
 * request, inside the same transaction.
 */
#include "outside/server/backend.h"

#include <filesystem>

#include "outside/server/life.h"

namespace server {
namespace {

// A seed gives keys without any file. Else a database that lacks its key file stops the start,
// while a folder with neither goes on.
Keys MakeKeys(const std::string& folder, std::optional<uint64_t> seed) {
  if (seed) return Keys(*seed);
  std::string file = folder + "/server.key";
  if (!std::filesystem::exists(file) && std::filesystem::exists(folder + "/server.sqlite")) {
    throw std::runtime_error(file + " is missing: without it no player is known");
  }
  return Keys(file);
}

}  // namespace

Backend::Backend(const std::string& folder, const Rules& rules, Script script)
    : world_{rules, MakeKeys(folder, script.seed), Store(folder + "/server.sqlite"), People(0, 0, 0), {}, 0} {
  world_.clock.Restore(world_.Remembered("clock shift"), world_.Remembered("clock stopped"));
  if (script.now) {
    world_.clock.Restore(0, *script.now);
    if (script.runs) world_.clock.Run();
    world_.RememberClock();
  }
  if (!world_.Remembered("born")) {
    Change([](World& world) {
      world.Remember("born", world.now);
      world.people = People(world.rules.seed, world.now, world.rules.levels);
      Settle(world);
      return true;
    });
  }
  Change([](World& world) {  // the clock may have been ahead then
    if (world.Remembered("born") > world.now) world.Remember("born", world.now);
    return true;
  });
  // Built only now, because "born" may just have been moved back.
  world_.people = People(rules.seed, world_.Remembered("born"), rules.levels);
  Change([](World& world) { return HandOutBadges(world), true; });
}

// Reads the clock once, so everything in one transaction sees the same time. Change calls it with
// the mutex held.
void Backend::Begin() {
  world_.now = world_.clock.Now();
  world_.store.Begin();
}

List Backend::Answer(const Entry& entry, std::string_view body) {
  return Change([&](World& world) {
    LiveOn(world);
    return server::Answer(world, entry, body);
  });
}

}  // namespace server
