// A manager that exists once, made when it is first asked for and kept to the end of the process.
//
//   class StarMgr final : public Singleton<StarMgr> { … };
//   StarMgr::GetInstance().Add(1);
//
// Main thread only. It is never destroyed at exit, so managers may still call each other there.
#pragma once

template <class T>
class Singleton {
 public:
  static T& GetInstance() {
    if (!instance_) instance_ = new T;
    return *instance_;
  }
  // For tests: the next GetInstance makes a fresh one. References to the old one end here.
  static void DropInstance() {
    delete instance_;
    instance_ = nullptr;
  }

  Singleton(const Singleton&) = delete;
  Singleton& operator=(const Singleton&) = delete;

 protected:
  Singleton() = default;
  ~Singleton() = default;

 private:
  static inline T* instance_ = nullptr;
};
