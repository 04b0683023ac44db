// The backend's clock beside the game's and the device's.
#include "engine/data/clock.h"
#include "engine/data/settings.h"
#include "game/backend/client/account.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/work.h"
#include "game/core/prefs_store.h"
#include "game/core/real_time.h"

using backend_work::CodeOf;
using backend_work::Log;
using HaldorDefine::ServerTimeToDateTime;

namespace {

// One width serves two checks: how long a reply may take and still set the backend's clock, and
// how far the device's clock may stand from the server's.
constexpr std::chrono::seconds kAllowed(300);

bool IsOwn() { return engine::settings::Flag("backend.own"); }  // it has the time from us

// valid is shared with CheckClock and starts out false, so each early exit there reaches the
// caller as a failure. It is read only after wait has ended, and an empty callback is left out.
engine::Task Tell(engine::Task wait, std::shared_ptr<bool> valid, std::function<void(bool)> callback) {
  co_await wait;
  if (callback) callback(*valid);
}

}  // namespace

engine::Task Orvane_BackendMgr::QueryServerTime(bool showWaiting) {
  return backend_work::Start(AskServerTime(), showWaiting);
}

engine::Task Orvane_BackendMgr::AskServerTime() {
  Log("查询服务器时间");
  const int64_t asked = engine::TheClock().RunningTicks();
  auto reply = HaldorSdk::QueryServerTime();
  co_await reply;
  // This exit and the next leave server_time_ as it was, so an earlier answer goes on counting.
  if (CodeOf(reply, "QueryServerTime") != 200) co_return;
  if (Ticks(engine::TheClock().RunningTicks() - asked) > kAllowed) co_return;  // the device slept; home asks again
  server_time_ = ServerTimeToDateTime(reply.Value()->curServerTime);
  // Kept together with server_time_, since GetServerTime adds to the one what has passed since the
  // other.
  server_time_came_ = engine::TheClock().RealNow();
  if (!IsOwn()) RealTime::Learn(*server_time_);
  Log("查询服务器时间成功, serverTime:{0}", HaldorData::Dt2Str(*server_time_));
}

// Empty until a query has succeeded. If 12:00:00 was kept and RealNow has moved on by 60 seconds,
// this gives 12:01:00, without asking again.
std::optional<DateTime> Orvane_BackendMgr::GetServerTime() const {
  if (!server_time_) return std::nullopt;
  const std::chrono::duration<double> passed(engine::TheClock().RealNow() - server_time_came_);
  return *server_time_ + std::chrono::duration_cast<Ticks>(passed);
}

engine::Task Orvane_BackendMgr::ValidateTime(bool showWaiting, std::function<void(bool)> callback) {
  auto valid = std::make_shared<bool>(false);
  return Tell(backend_work::Start(CheckClock(valid), showWaiting), valid, std::move(callback));
}

engine::Task Orvane_BackendMgr::CheckClock(std::shared_ptr<bool> valid) {
  // The preference passes the device's clock without asking the backend.
  if (PrefsStore::GetBool(cv_Z4K9DisableValidTime)) {
    *valid = true;
    co_return;
  }
  auto reply = HaldorSdk::QueryServerTime();
  co_await reply;
  if (CodeOf(reply, "QueryServerTime") != 200) co_return;
  if (IsOwn()) {
    *valid = true;
    co_return;
  }
  // The window is closed below and open above: with the server at 12:00:00, a local 11:55:00 still
  // passes and 12:05:00 does not. This answer is only compared, and server_time_ stays as it was.
  const DateTime server = ServerTimeToDateTime(reply.Value()->curServerTime), local{engine::TheClock().UtcTicks()};
  *valid = local >= server - kAllowed && local < server + kAllowed;
  Log("验证时间，服务器:{0} 本地:{1} 成功:{2}", HaldorData::Dt2Str(server), HaldorData::Dt2Str(local), *valid);
}
