/*
 * Two tickers that keep the game going without a player. EndlessPlay gives up lost levels and
 * starts the current one again and again; SelfPlay sends touches through the normal input, so its
 * taps take the same path as real ones.
 */
#include "game/match/endless.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/match/game_mgr.h"
#include "game/start/game_state.h"
#include "game/state/economy.h"

void EndlessPlay::Tick() {
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  bool playing = GameStateMgr::CurrentState() == gv_Game;
  bool over = game.State == GameState::Lose || game.State == GameState::End;
  if (GameStateMgr::IsSwitching() || (playing && !over) || GameStateMgr::CurrentState() < gv_Main) {
    waited_ = 0;
    return;
  }
  waited_ += engine::TheClock().Delta();
  // The time is kept while the bar still moves, so the step follows as soon as it settles.
  if (waited_ < 1 || !game.IsSlotBarSettled()) return;
  waited_ = 0;
  if (playing && game.State == GameState::Lose) {
    // Giving up and starting anew are separate steps: the next level needs another full second of
    // waiting.
    game.FinishLevel(false, false);
    return;
  }
  if (ResourceMgr::GetCount(fr_Life) < 2) PrefsStore::SetInt(cv_Z4K9Life, 5);
  // Past the last level the count begins again at 1.
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) > LevelConfigLoader::GetLevelMax()) PrefsStore::SetInt(cv_Z4K9CurLevel, 1);
  game.StartLevel(playing, -1, {});
}

std::optional<glm::vec2> SelfPlay::FindPlace() const {
  if (const UIViewBase* guide = UIMgr::GetInstance().GetOpenView(dz_GuideProp)) {
    return engine::canvases::ToPixel(*guide->GetObject().Find("hand_pos_rect")->GetRect());
  }
  const Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  const Orvane_MatchEntity* best = nullptr;
  int best_worth = -1;
  for (const Orvane_MatchEntity* entity : game.FloorEntities) {
    if (!entity->IsUncovered() || (!game.GuideEntityId.empty() && entity->Id != game.GuideEntityId)) continue;
    auto held =
        std::count_if(game.SlotEntities.begin(), game.SlotEntities.end(), [&](auto* e) { return e->Id == entity->Id; });
    // Two held give 4, one gives 2, and a goal adds 1. So a thing with one like it in the bar
    // beats a goal with none.
    int worth = static_cast<int>(held % 3) * 2 + entity->IsGoal;
    if (worth > best_worth) best = entity, best_worth = worth;
  }
  if (!best) return {};
  return game.GameCamera->WorldToPixel(best->GetObject().Position());
}

void SelfPlay::Tick() {
  using engine::input::TouchPhase;
  // Lifts the finger of an earlier tick before the state is checked, so it never stays down when
  // play stops.
  if (finger_) {
    engine::input::PostTouch(0, TouchPhase::kEnded, *finger_);
    finger_.reset();
  }
  double now = engine::TheClock().Now();
  if (Orvane_GameMgr::GetInstance().State != GameState::Play || now < next_) return;
  next_ = now + 0.8;
  finger_ = FindPlace();
  if (finger_) engine::input::PostTouch(0, TouchPhase::kBegan, *finger_);
}
