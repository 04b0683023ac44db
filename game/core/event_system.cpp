/*
 * Keeps a list of handlers for each event type and calls them in turn on Dispatch. Unregistering
 * only marks entries; Sweep erases them once no dispatch of that event is under way, so loops in
 * progress keep valid iterators. Each event counts its own dispatches, and the watcher, if set,
 * runs before the handlers.
 */
#include "game/core/event_system.h"

#include <array>
#include <exception>
#include <list>

#include "game/core/log.h"

namespace ZEventSystem {
namespace {

struct ZEventEntry {
  const void* Listener;
  ZeventHandler Handler;
  bool Removed = false;
};

// A list of linked entries: a handler stays where it is while others join.
struct Registrations {
  std::list<ZEventEntry> entries;
  int dispatches = 0;  // that are under way, one within the other

  void Sweep() {
    if (dispatches == 0) entries.remove_if([](const ZEventEntry& entry) { return entry.Removed; });
  }
};

std::array<Registrations, ZEventTypeCount>& Registry() {
  // Never deleted, so a listener that is destroyed at the program's exit can still unregister.
  static auto* registry = new std::array<Registrations, ZEventTypeCount>;
  return *registry;
}

std::function<void(ZEventType, const Args&)> the_watcher;

}  // namespace

void Register(ZEventType event, const void* listener, ZeventHandler handler) {
  if (!listener) return;
  if (!handler) {
    GameLog::LogErrorFormat("ZEventSystem.Regist failed, eventType:{0} obj:{1}, no event handler", NameOf(event),
                            reinterpret_cast<uintptr_t>(listener));
    return;
  }
  Registry()[event].entries.push_back({listener, std::move(handler)});
}

void Unregister(ZEventType event, const void* listener) {
  Registrations& of = Registry()[event];
  for (ZEventEntry& entry : of.entries) {
    // A null listener matches every entry. Under two nested dispatches a marked entry outlasts the
    // inner Sweep, at count 1, and goes with the outer one, at 0.
    if (!listener || entry.Listener == listener) entry.Removed = true;
  }
  of.Sweep();
}

void UnregisterAll(const void* listener) {
  // Passed on, a null would empty the list of every event.
  if (!listener) return;
  for (int event = 0; event < ZEventTypeCount; ++event) Unregister(static_cast<ZEventType>(event), listener);
}

void Dispatch(ZEventType event, const Args& payload) {
  if (the_watcher) the_watcher(event, payload);
  Registrations& to = Registry()[event];
  ++to.dispatches;
  for (auto entry = to.entries.begin(); entry != to.entries.end(); ++entry) {
    if (entry->Removed) continue;
    try {
      entry->Handler(payload);
    } catch (const std::exception& error) {
      GameLog::LogErrorFormat("ZEventSystem.Dispatch failed, eventType {0}\n{1}", NameOf(event), error.what());
    }
  }
  --to.dispatches;
  to.Sweep();
}

void Watch(std::function<void(ZEventType, const Args&)> watcher) { the_watcher = std::move(watcher); }

}  // namespace ZEventSystem
