/*
 * Plays through posted touches, one finger at a time. A tap takes two ticks or more: one puts the
 * finger down, a later one lifts it at the same place. A way on through the screens is looked for
 * first, and a toy on the floor only when there is none.
 */
#include "game/tools/self_play.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/ui/pointer.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/tools/hands.h"

namespace {

constexpr int kInVain = 3;

// The way on from any screen, the best first.
constexpr const char* kButtons[] = {
    "hand_pos_rect",         "play_btn",  "graduate_btn", "enter_btn",    "ad_play_btn", "continue_btn",
    "plate_continue_btn",    "claim_btn", "retry_btn",    "ad_retry_btn", "refuse_txt",  "close_btn",
    "bottom_home_node_rect "};

std::optional<glm::vec2> FindToy() {
  const Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  if (game.State != GameState::Play) return {};
  const Orvane_MatchEntity* best = nullptr;
  // Starts below the least worth, so that a toy worth 0 is still taken.
  int best_worth = -1;
  for (const Orvane_MatchEntity* entity : game.FloorEntities) {
    if (!entity->IsUncovered() || (!game.GuideEntityId.empty() && entity->Id != game.GuideEntityId)) continue;
    auto held =
        std::count_if(game.SlotEntities.begin(), game.SlotEntities.end(), [&](auto* e) { return e->Id == entity->Id; });
    // Two held of a kind give 4, one gives 2, and a goal adds 1, so a goal only decides between
    // equals.
    int worth = static_cast<int>(held % 3) * 2 + entity->IsGoal;
    if (worth > best_worth) best = entity, best_worth = worth;
  }
  if (!best) return {};
  return game.board->GameCamera->WorldToPixel(best->GetObject().Position());
}

}  // namespace

std::optional<glm::vec2> SelfPlay::FindWayOn() {
  if (front_ != hands::FrontView()) front_ = hands::FrontView(), taps_ = 0;
  std::optional<glm::vec2> place = hands::FindButton(kButtons, taps_ / kInVain);
  // Past the last shown button the count starts over with the first.
  if (!place && (place = hands::FindButton(kButtons))) taps_ = 0;
  if (!place && hands::PopupInFront()) place = hands::FindAnything();
  if (place) ++taps_;
  return place;
}

void SelfPlay::Tick() {
  using engine::input::TouchPhase;
  double now = engine::TheClock().Now();
  if (finger_ && now < lift_) return;
  if (finger_) {
    engine::input::PostTouch(0, TouchPhase::kEnded, *finger_);
    finger_.reset();
  }
  auto* root = Orvane_UIViewRoot::Instance();
  if (now < next_ || !root || root->InputLockCount() > 0) return;
  finger_ = FindWayOn();
  // FindWayOn has already counted this tap, so the fourth on a view is the first long one.
  lift_ = finger_ && taps_ > kInVain ? now + hands::kHold : now;
  next_ = lift_ + 0.8;
  if (!finger_) finger_ = FindToy();
  if (finger_) engine::input::PostTouch(0, TouchPhase::kBegan, *finger_);
}
