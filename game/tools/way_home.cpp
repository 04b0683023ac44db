/*
 * Watches for a level that was lost or is over while no controller exists for the view that would
 * follow, and then leaves the level itself.
 */
#include "game/tools/way_home.h"

#include "engine/data/clock.h"
#include "game/core/ui_mgr.h"
#include "game/match/game_mgr.h"
#include "game/start/game_state.h"

void WayHome::Tick() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  auto unknown = [](UIViewId view) { return !UIMgr::GetInstance().GetCtrl(view); };
  bool lost = game.State == GameState::Lose && unknown(game.LostBySlotFull ? dz_SlotFull : dz_TimeUp);
  bool over = game.State == GameState::End && unknown(game.IsVictory ? dz_Victory : dz_Fail);
  if (GameStateMgr::IsSwitching() || GameStateMgr::CurrentState() != gv_Game || (!lost && !over)) {
    // Any break starts the count again, so the second has to pass in one piece.
    waited_ = 0;
    return;
  }
  waited_ += engine::TheClock().Delta();
  if (waited_ < 1 || !game.IsSlotBarSettled()) return;
  waited_ = 0;
  lost ? game.FinishLevel(false, false) : GameStateMgr::SwitchState(gv_Main);
}
