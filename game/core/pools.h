// Objects that are used again: rows of long lists, runners of tasks, effects.
//
// Who takes an object may keep it for ever; who gives it back forgets it, as the next caller gets the same one. Giving
// back twice counts once. Main thread only.
#pragma once

#include <algorithm>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "game/core/log.h"

// One queue for each type, the oldest idle object first. An object is made fresh by its Dispose, a container is
// emptied.
namespace ObjectPool {

template <class T>
std::deque<std::shared_ptr<T>>& Idle() {
  static auto* idle = new std::deque<std::shared_ptr<T>>;
  return *idle;
}

template <class T>
std::shared_ptr<T> Get() {
  auto& idle = Idle<T>();
  if (idle.empty()) return std::make_shared<T>();
  std::shared_ptr<T> object = std::move(idle.front());
  idle.pop_front();
  return object;
}

template <class T>
void Release(std::shared_ptr<T> object) {
  auto& idle = Idle<T>();
  if (!object || std::find(idle.begin(), idle.end(), object) != idle.end()) return;
  try {
    if constexpr (requires { object->Dispose(); }) {
      object->Dispose();
    } else {
      object->clear();
    }
    idle.push_back(std::move(object));
  } catch (const std::exception& error) {
    GameLog::LogErrorFormat("对象池回收异常,Msg:{0}", error.what());
  }
}

template <class T>
void Clear() {
  Idle<T>().clear();
}

}  // namespace ObjectPool

template <class T>
struct TypedObjectPool {
  static std::shared_ptr<T> Get() { return ObjectPool::Get<T>(); }
  static void Release(std::shared_ptr<T> object) { ObjectPool::Release<T>(std::move(object)); }
};
template <class T>
using ListPool = TypedObjectPool<std::vector<T>>;
template <class K, class V>
using DictionaryPool = TypedObjectPool<std::unordered_map<K, V>>;

// For pools that somebody owns: the newest idle item first.
class PoolItem {
 public:
  virtual ~PoolItem() = default;
  virtual void OnRecycle() = 0;  // back to a fresh state
  bool InPool = false;
};

template <class T>
class ItemPool {
 public:
  std::shared_ptr<T> Get() {
    if (idle_.empty()) return std::make_shared<T>();
    std::shared_ptr<T> item = std::move(idle_.back());
    idle_.pop_back();
    item->InPool = false;
    return item;
  }
  void Release(std::shared_ptr<T> item) {
    if (!item || item->InPool) return;
    item->InPool = true;
    item->OnRecycle();
    idle_.push_back(std::move(item));
  }
  void Clear() { idle_.clear(); }

 private:
  std::vector<std::shared_ptr<T>> idle_;
};

// Runs an action on whatever it hands out and takes back; the newest idle object first.
template <class T>
class CallbackPool {
 public:
  explicit CallbackPool(std::function<void(T&)> on_get = nullptr, std::function<void(T&)> on_release = nullptr)
      : on_get_(std::move(on_get)), on_release_(std::move(on_release)) {}

  std::shared_ptr<T> Get() {
    std::shared_ptr<T> object;
    if (idle_.empty()) {
      object = std::make_shared<T>();
      ++all_;
    } else {
      object = std::move(idle_.back());
      idle_.pop_back();
    }
    if (on_get_) on_get_(*object);
    return object;
  }
  void Release(std::shared_ptr<T> object) {
    if (!object) return;
    if (std::find(idle_.begin(), idle_.end(), object) != idle_.end()) {
      GameLog::LogErrorFormat("Internal error. Trying to destroy object that is already released to pool.");
      return;  // two callers would get the same one
    }
    if (on_release_) on_release_(*object);
    idle_.push_back(std::move(object));
  }
  int CountAll() const { return all_; }
  int CountActive() const { return all_ - CountInactive(); }
  int CountInactive() const { return static_cast<int>(idle_.size()); }

 private:
  std::function<void(T&)> on_get_, on_release_;
  std::vector<std::shared_ptr<T>> idle_;
  int all_ = 0;
};

// Lists for those who work on many elements often: they keep their room.
template <class T>
struct EffectListPool {
  using List = std::vector<T>;
  static std::shared_ptr<List> Get() { return Pool().Get(); }
  static void Release(std::shared_ptr<List> list) { Pool().Release(std::move(list)); }

 private:
  static CallbackPool<List>& Pool() {
    static auto* pool = new CallbackPool<List>(nullptr, [](List& list) { list.clear(); });
    return *pool;
  }
};
