// Groups: the rivals whom the backend gathers for one run of a race, each with the values that he uploads for it.
#include "game/backend/client/groups.h"

#include <algorithm>
#include <sstream>

#include "engine/data/store.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"

using backend_work::ChangeTurn;
using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;
using namespace HaldorDefine;

namespace {

using MemberTexts = std::vector<std::pair<std::string, std::string>>;  // who, and his values as JSON

constexpr int kForgotten = 404;  // a group of long ago: its last standings hold

std::string IdName(int kind) { return "Haldor_GroupId_" + std::to_string(kind); }
std::string CacheName(int kind) { return "GroupCache_" + std::to_string(kind); }
bool Off() { return PrefsStore::GetBool(cv_Z4K9DisableSaveData); }

// The ids here are MD5 texts, so me must be UserIdMD5() and not the plain id. Values that cannot
// be read leave an empty profile, and the member keeps his row.
std::vector<RankField> Rows(const MemberTexts& members, const std::string& me) {
  std::vector<RankField> rows;
  for (const auto& [id, text] : members) {
    std::optional<HaldorData> data = HaldorData::Read(text);
    if (!data) LogError("转换排行榜数据异常，data:{0}", text);
    rows.push_back({.EncryptUserId = id, .Data = data.value_or(HaldorData()), .IsMe = id == me});
  }
  return rows;
}

// Two lines a member.
void SaveMembers(int kind, const MemberTexts& members) {
  std::string all;
  for (const auto& [id, text] : members) {
    std::string line = text;
    // The file is read back line by line, so a break inside the values would shift every pair
    // after it. JSON escapes breaks within its strings, so the raw ones removed here are only
    // layout.
    std::erase_if(line, [](char c) { return c == '\n' || c == '\r'; });
    all += id + "\n" + line + "\n";
  }
  backend_cache::Write(CacheName(kind), all);
}

MemberTexts LoadMembers(int kind) {
  std::istringstream lines(backend_cache::Read(CacheName(kind)));
  MemberTexts members;
  // Takes two lines at a time. An id without a line after it, as at the end of a file cut short,
  // is dropped; an empty line of values still makes a pair.
  for (std::string id, text; std::getline(lines, id) && std::getline(lines, text);) members.emplace_back(id, text);
  return members;
}

// The callback lives as long as somebody waits.
engine::Task Own(engine::Task wait, std::shared_ptr<std::function<bool()>> callback) { co_await wait; }

}  // namespace

std::string Orvane_BackendMgr::GroupId(int kind) const { return engine::store::Text(IdName(kind)); }
void Orvane_BackendMgr::SetGroupId(int kind, const std::string& id) { engine::store::SetText(IdName(kind), id); }

const std::vector<RankField>& Orvane_BackendMgr::GetGroupRankData(int kind) {
  // The second value is true only when the kind had no entry yet, so the file is read once for
  // each kind, even if it gives no rows. KeepMembers makes the entry too, and then the file is not
  // read at all.
  auto [group, unread] = groups_.try_emplace(kind);
  std::vector<RankField>& rows = group->second;
  if (unread) rows = Rows(LoadMembers(kind), UserIdMD5());
  const GroupProfile& profile = profiles_[kind];
  for (RankField& row : rows) {
    // The own row shows what the game holds now, not what was last uploaded. The whole profile is
    // replaced, so values that the fields do not name go back to their defaults.
    if (row.IsMe && profile.fields) row.Data = HaldorData::ReadOrEmpty(ToJson(profile.fields()));
  }
  // Sorted again at each call, as the own row may just have changed. Higher counts go first, and
  // equal ones by name backwards: Ann with 5, Bob with 5 and Cid with 7 give Cid, Bob, Ann.
  // Without a count to compare, the order is by id.
  std::stable_sort(rows.begin(), rows.end(), [&](const RankField& a, const RankField& b) {
    if (!profile.count || !profile.ranked) return a.EncryptUserId < b.EncryptUserId;
    const int first = a.Data.*profile.count, second = b.Data.*profile.count;
    return first != second ? first > second : a.Data.Name > b.Data.Name;
  });
  return rows;
}

void Orvane_BackendMgr::KeepMembers(int kind, const Res_GroupInfo& reply) {
  // The old rivals go even if the answer names no members, so rows of an earlier group do not stay
  // in memory under the new id.
  groups_[kind].clear();
  if (!reply.memberInfoDict) return;
  MemberTexts members;
  for (const auto& [id, text] : *reply.memberInfoDict) members.emplace_back(id, text.value_or(""));
  groups_[kind] = Rows(members, UserIdMD5());
  SaveMembers(kind, members);
}

engine::Task Orvane_BackendMgr::JoinGroup(int kind, DateTime start, DateTime end, bool validateTime, int level,
                                          std::function<bool()> wanted, bool showWaiting, const DataFields& fields) {
  if (Off()) return {};
  JoinGroupParams join{{}, DateTimeToServerTime(start), DateTimeToServerTime(end), ToJson(fields), kind, level};
  if (!wanted) return backend_work::Start(Join(std::move(join), validateTime, [] { return true; }), showWaiting);
  auto owned = std::make_shared<std::function<bool()>>(std::move(wanted));
  // Join gets only a weak pointer; Own holds the callback. Once Own's task is gone, lock() gives
  // null, the answer counts as not wanted, and a callback whose captures may be gone is not
  // called. The local pointer keeps it alive during the call.
  auto ask = [waits = std::weak_ptr(owned)] {
    auto wanted = waits.lock();
    return wanted && (*wanted)();
  };
  return Own(backend_work::Start(Join(std::move(join), validateTime, ask), showWaiting), owned);
}

engine::Task Orvane_BackendMgr::Join(JoinGroupParams join, bool validateTime, std::function<bool()> wanted) {
  ChangeTurn turn;
  const int kind = join.category;
  Log("加入小组，分类:{0} 级别:{1}", kind, join.level);
  co_await turn.Mine();
  co_await GetUserId();
  if (!HasLogin()) co_return;
  // CheckClock gets this shared flag to report its result. Without a check it is true from the
  // start.
  auto valid = std::make_shared<bool>(!validateTime);
  if (validateTime) co_await CheckClock(valid);
  bool success = false;
  if (*valid) {
    join.userId = UserId();
    auto reply = HaldorSdk::GroupJoin(join);
    co_await reply;
    // Asked last, after the wait, because the caller may have lost interest meanwhile. A refusal
    // leaves the stored id and members as they were.
    success = CodeOf(reply, "GroupJoin") == 200 && !reply.Value()->groupId.value_or("").empty() && wanted();
    if (success) {
      Log("加入小组成功");
      // A save that was queued without a group takes up this id in UploadGroupSave.
      SetGroupId(kind, *reply.Value()->groupId);
      KeepMembers(kind, *reply.Value());
    }
  }
  ZEventSystem::Dispatch(bw_OnGroupDataResponse, {kind, success});
}

engine::Task Orvane_BackendMgr::QueryGroupMember(int kind) { return backend_work::Start(AskMembers(kind), false); }

engine::Task Orvane_BackendMgr::AskMembers(int kind) {
  // Remembered before the wait, so that an answer for a group he has left by then can be told
  // apart.
  const std::string id = GroupId(kind);
  bool success = false;
  Log("查询组排行榜, 分类:{0}", kind);
  if (id.empty()) {
    LogError("没有组ID，无法查询");
  } else {
    auto reply = HaldorSdk::GroupQuery(id, kind);
    co_await reply;
    const int code = CodeOf(reply, "GroupQuery", {kForgotten});
    success = (code == 200 || code == kForgotten) && id == GroupId(kind);  // else he is in another one by now
    if (code == 200) Log("查询组成员数据成功");
    // A forgotten group counts as a success but brings no members: the rows and the cache stay.
    if (success && code == 200) KeepMembers(kind, *reply.Value());
  }
  ZEventSystem::Dispatch(bw_OnGroupDataResponse, {kind, success});
}

// What was won in one race never reaches the next: values belong to the group of the moment, or, while he is joining,
// to the one that he joins.
void Orvane_BackendMgr::SaveGroupData(int kind, const DataFields& fields) {
  if (Off()) return;
  const std::string id = GroupId(kind);
  // A save still waiting for the same group takes the new values in. Two calls with A=1 and then
  // A=2, B=3 become one upload of A=2, B=3.
  for (GroupSave& save : group_saves_) {
    if (save.kind == kind && save.group == id) return Merge(fields, &save.fields);
  }
  // Each entry starts exactly one upload, and each upload takes one entry out, so the two numbers
  // must stay equal.
  group_saves_.push_back({kind, id, fields});
  backend_work::Start(UploadGroupSave(), false);
}

engine::Task Orvane_BackendMgr::UploadGroupSave() {
  ChangeTurn turn;
  // Gives other calls of the same frame time to merge their values into this save.
  co_await engine::NextFrame{};
  co_await turn.Mine();
  co_await GetUserId();
  // Taken out only after all waits, so values can be merged until just before sending. It is
  // removed before the checks below: left in the queue after a failed login, it would be taken by
  // the upload of a later entry.
  GroupSave save = std::move(group_saves_.front());
  group_saves_.erase(group_saves_.begin());
  Log("保存小组数据，分类:{0}", save.kind);
  if (!HasLogin()) co_return;
  // Queued without a group, perhaps while he was joining; by now the id may be stored.
  if (save.group.empty()) save.group = GroupId(save.kind);
  if (save.group.empty()) {
    LogError("没有组Id，保存数据失败，category:{0}", save.kind);
    co_return;
  }
  auto reply = HaldorSdk::GroupSaveData(UserId(), save.group, ToJson(save.fields), save.kind);
  co_await reply;
  if (CodeOf(reply, "GroupSaveData") == 200) Log("保存组数据成功");
}
