// Inside of the wrapper: how it works. Requests run by themselves, whoever waits for them.
//
// An operation is a task that is started at the call:
//
//   Task Orvane_BackendMgr::LeaveTeam(bool showWaiting) { return Start(Leave(), showWaiting); }
//
//   Task Orvane_BackendMgr::Leave() {
//     ChangeTurn turn;                      // only where the request changes something: these go one after another
//     co_await turn.Mine();
//     co_await GetUserId();
//     auto reply = HaldorSdk::TeamLeave(UserId());
//     co_await reply;
//     if (CodeOf(reply, "TeamLeave") == 200) …
//   }
//
// Its results reach views by events and getters: a task here never holds a view, or a callback into one.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/app/pending.h"
#include "engine/app/task.h"
#include "game/core/log.h"

namespace backend_work {

constexpr int kNoTeam = 1005;  // the code for a player who is in no team

// The work runs to its end from here on, over state switches. What is returned waits for that end, and shows the
// waiting mark meanwhile if it is to.
engine::Task Start(engine::Task work, bool showWaiting);

// A place in the line of changes, held as long as this lives.
class ChangeTurn {
 public:
  ChangeTurn();
  ~ChangeTurn();
  ChangeTurn(const ChangeTurn&) = delete;
  ChangeTurn& operator=(const ChangeTurn&) = delete;
  engine::Until Mine() const;  // until all before it are over

 private:
  int64_t number_;
};
bool Changing();              // somebody is in that line
engine::Until ChangesOver();  // until those who are in it now have left it: for questions that must see their effect

// Lines of the game's log. User and device ids log somebody in: they never stand there, only their digests.
template <class... T>
void Log(std::string_view format, const T&... values) {
  if (GameLog::Enabled) GameLog::LogFormat("[HaldorHelper]" + std::string(format), values...);
}
template <class... T>
void LogError(std::string_view format, const T&... values) {
  if (GameLog::Enabled) GameLog::LogErrorFormat("[HaldorHelper]" + std::string(format), values...);
}

// The code that came, 0 when nothing did. One that the caller does not expect beside 200 is logged with the operation.
template <class Reply>
int CodeOf(const engine::Pending<Reply>& reply, std::string_view operation, std::initializer_list<int> expected = {}) {
  const Reply* record = reply.Value();
  const int code = record ? record->code : 0;
  bool known = code == 0 || code == 200;
  for (int other : expected) known = known || code == other;
  if (!known) LogError("执行HaldorSdk.{0}返回错误码:{1}", operation, code);
  return code;
}

// Nothing came of what the player did: he hears it. 0 is for nobody answered.
void TellFailure(int code, const char* refused = "TeamRefused");

}  // namespace backend_work
