// What the members of a team do together for some days of each week: the battle and the treasure.
//
// Here stands what both share: when one runs, whether a won level counts, and who has brought how much. While one is
// open the other does not begin, also when it is over and still waits for its player. The standings are the backend's;
// without its id for the event nobody is paid.
#pragma once

#include <string>
#include <vector>

#include "engine/app/task.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prop_config.h"
#include "game/events/event.h"
#include "game/ids/events.h"
#include "game/ids/views.h"
#include "game/platform/platform_mgr.h"

enum class TeamJoinResult { OK, NoTeam, MemberLack, Ban, NotOpen, Unknown };

class TeamEvent : public GameEvent {
 public:
  struct Facts {
    const char *event, *task;  // as parameters and analytics call it, and the publisher
    DayOfWeek first_day;
    std::chrono::days length;
    PrefKey state, end, start_level;
    PrefKey points, total;  // that are still to be sent, and all that were won
    const char* field;      // of the points in the player's save
    int HaldorData::*own;   // and in a member's profile
    Orvane_SpriteName icon;
    int* last_total;  // as home showed it
    std::string (Orvane_BackendMgr::*id)() const;
    void (Orvane_BackendMgr::*set_id)(const std::string& id);
    engine::Task (Orvane_BackendMgr::*refresh)(bool showWaiting);
    ZEventType changed;
    UIViewId intro;
    const char* barred_text;  // above the members who are not in it
    TeamEvent& (*other)();
  };
  const Facts& About() const { return facts_; }

  EventGain Gain(const WonLevel& level) const override;
  void LevelBegan() override { Prepare(); }
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  // Not while it lies ahead: either it began under a wrong date, or the date went back, and it will go on.
  bool IsOpen() const { return IsActivityOpen(facts_.state) && Left() <= facts_.length + kFlight; }
  bool IsEnded() const { return IsOpen() && Left() <= Ticks(0); }  // nobody has settled it yet
  bool IsRunning() const { return IsOpen() && !IsEnded(); }
  bool HasId() const;
  Ticks GetTimeLeft() const { return IsOpen() ? Left() : Ticks(0); }

  void TryStart();
  void EndUnlessJoined();  // one that is over, and in which there is nothing for him
  // At the start of a level: asks whether it counts for the team. Members may come, and the event begin, between two
  // levels. Then for the event's id, since not everybody looks at the standings.
  void Prepare() const;

  // By what the backend said last.
  TeamJoinResult QueryRank(bool running = true) const;  // whether there are standings for him; running: still
  TeamJoinResult GetJoinResult() const;                 // whether won levels count
  virtual const std::vector<HaldorDefine::TeamEventMemberData>* GetMembers() const = 0;  // of the team; may be none
  int GetMemberPlace() const;  // from 1; 0 for who is not in the list

 protected:
  explicit TeamEvent(const Facts& facts) : facts_(facts) {}
  virtual TeamJoinResult ResultOf(const HaldorDefine::UserTeamData& flags) const = 0;
  virtual bool IsBarred(const HaldorDefine::UserTeamData& flags) const = 0;
  virtual bool MayStart(DateTime start) const { return true; }
  virtual void Started(DateTime start) {}
  virtual void EndWithoutPrize() = 0;

  const HaldorDefine::TeamEventMemberData* Me() const;
  void Close();
  int GetLevelsPassed() const;  // since the event began
  void Track(const char* what, PlatformMgr::Props details) const;

 private:
  Ticks Left() const { return PrefsStore::GetStoredTime(facts_.end) - TimeUtil::GetUtcNow(); }
  engine::Task Ask() const;
  const Facts facts_;
};
