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
#include "game/backend/client/teams.h"
#include "game/backend/wrapper/haldor_define.h"
#include "game/backend/wrapper/mail_data.h"
#include "game/backend/wrapper/rank_data.h"
#include "game/backend/wrapper/team_data.h"
#include "game/backend/wrapper/team_event_data.h"
#include "game/core/tick.h"
#include "game/ids/groups.h"

struct BoardDeed;
struct JoinGroupParams;
struct Res_EmailQuery;
struct Res_GroupInfo;
struct Res_TeamBattleInfo;
struct Res_TeamTreasureInfo;
struct Res_TopInfo;
struct TeamMsg;

class Orvane_BackendMgr final : public UpdatableSingleton<Orvane_BackendMgr> {
 public:
  static Orvane_BackendMgr& Instance();  // starts the client when it is first asked for

  // --- Start and end (backend_mgr.cpp)
  void UseServer(int index);           // another place of the settings' list: from the next start, as a new player
  static void FollowLogSwitch();       // its client has a log of its own
  void FinishChanges(double seconds);  // the game ends: what is under way gets so much real time, the frames none

  // --- Who plays (identity.cpp)
  engine::Task Login(HaldorDefine::LoginType type, bool showWaiting);
  bool HasLogin() const { return !UserId().empty(); }
  void Logout();                  // the next operation logs in anew
  std::string UserId() const;     // whoever knows it is the player: never logged, shown to testers alone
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
  using enum Group;
  std::string GroupId(int kind) const;  // empty without a group
  void SetGroupId(int kind, const std::string& id);
  // `wanted` is asked when the answer comes: one that nobody wants any more changes nothing. It ends with the returned
  // task.
  engine::Task JoinGroup(int kind, DateTime start, DateTime end, bool validateTime, int level,
                         std::function<bool()> wanted, bool showWaiting, const HaldorDefine::DataFields& fields);
  engine::Task QueryGroupMember(int kind);
  void SaveGroupData(int kind, const HaldorDefine::DataFields& fields);
  // What the rivals of a race see of him, and what they race for; each race says it at the start.
  struct GroupProfile {
    std::function<HaldorDefine::DataFields()> fields;
    int HaldorData::*count = nullptr;
    bool ranked = true;  // the most stand first; else the race orders them itself, by when each score was reached
  };
  void SetGroupProfile(int kind, GroupProfile profile) { profiles_[kind] = std::move(profile); }
  const GroupProfile& GetGroupProfile(int kind) { return profiles_[kind]; }  // an empty one for no race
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
  bool IsTreasureCurrent() const { return treasure_current_; }  // the last question for it was answered

  // --- The player's team (team.cpp)
  std::string TeamId() const;  // empty without a team
  std::string TeamLogo() const;
  std::string TeamName() const;
  engine::Task QueryTeam(bool showWaiting);  // teams that the backend recommends
  engine::Task SearchTeam(const std::string& name, bool showWaiting);
  const std::vector<TeamBaseInfo>& GetTeamList() const;  // what was found last
  engine::Task QueryTeamInfo(const std::string& teamId, bool showWaiting);
  std::shared_ptr<const Team> GetTempTeamData() const;  // what was asked for last
  std::shared_ptr<const Team> GetMyTeamData() const;    // none after a start, until it is asked for
  engine::Task CreateTeam(const std::string& logo, const std::string& name, const std::string& desc, int status,
                          int minLevel, const std::string& data);
  engine::Task EditTeam(const std::string& logo, const std::string& desc, int status, int minLevel, bool showWaiting);
  engine::Task JoinTeam(const std::string& teamId, bool showWaiting);
  engine::Task LeaveTeam(bool showWaiting);
  engine::Task KickTeamMember(const std::string& kickMemberMd5, bool showWaiting);
  engine::Task AddTeamAdmin(const std::string& md5, bool showWaiting);
  engine::Task RemoveTeamAdmin(const std::string& md5, bool showWaiting);
  void LoseTeam();  // the backend says that he is in none
  engine::Task QueryUserTeamData(bool showWaiting);
  engine::Task RefreshUserTeamData(bool showWaiting);         // nothing without a team
  const HaldorDefine::UserTeamData* GetUserTeamData() const;  // none until it was asked for
  void ClearUserTeamData();

  // --- Its message board (board.cpp)
  engine::Task QueryTeamMsg(bool requireSort, bool showWaiting);
  const std::vector<HaldorDefine::TeamMsg>& GetTeamMsgList() const;  // the newest first
  bool HasReadBoard() const { return board_read_; }                  // whether the last question brought all of it
  engine::Task TeamChat(const std::string& content, bool showWaiting);
  std::string TakeUnsaid();  // what he wrote last and the board never got; once
  engine::Task RequestTeamHelp(int helpLimit, bool showWaiting);
  engine::Task GiveTeamHelp(std::string msgId, bool showWaiting);
  engine::Task SendTeamWelfare(const std::string& id, bool showWaiting);
  engine::Task ClaimTeamWelfare(std::string msgId, bool showWaiting);
  // True once for each message: whoever pays the player for a deed on the board asks first.
  bool ClaimMsg(const std::string& id);

  // --- Mails (mails.cpp)
  engine::Task QueryEmail(bool showWaiting);
  const std::vector<HaldorDefine::EmailData>& GetEmailListByType(HaldorDefine::EmailType type);
  int GetMailCount(HaldorDefine::EmailType type);
  engine::Task CompleteEmail(std::string emailId, const std::string& data, bool showWaiting);  // it was taken

  // --- Leaderboards of all time (ranks.cpp)
  engine::Task QueryRank(HaldorDefine::RankType rankType, bool showWaiting);
  engine::Task QueryRank(bool playerOrTeam, bool showWaiting);
  engine::Task QueryRank(bool showWaiting);
  // Players. His own row is always there, as he is now; beyond the ranked places it is the last.
  const std::vector<HaldorDefine::RankField>& GetRank(HaldorDefine::RankType type);
  const std::vector<HaldorDefine::TeamRankField>& GetTeamRank(HaldorDefine::RankType type);
  int GetRankMax(HaldorDefine::RankType type);    // how many places are ranked
  bool IsRankEmpty(HaldorDefine::RankType type);  // nobody but the player

  // --- Leaderboards of the month (cycle_ranks.cpp)
  engine::Task QueryCycleRank(HaldorDefine::CycleRankType cycleRankType, bool showWaiting);
  const std::vector<HaldorDefine::CyclePlayerRankFiled>& GetCyclePlayerRank(bool global);
  const std::vector<HaldorDefine::CycleTeamRankFiled>& GetCycleTeamRank(bool global);
  const std::vector<HaldorDefine::CycleMasterData<HaldorDefine::CyclePlayerRankFiled>>& GetPlayerMasterData();
  const std::vector<HaldorDefine::CycleMasterData<HaldorDefine::CycleTeamRankFiled>>& GetTeamMasterData();
  int GetCycleRankMax(HaldorDefine::CycleRankType rankType, bool global);
  int GetCycleRankMeIndex(HaldorDefine::CycleRankType rankType, bool global);  // outside of the list: not in it
  std::optional<DateTime> GetCycleEndTime();                                   // UTC; none before the first answer
  bool IsCycleRankEmpty(HaldorDefine::CycleRankType type);

  // --- The hall of fame (fame.cpp)
  engine::Task QueryFameInfo(bool showWaiting);
  const HaldorDefine::FameInfoList* GetFameInfoList();  // none before the first answer

  // --- Made-up players for a test server (made_up.cpp)
  engine::Task AddFakeData(int index);
  engine::Task AddFakeDataOfGroup(int kind, DateTime start, DateTime end, int level);

 private:
  friend Singleton;

  void StartClient();
  bool started_ = false;

  engine::Task DoLogin(HaldorDefine::LoginType type);
  bool logging_in_ = false;

  engine::Task UploadSave();
  engine::Task UploadPoints();
  HaldorDefine::DataFields save_;  // what the next save carries
  bool save_waits_ = false;        // and is on its way to begin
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
  std::map<int, GroupProfile> profiles_;

  engine::Task AskBattle(std::optional<std::string> past);
  engine::Task AskTreasure(std::optional<std::string> past);
  engine::Task SendTreasureClaimed(std::string treasureId);
  void KeepBattle(const Res_TeamBattleInfo& reply);
  void KeepTreasure(const Res_TeamTreasureInfo& reply);
  void LoadTeamEvents();
  std::optional<HaldorDefine::TeamBattleInfo> battle_;
  std::optional<HaldorDefine::TeamTreasureInfo> treasure_;
  bool treasure_current_ = false;

  engine::Task AskTeams(std::optional<std::string> name);
  engine::Task AskTeamInfo(std::string teamId);
  engine::Task Found(CreateTeamParams team);
  engine::Task Join(std::string teamId);
  engine::Task Leave();
  engine::Task Edit(EditTeamParams changes);
  engine::Task Kick(std::string member);
  engine::Task SetAdmin(std::string md5, bool admin);
  engine::Task AskUserTeamData();
  void CompareWithMine(std::shared_ptr<Team> team);
  void EnterTeam(std::shared_ptr<Team> team, bool founded, bool new_board);
  void KeepMyTeam(std::shared_ptr<Team> team);
  void SetTeam(const std::string& id, const std::string& logo, const std::string& name);
  void LoadUserTeamData();
  std::vector<TeamBaseInfo> team_list_;
  std::shared_ptr<Team> my_team_, temp_team_;
  std::optional<HaldorDefine::UserTeamData> user_team_;
  int teams_asked_ = 0, team_info_asked_ = 0;  // tell an answer that was overtaken
  int team_changes_ = 0;                       // and one that came from another team

  engine::Task AskBoard(bool sort);
  void OnTick() override;
  engine::Task SendGift(std::string id);
  template <class Reply>
  engine::Task ChangeBoard(BoardDeed deed, std::function<engine::Pending<Reply>()> send, int post,
                           std::function<void(int)> over);
  template <class Reply>
  engine::Task Say(BoardDeed deed, HaldorDefine::TeamMsg line,
                   std::function<engine::Pending<Reply>(const std::string& param)> send, bool showWaiting);
  template <class Reply>
  engine::Task Deliver(BoardDeed deed, HaldorDefine::TeamMsg line,
                       std::function<engine::Pending<Reply>(const std::string& param)> send);
  void MarkOwnDeeds(HaldorDefine::TeamMsg& msg);
  void MergeBoard(const std::string& md5, const std::vector<::TeamMsg>& msgs);
  void BoardChanged();
  void ClearBoard();
  void SaveBoard();
  void LoadBoard();
  std::vector<HaldorDefine::TeamMsg> board_;
  std::string board_md5_;  // of the backend's list, as it came last
  bool board_read_ = false;
  std::string unsaid_;
  std::set<std::string> helped_;  // requests to which the player gave a life
  int deeds_ = 0;                 // of the player on the board, and lists that came: tells an answer from before
  int board_changes_ = 0;         // those that are on their way
  double next_look_ = 0;          // for gifts that are over

  engine::Task AskMails();
  engine::Task SendMailTaken(std::string id, std::string data);
  void KeepMails(const Res_EmailQuery& reply);
  std::vector<HaldorDefine::EmailData>& MailsOf(HaldorDefine::EmailType type);
  void SetMails(HaldorDefine::EmailType type, std::vector<HaldorDefine::EmailData> mails);
  std::map<HaldorDefine::EmailType, std::vector<HaldorDefine::EmailData>> mails_;
  int mails_asked_ = 0;

  struct PlayerRank {
    std::vector<HaldorDefine::RankField> rows;
    int max = 0;
  };
  engine::Task AskRanks(std::vector<HaldorDefine::RankType> types);
  void KeepRank(HaldorDefine::RankType type, const Res_TopInfo& reply);
  void ShowRank(HaldorDefine::RankType type, std::vector<HaldorDefine::RankField> rows);
  PlayerRank& RankOf(HaldorDefine::RankType type);
  std::map<HaldorDefine::RankType, PlayerRank> ranks_;
  std::map<HaldorDefine::RankType, std::vector<HaldorDefine::TeamRankField>> team_ranks_;

  engine::Task AskCycleRank(int category);
  HaldorDefine::CycleRankData<HaldorDefine::CyclePlayerRankFiled>& MonthOfPlayers();
  HaldorDefine::CycleRankData<HaldorDefine::CycleTeamRankFiled>& MonthOfTeams();
  std::optional<HaldorDefine::CycleRankData<HaldorDefine::CyclePlayerRankFiled>> month_players_;
  std::optional<HaldorDefine::CycleRankData<HaldorDefine::CycleTeamRankFiled>> month_teams_;

  engine::Task MakeUp(int index);
  engine::Task MakeUpRival(int kind, DateTime start, DateTime end, int level);

  engine::Task AskFame();
  std::optional<HaldorDefine::FameInfoList> fame_;
};
