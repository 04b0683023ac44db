#include "game/match/endless.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "game/core/game_state.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/state/economy.h"
#include "game/state/prefs_store.h"

void EndlessPlay::Tick() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  bool playing = GameStateMgr::CurrentState() == gv_Game;
  bool over = game.State == GameState::Lose || game.State == GameState::End;
  if (GameStateMgr::IsSwitching() || (playing && !over) || GameStateMgr::CurrentState() < gv_Main) {
    waited_ = 0;
    return;
  }
  waited_ += engine::TheClock().Delta();
  if (waited_ < 1 || !game.IsSlotBarSettled()) return;
  waited_ = 0;
  if (playing && game.State == GameState::Lose) {
    game.FinishLevel(false, false);
    return;
  }
  if (ResourceMgr::GetCount(fr_Life) < 2) PrefsStore::SetInt(cv_Z4K9Life, 5);
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) > LevelConfigLoader::GetLevelMax()) PrefsStore::SetInt(cv_Z4K9CurLevel, 1);
  game.StartLevel(playing, -1, {});
}

void SelfPlay::Tick() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  double now = engine::TheClock().Now();
  if (game.State != GameState::Play || game.Paused() || now < next_) return;
  next_ = now + 0.8;
  Orvane_MatchEntity* best = nullptr;
  int best_worth = -1;
  for (Orvane_MatchEntity* entity : game.FloorEntities) {
    if (!entity->IsUncovered()) continue;
    auto held =
        std::count_if(game.SlotEntities.begin(), game.SlotEntities.end(), [&](auto* e) { return e->Id == entity->Id; });
    int worth = static_cast<int>(held % 3) * 2 + entity->IsGoal;
    if (worth > best_worth) best = entity, best_worth = worth;
  }
  if (best) game.AddToSlot(best);
}
