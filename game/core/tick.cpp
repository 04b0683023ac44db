/*
 * Calls Tick on the registered objects, lower priority numbers first. Add and Remove only note the
 * wish, and the lists change at the end of the pass, so a Tick may call either without disturbing
 * the walk. Destroyed objects are blanked out at once.
 */
#include "game/core/tick.h"

#include <algorithm>
#include <exception>

#include "game/core/log.h"

namespace {

bool Holds(const std::vector<ITickable*>& list, const ITickable* object) {
  return std::find(list.begin(), list.end(), object) != list.end();
}

}  // namespace

ITickable::~ITickable() { TickDispatcher::GetInstance().Forget(this); }

void TickDispatcher::Add(ITickable* object, int priority) {
  if (object) added_[std::clamp(priority, 0, kPriorities - 1)].push_back(object);
}

void TickDispatcher::Remove(ITickable* object) {
  if (object) removed_.push_back(object);
}

void TickDispatcher::Dispatch() {
  for (List& list : active_) {
    for (size_t i = 0; i < list.size(); ++i) {
      // A removed object is skipped from the moment of Remove, even later in this same pass.
      if (!list[i] || Holds(removed_, list[i])) continue;
      try {
        // A standard exception from one object is logged, and the rest still get their tick.
        list[i]->Tick();
      } catch (const std::exception& error) {
        GameLog::LogError(error.what());
      }
    }
  }
  for (int priority = 0; priority < kPriorities; ++priority) {
    List& list = active_[priority];
    // Removals go before additions, so an object removed and then added again within one pass
    // stays registered.
    std::erase_if(list, [&](const ITickable* object) { return !object || Holds(removed_, object); });
    for (ITickable* object : added_[priority]) {
      if (object && !Holds(list, object)) list.push_back(object);
    }
    added_[priority].clear();
  }
  removed_.clear();
}

// A list may be walked right now: its place becomes empty and goes at the end of the pass.
void TickDispatcher::Forget(ITickable* object) {
  for (auto* lists : {&active_, &added_}) {
    for (List& list : *lists) std::replace(list.begin(), list.end(), object, static_cast<ITickable*>(nullptr));
  }
  std::replace(removed_.begin(), removed_.end(), object, static_cast<ITickable*>(nullptr));
}
