// The game's way to its online backend: one class, a file for each of its subjects.
//
// Every call returns at once; what it starts runs by itself, and the task that some return only waits for it. Results
// are told on the event bus and read here. There is no "offline": a call that cannot reach anybody ends without a
// result, and what was heard last is shown from its cache. docs/backend.md tells the rules.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "engine/app/task.h"
#include "game/backend/wrapper/haldor_define.h"
#include "game/backend/wrapper/team_event_data.h"
#include "game/core/singleton.h"

struct JoinGroupParams;
struct Res_GroupInfo;
struct Res_TeamBattleInfo;
struct Res_TeamTreasureInfo;
namespace HaldorDefine {
struct UserTeamData;
}

class Orvane_BackendMgr final : public Singleton<Orvane_BackendMgr> {
 public:
  static Orvane_BackendMgr& Instance();  // starts the client when it is first asked for

  // --- Start and end (backend_mgr.cpp)
  void UseServer(int index);           // another place of the settings' list: from the next start, as a new player
  void FinishChanges(double seconds);  // the game ends: what is under way gets so much real time, the frames none

  // --- Who plays (identity.cpp)
  engine::Task Login(HaldorDefine::LoginType type, bool showWaiting);
  bool HasLogin() const { return !UserId().empty(); }
  std::string UserId() const;     // whoever knows it is the player: never shown, never logged
  std::string UserIdMD5() const;  // how others see him
  // For operations: logs in when nobody has yet. Then HasLogin() tells whether it went well.
  engine::Task GetUserId();

  // --- Saves (saves.cpp)
  // What changes in one frame, or while a save is on its way, leaves together; the last value wins.
  void SaveData(const HaldorDefine::DataFields& fields);
  // For points that the backend adds up, BattleCnt, TeamTreasureCnt and CRScore: what their stored counters hold is
  // sent, and taken off them when it has arrived. The given values only say which counters.
  void SaveDataWithCallback(const HaldorDefine::DataFields& fields);
  // The event that the points belong to is over: they count no more.
  void DropPoints(const std::string& field);

  // --- The clock (server_time.cpp)
  engine::Task QueryServerTime(bool showWaiting);
  std::optional<DateTime> GetServerTime() const;  // UTC; none before the first answer
  // Whether the device's clock is right, within 5 minutes. Told to whoever waits for the returned task: the callback
  // ends with it.
  engine::Task ValidateTime(bool showWaiting, std::function<void(bool)> callback);

  // --- What the operators offer (strategies.cpp)
  engine::Task LoadStrategy(bool showWaiting);
  bool HasStrategies() const { return !strategies_.empty(); }
  std::string StrategyId(const std::string& key) const;  // empty for one that is not offered

  // --- Groups: the rivals in a race (groups.cpp)
  enum Group { kGraduates, kCupRace, kSkyRace, kSpaceMission };
  std::string GroupId(int kind) const;  // empty without a group
  void SetGroupId(int kind, const std::string& id);
  // `wanted` is asked when the answer comes: one that nobody wants any more changes nothing. It ends with the returned
  // task.
  engine::Task JoinGroup(int kind, DateTime start, DateTime end, bool validateTime, int level,
                         std::function<bool()> wanted, bool showWaiting, const HaldorDefine::DataFields& fields);
  engine::Task QueryGroupMember(int kind);
  void SaveGroupData(int kind, const HaldorDefine::DataFields& fields);
  // In the race's order, the player as he is now.
  const std::vector<HaldorDefine::RankField>& GetGroupRankData(int kind);

  // --- Team battle and team treasure (team_events.cpp)
  std::string TeamBattleId() const;  // whose standings are held
  std::string TeamTreasureId() const;
  void SetTeamBattleId(const std::string& id);
  void SetTeamTreasureId(const std::string& id);
  engine::Task QueryTeamBattle(bool showWaiting);
  engine::Task QueryHistoryTeamBattle(const std::string& battleId, bool showWaiting);
  engine::Task RefreshTeamBattle(bool showWaiting);  // the one that is held, else the one that runs
  engine::Task QueryTeamTreasure(bool showWaiting);
  engine::Task QueryHistoryTeamTreasure(const std::string& treasureId, bool showWaiting);
  engine::Task RefreshTeamTreasure(bool showWaiting);
  engine::Task CompleteTeamTreasure(const std::string& treasureId, bool showWaiting);
  const HaldorDefine::TeamBattleInfo* GetBattleInfo() const;  // null without one
  const HaldorDefine::TeamTreasureInfo* GetTreasureInfo() const;

  // --- The player's team (team.cpp)
  std::string TeamId() const;  // empty without a team
  std::string TeamLogo() const;
  std::string TeamName() const;
  void LoseTeam();  // the backend says that he is in none
  engine::Task RefreshUserTeamData(bool showWaiting) { return {}; }
  const HaldorDefine::UserTeamData* GetUserTeamData() const { return nullptr; }  // none until it was asked for

 private:
  friend Singleton;

  void StartClient();
  bool started_ = false;

  engine::Task DoLogin(HaldorDefine::LoginType type);
  bool logging_in_ = false;

  engine::Task UploadSave();
  engine::Task UploadPoints();
  HaldorDefine::DataFields save_;  // what the next save carries
  std::set<std::string> points_;   // which counters are to be sent

  engine::Task AskServerTime();
  engine::Task CheckClock(std::shared_ptr<bool> valid);
  std::optional<DateTime> server_time_;
  double server_time_came_ = 0;  // real time

  engine::Task FetchStrategies();
  std::map<std::string, std::string> strategies_;  // the player's own id of each

  engine::Task Join(JoinGroupParams join, bool validateTime, std::function<bool()> wanted);
  engine::Task AskMembers(int kind);
  engine::Task UploadGroupSave();
  void KeepMembers(int kind, const Res_GroupInfo& reply);
  struct GroupSave {
    int kind;
    std::string group;
    HaldorDefine::DataFields fields;
  };
  std::vector<GroupSave> group_saves_;  // that wait for their turn
  std::map<int, std::vector<HaldorDefine::RankField>> groups_;

  engine::Task AskBattle(std::optional<std::string> past);
  engine::Task AskTreasure(std::optional<std::string> past);
  engine::Task SendTreasureClaimed(std::string treasureId);
  void KeepBattle(const Res_TeamBattleInfo& reply);
  void KeepTreasure(const Res_TeamTreasureInfo& reply);
  void LoadTeamEvents();
  std::optional<HaldorDefine::TeamBattleInfo> battle_;
  std::optional<HaldorDefine::TeamTreasureInfo> treasure_;
};
