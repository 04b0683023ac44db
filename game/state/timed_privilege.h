// Benefits that run until a stored end: more lives, a golden portrait, no ads. They go on over restarts and end at the
// first look of the activity ticker after their time, also when that passed while the game was closed.
#pragma once

#include "game/core/singleton.h"
#include "game/state/timed_activity.h"

namespace engine {
class Text;
}

class TimedPrivilege : public ITimedActivity {
 public:
  bool IsActive() const;
  DateTime GetEndTime() const;
  bool IsActiveAt(DateTime moment) const { return moment < GetEndTime(); }
  float GetSecondsLeft() const;  // below 0 after the end
  void ShowTimeLeft(engine::Text* text) const;

  void Extend(Ticks span);        // from its end, or from now when it has none ahead
  void SetEndTime(DateTime end);  // nothing for a moment that is over
  void EndNow();
  void CheckExpire() override;

 protected:
  TimedPrivilege(PrefKey end, PrefKey state) : end_(end), state_(state) {}
  virtual void OnStart(bool wasRunning) {}  // also when it only got longer
  virtual void OnEnd() {}

 private:
  void Start(DateTime end, bool was_running);
  PrefKey end_, state_;
};

template <class T>
class Orvane_TimedPrivilege : public Singleton<T>, public TimedPrivilege {
 protected:
  using TimedPrivilege::TimedPrivilege;
};

// Eight lives in place of five.
class Orvane_LifePrivilege final : public Orvane_TimedPrivilege<Orvane_LifePrivilege> {
 public:
  Orvane_LifePrivilege() : Orvane_TimedPrivilege(cv_Z4K9LifePrivilegeEndTime, cv_Z4K9LifePrivilegeState) {}

 private:
  void OnStart(bool wasRunning) override;
  void OnEnd() override;
};

class Orvane_GoldPortraitPrivilege final : public Orvane_TimedPrivilege<Orvane_GoldPortraitPrivilege> {
 public:
  Orvane_GoldPortraitPrivilege()
      : Orvane_TimedPrivilege(cv_Z4K9GoldProtraitPrivilegeEndTime, cv_Z4K9GoldProtraitPrivilegeState) {}

 private:
  void OnStart(bool wasRunning) override;
  void OnEnd() override;
};

// No banner and no interstitials; videos that the player asks for stay.
class Orvane_AdsPrivilege final : public Orvane_TimedPrivilege<Orvane_AdsPrivilege> {
 public:
  Orvane_AdsPrivilege() : Orvane_TimedPrivilege(cv_Z4K9AdsPrivilegeEndTime, cv_Z4K9AdsPrivilegeState) {}

 private:
  void OnStart(bool wasRunning) override;
  void OnEnd() override;
};
