/*
 * Finds the operation for a path and turns the packed body of a request into named values for it.
 * Answer walks through the description in the table entry, reads one value for each word and
 * stores it in a Request under that name, then checks the project and the user before it calls the
 * operation. Order and types on the wire are therefore set by the table alone, and its names have
 * to be the ones that the operations ask for.
 */
#include "outside/server/operations.h"

#include <set>
#include <stdexcept>

namespace server {
namespace {

// Words are parted by single blanks, and what follows a colon selects the type in ReadValue;
// without a colon the value is a text. The project id comes before all of them and is not listed.
// A value named user has a second effect: Answer looks the caller up and refuses the request when
// there is no such player.
constexpr Entry kOperations[] = {
    {"v1/userRegister", "country platform:int channel:int version userCategory origin campaign", UserUidRegister},
    {"v1/userUidLogin", "country platform:int channel:int version uid userCategory origin campaign uidCategory",
     UserUidLogin},
    {"v2/userLogin", "user version platform:int", UserLogin},
    {"v1/userBind", "user uidCategory uid version platform:int channel:int", UserUidBind},
    {"v2/userSaveData", "user data platform:int", UserSaveData},
    {"v1/userOverrideData", "user data platform:int", UserOverrideData},
    {"v2/queryUserData", "user platform:int", QueryUserData},
    {"v2/deleteUser", "user platform:int", DeleteUser},
    {"v1/queryServerTime", "", QueryServerTime},

    {"v7/launch", "user language platform:int channel:int sections:kinds categories:kinds digests:digests", Launch},
    {"v1/queryConfigInfo", "platform:int channel:int version user language digests:digests", QueryConfigInfo},
    {"v1/queryVersionUpdateInfo", "platform:int channel:int version user language", QueryVersionUpdateInfo},
    {"v1/weChatQuerySession", "code", QueryWeChatOpenId},

    {"v4/queryTopInfo", "user platform:int categories:kinds", QueryTopInfo},
    {"v1/queryCycleTopInfo", "user category:int", QueryCycleTopInfo},
    {"v1/queryFameInfo", "platform:int", QueryFameInfo},

    {"v3/joinGroup", "platform:int user start:long end:long data category:int level:int", GroupJoin},
    {"v3/queryGroup", "platform:int group category:int", GroupQuery},
    {"v3/queryGroupByCode", "platform:int user start:long end:long category:int level:int", GroupQueryByCode},
    {"v2/saveDataToGroup", "platform:int user group data category:int", GroupSaveData},
    {"v1/joinSeniorGroup", "platform:int user data category:int", SeniorGroupJoin},
    {"v1/querySeniorGroup", "platform:int user group category:int", SeniorGroupQuery},
    {"v1/saveDataSeniorGroup", "platform:int user group data category:int", SeniorGroupSaveData},
    {"v1/completeAwardSeniorGroup", "platform:int user group category:int", SeniorGroupAward},

    {"v1/createTeam", "user logo name description status:int minJoinLevel:int data", TeamCreate},
    {"v1/editTeam", "user logo description status:int minJoinLevel:int", TeamEdit},
    {"v2/joinTeam", "user team", TeamJoin},
    {"v1/leaveTeam", "user", TeamLeave},
    {"v1/kickTeamMember", "user member", TeamKickMember},
    {"v2/queryTeam", "user", TeamQuery},
    {"v3/queryTeamInfo", "platform:int team", TeamQueryInfo},
    {"v2/searchTeam", "platform:int name", TeamSearch},
    {"v1/addTeamAdmin", "user member", TeamAddAdmin},
    {"v1/removeTeamAdmin", "user member", TeamRemoveAdmin},

    {"v1/queryUserTeamData", "user", QueryUserTeamData},
    {"v1/queryTeamBattleInfo", "user", QueryTeamBattleInfo},
    {"v1/queryHistoryTeamBattleInfo", "event user", QueryHistoryTeamBattleInfo},
    {"v1/queryTeamTreasureInfo", "user", QueryTeamTreasureInfo},
    {"v1/queryHistoryTeamTreasureInfo", "event user", QueryHistoryTeamTreasureInfo},
    {"v1/completeTeamTreasure", "user event", CompleteTeamTreasure},

    {"v3/queryTeamMsg", "user digest", TeamQueryMsg},
    {"v2/chatInTeam", "user content param", TeamChat},
    {"v3/applyHelpInTeam", "user lives:int param", TeamApplyHelps},
    {"v1/givingLifeInTeam", "user message", TeamGivingLife},
    {"v1/sendTeamWelfareMsg", "user strategy param", TeamSendWelfareMsg},
    {"v1/receiveWelfareTeamMsg", "user message", TeamReceiveWelfareMsg},

    {"v2/queryUserEmail", "user language", EmailQuery},
    {"v1/readUserEmail", "user mail", EmailRead},
    {"v1/completeUserEmail", "user mail data", EmailComplete},
    {"v1/multiCompleteUserEmail", "user mails:texts data", EmailMultiComplete},
};

// A list is taken element by element: an announced count that does not come true ends in an error, not in memory.
template <typename ReadItem>
List ReadList(Reader& reader, ReadItem item) {
  List list;
  for (size_t left = reader.Array(); left > 0; --left) list.push_back(item());
  return list;
}

// Gives the kind of value that the getters of Request expect: an int is widened to int64_t, so
// that Long and Int both work on it. An unknown type is a mistake in the table and not in the
// request, hence a logic_error and no WireError.
Value ReadValue(Reader& reader, std::string_view type) {
  if (type.empty()) return SoundText(reader.Text());
  if (type == "int") return int64_t{reader.Int()};
  if (type == "long") return reader.Long();
  if (type == "kinds") {  // each counts once, however often it is named
    std::set<int64_t> kinds;
    for (size_t left = reader.Array(); left > 0; --left) kinds.insert(reader.Int());
    // The set has sorted them as well: 3, 1, 3 arrives as 1, 3.
    return List(kinds.begin(), kinds.end());
  }
  if (type == "texts") return ReadList(reader, [&] { return Value(reader.Text()); });
  if (type == "digests") {  // pairs of a category and the digest of what the caller has of it
    return ReadList(reader, [&] {
      // Checked before the parts are read, since a pair of another length would shift every value
      // that follows.
      if (reader.Array() != 2) throw WireError("is no pair");
      Value category = int64_t{reader.Int()};
      return Value(List{category, reader.Text()});
    });
  }
  throw std::logic_error("no such type: " + std::string(type));
}

}  // namespace

// A missing name means that the table and the operation disagree, which no request can cause, so
// it is not reported as a WireError.
const decltype(Value::is)& Request::Find(std::string_view name) const {
  for (const auto& [key, value] : values_) {
    if (key == name) return value.is;
  }
  throw std::logic_error("the request has no value named " + std::string(name));
}

// The whole path has to match, version included: v2/joinTeam is found, v1/joinTeam is not. Null
// when nothing matches.
const Entry* FindOperation(std::string_view path) {
  for (const Entry& entry : kOperations) {
    if (path == entry.path) return &entry;
  }
  return nullptr;
}

// The whole body is read before project and user are checked. A malformed request therefore ends
// in a WireError even when its user is unknown, while a well-formed one from an unknown user gets
// the reply kRefused.
List Answer(World& world, const Entry& entry, std::string_view body) {
  Reader reader(body);
  Request request;
  // Follows the value being read, so that the error at the end can name it.
  std::string_view name = "project";
  try {
    std::string project = reader.Text();
    std::string_view rest = entry.values;
    bool has_user = false;
    while (!rest.empty()) {
      std::string_view word = rest.substr(0, rest.find(' '));
      // Drops the word and the blank after it. The last word has no blank, and the min keeps the
      // cut inside the text: of "user team" first 5 characters go, then 4.
      rest.remove_prefix(std::min(word.size() + 1, rest.size()));
      name = word.substr(0, word.find(':'));
      // In "level:int" the type starts at 6, behind the colon; for "user" the min gives 4, thus an
      // empty type, which means a text. The name stays a view into the table's literals, which
      // outlive the request.
      request.Add(name, ReadValue(reader, word.substr(std::min(name.size() + 1, word.size()))));
      has_user = has_user || name == "user";
    }
    // Bytes left over are blamed on the last value read, as in "v2/joinTeam: team is not the last
    // value".
    if (!reader.AtEnd()) throw WireError("is not the last value");

    if (project != world.rules.project) return {kRefused, nullptr};
    // Without a user in the request the operation gets an empty Player, so it must not rely on
    // `me`.
    if (!has_user) return entry.answer(world, request, {});
    std::optional<Player> me = FindUser(world, request.Text("user"));
    return me ? entry.answer(world, request, *me) : List{kRefused, nullptr};
  } catch (const WireError& error) {
    throw WireError(std::string(entry.path) + ": " + std::string(name) + " " + error.what());
  }
}

}  // namespace server
