// The game's event bus: views, widgets and managers tell each other that something changed. game/ids/events.h lists the
// events and what they carry.
//
// Handlers run at once, inside Dispatch, in the order of their registration; an event that nobody listens to is lost.
// A handler may register, unregister and dispatch: who joins during a dispatch is called by it, who leaves is not.
// One that throws is logged and the others go on. Main thread only. A listener is known by its address, and
// unregisters before it is destroyed.
#pragma once

#include <functional>

#include "game/core/args.h"
#include "game/ids/events.h"

using ZeventHandler = std::function<void(const Args&)>;

namespace ZEventSystem {

// Registering twice makes the handler run twice. Without a listener nothing happens.
void Register(ZEventType event, const void* listener, ZeventHandler handler);
template <class T, class Base>
void Register(ZEventType event, T* listener, void (Base::*handler)(const Args&)) {
  Register(event, static_cast<const void*>(listener),
           [listener, handler](const Args& args) { (listener->*handler)(args); });
}

void Unregister(ZEventType event, const void* listener);  // null: every listener of the event
void UnregisterAll(const void* listener);                 // from every event, for destructors

void Dispatch(ZEventType event, const Args& payload = {});

// Sees every event before its handlers do: for the test driver.
void Watch(std::function<void(ZEventType, const Args&)> watcher);

}  // namespace ZEventSystem
