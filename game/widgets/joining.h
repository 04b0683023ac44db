// A button that asks the backend before it goes on, to join a race for one. A waiting mark takes its place meanwhile;
// when nothing came of it the button is back.
//
//   join_.Init(main_rect_start_btn(), main_rect_async_go(), [&race] { return race.Join(); }, [&race] {
//     if (race.HasGroup()) OpenNext(dz_SkyRace, dz_SkyRaceRank);
//   });                   // in OnInit
//   join_.Refresh();      // in OnShow
//
// The join itself is the manager's and goes on without the view (game/core/shared_task.h), so neither function may hold
// the view.
#pragma once

#include <functional>

#include "game/core/binding.h"

class JoinButton {
 public:
  void Init(const UIElement& button, const UIElement& waiting, std::function<engine::Task()> join,
            std::function<void()> joined);
  void Refresh();
  void Forget();  // the player has left: what was asked for goes on, the rest does not
  bool Joining() const { return joining_.Running(); }

 private:
  static void ShowWaiting(const UIElement& button, const UIElement& waiting, bool on);
  static engine::Task Join(UIElement button, UIElement waiting, std::function<engine::Task()> join,
                           std::function<void()> joined);
  UIElement button_, waiting_;
  engine::TaskHandle joining_;
};

// Closes a view and opens the next one in its place: the dim stays, and no pop-up of home comes between. dz_None closes
// it only.
void OpenNext(UIViewId from, UIViewId next, Args args = {});
