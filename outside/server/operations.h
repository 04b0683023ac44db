// The operations of the online backend. Each reads its request by name, changes the world and returns its reply; the
// table in operations.cpp says at which path it is reached and in which order the request's values come.
//
// An operation runs inside one transaction and is alone in the world while it runs.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "outside/server/wire.h"
#include "outside/server/world.h"

namespace server {

// Reply codes.
enum Code {
  kTaken = 100,  // the account id belongs to somebody else, who is in the reply
  kOk = 200,
  kMalformed = 400,   // a text that has to be JSON is none, a number is out of its range
  kRefused = 403,     // unknown project or user, or the right to do it is missing
  kGone = 404,        // what was named does not exist, or no longer
  kNotInTeam = 1004,  // for the flags of the team events
  kNoTeam = 1005,     // for all else; for a creation: already in a team
  kTeamFull = 1006,
  kSameTeam = 1007,
};

class Request {
 public:
  void Add(std::string_view name, Value value) { values_.emplace_back(name, std::move(value)); }

  const std::string& Text(std::string_view name) const { return std::get<std::string>(Find(name)); }
  int64_t Long(std::string_view name) const { return std::get<int64_t>(Find(name)); }
  int Int(std::string_view name) const { return static_cast<int>(Long(name)); }
  const List& Items(std::string_view name) const { return std::get<List>(Find(name)); }

 private:
  const decltype(Value::is)& Find(std::string_view name) const;

  std::vector<std::pair<std::string_view, Value>> values_;
};

// `me` is the caller, proven by his user id, where the request carries one.
using Operation = List(World& world, const Request& request, const Player& me);

// accounts.cpp
Operation UserUidRegister, UserUidLogin, UserLogin, UserUidBind, UserSaveData, UserOverrideData, QueryUserData,
    DeleteUser, QueryServerTime;
// launch.cpp
Operation Launch, QueryConfigInfo, QueryVersionUpdateInfo, QueryWeChatOpenId;
// ranks.cpp
Operation QueryTopInfo, QueryCycleTopInfo, QueryFameInfo;
// race_operations.cpp
Operation GroupJoin, GroupQuery, GroupQueryByCode, GroupSaveData, SeniorGroupJoin, SeniorGroupQuery,
    SeniorGroupSaveData, SeniorGroupAward;
// team_operations.cpp
Operation TeamCreate, TeamEdit, TeamJoin, TeamLeave, TeamKickMember, TeamQuery, TeamQueryInfo, TeamSearch, TeamAddAdmin,
    TeamRemoveAdmin;
// team_events.cpp
Operation QueryTeamBattleInfo, QueryHistoryTeamBattleInfo, QueryTeamTreasureInfo, QueryHistoryTeamTreasureInfo,
    CompleteTeamTreasure, QueryUserTeamData;
// board.cpp
Operation TeamQueryMsg, TeamChat, TeamApplyHelps, TeamGivingLife, TeamSendWelfareMsg, TeamReceiveWelfareMsg;
// mails.cpp
Operation EmailQuery, EmailRead, EmailComplete, EmailMultiComplete;

// archives.cpp: whole save files, which travel unscrambled and not as MessagePack.
struct Archive {
  int code = kRefused;
  std::string upload_code, bytes;
};
Archive StoreArchive(World& world, const std::string& project, const std::string& user, const Archive& archive);
Archive FetchArchive(World& world, const std::string& project, const std::string& user);

// Parts of several replies.
Value UserEntry(World& world, const Player& player);
Value MailsOf(World& world, const Player& me);
Value TopLists(World& world, const Player& me, const List& categories);

struct Entry {
  const char* path;
  const char* values;  // after the project id, in order: "name" is a text, "name:int" and so on
  Operation* answer;
};
const Entry* FindOperation(std::string_view path);

// Reads the request and answers it: the reply, not yet scrambled. Throws a WireError for a request that is not as the
// table says.
List Answer(World& world, const Entry& entry, std::string_view body);

}  // namespace server
