// The per-frame call of everything that is no scene object: managers, the view manager, effects, a running level.
//
// Objects are called by priority, 0 first, and in the order in which they came. Whoever joins is called from the next
// frame on; whoever leaves is not called again, not even later in the same frame. An object that is destroyed leaves by
// itself. Who joins and leaves in one frame stays: leaving is settled first.
#pragma once

#include <array>
#include <vector>

#include "game/core/singleton.h"

class ITickable {
 public:
  ITickable() = default;
  ITickable(const ITickable&) = delete;
  ITickable& operator=(const ITickable&) = delete;
  virtual ~ITickable();
  virtual void Tick() = 0;
};

class TickDispatcher final : public Singleton<TickDispatcher> {
 public:
  static constexpr int kPriorities = 5;

  void Add(ITickable* object, int priority);  // clamped to 0…4; joining twice at one priority counts once
  void Remove(ITickable* object);
  void Dispatch();  // once a frame; an exception of one object is logged and the others go on

 private:
  friend ITickable;
  using List = std::vector<ITickable*>;
  void Forget(ITickable* object);

  std::array<List, kPriorities> active_, added_;
  List removed_;
};

// A manager that is called every frame from its Init on, unless Paused is set.
template <class T>
class UpdatableSingleton : public Singleton<T>, public ITickable {
 public:
  bool Paused = false;

  // Who overrides one of these calls it first.
  virtual void Init() {
    if (registered_) return;
    registered_ = true;
    TickDispatcher::GetInstance().Add(this, 2);
  }
  virtual void Deinit() {
    if (!registered_) return;
    registered_ = Paused = false;
    TickDispatcher::GetInstance().Remove(this);
  }
  void Tick() override {
    if (!Paused) OnTick();
  }

 protected:
  virtual void OnTick() {}

 private:
  bool registered_ = false;
};
