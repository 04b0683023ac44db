// The player's team: finding, founding, joining, leading and leaving one.
#include <algorithm>

#include "engine/data/store.h"
#include "game/backend/client/teams.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"
#include "game/core/pop_param.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"

using backend_work::ChangeTurn;
using backend_work::CodeOf;
using backend_work::kNoTeam;
using backend_work::Log;

namespace {

// TeamId, TeamLogo and TeamName read these from the store and not from my_team_, so they do not
// need the team's full record to be loaded.
constexpr char kId[] = "Haldor_TeamId", kLogo[] = "Haldor_TeamLogo", kName[] = "Haldor_TeamName";
constexpr char kFounding[] = "Haldor_TeamFounding";  // one was sent off, and nobody has answered
constexpr char kUserTeamCache[] = "UserTeamDataCache";
// The first is how QueryUserTeamData says that he has no team; the other calls here say it with
// kNoTeam.
constexpr int kNoTeamForFlags = 1004, kFull = 1006, kSameTeam = 1007;

// Of a change for which the player waits: he hears it when nothing came of it, but for the codes that are expected. Who
// could not be logged in sends nothing, and gets no answer.
template <class Reply>
int AnswerTo(const engine::Pending<Reply>& reply, const char* operation, std::initializer_list<int> expected = {},
             const char* refused = "TeamRefused") {
  const int code = CodeOf(reply, operation, expected);
  // An expected code goes back in silence, for the caller to deal with. With TeamJoin's list, 1006
  // is left to Join, while 0 or a code outside the list is told to the player here.
  if (code != 200 && std::ranges::count(expected, code) == 0) backend_work::TellFailure(code, refused);
  return code;
}

void TrackMember(bool member) {
  PlatformMgr::SetTa([member](PlatformMgr::Props& values) { values["is_join_team"] = member; });
}

// Sent for joining as well as for founding; is_create tells the two apart.
void TrackNewTeam(bool founded) {
  PlatformMgr::TrackTA("create_team", [founded](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["is_create"] = founded;
    values["activity_day"] = PrefsStore::GetInt(cv_Z4K9ActiveDays);
    values["playgame_count"] = PrefsStore::GetInt(cv_Z4K9OpenTimes);
    values["gold_count"] = ResourceMgr::GetCount(fr_Coin);
  });
}

}  // namespace

std::string Orvane_BackendMgr::TeamId() const { return engine::store::Text(kId); }
std::string Orvane_BackendMgr::TeamLogo() const { return engine::store::Text(kLogo); }
std::string Orvane_BackendMgr::TeamName() const { return engine::store::Text(kName); }

void Orvane_BackendMgr::SetTeam(const std::string& id, const std::string& logo, const std::string& name) {
  engine::store::SetText(kId, id);
  engine::store::SetText(kLogo, logo);
  engine::store::SetText(kName, name);
}

// --- Finding one

engine::Task Orvane_BackendMgr::QueryTeam(bool showWaiting) {
  return backend_work::Start(AskTeams(std::nullopt), showWaiting);
}
engine::Task Orvane_BackendMgr::SearchTeam(const std::string& name, bool showWaiting) {
  return backend_work::Start(AskTeams(name), showWaiting);
}

// Those that the backend recommends, or those of a name. Only what was asked for last is shown.
engine::Task Orvane_BackendMgr::AskTeams(std::optional<std::string> name) {
  // Each question takes a new number, and an answer counts only while its number is the latest. If
  // search 7 goes out while 6 is waiting, a late 6 is dropped. The list is emptied at once, so a
  // question that fails leaves nothing of the one before.
  const int asked = ++teams_asked_;
  team_list_.clear();
  if (!name) {
    Log("查询推荐社团");
    co_await GetUserId();
    if (!HasLogin()) co_return;
    auto reply = HaldorSdk::TeamQuery(UserId());
    co_await reply;
    if (CodeOf(reply, "TeamQuery") != 200) co_return;
    Log("查询社团成功");
    if (asked == teams_asked_) team_list_ = reply.Value()->teamBaseInfoList;
    co_return;
  }
  Log("搜索社团:{0}", *name);
  // A search sends no user id, so unlike the recommendations it does not wait for the login.
  auto reply = HaldorSdk::TeamSearch(name);
  co_await reply;
  if (CodeOf(reply, "TeamSearch") != 200) co_return;
  Log("搜索社团:{0}成功", *name);
  if (asked != teams_asked_) co_return;
  team_list_ = reply.Value()->teamBaseInfoList;
  // Only a search announces that nothing was found, and only the latest one, because an overtaken
  // answer has returned above.
  if (team_list_.empty()) ZEventSystem::Dispatch(bw_OnSearchTeamEmpty);
}

const std::vector<TeamBaseInfo>& Orvane_BackendMgr::GetTeamList() const { return team_list_; }

engine::Task Orvane_BackendMgr::QueryTeamInfo(const std::string& teamId, bool showWaiting) {
  return backend_work::Start(AskTeamInfo(teamId), showWaiting);
}

// The id is taken by value, because the coroutine goes on after its caller has returned and a
// reference could by then point to nothing.
engine::Task Orvane_BackendMgr::AskTeamInfo(std::string teamId) {
  // Two counters guard two things: team_info_asked_ the team being looked at, team_changes_ the
  // player's own. They are checked apart, so an answer that a newer question has overtaken can
  // still set his own team right.
  const int asked = ++team_info_asked_, joined = team_changes_;
  Log("查询社团信息:{0}", teamId);
  co_await GetUserId();
  bool success = false;
  if (HasLogin()) {
    auto reply = HaldorSdk::TeamQueryInfo(teamId);
    co_await reply;
    // A 200 whose team has no id counts as a failure.
    success = CodeOf(reply, "TeamQueryInfo") == 200 && !reply.Value()->team.id.value_or("").empty();
    if (success) {
      Log("查询社团信息{0}成功", teamId);
      auto team = std::make_shared<Team>(std::move(reply.Value()->team));
      // He may have changed his team while the answer was on its way.
      if (joined == team_changes_) CompareWithMine(team);
      // Comes after CompareWithMine, where LoseTeam may have cleared temp_team_; the team that he
      // looked up is shown all the same.
      if (asked == team_info_asked_) temp_team_ = team;
    }
  }
  // Goes out on failure and without a login too, so that whoever waits for the result hears of it.
  ZEventSystem::Dispatch(bw_OnQueryTeamInfoResult, {success});
}

// He may have come in or gone while the answer to that was lost.
void Orvane_BackendMgr::CompareWithMine(std::shared_ptr<Team> team) {
  const bool was_mine = team->id == TeamId();
  // The member list decides, by the MD5 of his id. A team that came without one counts as a team
  // he is not in.
  const bool mine = team->memberDictionary && team->memberDictionary->Find(UserIdMD5());
  if (mine && was_mine) KeepMyTeam(team);
  // Found sets kFounding and EnterTeam clears it. If it is still set and he leads this team, he
  // enters it as its founder; otherwise he enters it as one who joined.
  if (mine && !was_mine) EnterTeam(team, engine::store::Int(kFounding) && team->leaderId == UserIdMD5(), true);
  if (!mine && was_mine) LoseTeam();
}

std::shared_ptr<const Team> Orvane_BackendMgr::GetMyTeamData() const { return my_team_; }
std::shared_ptr<const Team> Orvane_BackendMgr::GetTempTeamData() const { return temp_team_; }

// Sets the store and the record in memory in one go, so that TeamId() and my_team_ speak of the
// same team.
void Orvane_BackendMgr::KeepMyTeam(std::shared_ptr<Team> team) {
  SetTeam(team->id.value_or(""), team->logo.value_or(""), team->name.value_or(""));
  if (temp_team_ && temp_team_->id == team->id) temp_team_ = team;  // one record, so that both tell the same
  my_team_ = std::move(team);
}

// --- Coming and going

engine::Task Orvane_BackendMgr::CreateTeam(const std::string& logo, const std::string& name, const std::string& desc,
                                           int status, int minLevel, const std::string& data) {
  return backend_work::Start(Found({logo, name, desc, status, minLevel, data}), true);
}

engine::Task Orvane_BackendMgr::Found(CreateTeamParams team) {
  // Declared before the first wait and in scope until the coroutine ends, so it is still there
  // while EnterTeam works on the answer. Join, Leave, Edit, Kick and SetAdmin do the same.
  ChangeTurn turn;
  Log("创建社团，logo:{0} name:{1} desc:{2} status:{3} minLevel:{4} data:{5}", *team.logo, *team.name,
      *team.description, team.status, team.minJoinLevel, *team.data);
  co_await turn.Mine();
  co_await GetUserId();
  // Written before the request goes out, so that the mark is there even if the answer never comes.
  // CompareWithMine can then recognise the team as one that he founded.
  engine::store::SetInt(kFounding, 1);
  auto reply = HaldorSdk::TeamCreate(UserId(), team);
  co_await reply;
  const int code = AnswerTo(reply, "TeamCreate", {kNoTeam});  // which here means: he has one already
  // Both codes go on to EnterTeam with the team in the reply, which for kNoTeam is the one that he
  // has already. Any other code leaves the mark set.
  if (code != 200 && code != kNoTeam) co_return;
  Log(code == 200 ? "创建社团成功" : "已有所属社团");
  EnterTeam(std::make_shared<Team>(std::move(reply.Value()->team)), true, true);
}

engine::Task Orvane_BackendMgr::JoinTeam(const std::string& teamId, bool showWaiting) {
  return backend_work::Start(Join(teamId), showWaiting);
}

engine::Task Orvane_BackendMgr::Join(std::string teamId) {
  ChangeTurn turn;
  Log("加入社团，ID:{0}", teamId);
  co_await turn.Mine();
  co_await GetUserId();
  auto reply = HaldorSdk::TeamJoin(UserId(), teamId);
  co_await reply;
  const int code = AnswerTo(reply, "TeamJoin", {kFull, kSameTeam}, "JoinTeamPrivate");  // since he looked at it
  if (code == kFull) {
    Log("加入的社团已经满员");
    HintAt(nullptr, "JoinTeamFull");
  }
  // CompareWithMine looks for him in the team's member list when that answer comes, and enters the
  // team if he is there.
  if (code == 0) QueryTeamInfo(teamId, false);  // only the answer may be lost: he is in it, and out of the old one
  if (code != 200 && code != kSameTeam) co_return;
  Log(code == 200 ? "加入社团成功" : "申请加入的社团与用户当前社团相同");
  // For kSameTeam the last argument is false: the board already belongs to this team and is kept.
  EnterTeam(std::make_shared<Team>(std::move(reply.Value()->team)), false, code == 200);
}

// The one way into a team, from Found, Join and CompareWithMine. The order matters: first the
// counter, then the state of the new team, and the events last. A team without an id changes
// nothing.
void Orvane_BackendMgr::EnterTeam(std::shared_ptr<Team> team, bool founded, bool new_board) {
  if (team->id.value_or("").empty()) return;
  // Answers still on their way compare this with the count they started from. From here on those
  // about the old team are dropped, in AskTeamInfo, AskUserTeamData, AskBattle and AskTreasure.
  ++team_changes_;
  engine::store::SetInt(kFounding, 0);
  if (new_board) ClearBoard();
  // Set before KeepMyTeam, which is given the pointer by move. Afterwards temp_team_ and my_team_
  // share one record.
  temp_team_ = team;
  KeepMyTeam(std::move(team));
  ClearUserTeamData();
  // Standings are those of the old team, but for an event that is over: what was won in one stays.
  const DateTime now = TimeUtil::GetUtcNow();
  // A battle that ends at 12:00 is dropped at 11:59 and kept from 12:00 on, since the end itself
  // no longer counts as running.
  if (battle_ && now < battle_->EndTime) battle_.reset();
  // Here the id changes and not the record; GetTreasureInfo gives out nothing while the id is
  // empty. With no record at all there is no end to check, and the id goes too.
  if (!treasure_ || now < treasure_->EndTime) SetTeamTreasureId("");
  PrefsStore::SetBool(cv_Z4K9HasJoinedTeam, true);
  if (!founded) QueryTeam(false);
  // Listeners are told only now, with id, record and counter in place, so that what they read
  // belongs to the new team.
  ZEventSystem::Dispatch(bw_OnTeamStateChange);
  ZEventSystem::Dispatch(bw_OnJoinTeamSuccess);
  if (founded) ZEventSystem::Dispatch(bw_OnTeamCreateSuccess);
  TrackMember(true);
  TrackNewTeam(founded);
}

engine::Task Orvane_BackendMgr::LeaveTeam(bool showWaiting) { return backend_work::Start(Leave(), showWaiting); }

engine::Task Orvane_BackendMgr::Leave() {
  ChangeTurn turn;
  Log("离开社团");
  co_await turn.Mine();
  co_await GetUserId();
  auto reply = HaldorSdk::TeamLeave(UserId());
  co_await reply;
  // No code is expected here, so anything but 200 is told to the player and his team stays.
  if (AnswerTo(reply, "TeamLeave") == 200) {
    Log("离开社团成功");
    LoseTeam();
  }
  ZEventSystem::Dispatch(bw_OnLeaveTeamSuccess);
}

// Reached by leaving, and also whenever an answer shows that the backend no longer has him in the
// team. battle_ and treasure_ are not touched; EnterTeam decides about them when he next enters
// one.
void Orvane_BackendMgr::LoseTeam() {
  Log("未有所属社团");
  ++team_changes_;
  SetTeam("", "", "");
  // Must come before my_team_ is cleared, as it needs both ids. Another team that he is only
  // looking at stays.
  if (my_team_ && temp_team_ && my_team_->id == temp_team_->id) temp_team_ = nullptr;
  my_team_ = nullptr;
  ClearUserTeamData();
  ZEventSystem::Dispatch(bw_OnTeamStateChange);
  TrackMember(false);
}

// --- Leading it

engine::Task Orvane_BackendMgr::EditTeam(const std::string& logo, const std::string& desc, int status, int minLevel,
                                         bool showWaiting) {
  // The braces fill EditTeamParams by position, with the level before the status, the other way
  // round than in this method's parameters and in CreateTeam. Both are ints, so the compiler would
  // not notice a swap.
  return backend_work::Start(Edit({logo, desc, minLevel, status}), showWaiting);
}

engine::Task Orvane_BackendMgr::Edit(EditTeamParams changes) {
  ChangeTurn turn;
  Log("编辑社团，logo:{0} desc:{1} status:{2} minLevel:{3} ", *changes.logo, *changes.description, changes.status,
      changes.minJoinLevel);
  co_await turn.Mine();
  co_await GetUserId();
  auto reply = HaldorSdk::TeamEdit(UserId(), changes);
  co_await reply;
  const int code = AnswerTo(reply, "TeamEdit", {kNoTeam});
  // The backend has him in no team, so what is held here goes as well. Kick and SetAdmin do the
  // same.
  if (code == kNoTeam) LoseTeam();
  if (code != 200) co_return;
  Log("编辑社团成功");
  // The values that were sent are copied into the record, not read from the reply. There may be no
  // record, when the team's data has not been loaded or he lost the team in the meantime.
  if (my_team_) {
    my_team_->logo = changes.logo;
    my_team_->description = changes.description;
    my_team_->status = changes.status;
    my_team_->minJoinLevel = changes.minJoinLevel;
    // Passes the record through once more so that the logo in the store follows. If temp_team_
    // shares the record, it shows the changes too.
    KeepMyTeam(my_team_);
  }
  ZEventSystem::Dispatch(bw_OnTeamEditSuccess);
}

engine::Task Orvane_BackendMgr::KickTeamMember(const std::string& kickMemberMd5, bool showWaiting) {
  return backend_work::Start(Kick(kickMemberMd5), showWaiting);
}

engine::Task Orvane_BackendMgr::Kick(std::string member) {
  ChangeTurn turn;
  Log("踢出成员:{0}", member);
  co_await turn.Mine();
  co_await GetUserId();
  auto reply = HaldorSdk::TeamKickMember(UserId(), member);
  co_await reply;
  const int code = AnswerTo(reply, "TeamKickMember", {kNoTeam});
  if (code == kNoTeam) LoseTeam();
  if (code == 200) Log("踢出成员:{0}成功", member);
}

engine::Task Orvane_BackendMgr::AddTeamAdmin(const std::string& md5, bool showWaiting) {
  return backend_work::Start(SetAdmin(md5, true), showWaiting);
}
engine::Task Orvane_BackendMgr::RemoveTeamAdmin(const std::string& md5, bool showWaiting) {
  return backend_work::Start(SetAdmin(md5, false), showWaiting);
}

engine::Task Orvane_BackendMgr::SetAdmin(std::string md5, bool admin) {
  // The admin list is part of the full record, so without one nothing is sent and no turn is
  // taken.
  if (!my_team_) co_return;
  ChangeTurn turn;
  Log(admin ? "增加管理员{0}" : "移除管理员{0}", md5);
  co_await turn.Mine();
  co_await GetUserId();
  if (!HasLogin()) co_return;
  // Shared by both branches. reply is a pointer that is followed only after the code has proved to
  // be 200, and my_team_ is tested again because it may have gone during the waits.
  auto done = [this, md5, admin](const AdminReply* reply, int code) {
    if (code == kNoTeam) LoseTeam();
    if (code != 200) return;
    Log(admin ? "增加管理员{0}成功" : "移除管理员{0}成功", md5);
    if (my_team_) my_team_->adminList = reply->adminList;
  };
  if (admin) {
    auto reply = HaldorSdk::TeamAddAdmin(UserId(), md5);
    co_await reply;
    // CodeOf and not AnswerTo: a failure here is not told to the player through TellFailure.
    done(reply.Value(), CodeOf(reply, "TeamAddAdmin", {kNoTeam}));
  } else {
    auto reply = HaldorSdk::TeamRemoveAdmin(UserId(), md5);
    co_await reply;
    done(reply.Value(), CodeOf(reply, "TeamRemoveAdmin", {kNoTeam}));
  }
}

// --- How the player stands with its events

engine::Task Orvane_BackendMgr::RefreshUserTeamData(bool showWaiting) {
  // Without a team nothing is asked, and no bw_OnQueryUserTeamDataResult follows.
  return TeamId().empty() ? engine::Task() : QueryUserTeamData(showWaiting);
}
engine::Task Orvane_BackendMgr::QueryUserTeamData(bool showWaiting) {
  return backend_work::Start(AskUserTeamData(), showWaiting);
}

engine::Task Orvane_BackendMgr::AskUserTeamData() {
  // Counted before the first wait, so a change of team during the login also makes the answer
  // void.
  const int joined = team_changes_;
  Log("查询用户社团数据");
  co_await GetUserId();
  int code = 0;
  if (HasLogin()) {
    auto reply = HaldorSdk::QueryUserTeamData(UserId());
    co_await reply;
    code = CodeOf(reply, "QueryUserTeamData", {kNoTeamForFlags});
    // Must stand before the next test. Otherwise a late 1004 about the time before he joined would
    // throw him out of the team that he has just entered.
    if (joined != team_changes_) code = 0;  // it speaks of another team
    if (code == kNoTeamForFlags) LoseTeam();
    if (code == 200) {
      user_team_ = HaldorDefine::UserTeamData{reply.Value()->userTeamData};
      Log("查询用户社团信息成功: isBattleOpen:{0} isBattleLessMinMember:{1} isBattleBan:{2} isTreasureOpen:{3} "
          "isTreasureChangeTeam:{4}",
          user_team_->isBattleOpen, user_team_->isBattleLessMinMember, user_team_->isBattleBan,
          user_team_->isTreasureOpen, user_team_->isTreasureChangeTeam);
      // Kept so that LoadUserTeamData can bring the flags back before the backend has answered.
      backend_cache::Save(kUserTeamCache, *user_team_);
    }
  }
  // Having no team is a full answer and counts as success. False stands for a failed call, a
  // missing login or an answer about another team.
  ZEventSystem::Dispatch(bw_OnQueryUserTeamDataResult, {code == 200 || code == kNoTeamForFlags});
}

// Points into user_team_ and is null when there are no flags. It should not be held across a wait,
// since ClearUserTeamData empties what it points to.
const HaldorDefine::UserTeamData* Orvane_BackendMgr::GetUserTeamData() const {
  return user_team_ ? &*user_team_ : nullptr;
}

void Orvane_BackendMgr::ClearUserTeamData() {
  user_team_.reset();
  // The cache is overwritten too, or LoadUserTeamData would bring back the flags of a team that he
  // has left.
  backend_cache::Write(kUserTeamCache, "");
}

// If nothing can be loaded, user_team_ stays as it is.
void Orvane_BackendMgr::LoadUserTeamData() {
  if (HaldorDefine::UserTeamData flags; backend_cache::Load(kUserTeamCache, &flags)) user_team_ = flags;
}
