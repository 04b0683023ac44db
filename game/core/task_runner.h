// Who runs the game's stepwise tasks (engine/app/task.h).
//
// Tasks of a state end with it: the state switch stops them all. Persistent ones run until they end or are stopped one
// by one. The first step runs inside RunTask. A runner is good for one task and then goes back to the pool: whoever
// keeps one to stop its task forgets it when the task is over.
#pragma once

#include <memory>

#include "engine/app/task.h"
#include "engine/scene/object.h"
#include "game/core/pools.h"

// A component on a scene object of its own that survives scene loads; made when first asked for, and again after its
// object was destroyed.
template <class T>
class BehaviourSingleton : public engine::Component {
 public:
  static T& GetInstance() {
    if (!instance_) {
      engine::Object& object = engine::Object::Create(T::kName);
      object.SurviveLoads();
      instance_ = &object.Add<T>();
    }
    return *instance_;
  }

 private:
  static inline engine::Ref<T> instance_;
};

class PersistentTaskHost final : public BehaviourSingleton<PersistentTaskHost> {
 public:
  static constexpr const char* kName = "PersistentTaskHost";
  engine::TaskHost tasks;
};

class StateTaskHost final : public BehaviourSingleton<StateTaskHost> {
 public:
  static constexpr const char* kName = "StateTaskHost";
  engine::TaskHost tasks;
  void StopAllTasks() { tasks.StopAll(); }  // for the state switch only
};

class TaskRunner : public std::enable_shared_from_this<TaskRunner>, public TypedObjectPool<TaskRunner> {
 public:
  // Nothing happens on a runner that runs already.
  std::shared_ptr<TaskRunner> RunTask(engine::Task task, bool persistent);
  void StopTask();  // and back to the pool

  bool Running() const { return running_; }
  bool Persistent() const { return persistent_; }
  void Dispose();  // for the pool

 private:
  static engine::Task Wrapped(std::shared_ptr<TaskRunner> runner, engine::Task task, int run);
  engine::TaskHandle handle_;
  bool running_ = false, persistent_ = false;
  int run_ = 0;  // tells one task from the next
};

// The usual way: a runner from the pool for one task.
std::shared_ptr<TaskRunner> RunTask(engine::Task task, bool persistent = false);
