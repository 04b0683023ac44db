/*
 * Runs backend operations as persistent tasks and puts those that change something in order. Start
 * hands the work to the persistent host and returns a task that only waits for it. Each ChangeTurn
 * joins the shared line with a higher number, so the line stays sorted and its front is the oldest
 * change still alive.
 */
#include "game/backend/wrapper/work.h"

#include <algorithm>
#include <deque>
#include <optional>

#include "game/core/pop_param.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

namespace backend_work {
namespace {

std::deque<int64_t> line;
int64_t last_number = 0;

// The mark lives in the coroutine's frame, so it goes when the waiting ends. Work that is already
// over shows none.
engine::Task WaitFor(engine::TaskHandle work, bool showWaiting) {
  if (!work.Running()) co_return;
  std::optional<SyncingMark> mark;
  if (showWaiting) mark.emplace();
  co_await engine::Until{[work] { return !work.Running(); }};
}

}  // namespace

engine::Task Start(engine::Task work, bool showWaiting) {
  // The work starts while this argument is evaluated, whether or not anybody awaits the result.
  return WaitFor(PersistentTaskHost::GetInstance().tasks.Start(std::move(work)), showWaiting);
}

ChangeTurn::ChangeTurn() : number_(++last_number) { line.push_back(number_); }
ChangeTurn::~ChangeTurn() { std::erase(line, number_); }
engine::Until ChangeTurn::Mine() const {
  return {[number = number_] { return line.front() == number; }};
}

bool Changing() { return !line.empty(); }
engine::Until ChangesOver() {
  // With 4 and 5 in line, last is 5: a 6 that joins later does not prolong the wait, which ends
  // once 6 is in front.
  return {[last = last_number] { return line.empty() || line.front() > last; }};
}

void TellFailure(int code, const char* refused) { HintAt(nullptr, code == 0 ? "NoInternetPop" : refused); }

}  // namespace backend_work
