// A race against the few players of a backend's group: the sky race and the space mission.
//
// Here stands what both share: who is where, what the player saw last, how he joins, is paid and leaves. An event adds
// when it runs, how far its goal is and what it pays. Joins and questions go on whatever becomes of the view that
// asked.
#pragma once

#include <optional>
#include <vector>

#include "game/backend/wrapper/haldor_define.h"
#include "game/core/prop_config.h"
#include "game/core/shared_task.h"
#include "game/events/event.h"
#include "game/ids/events.h"
#include "game/ids/views.h"
#include "game/platform/platform_mgr.h"
#include "game/state/feature_records.h"

struct RaceRankEntry {
  HaldorDefine::RankField Member;
  int Place = 0;  // from 1
  int Count = 0;  // won levels, 0 to the goal
};

class GroupRace : public GameEvent {
 public:
  struct Facts {
    int group;                  // the backend's category
    const char *event, *field;  // "sky_race" for parameters and analytics, "SkyRace" in the profile: SkyRaceCnt, …Time
    const char* task;           // as the publisher calls it
    PrefKey state, start, end, count, time, claimed, shown, cycle, cycle_day;
    int HaldorData::*wins;
    Ticks closing{};     // before the end nobody joins any more
    ZEventType changed;  // whatever is new in it
    UIViewId intro, ranking, awards = dz_Awards;
    Orvane_PrefabName banner;
    bool place_at_leaving = false;  // the publisher hears it, not only when the event ends
  };
  const Facts& Race() const { return facts_; }

  void Start() override;
  EventGain Gain(const WonLevel& level) const override;
  void LevelBegan() override { shown_wins_ = GetCount(); }
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;
  Orvane_PrefabName Banner() const override { return CanJoin() ? facts_.banner : m_None; }

  bool IsOpen() const { return IsActivityOpen(facts_.state); }
  bool IsEnded() const { return IsActivityEnded(facts_.state, facts_.end, facts_.start); }  // nobody has settled it yet
  bool HasGroup() const;
  bool CanJoin() const;  // or is in a group
  Ticks GetTimeLeft() const;

  virtual int GetTarget() const = 0;  // won levels
  virtual int GetRacerCount() const { return 5; }
  virtual int GetPrizePlaces() const = 0;
  virtual std::vector<Orvane_PropConfig> GetReward(int place) const = 0;
  int GetCount() const { return PrefsStore::GetInt(facts_.count); }
  int TakeNewWins();                  // since home showed them last
  bool GetWinsLeft(int* wins) const;  // when they are few

  // In the order of their lanes, which stays.
  const std::vector<RaceRankEntry>& GetRankList() const { return rank_list_; }
  std::vector<RaceRankEntry> GetRacers() const;  // no more than there are lanes, the player always among them
  int GetRank() const;                           // 0: not in a race
  bool IsPrizeWinner(const RaceRankEntry& racer) const {
    return racer.Place <= GetPrizePlaces() && racer.Count >= GetTarget();
  }
  bool ArePrizesTaken() const;
  bool HasUnclaimed() const;
  bool IsResultReady() const { return IsOpen() && HasGroup() && (ArePrizesTaken() || HasUnclaimed()); }

  // As the ranking showed the racers last.
  std::vector<ResourceMgr::RaceLocalData> LoadLocalData() const { return ResourceMgr::LoadRaceData(facts_.shown); }
  void SaveLocalData() const;

  void TryStart();
  engine::Task Join();            // one at a time; the task only waits for it
  void RefreshRank(bool forced);  // else at most every 30 seconds
  void BuildRankList();           // of what the backend said last
  bool AddWins(int wins, bool ask_now);
  // The player has looked at his race: pays his prize when he asked for it or when all is over, and leaves a race that
  // has nothing more to give.
  void Settle(bool claim);
  void End();  // when its time is over

 protected:
  explicit GroupRace(const Facts& facts) : facts_(facts) {}
  void SetCount(int wins, bool ask_now);

  // All that the rivals see of the player.
  virtual HaldorDefine::DataFields Profile() const;

  struct Window {
    DateTime start, end;
  };
  virtual std::optional<Window> GetWindow(DateTime now) const = 0;           // that holds this moment
  virtual int GetGroupLevel() const { return 0; }                            // who races whom
  virtual int64_t TieOrder(const HaldorDefine::RankField& racer) const = 0;  // among equals the lowest leads
  virtual void MoveRivals(std::vector<HaldorDefine::RankField>& members) {}
  virtual void Started() {}
  virtual void Joined() {}
  virtual void Pay(const std::vector<Orvane_PropConfig>& reward) = 0;  // grants and shows it
  virtual void Completed(bool claimed) {}

  // What analytics hear besides the level, and how far the publisher's task is.
  virtual void AddDetails(PlatformMgr::Props&) const {}
  virtual int GetProgress() const = 0;

 private:
  engine::Task JoinGroup();
  engine::Task QueryRank();
  void OnQueryOver();
  HaldorDefine::DataFields Score() const;
  void Complete(bool claimed);
  void LeaveGroup();
  void Track(const char* what, PlatformMgr::Props details = {}) const;
  void TellTask(const char* step, bool place) const;

  const Facts facts_;
  std::vector<RaceRankEntry> rank_list_;
  int shown_wins_ = 0;
  SharedTask join_;
  engine::TaskHandle query_;
  double next_query_ = 0;
};
