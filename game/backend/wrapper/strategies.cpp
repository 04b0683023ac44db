// What the operators offer the player, by names that both sides know.
#include "game/backend/client/launch.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/json_record.h"
#include "game/backend/wrapper/work.h"

using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;

namespace {

// Only the name is read from a strategy's text; the backend's own id for the strategy comes from
// the record around it.
struct strategy_info {
  std::string id;
  void Members(auto& member) { member("_id", id); }
};

}  // namespace

engine::Task Orvane_BackendMgr::LoadStrategy(bool showWaiting) {
  return backend_work::Start(FetchStrategies(), showWaiting);
}

// Fills strategies_, which leads from the _id inside each text to the id of the strategy that
// holds it. One strategy with two texts gives two keys with the same id.
engine::Task Orvane_BackendMgr::FetchStrategies() {
  co_await GetUserId();
  if (!HasLogin()) co_return;
  LaunchParams params;
  params.keyList = {Constants::launch_key_4_strategy};
  auto reply = HaldorSdk::Launch(UserId(), params);
  co_await reply;
  if (CodeOf(reply, "Launch") != 200) co_return;
  Log("获取策略Id成功！");
  // A reply without a list keeps what was loaded before, while a list with nothing in it clears
  // the map.
  if (!reply.Value()->userStrategyList) co_return;
  strategies_.clear();
  for (const UserStrategy& strategy : *reply.Value()->userStrategyList) {
    for (const wire::Text& text : strategy.strategyInfoList) {
      strategy_info info;
      if (text.value_or("").empty()) continue;
      if (!json_record::FromJson(*text, &info)) LogError("解析策略信息失败:{0}", *text);
      if (info.id.empty()) continue;
      Log("增加策略{0}的ID:{1}", info.id, strategy.id.value_or(""));
      strategies_.emplace(info.id, strategy.id.value_or(""));  // the first that names it wins
    }
  }
}

// An unknown key gives an empty string, and so does a strategy that came without an id, for
// FetchStrategies stores it that way.
std::string Orvane_BackendMgr::StrategyId(const std::string& key) const {
  auto found = strategies_.find(key);
  return found == strategies_.end() ? std::string() : found->second;
}
