// The hall of fame.
#include "game/backend/client/ranks.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"

using backend_work::CodeOf;
using backend_work::Log;

namespace {

constexpr char kCache[] = "FameInfoCache";

}  // namespace

engine::Task Orvane_BackendMgr::QueryFameInfo(bool showWaiting) { return backend_work::Start(AskFame(), showWaiting); }

engine::Task Orvane_BackendMgr::AskFame() {
  Log("查询名人堂数据");
  auto reply = HaldorSdk::QueryFameInfo();
  co_await reply;
  // After a failure both the list in memory and the cache file stay as they were.
  if (CodeOf(reply, "QueryFameInfo") != 200) co_return;
  Log("查询名人堂数据成功");
  // Starts an empty list, so the answer replaces the old one instead of being added to it.
  fame_.emplace();
  for (const FameInfo& list : reply.Value()->fameInfosList) {
    auto& members = fame_->List.emplace_back(HaldorDefine::FameInfo{list.index, {}}).MemberList;
    for (const FameMemberInfo& member : list.fameMemberInfoList) {
      // A profile that cannot be read becomes an empty one, and the member stays in the list.
      members.push_back({member.md5UserId.value_or(""), HaldorData::ReadOrEmpty(member.data.value_or(""))});
    }
  }
  backend_cache::Save(kCache, *fame_);
}

const HaldorDefine::FameInfoList* Orvane_BackendMgr::GetFameInfoList() {
  // The file is read only while there is no list in memory. If that brings nothing, the result is
  // null and the next call tries again.
  if (HaldorDefine::FameInfoList cached; !fame_ && backend_cache::Load(kCache, &cached)) fame_ = std::move(cached);
  return fame_ ? &*fame_ : nullptr;
}
