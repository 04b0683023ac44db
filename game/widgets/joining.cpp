/*
 * Puts a waiting mark in place of a button while a join coroutine runs, and replaces one view by
 * another. A tap starts Join on the shared task host, whose handle then tells whether a join is
 * running; Refresh brings the two elements in line with it.
 */
#include "game/widgets/joining.h"

#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/state/main_pop_entry.h"

void JoinButton::Init(const UIElement& button, const UIElement& waiting, std::function<engine::Task()> join,
                      std::function<void()> joined) {
  button_ = button, waiting_ = waiting;
  button.button().OnClick = [this, join = std::move(join), joined = std::move(joined)] {
    if (Joining()) return;
    CommonUtil::PlayClickSound();
    // Join is static and takes its arguments by value, so the running task has copies of the
    // elements and functions and does not need this object.
    joining_ = StateTaskHost::GetInstance().tasks.Start(Join(button_, waiting_, join, joined));
  };
  Refresh();
}

void JoinButton::Refresh() { ShowWaiting(button_, waiting_, Joining()); }

void JoinButton::Forget() { StateTaskHost::GetInstance().tasks.Stop(joining_); }

// Either element may be empty and is then passed over.
void JoinButton::ShowWaiting(const UIElement& button, const UIElement& waiting, bool on) {
  if (button) button->SetActive(!on);
  if (waiting) waiting->SetActive(on);
}

engine::Task JoinButton::Join(UIElement button, UIElement waiting, std::function<engine::Task()> join,
                              std::function<void()> joined) {
  QueueHold hold;
  ShowWaiting(button, waiting, true);
  co_await join();
  ShowWaiting(button, waiting, false);
  joined();
}

namespace {

// Both holds live until the coroutine ends, so they span the gap between the old view closing and
// the next one opening.
engine::Task GoOn(UIViewId from, UIViewId next, Args args) {
  QueueHold hold;
  KeptBackground dim;
  UIViewCtrlBase* closing = UIMgr::GetInstance().GetCtrl(from);
  while (closing && closing->Busy) co_await engine::NextFrame{};
  if (closing && !closing->IsOpen) co_return;  // the player did not wait, and is elsewhere
  UIMgr::GetInstance().CloseView(from);
  co_await CommonUtil::WaitViewClosed(from);
  if (next != dz_None) UIMgr::GetInstance().OpenView(next, args);
}

}  // namespace

void OpenNext(UIViewId from, UIViewId next, Args args) { RunTask(GoOn(from, next, std::move(args))); }
